#pragma once

#include <map>
#include <string>
#include <vector>

#include "battle/playback/script.h"

// A fighting script told turn by turn, and counted. Names stand in their side's colour as the
// viewer sees it, lines in that of who acts.
namespace battle {

// All that a turn's line, record and counts read is there and exists.
bool IsSound(const models::FightingScript& script, const Turn& turn);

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

namespace models {
class CombatReport;
class ScoutReport;
}  // namespace models
namespace ui {
class Label;
}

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
// A whole step, a blank line behind it.
void GetBattleLogs(const models::FightingScript& fightingScript, const battle::Step& Step,
                   std::string& scriptFull, bool showRole);

void GetSoldierStatictics(battle::Statictics& attackStatictics, battle::Statictics& defStatictics,
                          const models::FightingScript& fightingScript);

// Of a hero of a computer's side; empty when he has none of his own.
std::string NPCHeroName(const models::FightingScript& script, int leaderId);

// A turn's line as it is told while the battle plays: what one set out to do stands above, and what
// came of it below.
std::string OutcomeBelow(std::string line);

// The colours are meant for paper; on lacquer names have those of their armies in a battle: ours is
// red, the other indigo.
std::string OnLacquer(std::string line);

std::string GetBattleRole(int role);  // for the log: "Tiên Phong"
// For hero cells, with the troop's tactic on a second line; empty for an unknown role.
std::string GetBattleRole(int role, int actionType);
std::string GetBattleActionType(int actionType);

std::string BattleEffectSinhLuc(int amount);
std::string BattleEffectGiapChien(int amount);
std::string BattleEffectChienPhap(int amount);
std::string BattleEffectMuuLuoc(int amount);
std::string BattleEffectKCP(int amount);
std::string BattleEffectKML(int amount);
std::string BattleEffectNeTranh(int amount);
std::string BattleEffectChinhXac(int amount);
std::string BattleEffectTacticsProbability(int amount);

// The lines of the lists of reports; the second form leaves out the time.
void SetCombatReport(ui::Label& label, const models::CombatReport& report, bool isAttack);
void SetCombatReport2(ui::Label& label, const models::CombatReport& report, bool isAttack);
void SetScoutReport(ui::Label& label, const models::ScoutReport& report);

}  // namespace UIHelper
