#pragma once

#include <cstdint>

// What a turn of a fighting script says under which key.
namespace battle {

namespace key {
enum : int32_t {
  Actor = 1,  // army roles
  Target = 2,
  ByAttacker = 3,
  Action = 4,
  ActorBeaten = 5,
  TargetBeaten = 6,
  Strategy = 7,
  Chance = 244,  // of the strategy to work, in percent

  // Soldiers.
  ActorBefore = 41,
  ActorLeft = 42,
  ActorLost = 8,
  TargetBefore = 47,
  TargetLeft = 48,
  TargetLost = 54,

  // Strengths, before anything was changed.
  ActorHealth = 43,
  ActorArmour = 72,
  TargetHealth = 49,
  TargetArmour = 95,

  // A duel: the loser's strengths change.
  IsDuel = 101,
  ActorWinsDuel = 102,

  // How many troops a strategy reaches. Their roles have the next keys.
  Allies = 9,
  Hits = 25,

  // Of the first troop that was hit. The next ones have the next keys.
  HitSkillDefenceNow = 109,
  HitStratagemDefenceNow = 124,
  HitArmourNow = 139,
  HitLeft = 154,
  HitLost = 169,
  HitSkillDefence = 184,  // by how much it changed
  HitStratagemDefence = 199,
  HitArmour = 214,
  HitFlees = 229,
};
}  // namespace key

// Something that a strategy changed: what it is now, and by how much it went up or down.
struct Changed {
  int32_t now, by;
};
namespace changed {
inline constexpr Changed ActorSoldiers{key::ActorLeft, key::ActorLost};
inline constexpr Changed ActorHealth{44, 55}, ActorArmour{73, 60}, ActorSkillDefence{65, 56},
    ActorStratagemDefence{67, 57}, ActorDodge{69, 58};
inline constexpr Changed TargetSoldiers{key::TargetLeft, key::TargetLost};
inline constexpr Changed TargetHealth{50, 78}, TargetArmour{96, 83}, TargetSkill{98, 85},
    TargetStratagem{94, 84}, TargetAccuracy{100, 86};
inline constexpr Changed LoserArmour{103, 104}, LoserHealth{105, 106}, LoserSkill{107, 108};
}  // namespace changed

enum class Action { TacticSuccess = 1, TacticFailure, Melee, Assault, Ambush };
inline constexpr int kMostHits = 7;

}  // namespace battle
