#pragma once

#include "data/rules/forces.h"
#include "models/heroes.h"
#include "models/tile_war.h"
#include "session/requests/account.h"

// The army that he leads in a war, with too few soldiers for any enemy.
inline ForceData WeakArmy(const models::TileBattle& of_war) {
  std::map<int32_t, int64_t> soldiers{{2, 300}};
  return DataHelper::MakeForceData(DataHelper::RecordsOf(of_war.ForceInCombat()),
                                   Player().Heroes().Heroes_().Values(), soldiers);
}
