#pragma once

#include "realm/server/realm.h"

namespace realm {

// Computes anew how strong the heroes are with all that they wear and know.
void Reckon(Player& player);

}  // namespace realm
