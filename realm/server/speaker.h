#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "realm/server/answers.h"

// Somebody whom nobody plays, as he opens his mouth.
namespace realm {

class Realm;
struct Person;

struct Speaker {
  std::string id;
  int32_t guild = 0;
  enum Hearers { World, Guild, Alone } hearers = World;
  const std::vector<Topic>* tales = nullptr;  // that others can't tell
};

// What he answers to each question of a line: the facts are as they are now, and as he sees them.
std::vector<Answer> Replies(Realm& realm, const Speaker& speaker, Person& asker,
                            std::string_view said);
// All of it, about the last of them.
Answer Reply(Realm& realm, const Speaker& speaker, Person& asker, std::string_view said);

}  // namespace realm
