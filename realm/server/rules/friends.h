#pragma once

#include <string>
#include <string_view>

#include "realm/server/realm.h"

namespace realm {

// Somebody who lives here, by his number or his name. Whoever was only a name in a guild's list
// begins to live when the first turns to him.
Person* Meet(Realm& realm, std::string_view who, const std::string& server);
// Since when somebody is away; 0 while he is here. Those whom nobody plays come and go.
int64_t PresenceOf(const Person& person, int64_t now);
int64_t AwaySince(int32_t id, int64_t now);  // for those whom nobody plays

}  // namespace realm
