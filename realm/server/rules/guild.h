#pragma once

#include <map>

#include "realm/server/realm.h"

namespace realm {

struct Guild;

// All guilds of the realm; the first ones were always there.
std::map<int32_t, Guild>& Guilds(Realm& realm);
const Guild& GuildOf(Realm& realm, int32_t id);  // an empty one when it is no more
// Makes somebody whom nobody plays a member of a guild, if it has room.
void Settle(Realm& realm, Person& person, int32_t guild);
// He has applied to it; those who are there already think about it for a while.
void AwaitAnswer(Realm& realm, const Person& person, int32_t guild);
void LeaveGuild(Realm& realm, Person& person);  // if he has one; others lead it on
// Makes him the president of a guild of his own, at whose door others wait.
void MakePresident(Realm& realm, Person& person);

}  // namespace realm
