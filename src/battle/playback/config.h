#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/core/geometry.h"
#include "platform/sound/sound.h"

namespace battle {

// Kinds of soldiers.
inline constexpr int kMilitia = 1, kSpearmen = 2, kArchers = 3, kElephants = 4, kRiders = 5,
                     kSwordsmen = 6;

// How one kind of soldiers stands and sounds.
struct SoldierFormationConfig {
  int Lanes = 4;          // figures side by side
  Vec2 Size{0.3f, 0.2f};  // steps between columns and lanes; also a figure's reach
  Vec2 Room{0.3f, 0.2f};  // steps between them in a fight
  float Pace = 1;         // of all movements
  Vec2 ColliderOffset;    // of the circle by which front figures are noticed
  float ColliderRadius = 0.2f;
  std::vector<sound::ClipPtr> clipsMove, clipsMoveFast;
};

// content/settings/BattleConfigs.json
class BattleConfigs {
 public:
  static constexpr const char* SettingsAssetName = "BattleConfigs";
  static constexpr const char* SettingsPath = "Scripts/Battle/Resources";
  static constexpr const char* SettingsAssetExtension = ".asset";

  static const BattleConfigs& Instance();  // read when first asked for
  static BattleConfigs Read();

  const SoldierFormationConfig& GetFormation(int soldierType) const;
  float SpeedCharge() const { return speedCharge; }
  float SpeedRunAway() const { return speedRunAway; }
  float SpeedBuildCamp() const { return speedBuildCamp; }

  std::map<int, SoldierFormationConfig> FormationSoldiers;
  float speedCharge = 1;
  float speedRunAway = 1;
  float speedBuildCamp = 1;
  std::vector<sound::ClipPtr> combatClips;
};

}  // namespace battle
