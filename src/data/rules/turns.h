#pragma once

#include <cstdint>

#include "models/player.h"

// The player's turns come back by themselves, one after the other.
namespace turns {

inline constexpr int64_t kMost = 600, kSecondsForOne = 180;

// When he has so many, by the server's clock.
inline int64_t HeldAt(int64_t count, const models::Game& game) {
  return game.LastUpdateTurn() + (count - game.Turn()) * kSecondsForOne;
}

}  // namespace turns
