#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "platform/core/geometry.h"
#include "platform/core/ordered_map.h"

// What a battle's playback works on: both sides' troops, and every turn of the fighting script as
// the place where it is shown needs it.
namespace battle {

inline constexpr int kAttacker = 1, kDefender = 2;  // teams

// The places of the map. The two wing lanes face each other: the attacker's left wing meets the
// defender's right wing on the first.
enum class SoldierGroupId {
  TH1,  // the wing of the upper lane
  TH2,  // the wing of the lower lane
  VL,   // the supplies
  TP,   // the vanguard
  TQ1,  // the centre's three, from the top
  TQ2,
  TQ3,
  Any
};
inline constexpr int kGroups = static_cast<int>(SoldierGroupId::Any);

struct BattleTroop {
  int HeroId = 0;
  int SoldierType = 0;
  int NumUnits = 0;  // figures on the map
  std::string NPCName;
  int NumUnits2 = 0;  // soldiers deployed
  int Left = 0;       // soldiers at the end
  bool Stays = true;  // on the field to the end: neither beaten nor of the army that lost

  std::string LeaderName() const;
};
struct VLTroop {
  BattleTroop Troop;
  bool IsDefending = false;
};
struct THTroop {
  BattleTroop Troop;
  bool IsAmbush = false;
};
struct BattleTeamData {
  int TeamId = 0;
  std::optional<THTroop> TH1, TH2;
  std::optional<VLTroop> VL;
  std::optional<BattleTroop> TP;
  std::array<std::optional<BattleTroop>, 3> TQ;

  // None when the side has no such troop.
  const BattleTroop* Find(SoldierGroupId group) const;
  bool HasKind(int soldiers) const;
};
using Teams = std::array<BattleTeamData, 2>;  // by team, the attacker first

// Counts that end in 2 are soldiers of the script, the others figures on the map.
struct BattleTakeDmgInfo {
  SoldierGroupId GroupId = SoldierGroupId::Any;
  int Dead = 0;    // figures that fall
  int Dead2 = 0;   // soldiers lost
  int Alive2 = 0;  // soldiers left
};
struct BattleTacticsDmgInfo {
  SoldierGroupId GroupId = SoldierGroupId::Any;  // the target
  int TacticsId = 0;
  bool IsSuccess = false;
  int TeamId = 0;  // the target's
  int Died = 0, Died2 = 0, Alive2 = 0;
  SoldierGroupId AttackerGroupId = SoldierGroupId::Any;
  int WinTeamId = 0;         // 0 while the ground goes on
  std::optional<bool> Duel;  // whether the challenger wins it; none when nobody came
  std::vector<std::string> EffectTexts, EffectTexts2;  // over who used it, over the target
  std::string Log;
  OrderedMap<int32_t> ExtraInfo;  // the whole turn, of those that hit several groups
};
// The first strike of an ambush or of an assault.
struct BattleStrikeInfo {
  SoldierGroupId GroupId = SoldierGroupId::Any;
  int TeamId = 0;
  int Died = 0, Died2 = 0, Alive2 = 0;
  SoldierGroupId AttackerGroupId = SoldierGroupId::Any;
  int WinTeamId = 0;
  std::string Log;
};
using BattleAssaultDmgInfo = BattleStrikeInfo;
using BattleAmbushDmgInfo = BattleStrikeInfo;
struct BattleCombatDmgInfo {
  BattleTakeDmgInfo Atk, Def;
  int WinTeamId = 0;
  std::string Log;
};
struct BattleGroundResult {
  std::vector<BattleTacticsDmgInfo> TacticsResult;
  std::vector<BattleCombatDmgInfo> CombatResult;

  bool IsEmpty() const { return TacticsResult.empty() && CombatResult.empty(); }
};
struct BattleAmbushResult {
  std::optional<BattleAmbushDmgInfo> Ambush;
  std::optional<BattleGroundResult> Battle;
};
// None where the script has nothing for the place.
struct BattleResult {
  std::vector<BattleAssaultDmgInfo> Assault;
  std::optional<BattleGroundResult> TP, TH1, TH2, TQ;
  std::optional<BattleAmbushResult> TH1_AmbushAtk, TH1_AmbushDef, TH2_AmbushAtk, TH2_AmbushDef;
  std::optional<BattleGroundResult> VLAtk, VLDef;
};

namespace BattleHelper {

constexpr int EnemyTeamId(int teamId) {
  return teamId == kAttacker ? kDefender : kAttacker;
}
constexpr int GetAttackerTeamId(bool isTurnAttacker) {
  return isTurnAttacker ? kAttacker : kDefender;
}

// 0 for a troop that the side does not have.
int GetOrignalSoldiersOfGroup(const BattleTeamData& teamData, SoldierGroupId groupId);
int GetBattleSoldiersOfGroup(const BattleTeamData& teamData, SoldierGroupId groupId);

}  // namespace BattleHelper
}  // namespace battle
