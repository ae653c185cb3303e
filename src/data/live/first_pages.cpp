#include "data/live/first_pages.h"

#include "data/player/player_model.h"
#include "models/guild.h"
#include "models/player.h"

live::FirstPages& live::First(const PlayerModel& player) {
  return player.Part<FirstPages>();
}
