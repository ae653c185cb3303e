// Any fighting script: what the battle and its report make of it.

#include "battle/playback/script.h"
#include "battle/texts/statistics.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/log.h"
#include "tables/heroes.h"
#include "tables/rules.h"

extern "C" int LLVMFuzzerInitialize(int*, char***) {
  logging::SetEnabled("Battle", false);
  // Turns that name what no table has are left out: here is something of all they may name.
  for (int id = 1; id <= 140; ++id) tables::HeroInfo::mapInfo.Add({.id = id});
  for (int id = 1; id <= 6; ++id) tables::SoldierInfo::mapInfo.Add({.id = id, .Unit = 1 + id % 2});
  for (int id = 1; id <= 80; ++id) tables::StrategyInfo::mapInfo.Add({.id = id});
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  const wire::Bytes bytes(data, data + size);
  models::FightingScript script;
  try {
    script.Sync(wire::Value(bytes), nullptr);
  } catch (const std::exception&) {
  }
  const battle::Teams teams = {battle::BattleHelper::LoadTeam(script, true),
                               battle::BattleHelper::LoadTeam(script, false)};
  battle::BattleHelper::LoadBattleResult(script, teams);
  battle::Statictics attackers, defenders;
  UIHelper::GetSoldierStatictics(attackers, defenders, script);
  return 0;
}
