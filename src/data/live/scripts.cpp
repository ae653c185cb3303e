/*
 * Gives access to the fetched fighting scripts in the player's state.
 */
#include "data/live/scripts.h"

#include "data/player/player.h"

live::KnownScripts& live::Scripts(const PlayerState& player) {
  return player.Part<KnownScripts>();
}
