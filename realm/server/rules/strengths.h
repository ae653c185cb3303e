#pragma once

#include "realm/server/realm.h"

namespace realm {

// What everything gives by now, and what heroes are with it.
void Reckon(Player& player);

}  // namespace realm
