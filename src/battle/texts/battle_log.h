#pragma once

#include <string>
#include <vector>

#include "battle/texts/turns.h"
#include "models/forward/fights.h"

// A fighting script told turn by turn, for lacquer grounds. Names have the colour of their army's
// standards as the viewer sees them, lines that of who acts.
namespace UIHelper {

// One strategy turn. The lists, when given, take what rises over its user and over its target.
void GetBattleTacticsLog(const models::FightingScript& script, const battle::Turn& turn,
                         std::string& Log, std::vector<std::string>* Effects,
                         std::vector<std::string>* Effects2, bool showRole);
void GetBattleBattleCombatLog(const models::FightingScript& script, const battle::Turn& turn,
                              std::string& Log, bool showRole);
void GetBattleAmbushDmgLog(const models::FightingScript& script, const battle::Turn& turn,
                           std::string& Log);
void GetBattleAssaultDmgLog(const models::FightingScript& script, const battle::Turn& turn,
                            std::string& Log);
// Whatever kind of turn it is.
void GetTurnLog(const models::FightingScript& script, const battle::Turn& turn, std::string& Log,
                bool showRole);
// The own name of a hero whom the computer leads; empty when he has none.
std::string NPCHeroName(const models::FightingScript& script, int leaderId);

// A line in which the chance of a strategy is smaller and paler than its name. `explains` writes
// out what its letters stand for.
std::string WithQuietChance(std::string line, bool explains = false);
// A turn's line as it is told while the battle plays: what one set out to do stands above, and what
// came of it below.
std::string OutcomeBelow(std::string line);

}  // namespace UIHelper
