#pragma once

#include <cstdint>
#include <string>

#include "models/forward/arena.h"

// The tournament as the server last told it; an empty one before that.
const models::ArenaSession& ArenaNow();
// The player's own part in the tournament.
const models::Arena& OwnArena();

// A fight that can be seen again: one of a duel by its place in it, or a challenge by its report.
struct ArenaFight {
  int32_t duel_id = 0;
  int32_t combat = 0;
  std::string attacker_id = {};
  int32_t script_id = 0;
};
void PlayArenaFight(const ArenaFight& fight);
void ReportArenaFight(const ArenaFight& fight);
