#pragma once

#include <cstdint>

#include "data/player/player.h"

// The player's turns come back by themselves, one after the other.
namespace turns {

inline constexpr int64_t kMost = 600, kSecondsForOne = 180;

int64_t RealTurns(const PlayerState& player = Player());
// When he has so many, by the server's clock.
int64_t HeldAt(int64_t count, const PlayerState& player = Player());

}  // namespace turns
