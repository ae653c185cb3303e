#pragma once

#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "battle/playback/battle_controller.h"
#include "battle/screens/standards_picture.h"
#include "platform/anim/motions.h"
#include "platform/ui/graphic.h"

namespace battle {
struct SceneThings;
struct SceneGuests;
struct SceneVolley;
struct SceneTrace;
enum class Where : uint8_t;
}  // namespace battle

// The field as the player sees it. Reads the battle and changes nothing of it.
class BattlePicture final : public ui::Graphic {
 public:
  // Where a place of the field is on this picture, relative to its middle, in its own units.
  Vec2 FromField(Vec2 place) const;
  const StandardsPicture& Standards() const { return standards_; }
  // On the field, while a strategy shows one.
  const std::optional<Rect>& City() const { return city_; }

  void OnCreated() override;
  void OnDestroyed() override;
  void Draw(draw::Canvas& canvas, const Affine2& place, float alpha) override;

 private:
  using Sprites = std::vector<const draw::Sprite*>;
  struct Item {  // stands on the ground, so that lower ones are in front
    float y;
    const draw::Sprite* sprite;
    Vec2 at;
    Vec2 scale;
    float turn;
    Color color;
    bool shines = false;  // whatever the light on the land
  };

  static constexpr float kUnit = 0.01f;    // a picture's pixel on the field
  static constexpr float kBeneath = 1000;  // added to `y`: lies flat, below all that stands
  static constexpr float kMoonlit = 0.6f;  // of the men's own colours at night
  static constexpr const char* kArmies[] = {"indigo", "red"};

  static Sprites Series(std::string_view name);

  static Color Faded(Color color, float alpha);
  static Color InShade(const battle::SoldierUnit& unit, float told);
  void LoadPictures();
  void DrawSprite(draw::Canvas& canvas, const Affine2& view, const Item& item) const;
  void DrawGround(draw::Canvas& canvas, const Affine2& view) const;
  void CollectMen(draw::Canvas& canvas, const Affine2& view);
  // In fallen.cpp.
  struct Fallen {
    const battle::SoldierUnit* unit;
    uint32_t man;  // his place among the battle's soldiers
    float stays;   // seconds
    float lay = 0;
  };
  static float Left(const Fallen& fallen);  // of his body, 0..1
  void NoticeFallen();
  void LetLie(Fallen& fallen);
  void KeepRoomForFallen();
  void CollectFallen();
  void CollectBody(const Fallen& fallen);
  const draw::Sprite* LyingPicture(const battle::SoldierUnit& unit,
                                   battle::SoldierUnit::Look look) const;
  void PutLying(const battle::SoldierUnit& unit, float y, Color color);
  struct Relic {
    const draw::Sprite* sprite;
    Vec2 at;
    bool mirrored;
    bool stands = false;  // others lie flat
  };
  void LeaveRelic(const battle::SoldierUnit& unit, uint32_t man);
  void LeaveArrow(const battle::SoldierUnit& archer, Vec2 at, bool to_left);
  void Leave(const Relic& relic);
  void CollectDust(const battle::SoldierUnit& unit, int number);
  void CollectArrow(const battle::SoldierUnit& archer, float since, float aside);
  void CollectEffects();
  // In battle_light.cpp.
  void Darken(Color to, float strength);
  void FindLight();
  void DrawNight(draw::Canvas& canvas, const Affine2& view);
  void CollectFirelight();
  Color Lit(Color color) const;
  Color LitAt(Vec2 at, Color color, float spared, float reached = 1) const;
  float Firelight(Vec2 at) const;  // 0..1
  // In strategy_scenes.cpp.
  static const draw::Sprite* Turning(const Sprites& series, float part);
  const Sprites& Pictures(std::string_view name, int army = 0);
  Vec2 PlaceOf(const battle::BattleEffectObject& effect, battle::Where where, int i,
               int count) const;
  bool TurnsRound(const battle::SoldierUnit& unit) const;
  int ColorOfUser(const battle::BattleEffectObject& scene) const;
  void CollectScenes();
  void CollectUnder(const battle::BattleEffectObject& effect, const battle::SceneThings& things);
  Vec2 HomeOf(const battle::BattleEffectObject& effect) const;
  void CollectHome(const battle::BattleEffectObject& effect, const battle::SceneThings& things);
  static void Topple(Item& thing, float since);
  void CollectPuff(const Item& thing, float since, float left);
  bool IsUnderWater(Vec2 at) const;
  void CollectWading(const battle::BattleEffectObject& effect, const battle::SceneThings& things);
  void CollectBurning(const battle::BattleEffectObject& effect, const battle::SceneThings& things);
  void CollectThings(const battle::BattleEffectObject& effect, const battle::SceneThings& things);
  void CollectThing(const battle::BattleEffectObject& effect, const battle::SceneThings& things,
                    Vec2 at, int number, float looks);
  void CollectGuests(const battle::BattleEffectObject& effect, const battle::SceneGuests& guests);
  void CollectTorch(Vec2 at, Vec2 facing, float part);
  struct Rock {
    Vec2 aim;
    float since, size, turned;  // seconds from its blow; parts of a whole one and of a round
  };
  void CollectRock(const battle::SceneVolley& volley, float side, const Rock& rock);
  void CollectVolley(const battle::BattleEffectObject& effect, const battle::SceneVolley& volley);
  void CollectTrace(const battle::BattleEffectObject& effect, const battle::SceneTrace& trace);
  void CollectStuck(const battle::BattleEffectObject& effect, const battle::SceneVolley& volley);
  struct Charge;
  void CollectCharge(const battle::BattleEffectObject& effect);
  void CollectCharging(const battle::BattleEffectObject& effect, const Charge& charge, float behind,
                       float y);
  void CollectChargeDust(const Charge& charge, float time, float behind, Vec2 up_to);
  // In surroundings.cpp.
  void CollectCampfires();
  void CollectCamps();
  std::vector<Vec2> Thickets() const;  // the middles of those that have grown
  void CollectThickets(draw::Canvas& canvas, const Affine2& view);
  void CollectReeds(Vec2 middle, size_t number);
  float Trodden(Vec2 reeds) const;
  void CollectHidden(const battle::SoldierUnit& unit, const draw::Sprite* stands, int number);
  void CollectLeaves(Item plant, float outward, float part);
  void DrawMist(draw::Canvas& canvas, const Affine2& view);
  void DrawNearGrass(draw::Canvas& canvas, const Affine2& place) const;
  const draw::Sprite* Picture(const battle::SoldierUnit& unit,
                              battle::SoldierUnit::Look look = battle::SoldierUnit::Plain) const;
  static Item Flying(Item man, float part);
  Color LitFor(const battle::SoldierUnit& unit, Color color) const;
  void PutMan(const battle::SoldierUnit& unit, Item man);
  float Seen(Vec2 at) const;  // 0 in the fog, 1 in sight

  std::optional<draw::SharedAtlases> atlases_;
  Ref<battle::BattleController> battle_;
  std::vector<Item> items_;
  std::vector<Item> foremost_;  // over all men and standards, in this order
  float left_ = 0, right_ = 0;  // of the field's part that is seen
  StandardsPicture standards_;
  float mist_gone_ = 1;  // 0 while it hides somebody where the player looks

  // By army colour (1 is the player's) and kind of soldiers.
  struct Figure {
    // The men, and the heads that lie over them, by their looks.
    std::array<std::array<const anim::Clip*, std::size(battle::kClipNames)>, 3> clips{};
    std::array<std::shared_ptr<const anim::Motions>, 3> motions;
    // How men on foot lie who fell backward, and forward.
    std::array<std::array<Sprites, 2>, 3> ends;
    const draw::Sprite* shadow = nullptr;
    const draw::Sprite* kneels = nullptr;  // in ambush; none of elephants
  };
  std::array<std::array<Figure, 7>, 2> figures_;
  std::array<std::array<Sprites, 7>, 2> relics_of_;  // as the figures
  std::vector<Relic> relics_;
  std::vector<Fallen> fallen_;
  std::vector<bool> has_fallen_;  // by their places among the battle's soldiers

  std::array<Sprites, battle::BattleEffectObject::kEnd> effects_;  // by id
  Sprites dust_, arrows_, near_grass_;
  std::map<std::pair<std::string_view, int>, Sprites> pictures_;  // of what strategies bring along
  Color light_;                                                   // on all the land
  Color night_;                                                   // over sky and land
  draw::Mesh night_sky_;
  struct Fire {
    Vec2 at;
    float strength;
  };
  std::vector<Fire> fires_;  // that shine in the night
  Vec2 home_;                // of who uses a strategy
  int home_of_ = 0;          // which, by its effect's number
  std::optional<Rect> city_;
  Sprites reeds_, leaves_, mist_, campfire_, smoke_;
  const draw::Sprite* thicket_floor_ = nullptr;
  struct Standing {
    bool stands = false;
    float since = 1;  // seconds
  };
  std::map<const battle::Camp*, Standing> camps_stand_;
  const draw::Sprite* ground_ = nullptr;
  const draw::Sprite* camps_[2] = {nullptr, nullptr};  // by army colour, as above
};
