/*
 * Turns a fighting script into what the playback shows. LoadTeam builds a side's troops with their
 * soldiers and figures; LoadBattleResult sorts the turns of the five steps by place and records
 * losses in soldiers. Only after that does Scaling work out from the teams how many figures fall,
 * so both teams must be loaded before the result. Troops and turns alike name the wings by lane,
 * which keeps them matched.
 */
#include "battle/playback/script.h"

#include <algorithm>
#include <cmath>

#include "battle/strategies/strategies.h"
#include "battle/texts/battle_log.h"
#include "battle/texts/ending.h"
#include "data/rules/forces.h"
#include "data/rules/heroes.h"
#include "data/texts.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "tables/heroes.h"

namespace battle {

namespace troop = DataHelper::troop;
using models::FightingScript;
using models::Troop;

namespace {

constexpr int kMostFigures[] = {20, 20, 20, 6, 12, 20};  // by kind of soldiers, from 1

// A turn as the field sees it.
struct Move {
  const Turn& turn;
  // Members are initialised in the order they are declared, so the teams have to stay above the
  // places worked out from them.
  int actor_team = IsByAttacker(turn) ? kAttacker : kDefender;
  int target_team = BattleHelper::EnemyTeamId(actor_team);
  // The attacker's left wing and the defender's right wing both become TH1, so a fight between
  // them has the same place as actor and target.
  SoldierGroupId actor =
      BattleHelper::ConvertSoldierGroupId(turn[key::Actor], actor_team == kAttacker);
  SoldierGroupId target =
      BattleHelper::ConvertSoldierGroupId(turn[key::Target], target_team == kAttacker);
  Action action = static_cast<Action>(turn[key::Action]);

  int Winner() const { return turn.ValueOr(key::TargetBeaten, 0) >= 1 ? actor_team : 0; }
};

// Died stays 0 here, as Scaling fills in the figures later. A tactic that failed keeps its losses
// at 0, and Duel stays without a value unless the turn is marked as one.
BattleTacticsDmgInfo TacticOf(const FightingScript& script, const Move& move, bool show_role) {
  const Turn& turn = move.turn;
  BattleTacticsDmgInfo info;
  info.GroupId = move.target;
  info.TeamId = move.target_team;
  info.AttackerGroupId = move.actor;
  info.TacticsId = turn[key::Strategy];
  info.IsSuccess = move.action == Action::TacticSuccess;
  info.WinTeamId = move.Winner();
  if (turn.ValueOr(key::IsDuel, 0) >= 1) info.Duel = turn.ValueOr(key::ActorWinsDuel, 0) >= 1;
  if (info.IsSuccess) {
    const Strategy::Show show = FindStrategy(info.TacticsId)->show;
    const bool own = show == Strategy::Bribe;  // the price is paid by who bribes
    info.Died2 = turn.ValueOr(own ? key::ActorLost : key::TargetLost, 0);
    info.Alive2 = turn.ValueOr(own ? key::ActorLeft : key::TargetLeft, 0);
    if (show == Strategy::Curse || show == Strategy::Chaos) info.ExtraInfo = turn.CopyValues();
  }
  UIHelper::GetBattleTacticsLog(script, turn, info.Log, &info.EffectTexts, &info.EffectTexts2,
                                show_role);
  return info;
}

// Losses are sorted by team, not by who acted: when the defender acts, loses 30 and kills 50, Atk
// gets 50 and Def 30. The 0 is the count of figures, left for Scaling.
BattleCombatDmgInfo CombatOf(const FightingScript& script, const Move& move, bool show_role) {
  const Turn& turn = move.turn;
  const BattleTakeDmgInfo actor{move.actor, 0, turn[key::ActorLost], turn[key::ActorLeft]};
  const BattleTakeDmgInfo target{move.target, 0, turn[key::TargetLost], turn[key::TargetLeft]};
  BattleCombatDmgInfo info;
  info.Atk = move.actor_team == kAttacker ? actor : target;
  info.Def = move.actor_team == kAttacker ? target : actor;
  const bool target_beaten = turn[key::TargetBeaten] >= 1;
  // A target that holds has won the place for its team, whatever became of the actor. The actor
  // wins only by beating the target and standing himself; when both are beaten WinTeamId stays 0.
  if (!target_beaten) {
    info.WinTeamId = move.target_team;
  } else if (turn[key::ActorBeaten] < 1) {
    info.WinTeamId = move.actor_team;
  }
  UIHelper::GetBattleBattleCombatLog(script, turn, info.Log, show_role);
  return info;
}

BattleStrikeInfo StrikeOf(const Move& move) {
  BattleStrikeInfo info;
  info.GroupId = move.target;
  info.TeamId = move.target_team;
  info.Died2 = move.turn[key::TargetLost];
  info.Alive2 = move.turn[key::TargetLeft];
  info.AttackerGroupId = move.actor;
  info.WinTeamId = move.Winner();
  return info;
}

// Without turns there is no result, but turns of which none is taken give an empty one, so a value
// alone doesn't prove that there was a fight. Ambushes and assaults are passed over. Tactics and
// melees keep the script's order within their own list, but not between the two.
template <class Takes>
std::optional<BattleGroundResult> Collect(const FightingScript& script, const Turns& turns,
                                          bool show_role, const Takes& takes) {
  if (turns.empty()) return std::nullopt;
  BattleGroundResult result;
  for (const Turn* turn : turns) {
    const Move move{*turn};
    if (!takes(move)) continue;
    if (move.action == Action::TacticSuccess || move.action == Action::TacticFailure) {
      result.TacticsResult.push_back(TacticOf(script, move, show_role));
    } else if (move.action == Action::Melee) {
      result.CombatResult.push_back(CombatOf(script, move, show_role));
    }
  }
  return result;
}

// From soldiers to figures.
class Scaling {
 public:
  explicit Scaling(const Teams& teams) : teams_(teams) {}

  void Apply(std::optional<BattleGroundResult>& ground) const {
    if (!ground) return;
    for (BattleTacticsDmgInfo& tactic : ground->TacticsResult) Apply(tactic);
    for (BattleCombatDmgInfo& combat : ground->CombatResult) {
      combat.Atk.Dead = Shown(kAttacker, combat.Atk.GroupId, combat.Atk.Dead2);
      combat.Def.Dead = Shown(kDefender, combat.Def.GroupId, combat.Def.Dead2);
    }
  }
  void Apply(std::optional<BattleAmbushResult>& ambush) const {
    if (!ambush) return;
    if (ambush->Ambush) Apply(*ambush->Ambush);
    Apply(ambush->Battle);
  }
  void Apply(BattleStrikeInfo& strike) const {
    strike.Died = Shown(strike.TeamId, strike.GroupId, strike.Died2);
  }

 private:
  void Apply(BattleTacticsDmgInfo& tactic) const {
    if (!tactic.IsSuccess) return;
    const Strategy& strategy = *FindStrategy(tactic.TacticsId);
    if (strategy.Kills()) {
      tactic.Died = Shown(tactic.TeamId, tactic.GroupId, tactic.Died2);
    } else if (strategy.show == Strategy::Bribe) {
      // TeamId and GroupId name the target, while Died2 of a bribe counts the briber's men, so the
      // other team and AttackerGroupId are looked up.
      tactic.Died =
          Shown(BattleHelper::EnemyTeamId(tactic.TeamId), tactic.AttackerGroupId, tactic.Died2);
    } else if (strategy.show == Strategy::Chaos) {
      OrderedMap<int32_t>& turn = tactic.ExtraInfo;
      const int hits = turn[key::Hits];
      for (int i = 0; i < hits; ++i) {
        // The figures go under the negated key and leave the soldiers under the positive one: with
        // two hits, HitLost and HitLost + 1 are read and their negatives written.
        turn[-(key::HitLost + i)] =
            Shown(tactic.TeamId, BattleHelper::GroupHit(tactic, i), turn[key::HitLost + i]);
      }
    }
  }
  int Shown(int team, SoldierGroupId group, int lost) const {
    return BattleHelper::ShownLosses(teams_[team - 1], group, lost);
  }

  const Teams& teams_;
};

bool IsDefenderRoleValid(const FightingScript& script, int role) {
  const Troop* troop = script.DefenderArmy().Find(role);
  if (troop == nullptr || !IsLed(*troop) || troop->DeployedSoldiers() <= 0 ||
      troop->SoldierLevel() == 0) {
    return false;
  }
  return std::ranges::any_of(script.DefenderHeroes(), [&](const models::Hero& hero) {
    return hero.Id() == troop->LeaderId();
  });
}

}  // namespace

// The supplies and at least one of the three centre troops must have soldiers and a leader among
// the defender's heroes; vanguard and wings may be missing.
bool IsDefenderValid(const FightingScript& script) {
  return !script.DefenderHeroes().empty() && IsDefenderRoleValid(script, troop::kSupply) &&
         (IsDefenderRoleValid(script, troop::kCentre) ||
          IsDefenderRoleValid(script, troop::kCentre + 1) ||
          IsDefenderRoleValid(script, troop::kLastCentre));
}

namespace BattleHelper {

SoldierGroupId ConvertSoldierGroupId(int troopId, bool isAttacker) {
  switch (troopId) {
    case troop::kVanguard:
      return SoldierGroupId::TP;
    case troop::kLeftWing:
      return isAttacker ? SoldierGroupId::TH1 : SoldierGroupId::TH2;
    case troop::kRightWing:
      return isAttacker ? SoldierGroupId::TH2 : SoldierGroupId::TH1;
    case troop::kSupply:
      return SoldierGroupId::VL;
    case troop::kCentre:
      return SoldierGroupId::TQ1;
    case troop::kCentre + 1:
      return SoldierGroupId::TQ2;
    default:
      return SoldierGroupId::TQ3;
  }
}

// Small troops show one figure for each soldier: of kind 4, 3 soldiers give 3 figures and 100 give
// 6. An unknown kind gives 0, which makes LoadTeam leave the troop out.
int ConvertBattleSoldiers(int numUnits, int soldierType) {
  if (soldierType < 1 || soldierType > static_cast<int>(std::size(kMostFigures))) return 0;
  return std::min(numUnits, kMostFigures[soldierType - 1]);
}

BattleTeamData LoadTeam(const FightingScript& script, bool isAttacker) {
  const bool won = script.IsAttackerWin() == isAttacker;
  const std::vector<int> beaten = Beaten(script, isAttacker);
  const auto load = [&](int role) -> std::optional<BattleTroop> {
    const Troop* troop = ArmyOf(script, isAttacker).Find(role);
    if (troop == nullptr || !IsLed(*troop) || troop->Role() < 0) return std::nullopt;
    BattleTroop loaded;
    loaded.HeroId = troop->LeaderId();
    loaded.SoldierType = troop->SoldierType();
    loaded.NumUnits2 = troop->DeployedSoldiers();
    loaded.NumUnits = ConvertBattleSoldiers(loaded.NumUnits2, loaded.SoldierType);
    if (loaded.NumUnits <= 0) return std::nullopt;
    loaded.Left = troop->AliveSoldier();
    loaded.Stays = won && std::ranges::find(beaten, role) == beaten.end();
    // Below this id NPCName stays empty, and LeaderName takes the name from the hero table
    // instead; so it does when the hero found here has no name set.
    if (loaded.HeroId >= DataHelper::kFirstNpc) {
      const auto& heroes = isAttacker ? script.AttackerHeroes() : script.DefenderHeroes();
      for (const models::Hero& hero : heroes) {
        if (hero.Id() != loaded.HeroId) continue;
        if (hero.NpcName() > 0) loaded.NPCName = GameAssets::GetLocalizeText(hero.NpcName());
        break;
      }
    }
    return loaded;
  };
  const auto load_wing = [&](int role) -> std::optional<THTroop> {
    const auto troop = load(role);
    if (!troop) return std::nullopt;
    return THTroop{*troop, ArmyOf(script, isAttacker)[role].Tactic() == troop::kAmbush};
  };

  BattleTeamData team;
  team.TP = load(troop::kVanguard);
  // Swapped by side just as in ConvertSoldierGroupId; change both together, or the turns of a lane
  // would look up the troop of the other.
  team.TH1 = load_wing(isAttacker ? troop::kLeftWing : troop::kRightWing);
  team.TH2 = load_wing(isAttacker ? troop::kRightWing : troop::kLeftWing);
  if (const auto troop = load(troop::kSupply)) {
    team.VL =
        VLTroop{*troop, ArmyOf(script, isAttacker)[troop::kSupply].Tactic() == troop::kDefendCamp};
  }
  for (int i = 0; i < 3; ++i) team.TQ[i] = load(troop::kCentre + i);
  return team;
}

std::optional<BattleGroundResult> CreateBattleGroundResult(const FightingScript& script,
                                                           const Turns& turns,
                                                           SoldierGroupId groupId, bool showRole) {
  return Collect(script, turns, showRole, [&](const Move& move) {
    return groupId == SoldierGroupId::Any || (move.actor == groupId && move.target == groupId);
  });
}

std::optional<BattleGroundResult> CreateBattleGroundResult(const FightingScript& script,
                                                           const Turns& turns,
                                                           SoldierGroupId groupId, int targetTeamId,
                                                           bool showRole) {
  // With VL and kAttacker, turns against the defender's supplies are dropped, and so are those in
  // which the defender's supplies act on another place. Turns against the attacker's supplies
  // stay, as do their own acts on other places. A turn that touches neither side's supplies stays
  // too, and so shows up for both teams.
  return Collect(script, turns, showRole, [&](const Move& move) {
    if (groupId == SoldierGroupId::Any) return true;
    const bool leaves =
        move.actor_team != targetTeamId && move.actor == groupId && move.target != groupId;
    const bool others = move.target_team != targetTeamId && move.target == groupId;
    return !leaves && !others;
  });
}

// None unless the given team ambushes here, even if the turns hold other fighting. The blow may
// start or land at this place. The result starts afresh at each match, so of several ambushes the
// last one is kept.
std::optional<BattleAmbushResult> CreateBattleAmbushResult(const FightingScript& script,
                                                           const Turns& turns,
                                                           SoldierGroupId groupId,
                                                           int ambushTeamId) {
  std::optional<BattleAmbushResult> result;
  for (const Turn* turn : turns) {
    const Move move{*turn};
    if (move.action != Action::Ambush || move.actor_team != ambushTeamId ||
        (move.actor != groupId && move.target != groupId)) {
      continue;
    }
    result.emplace().Ambush = StrikeOf(move);
    UIHelper::GetBattleAmbushDmgLog(script, *turn, result->Ambush->Log);
  }
  if (result) result->Battle = CreateBattleGroundResult(script, turns, groupId, true);
  return result;
}

std::vector<BattleAssaultDmgInfo> CreateBattleAssaultResult(const FightingScript& script,
                                                            const Turns& turns) {
  std::vector<BattleAssaultDmgInfo> result;
  for (const Turn* turn : turns) {
    const Move move{*turn};
    if (move.action != Action::Assault) continue;
    result.push_back(StrikeOf(move));
    UIHelper::GetBattleAssaultDmgLog(script, *turn, result.back().Log);
  }
  return result;
}

// The index counts from 0 and must be below the number under Hits: the first group stands at Hits
// + 1. ExtraInfo must hold the turn, and the lane follows from the target's team.
SoldierGroupId GroupHit(const BattleTacticsDmgInfo& info, int index) {
  return ConvertSoldierGroupId(*info.ExtraInfo.Find(key::Hits + 1 + index),
                               info.TeamId == kAttacker);
}

// Of 1000 soldiers shown as 20 figures, a loss of 130 is 2.6 and fells 2, while 49 is 0.98 and
// fells nobody. Each loss is rounded down alone, so the figures fallen over several turns can lag
// behind the soldiers lost. The clamp keeps a loss beyond the troop's size from felling more than
// it has.
int ShownLosses(const BattleTeamData& team, SoldierGroupId group, int lost) {
  const auto soldiers = static_cast<float>(GetOrignalSoldiersOfGroup(team, group));
  const int figures = GetBattleSoldiersOfGroup(team, group);
  if (soldiers == 0) return 0;
  const float part = static_cast<float>(lost) / soldiers;
  return static_cast<int>(std::clamp(std::floor(part * static_cast<float>(figures)), 0.0f,
                                     static_cast<float>(figures)));
}

BattleResult LoadBattleResult(const FightingScript& script, const Teams& teams) {
  using enum SoldierGroupId;
  const Turns step1 = SoundTurns(script, script.Step1()),
              step2 = SoundTurns(script, script.Step2());
  const Turns step3 = SoundTurns(script, script.Step3()),
              step4 = SoundTurns(script, script.Step4());
  const Turns step5 = SoundTurns(script, script.Step5());

  BattleResult result;
  result.TP = CreateBattleGroundResult(script, step1, TP, true);
  result.TH1 = CreateBattleGroundResult(script, step2, TH1, true);
  result.TH2 = CreateBattleGroundResult(script, step2, TH2, true);
  result.TH1_AmbushAtk = CreateBattleAmbushResult(script, step3, TH1, kAttacker);
  result.TH1_AmbushDef = CreateBattleAmbushResult(script, step3, TH1, kDefender);
  result.TH2_AmbushAtk = CreateBattleAmbushResult(script, step3, TH2, kAttacker);
  result.TH2_AmbushDef = CreateBattleAmbushResult(script, step3, TH2, kDefender);
  result.VLAtk = CreateBattleGroundResult(script, step4, VL, kAttacker, true);
  result.VLDef = CreateBattleGroundResult(script, step4, VL, kDefender, true);
  result.Assault = CreateBattleAssaultResult(script, step5);
  // Any, because a turn whose actor and target stand in different places of the centre would fail
  // the filter by place. The assaults of the same step are not repeated here, since Collect passes
  // them over.
  result.TQ = CreateBattleGroundResult(script, step5, Any, false);

  // Runs once the results are built, since the figures follow from the soldiers recorded in them;
  // places without a result are skipped.
  const Scaling scaling(teams);
  for (auto* ground :
       {&result.TP, &result.TH1, &result.TH2, &result.VLAtk, &result.VLDef, &result.TQ}) {
    scaling.Apply(*ground);
  }
  for (auto* ambush : {&result.TH1_AmbushAtk, &result.TH1_AmbushDef, &result.TH2_AmbushAtk,
                       &result.TH2_AmbushDef}) {
    scaling.Apply(*ambush);
  }
  for (BattleAssaultDmgInfo& assault : result.Assault) scaling.Apply(assault);
  return result;
}

}  // namespace BattleHelper
}  // namespace battle
