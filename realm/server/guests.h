#pragma once

#include <map>
#include <string_view>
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

// How much an army is worth, as the arena lists it.
int32_t PowerOf(const std::map<int32_t, Troop>& army, const std::vector<Hero>& heroes);

// The first of them are the strongest.
constexpr int32_t kGuests = 96;
constexpr int32_t kFirstGuest = 8001;  // his id
bool IsGuest(std::string_view id);
// Who serves somebody whom nobody plays, at home and in every war: others for each neighbour.
constexpr int32_t kFollowers = 50;
constexpr int32_t FollowerOf(int32_t person, int32_t place) {
  constexpr int32_t kSteps[] = {11, 13, 17, 19};  // so that no two lead the same
  const int32_t number = person - kFirstGuest;
  return 1 + (number * 7 + place * kSteps[number / kFollowers % 4]) % kFollowers;
}
Side Guest(int32_t number);
Side GuestOf(std::string_view id);
// The same man with an army that comes close to a power.
Side GuestOfPower(int32_t number, int32_t power);

// Who marches out with soldiers of his own camp: they are as keen as it says there.
Side FromCamp(const Player& player, std::map<int32_t, Troop> army);
// Who has drawn up an army for this comes with it, everybody else with the one that he leads at
// home. Nobody takes these men from the camp, and all are fresh.
using DrawnUp = const std::map<int32_t, FormationTroop>& (*)(const Battle&);
Side ArmyOf(Realm& realm, const std::string& id, DrawnUp drawn_up);

constexpr int32_t kFresh = 1000;               // the strength of who has rested
using Survivors = std::map<int32_t, int32_t>;  // of a fight, by their places in the army
Survivors SurvivorsOf(const std::map<int32_t, Troop>& army);
// His army as the last fight has left it, or of each troop as many as his strength says; how many
// of a thousand these are.
int32_t Thin(Side& side, int32_t strong, const Survivors& left = {});
// Fewer of each, as his strength has fallen from one figure to another.
void Thin(Survivors& left, int32_t before, int32_t strong);
int64_t MenLeft(const std::map<int32_t, Troop>& army);  // after a fight
// What is left of an army's strength after a fight: it falls with its men, as the report counts
// them.
int32_t StrongAfter(const std::map<int32_t, Troop>& army, int32_t strong);

FightingScript Fight(Side attacker, Side defender, int32_t id, int64_t at);

}  // namespace realm
