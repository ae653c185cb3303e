#pragma once

#include <map>
#include <optional>
#include <string>

#include "realm/models/fights.h"
#include "realm/server/facts/facts.h"

namespace realm {

// What somebody sends to war, and who is best sent against them.
std::string WayToBeat(const Player& player);
std::string WayToBeat(const std::map<int32_t, Troop>& army);
// How well somebody's soldiers of a kind are trained; 0 when he can't recruit them yet.
int32_t TrainedTo(const Player& player, int32_t kind);
// Why he lost in the war where he stands now, and what to do about it; nothing to who is in none.
std::optional<std::string> AfterDefeat(const Talk& talk);

}  // namespace realm
