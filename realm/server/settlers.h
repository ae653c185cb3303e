#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "realm/server/realm.h"

// Who lives in the realm when it begins.
namespace realm {

// Makes of a blank person a "newcomer", a "lord" of some weeks, a "marshal" of some months, a
// "giant" with all that a marshal has, but the longest names and numbers that screens must hold, a
// "king" of many years, or a "stranger" who has yet to choose his kingdom. 0 is the kingdom that
// his kind mostly comes from; only those whom nobody plays come with another.
void Settle(Person& person, std::string_view kind, int64_t now, int32_t kingdom = 0);
// So long nobody attacks a newcomer.
inline constexpr int64_t kFirstTruce = 3 * 86400;
// How a person or guild is called in this realm: as long as it gets where a giant lives.
std::string NameHere(const Realm& realm, std::string_view name);

}  // namespace realm
