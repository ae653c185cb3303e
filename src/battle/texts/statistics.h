#pragma once

#include <map>

#include "battle/texts/turns.h"
#include "models/forward/fights.h"

// Counts what each troop of a fighting script did.
namespace battle {

// What one troop did and suffered.
struct BattleSoldiersStatictics {
  int32_t Role = 0;
  int64_t KillTacticsSoldiers = 0;
  int64_t NumAtkTacticsSuccess = 0;
  int64_t TotalAtkTactics = 0;
  int64_t DiedTacticsSoldiers = 0;
  int64_t NumDefTacticsSuccess = 0;
  int64_t TotalDefTactics = 0;
  int64_t TotalMelee = 0;
  int64_t KillMeleeSoldiers = 0;
  int64_t DiedMeleeSoldiers = 0;
  int64_t KillAmbushSoldiers = 0;
  int64_t DiedAmbushSoldiers = 0;
  int64_t TotalDefSwoop = 0;
  int64_t KillSwoopSoldiers = 0;
  int64_t DiedSwoopSoldiers = 0;
};
using Statictics = std::map<int32_t, BattleSoldiersStatictics>;  // by role

}  // namespace battle

namespace UIHelper {

void GetSoldierStatictics(battle::Statictics& attackStatictics, battle::Statictics& defStatictics,
                          const models::FightingScript& fightingScript);

}  // namespace UIHelper
