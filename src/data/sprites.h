#pragma once

#include <string_view>

#include "platform/core/object.h"
#include "platform/draw/canvas.h"
#include "platform/draw/sprite.h"

// Pictures by number. Screens never write a picture's name. What has no picture of its own shows
// the one for the unknown; 0 and below are none, and the widget shows nothing.
namespace GameAssets {

using Sprite = const draw::Sprite*;

// The pictures of one kind: GetItemIcon(12) is "item12".
struct Family {
  std::string_view name;
  int most = INT32_MAX;        // larger numbers share this one
  std::string_view none = {};  // the picture for 0 and below
  std::string_view unknown = "help";

  Sprite operator()(int number) const;
};

inline constexpr Family GetOrderMark{"mission"};
inline constexpr Family GetTileBattleLogItemIcon{"tbItem"};
inline constexpr Family GetBattleSpecialTileSprite{"TBType"};
inline constexpr Family GetResourceIcon{"resource"};
inline constexpr Family GetKingdomIcon{"kingdom"};
inline constexpr Family GetBonusIcon{"bonus"};  // what a kingdom has more of
inline constexpr Family GetStrategyIcon{"cp", INT32_MAX, "Binhphap"};
inline constexpr Family GetGeneralissimoIcon{"generalissimo", INT32_MAX, "Chienphap"};
inline constexpr Family GetSoldierIcon{"soldier"};
inline constexpr Family GetSoldierSign{"kind"};  // small, without a ground; over a battle
inline constexpr Family GetHeroAbilityIcon{"s", INT32_MAX, {}, {}};
inline constexpr Family GetAttributeIcon{"attribute"};
inline constexpr Family GetItemIcon{"item"};
inline constexpr Family GetGemIcon{"gem"};
inline constexpr Family GetHeroTalentBg{"bg_tuong"};
inline constexpr Family GetHeroCardTalentBg{"manhhon"};
inline constexpr Family GetGuildIcon{"guild"};
inline constexpr Family GetFormationTacticsIcon{"tactics"};
inline constexpr Family GetCapitalImage{"capital"};
inline constexpr Family GetGuildRankBG{"rank", 4};
inline constexpr Family GetBuildingImage{"building"};
inline constexpr Family GetEquipBorder{"border"};
inline constexpr Family GetEquipQualityIcon{"quality"};
inline constexpr Family GetEquipIcon{"equip"};
inline constexpr Family GetSealBorder{"seal"};
inline constexpr Family GetQuestIcon{"quest"};
inline constexpr Family GetTutorQuestIcon{"qTutor"};
inline constexpr Family GetTimeLimitQuestGiftIcon{"questcooldown"};
inline constexpr Family GetEventIcon{"event"};

// The picture's name has the column before the row.
Sprite GetResearchIcon(int type, int row, int column);

// A picture that is too large for an atlas, such as "Festival/heroes".
draw::TexturePtr GetPainting(std::string_view name);

// A building from close by, for its own window; GetBuildingImage shows it in the city.
Sprite GetBuildingView(int building);

// A piece of equipment as large as its own window shows it; GetEquipIcon is for cells.
Sprite GetEquipView(int equip);

// Heroes that have no picture of their own share one. The figure stands without a ground.
Sprite GetHeroImage(int hero);
Sprite GetHeroFigure(int hero);
Sprite GetHeroCaller(int hero);  // small, down to the belt
Sprite GetHeroAvatar(int hero);
Sprite GetHeroHead(int hero);  // a portrait without a ground

// One badge for five levels, 1 to 5 the first; the small icon changes a level earlier.
Sprite GetVIpSprite(int level);
Sprite GetVIpSpriteIcon(int level);

enum class ButtonType { Red, Purple, Blue };
struct ButtonSprites {
  Sprite highlighted = nullptr;
  Sprite pressed = nullptr;
  Sprite disabled = nullptr;
};
ButtonSprites GetButtonSprites(ButtonType type);

// What a design fixes for all screens: Settings/GameAssets.json.
struct Shared {
  Color ColorTabOn{0, 0, 0, 255}, ColorTabOff{0, 0, 0, 255};
  Color PvEColorTabOn{0, 0, 0, 255}, PvEColorTabOff{0, 0, 0, 255};
  Color EventColorTabOn{0, 0, 0, 255}, EventColorTabOff{0, 0, 0, 255};
  Color ColorTabChatOn{0, 0, 0, 255}, ColorTabChatOff{0, 0, 0, 255};
  std::string SpriteTabChatOn, SpriteTabChatOff;
  std::vector<std::string> ButtonSprites, VIPSprites, VIPIconSprites;
  draw::Material ShinyMaterial{.kind = draw::Material::Kind::Shine};
  draw::Material GrayscaleMaterial{.kind = draw::Material::Kind::Grey};
  draw::Material CastleLockedMaterial{.kind = draw::Material::Kind::Tint};
};
const Shared& Instance();

}  // namespace GameAssets
