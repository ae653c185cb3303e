#pragma once

#include <map>
#include <vector>

#include "realm/models.h"

// Warriors who are made up, for tournaments and wars in which the realm's own people are too few.
namespace realm {

struct Side {
  Index who;
  std::map<int32_t, Troop> army;
  std::vector<Hero> heroes;
  int32_t morale = 100;
  int32_t strong = 0;
};

// From 0 to 71; the first are the strongest.
constexpr int32_t kFirstGuest = 8001;  // his id
Side Guest(int32_t number);
FightingScript Fight(Side attacker, Side defender, int32_t id, int64_t at);

}  // namespace realm
