#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "realm/models/fights.h"

// Battles as a server would fight them, for whoever wants to see or to test one. The same name
// gives the same battle.
namespace realm {

struct Fought {
  FightingScript script;
  // Soldiers still standing, by side (the attacker first) and army role: its own count of what the
  // turns say.
  std::array<std::array<int, 7>, 2> left{};
};

// roles: everybody takes part, every strategy works once and fails once. ambush-won, ambush-lost:
// the attacker's wing lies in wait. camp: a defended supply camp falls. assault: one alone decides.
// no-supply: the defender can't be fought. raid: a short one. host: as many men as there can be.
// own-camp: the player's falls. lone-wing: one that meets no other.
std::vector<std::string_view> BattleNames();
Fought Fight(std::string_view name);

// Any mix of troops, tactics and turns that keeps to the rules, or seven troops on each side that
// all march; the same number gives the same.
Fought AnyBattle(uint32_t seed, bool full = false);

// How often a strategy works at a level, in percent.
using ChanceOf = int32_t (*)(int32_t strategy, int32_t level);

// A battle between two armies; `opening` has everything but its turns and its end. Without a rule
// strategies have any chance.
Fought Decide(FightingScript opening, ChanceOf chance = nullptr);

// The battle as content/battles keeps it: one turn a line.
std::string WriteBattle(const Fought& battle);

}  // namespace realm
