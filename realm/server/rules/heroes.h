#pragma once

#include <vector>

#include "realm/models/heroes.h"
#include "realm/server/realm.h"
#include "tables/forward.h"

// What other subjects need to know of heroes.
namespace realm {

// Uses an item that teaches a hero: `option` has him and the place. False: it teaches nothing.
bool Teach(Player& player, const tables::ItemInfo& item, const std::vector<int32_t>& option);
// Uses an item that is meant for a hero.
void UseOnHero(Player& player, const tables::ItemInfo& item, int32_t hero, int32_t count);
// Gives a hero the title that he has by now, and its strengths.
void AddTitle(const Player& player, Hero& hero);
void TakeTitle(Player& player, int32_t hero);

}  // namespace realm
