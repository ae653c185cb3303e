#pragma once

#include <array>

#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/server/realm.h"
#include "tables/equipment.h"

// What the rules of equipment and of seals share.
namespace realm {

// What a hero wears; the last is his seal.
struct Worn {
  Equip Hero::* piece;
  Attributes Hero::* attributes;
};
inline constexpr std::array<Worn, 7> kWorn = {{{&Hero::Helmet, &Hero::HelmetAtt},
                                               {&Hero::Armor, &Hero::ArmorAtt},
                                               {&Hero::Weapon, &Hero::WeaponAtt},
                                               {&Hero::Riding, &Hero::RidingAtt},
                                               {&Hero::Gloves, &Hero::GlovesAtt},
                                               {&Hero::Boots, &Hero::BootsAtt},
                                               {&Hero::Seal, &Hero::SealAtt}}};
void TakeOff(Player& player, Hero& hero, const Worn& worn);  // and puts it into the store

const tables::EquipInfo& KindOf(const Equip& equip);
bool IsSeal(const Equip& equip);
int32_t HighestLevel(const Equip& equip);
// The piece in the store, or on the hero who wears it.
Equip& Find(Player& player, int32_t id, int32_t hero_id);
// What a refined piece gives the hero for whom it was refined, or another.
int32_t PerEffect(const Equip& equip, int32_t value, int32_t level, bool with_hero);

}  // namespace realm
