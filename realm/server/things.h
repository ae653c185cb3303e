#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "realm/server/advice.h"
#include "realm/server/answers.h"
#include "tables/forward.h"

namespace realm {

struct Gift;
struct Player;

// What stands in a castle, what can be held and who can be called, as far as the asker has it.
std::vector<Thing> ThingsFor(const Player& asker, advice::Stores stores);
// The market's page and the price of an item; empty when it has none.
std::string SoldAt(int32_t item);
std::string GoodsOf(const Gift& gift);  // "5.000 Vàng, 2 Nén nhang"
// Some heroes are in the tables for each land: who comes to the player's. A founder is himself.
int32_t ComesAs(const Player& player, const tables::HeroInfo& hero);
// Also by the names that people have learned elsewhere, with or without marks.
bool IsNamed(const tables::HeroInfo& hero, std::string_view said);
constexpr int32_t kTrungNhi = 62, kTrieuThiTrinh = 63;  // as all of them are called
bool Serves(const Player& player, int32_t who);         // one who is called so
// Of a building: how high it is, or when it can be.
int32_t LevelOf(const Player& player, int32_t building);
bool NeedsStudy(const Player& player, int32_t building);  // before it can be built
std::string Standing(const Player& player, int32_t building);

}  // namespace realm
