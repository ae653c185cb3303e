#include "data/live/scripts.h"

#include "data/player/player_model.h"
#include "models/fights.h"

live::KnownScripts& live::Scripts(const PlayerModel& player) {
  return player.Part<KnownScripts>();
}
