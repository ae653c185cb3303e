#pragma once

#include "battle/playback/records.h"
#include "battle/texts/turns.h"
#include "models/forward/fights.h"

// From the server's fighting script to what the field shows. Nothing here decides an outcome: army
// roles become places, turns are handed to the ground where they happened, losses are scaled to the
// few figures drawn.
namespace battle {

namespace BattleHelper {

SoldierGroupId ConvertSoldierGroupId(int troopId, bool isAttacker);
int ConvertBattleSoldiers(int numUnits, int soldierType);
BattleTeamData LoadTeam(const models::FightingScript& script, bool isAttacker);

std::optional<BattleGroundResult> CreateBattleGroundResult(const models::FightingScript& script,
                                                           const Turns& turns,
                                                           SoldierGroupId groupId, bool showRole);
// For the supply camps, where others come to fight.
std::optional<BattleGroundResult> CreateBattleGroundResult(const models::FightingScript& script,
                                                           const Turns& turns,
                                                           SoldierGroupId groupId, int targetTeamId,
                                                           bool showRole);
std::optional<BattleAmbushResult> CreateBattleAmbushResult(const models::FightingScript& script,
                                                           const Turns& turns,
                                                           SoldierGroupId groupId,
                                                           int ambushTeamId);
std::vector<BattleAssaultDmgInfo> CreateBattleAssaultResult(const models::FightingScript& script,
                                                            const Turns& turns);

// One of those whom a strategy against several groups has hit.
SoldierGroupId GroupHit(const BattleTacticsDmgInfo& info, int index);

// How many figures stand for so many soldiers of a group.
int ShownLosses(const BattleTeamData& team, SoldierGroupId group, int lost);

// The whole script, losses already scaled.
BattleResult LoadBattleResult(const models::FightingScript& script, const Teams& teams);

}  // namespace BattleHelper

// Whether there is somebody to fight: a supply troop and at least one in the centre.
bool IsDefenderValid(const models::FightingScript& script);

}  // namespace battle
