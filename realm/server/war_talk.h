#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// What somebody of the guild says who fights beside the player in a war that still runs.
namespace realm {

class Realm;
struct Person;

struct WarQuestion {
  enum About { Road, Sides, Help, Where, Men, Posts, Needs } about;
  int32_t road = -1;  // of the castle, from above, if he has named one
};
struct Comrade {
  std::string id, name, words;
};
// None while the player looks at no war, or nobody else of his guild has come; nor when he asks
// somebody by his id who isn't there.
std::optional<Comrade> AskComrade(Realm& realm, const Person& asker, const WarQuestion& question,
                                  std::string_view whom = "");

}  // namespace realm
