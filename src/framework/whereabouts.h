#pragma once

#include <utility>

#include "platform/core/event.h"
#include "platform/core/world.h"

// Where the player is. Whoever leads him there says so; everybody else asks here, or listens.
class Whereabouts {
 public:
  enum Place { Lands, Battle };  // his castle, and all that opens from it; the field

  static Whereabouts& Instance() { return World::Instance().Part<Whereabouts>(); }  // of this world

  Place Now() const { return now_; }
  void Enter(Place place) {
    if (std::exchange(now_, place) != place) changed(place);
  }
  Event<Place> changed;

 private:
  Place now_ = Lands;
};

inline bool IsInBattle() {
  return Whereabouts::Instance().Now() == Whereabouts::Battle;
}
