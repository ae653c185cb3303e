#pragma once

#include "realm/server/people.h"
#include "tables/equipment.h"

// What the rules of equipment and of seals share.
namespace realm {

const tables::EquipInfo& KindOf(const Equip& equip);
bool IsSeal(const Equip& equip);
int32_t HighestLevel(const Equip& equip);
// In the store, or on the hero who wears it.
Equip& Find(Player& player, int32_t id, int32_t hero_id);
// What a refined piece gives the hero for whom it was refined, or another.
int32_t PerEffect(const Equip& equip, int32_t value, int32_t level, bool with_hero);

}  // namespace realm
