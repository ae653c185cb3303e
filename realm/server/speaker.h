#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Somebody whom nobody plays, as he opens his mouth.
namespace realm {

class Realm;
struct Person;

struct Speaker {
  std::string id;
  int32_t guild = 0;
  enum Hearers { World, Guild, Alone } hearers = World;
};

// An answer with the facts in it that it names: as they are now, and as this speaker sees them.
std::string Spoken(Realm& realm, const Speaker& speaker, Person& asker, std::string_view words);

}  // namespace realm
