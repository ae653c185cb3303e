/*
 * Works out the present turns from the stored count and the time passed since its last update, and
 * the moment when a given count is reached.
 */
#include "data/rules/turns.h"

#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "models/player.h"

namespace turns {

int64_t RealTurns(const PlayerState& player) {
  const int64_t stored = player.Game().Turn();
  // A stored count above 600 is returned as it is.
  if (stored >= kMost) return stored;
  const int64_t passed = ServerNow() - player.Game().LastUpdateTurn();
  // With 10 stored and 400 seconds passed, 400 / 180 gives 2 whole turns, so 12.
  return std::clamp<int64_t>(stored + passed / kSecondsForOne, 0, kMost);
}

int64_t HeldAt(int64_t count, const PlayerState& player) {
  const models::Game& game = player.Game();
  return game.LastUpdateTurn() + (count - game.Turn()) * kSecondsForOne;
}

}  // namespace turns
