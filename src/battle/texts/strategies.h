#pragma once

#include <string_view>

#include "battle/playback/soldiers.h"

// The 24 strategies as a battle shows and tells them.
namespace battle {

struct Strategy {
  enum Show { TargetEnemy, BuffAlly, Curse, Chaos, Bribe, Stones, FireStorm };
  Show show = TargetEnemy;
  SoldierUnit::Mood mood = SoldierUnit::Stands;  // of its troop; who stands doesn't mind
  bool kills = false;                            // the target's soldiers
  // What the log line is given, in order: a key of the turn, or
  //   A T  who used it, its target      S  the strategy's name     K k  the target's, the user's
  //   soldiers     allies allies, enemies cursed confused  lists of several groups
  std::string_view arguments;
  // The changes that rise over who used it and over the target: a strength and the turn's key.
  std::string_view own_effects = {};
  std::string_view target_effects = {};
};

const Strategy* FindStrategy(int id);  // none outside 1 to 24

// The eighth became a duel, which has a line of its own.
extern const Strategy kDuel;

}  // namespace battle
