#pragma once

#include <functional>

#include "data/rules/equipment.h"
#include "heroes/hero_execute_list.h"

// A tap on a place of a hero: shows what he wears there, or lets the player choose for an empty
// one. Seals come with the owner's level.
void ChangeHeroEquip(const HeroPtr& hero, DataHelper::Slot slot, int32_t peak_level);
// Shows what somebody else's hero wears in a place. Nothing can be changed.
void ViewHeroEquip(const HeroPtr& hero, DataHelper::Slot slot);

// Chooses from the store what a hero wears in a place, or nothing in place of what he has there.
// `changed` runs when the server has agreed.
void PickHeroEquip(
    const HeroPtr& hero, DataHelper::Slot slot, std::function<void()> changed = [] {});
