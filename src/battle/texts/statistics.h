#pragma once

#include <map>

#include "battle/texts/turns.h"

// A fighting script counted.
namespace battle {

// What one troop did and suffered.
struct BattleSoldiersStatictics {
  int32_t Role = 0;
  int32_t KillTacticsSoldiers = 0;
  int32_t NumAtkTacticsSuccess = 0;
  int32_t TotalAtkTactics = 0;
  int32_t DiedTacticsSoldiers = 0;
  int32_t NumDefTacticsSuccess = 0;
  int32_t TotalDefTactics = 0;
  int32_t TotalMelee = 0;
  int32_t KillMeleeSoldiers = 0;
  int32_t DiedMeleeSoldiers = 0;
  int32_t KillAmbushSoldiers = 0;
  int32_t DiedAmbushSoldiers = 0;
  int32_t TotalDefSwoop = 0;
  int32_t KillSwoopSoldiers = 0;
  int32_t DiedSwoopSoldiers = 0;
};
using Statictics = std::map<int32_t, BattleSoldiersStatictics>;  // by role

}  // namespace battle

namespace UIHelper {

void GetSoldierStatictics(battle::Statictics& attackStatictics, battle::Statictics& defStatictics,
                          const models::FightingScript& fightingScript);

}  // namespace UIHelper
