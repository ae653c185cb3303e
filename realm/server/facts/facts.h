#pragma once

#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <utility>

#include "realm/server/advice.h"
#include "realm/server/realm.h"
#include "realm/server/speaker.h"

// What stands in the braces of an answer, as "{war}" or "{his level}". Each file here knows a
// subject: a fact is a function that is told who speaks to whom, and is registered by its name.
namespace realm {

struct Talk {
  Realm& realm;
  const Speaker& speaker;
  Person& asker;
  std::string_view said = {};
};
using Fact = std::string (*)(const Talk& talk);
bool RegisterFacts(std::initializer_list<std::pair<std::string_view, Fact>> facts);

// An answer as it is said: with each fact in its place.
std::string WithFacts(const Talk& talk, std::string_view words);

// Whoever speaks, with all that he has. Who was only a name in a list begins to live.
const Person& Self(const Talk& talk);
// Of these, which he has told the asker the longest ago.
std::string Anew(const Talk& talk, std::span<const std::string_view> ways);
advice::Stores StoresBefore(Speaker::Hearers hearers);

}  // namespace realm
