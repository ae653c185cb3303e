#pragma once

#include <vector>

#include "realm/models/heroes.h"
#include "realm/server/realm.h"
#include "tables/forward.h"

// What other subjects need to know of heroes.
namespace realm {

// An item that teaches a hero: `option` has him and the place. False for all other items.
bool Teach(Player& player, const tables::ItemInfo& item, const std::vector<int32_t>& option);
// An item that is meant for a hero.
void UseOnHero(Player& player, const tables::ItemInfo& item, int32_t hero, int32_t count);
// The title that he holds by now, and what it gives him.
void AddTitle(const Player& player, Hero& hero);
void TakeTitle(Player& player, int32_t hero);

}  // namespace realm
