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

// Soldiers that are in the camp, by kind. Armies for the start, with so many for defence.
int64_t& Camp(Player& player, int32_t kind);
constexpr int32_t kArmyRoles = 7;
const std::map<int32_t, FormationTroop>& OnWatch(const Battle& battle);
std::map<int32_t, FormationTroop>& OnWatch(Battle& battle);
// Takes the soldiers on watch from the camp, or puts them back with -1.
void Watch(Player& player, int from_camp);
void DrawUp(Player& player, int defences);
// What he has earned raises his rank, and that opens places in his armies.
void Honour(Player& player, int64_t glory);
// Its leaders learn from a battle, and are named in what it has brought.
void Teach(Player& player, const std::map<int32_t, Troop>& army, int64_t exp, Gift& brought);
// An army as the player asks for it, as far as it is his: an entry for each role.
std::map<int32_t, FormationTroop> Accepted(const Player& player, const Formation& asked);
int32_t LedBy(const Hero& hero, int32_t kind);  // how many soldiers of a kind
// Where soldiers cost nothing: each leader has as many as he can lead.
std::map<int32_t, FormationTroop> Filled(const Player& player,
                                         std::map<int32_t, FormationTroop> army);
// His first army for attacks, filled.
std::map<int32_t, FormationTroop> AtFullStrength(const Player& player);
bool HasLeader(const std::map<int32_t, FormationTroop>& army);
// For a battle: one troop, those of a kept army that have men, and who leads them.
Troop March(const Player& player, const FormationTroop& troop);
std::map<int32_t, Troop> March(const Player& player, const std::map<int32_t, FormationTroop>& army);
std::vector<Hero> Leaders(const Player& player, const std::map<int32_t, Troop>& army);

}  // namespace realm
