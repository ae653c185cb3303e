#pragma once

#include <map>
#include <string_view>
#include <vector>

#include "realm/models/battle.h"
#include "realm/models/fights.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"

// Armies that meet, and warriors who are made up where the realm's own people are too few.
namespace realm {

struct Player;

struct Side {
  Index who;
  std::map<int32_t, Troop> army;
  std::vector<Hero> heroes;
  int32_t morale = 100;
  int32_t strong = 0;
};

// How much an army is worth.
int32_t PowerOf(const std::map<int32_t, Troop>& army, const std::vector<Hero>& heroes);
int32_t PowerOf(const Player& player, const std::map<int32_t, FormationTroop>& drawn_up);

// Warriors who are made up, the strongest first.
constexpr int32_t kGuests = 96;
constexpr int32_t kFirstGuest = 8001;  // the id of the first
bool IsGuest(std::string_view id);
Side Guest(int32_t number);
// The heroes of a person whom nobody plays. Neighbours have different ones.
constexpr int32_t kFollowers = 50;
constexpr int32_t FollowerOf(int32_t person, int32_t place) {
  constexpr int32_t kSteps[] = {11, 13, 17, 19};  // so that no two lead the same
  const int32_t number = person - kFirstGuest;
  return 1 + (number * 7 + place * kSteps[number / kFollowers % 4]) % kFollowers;
}

Side Led(const Player& player, std::map<int32_t, Troop> army);
// An army whose men aren't taken from the camp, and are fresh.
Side Led(const Player& player, const std::map<int32_t, FormationTroop>& drawn_up);
// An army of soldiers from his camp, with the camp's morale.
Side FromCamp(const Player& player, std::map<int32_t, Troop> army);

constexpr int32_t kFresh = 1000;                        // the strength of who has rested
void Thin(Side& side, int32_t strong);                  // leaves so many men of a thousand
int64_t MenLeft(const std::map<int32_t, Troop>& army);  // who still stand after a fight
// An army's strength falls with its men.
int32_t StrongAfter(const std::map<int32_t, Troop>& army, int32_t strong);

int32_t NextScript(int64_t now);  // the number of a battle
FightingScript Fight(Side attacker, Side defender, int32_t id, int64_t at);

}  // namespace realm
