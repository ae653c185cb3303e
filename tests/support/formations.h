#pragma once

#include <gtest/gtest.h>

#include "data/rules/forces.h"
#include "data/rules/heroes.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "tables/heroes.h"

// The centre of an army has one kind of soldiers, and so has its supply when it marches along.
inline void ExpectOneBlock(const auto& army) {
  using namespace DataHelper::troop;
  int32_t kind = 0;
  for (const auto& [role, troop] : army) {
    if (role < kSupply || (role == kSupply && troop.Tactic() == kDefendCamp)) continue;
    if (kind == 0) kind = troop.SoldierType();
    EXPECT_EQ(troop.SoldierType(), kind) << "place " << role;
  }
}

// No hero of `army` leads more men than he could for a player who has given him the best rank.
inline void ExpectNoMoreThanPlayersLead(const auto& army, const auto& heroes) {
  constexpr int32_t kOfBestRank = 220;
  for (const auto& [role, troop] : army) {
    for (const auto& hero : heroes) {
      if (hero.Id() != troop.LeaderId()) continue;
      EXPECT_LE(troop.DeployedSoldiers(), DataHelper::SoldiersLedBy(hero, troop.SoldierType()));
      const auto& who = tables::HeroInfo::mapInfo.OrUnknown(hero.Id());
      EXPECT_LE(hero.Attributes().Soldiers(),
                DataHelper::HeroLevelSoldiers(who, hero.Level(), hero.RebornCount()) + kOfBestRank);
    }
  }
}
