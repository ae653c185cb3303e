/*
 * Gives access to the prefetched lists kept in the player's state.
 */
#include "data/live/first_pages.h"

#include "data/player/player.h"

live::FirstPages& live::First(const PlayerState& player) {
  return player.Part<FirstPages>();
}
