#pragma once

#include <string>
#include <vector>

#include "realm/server/realm.h"

// Others who live on a server, so that nobody is alone there.
namespace realm {

std::vector<Person*> Neighbours(Realm& realm, const std::string& server);
bool LivesAmongMarshals(const Realm& realm);  // false: among lords of some weeks
// No two armies are alike: each troop of his keeps `least` percent of its men, or up to half more.
void Vary(Player& player, int number, int32_t least);
// His palace is no higher than his rank lets anybody build.
void FitPalace(Player& player);

}  // namespace realm
