#pragma once

#include "realm/server/facts/facts.h"

namespace realm {

// What somebody sends to war, and who is best sent against them.
std::string WayToBeat(const Player& player);

}  // namespace realm
