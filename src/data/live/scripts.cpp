#include "data/live/scripts.h"

#include "data/player/player.h"
#include "models/forward/fights.h"

live::KnownScripts& live::Scripts(const PlayerState& player) {
  return player.Part<KnownScripts>();
}
