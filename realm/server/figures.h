#pragma once

#include "data/player/player.h"
#include "realm/player.h"

namespace realm {

// The formulas that the client shows its figures by, for a person of the realm.
class Figures {
 public:
  Figures(const Player& player, int64_t now);
  PlayerState model;
};

}  // namespace realm
