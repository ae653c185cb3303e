#pragma once

#include "realm/models/fights.h"
#include "realm/server/facts/facts.h"

namespace realm {

// What somebody sends to war, and who is best sent against them.
std::string WayToBeat(const Player& player);
std::string WayToBeat(const std::map<int32_t, Troop>& army);

}  // namespace realm
