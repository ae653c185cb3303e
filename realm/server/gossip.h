#pragma once

#include <array>
#include <string>
#include <vector>

#include "realm/server/realm.h"

// What neighbours say among themselves when it has been quiet.
namespace realm {

struct Remark {
  const Person* who = nullptr;
  std::string words;
};
// Somebody's line and what another one answers: what hasn't been heard in the chat for the longest
// time, by two who can say it of themselves. `turn` lets others begin each time.
std::array<Remark, 2> Gossip(Realm& realm, const std::vector<Person*>& talkers, size_t turn);

}  // namespace realm
