#pragma once

#include <cstdint>
#include <string>

#include "models/arena.h"

// The tournament as the server last told it; an empty one before that.
const models::ArenaSession& ArenaNow();

// A fight that can be seen again: one of a duel by its place in it, or a challenge by its report.
struct ArenaFight {
  int32_t duelId = 0;
  int32_t combat = 0;
  std::string attackerId = {};
  int32_t scriptId = 0;
};
void PlayArenaFight(const ArenaFight& fight);
void ReportArenaFight(const ArenaFight& fight);
