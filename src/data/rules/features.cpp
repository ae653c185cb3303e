/*
 * Tests a feature's bit in the player's flags; 512 is open without it.
 */
#include "data/rules/features.h"

#include "data/player/player.h"
#include "models/player.h"

bool feature::IsGameFeatureLocked(int32_t feature, const PlayerState& player) {
  constexpr int32_t kAlwaysOpen = 512;
  return feature != kAlwaysOpen && (feature & player.Game().GameFeature()) == 0;
}
