/*
 * Turns the words of an answer into what is said, by putting live facts of the realm where names
 * stand in braces. Files of facts enter their functions into one shared table while the program
 * starts; WithFacts later looks them up there, calls them with the Talk and tidies the text that
 * results. Registration must be over before the first answer is made.
 */
#include "realm/server/facts/facts.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "realm/server/facts/castle_war.h"
#include "realm/server/people.h"

namespace realm {

// Built at its first use, so that other files may register before this one is initialized. Names
// are not copied: pass literals.
static std::map<std::string_view, Fact>& Facts() {
  static std::map<std::string_view, Fact> facts;
  return facts;
}
// The result lets a constant's initializer make the call. A name given twice throws.
bool RegisterFacts(std::initializer_list<std::pair<std::string_view, Fact>> facts) {
  for (const auto& fact : facts) {
    if (!Facts().insert(fact).second) throw std::logic_error(std::string(fact.first));
  }
  return true;
}

static std::string Told(const Talk& talk, std::string_view fact) {
  constexpr std::string_view kNextLevel = "{next level ";
  if (!fact.starts_with(kNextLevel)) return Facts().at(fact)(talk);
  // Of "{next level 5}" the rest is "5}", and stoi stops at the brace: 5.
  const int32_t building = std::stoi(std::string(fact.substr(kNextLevel.size())));
  return advice::NextLevel(talk.asker.player, building, talk.realm.Clock(),
                           StoresBefore(talk.speaker.hearers));
}

std::string WithFacts(const Talk& talk, std::string_view words) {
  // Asked for every answer: a war that nobody has seen is decided by it.
  const std::optional<std::string> now = WhileFought(talk);
  if (now && words.find("{war}") != words.npos) return *now;
  std::string told;
  for (size_t at = 0; at < words.size();) {
    const size_t begin = std::min(words.find('{', at), words.size());
    told += words.substr(at, begin - at);
    if (begin == words.size()) break;
    at = words.find('}', begin) + 1;
    const std::string fact = Told(talk, words.substr(begin, at - begin));
    // After an empty fact "a {x} b" would keep two spaces, so one goes.
    told += fact;
    // Some facts say nothing of him.
    if (fact.empty() && told.ends_with(' ')) told.pop_back();
  }
  if (told.starts_with(' ')) told.erase(0, 1);
  if (told.ends_with(' ')) told.pop_back();
  // Some guilds have the word in their name: "hội Hội chợ phiên".
  constexpr std::string_view kTwice[] = {"hội Hội ", "Hội Hội "};
  for (const std::string_view twice : kTwice) {
    for (size_t at = 0; (at = told.find(twice, at)) != told.npos;) {
      // Drops the first half: "hội Hội chợ phiên" becomes "Hội chợ phiên".
      told.erase(at, twice.size() / 2);
    }
  }
  // Texts of the game hold some words together; a chat has only plain spaces.
  constexpr std::string_view kHolds = "\u00A0";
  for (size_t at = 0; (at = told.find(kHolds, at)) != told.npos;) {
    told.replace(at, kHolds.size(), " ");
  }
  return told;
}

const Person& Self(const Talk& talk) {
  const Person* self = Meet(talk.realm, talk.speaker.id, talk.asker.server);
  // The asker stands in when Meet finds nobody, so there is a person to return.
  return self == nullptr ? talk.asker : *self;
}

std::string Anew(const Talk& talk, std::span<const std::string_view> ways) {
  return std::string(SaidLongestAgo(talk.speaker.id + " " + talk.asker.id, ways));
}

advice::Stores StoresBefore(Speaker::Hearers hearers) {
  return hearers == Speaker::World ? advice::Stores::Kept : advice::Stores::Told;
}

static const bool kFacts =
    RegisterFacts({{"{now}", [](const Talk& talk) { return HourOf(talk.realm.Clock()); }}});

}  // namespace realm
