#pragma once

#include "realm/server/facts/facts.h"

namespace realm {
struct Guild;

int32_t RoomIn(const Guild& guild);
const Guild* OpenGuild(const Talk& talk);  // his own, or the first that has room
std::string Room(const Talk& talk);        // where the asker could join
// Those that he names or means, side by side; empty of fewer than two.
std::string GuildsCompared(const Talk& talk);

}  // namespace realm
