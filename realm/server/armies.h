#pragma once

#include <map>
#include <vector>

#include "realm/server/realm.h"

// What the realm's rules need of armies.
namespace realm {

struct FormationTroop;
struct Gift;
struct Hero;
struct Troop;

int64_t& Camp(Player& player, int32_t kind);  // soldiers of a kind who are in the camp
constexpr int32_t kArmyRoles = 7;
const std::map<int32_t, FormationTroop>& OnWatch(const Battle& battle);
std::map<int32_t, FormationTroop>& OnWatch(Battle& battle);
// Takes the soldiers on watch from the camp, or puts them back with -1.
void Watch(Player& player, int from_camp);
void DrawUp(Player& player, int defences);  // his first armies, so many of them for defence
// Glory raises his rank, and a rank opens places in his armies.
void Honour(Player& player, int64_t glory);
// The leaders of an army learn from a battle; `brought` names them.
void Teach(Player& player, const std::map<int32_t, Troop>& army, int64_t exp, Gift& brought);
// The army that was asked for, as far as the player has it, with an entry for each role.
std::map<int32_t, FormationTroop> Accepted(const Player& player, const Formation& asked);
// In a war its leaders are as they were when the player entered it.
std::map<int32_t, FormationTroop> Accepted(const Player& player, const Formation& asked,
                                           const std::map<int32_t, Hero>& leaders);
int32_t LedBy(const Hero& hero, int32_t kind);  // how many soldiers of a kind he can lead
// An army where soldiers cost nothing: each leader has as many as he can lead.
std::map<int32_t, FormationTroop> Filled(const Player& player,
                                         std::map<int32_t, FormationTroop> army);
// His first army for attacks, where soldiers cost nothing.
std::map<int32_t, FormationTroop> AtFullStrength(const Player& player);
bool HasLeader(const std::map<int32_t, FormationTroop>& army);
// What goes into battle: one troop, or all of an army that have men, and their leaders.
Troop March(const Player& player, const FormationTroop& troop);
std::map<int32_t, Troop> March(const Player& player, const std::map<int32_t, FormationTroop>& army);
std::vector<Hero> Leaders(const Player& player, const std::map<int32_t, Troop>& army);

}  // namespace realm
