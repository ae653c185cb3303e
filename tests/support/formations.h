#pragma once

#include <gtest/gtest.h>

#include "data/rules/forces.h"
#include "models/fights.h"

// What binds every army: the centre has one kind of soldiers, and a supply that marches the same.
inline void ExpectOneBlock(const auto& army) {
  using namespace DataHelper::troop;
  int32_t kind = 0;
  for (const auto& [role, troop] : army) {
    if (role < kSupply || (role == kSupply && troop.Tactic() == kDefendCamp)) continue;
    if (kind == 0) kind = troop.SoldierType();
    EXPECT_EQ(troop.SoldierType(), kind) << "place " << role;
  }
}
