#pragma once

#include <string>

#include "realm/server/realm.h"

namespace realm {

struct ChatRecord;

// Tells all members of a guild, who read it again whenever they come back. `but` knows it already.
void SayInGuild(Realm& realm, int32_t guild, const ChatRecord& line, const Person* but = nullptr);
// What somebody whom nobody plays says to a player: his lines take turns.
std::string NextLine(Person& to);

}  // namespace realm
