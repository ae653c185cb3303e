#pragma once

#include <map>
#include <vector>

#include "realm/models/battle.h"
#include "realm/models/fights.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"

// Warriors who are made up, for tournaments and wars in which the realm's own people are too few.
namespace realm {

class Realm;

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
// His army under somebody else's name.
Side GuestAs(int32_t number, const std::string& id, const std::string& name, int32_t warlord);

// Who lives here comes with the army that he has drawn up, a guest with his own.
using DrawnUp = const std::map<int32_t, FormationTroop>& (*)(const Battle&);
Side ArmyOf(Realm& realm, const std::string& id, DrawnUp drawn_up);

constexpr int32_t kFresh = 1000;        // the strength of who has rested
void Thin(Side& side, int32_t strong);  // as many men are left as his strength says

FightingScript Fight(Side attacker, Side defender, int32_t id, int64_t at);

}  // namespace realm
