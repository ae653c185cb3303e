#pragma once

#include <string>

#include "data/player/player_model.h"
#include "data/rules/contests.h"
#include "models/forward/battle.h"

// What a contest's clock counts to: the next that the player can do there, or would miss.
struct ContestClock {
  DataHelper::Span span;
  std::string words = {};  // that name it; none where the timer's own do
  operator DataHelper::Span() const { return span; }
};

// By the player's own data alone.
template <DataHelper::Span (*Of)(const models::Battle& battle)>
ContestClock ClockOf() {
  return {Of(Player().Battle())};
}

// All places that tell the arena's time show this. The hours between its registration and its end
// are known once the tournament has been fetched.
ContestClock ArenaClock();
bool KnowsArenaHours();

// The rebels' chief: while nobody fights him, how long he can still be called out.
ContestClock RebelsClock();

// Of a war that runs, while one can still go in.
ContestClock ThanhDamClockToJoin(int64_t start);
// The next war in which there is still a place, for who has none in any.
ContestClock FreeThanhDamClock();
