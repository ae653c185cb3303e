#include "battle/texts/ending.h"

#include <algorithm>

#include "battle/strategies/strategies.h"
#include "battle/texts/statistics.h"
#include "battle/texts/turns.h"
#include "data/player/player_model.h"
#include "data/rules/forces.h"
#include "framework/string_helper.h"
#include "models/heroes.h"
#include "models/player.h"
#include "tables/rules.h"
#include "texts/battle.h"

namespace battle {
namespace {

using namespace DataHelper::troop;

int64_t MenLeft(const models::FightingScript& script, bool of_attacker) {
  int64_t left = 0;
  for (const auto& [role, troop] : ArmyOf(script, of_attacker)) {
    if (IsLed(troop)) left += troop.AliveSoldier();
  }
  return left;
}

Turns AllTurns(const models::FightingScript& script) {
  Turns all;
  for (const Step* step :
       {&script.Step1(), &script.Step2(), &script.Step3(), &script.Step4(), &script.Step5()}) {
    const Turns turns = SoundTurns(script, *step);
    all.insert(all.end(), turns.begin(), turns.end());
  }
  return all;
}

// Then both leave.
bool IsBribe(const Turn& turn) {
  return turn[key::Action] == static_cast<int>(Action::TacticSuccess) &&
         StrategyOf(turn).show == Strategy::Bribe;
}

}  // namespace

std::vector<int> Beaten(const models::FightingScript& script, bool of_attacker) {
  std::vector<int> beaten;
  for (const Turn* turn : AllTurns(script)) {
    const bool own = IsByAttacker(*turn) == of_attacker;
    const bool melee = (*turn)[key::Action] == static_cast<int>(Action::Melee);
    const bool target_beaten = turn->ValueOr(key::TargetBeaten, 0) > 0;
    if (!own && target_beaten) beaten.push_back((*turn)[key::Target]);
    if (own && melee && !target_beaten) beaten.push_back((*turn)[key::Actor]);
    if (own && target_beaten && IsBribe(*turn)) beaten.push_back((*turn)[key::Actor]);
  }
  return beaten;
}

Ending HowItEnded(const models::FightingScript& script) {
  const bool attacker_lost = !script.IsAttackerWin();
  const Turns turns = AllTurns(script);
  if (turns.empty()) return Ending::Unfought;
  const std::vector<int> beaten = Beaten(script, attacker_lost);

  const auto& losers = ArmyOf(script, attacker_lost);
  const models::Troop* camp = losers.Find(kSupply);
  const bool defends_camp = camp != nullptr && camp->Tactic() == kDefendCamp;
  if (!beaten.empty() && beaten.back() == kSupply && defends_camp) return Ending::CampLost;
  bool centre_stands = false;
  for (const auto& [role, troop] : losers) {
    centre_stands |= role >= kCentre && IsLed(troop) && troop.DeployedSoldiers() > 0 &&
                     std::ranges::find(beaten, role) == beaten.end();
  }
  if (!centre_stands) return Ending::CentreFell;
  switch (static_cast<Action>((*turns.back())[key::Action])) {
    case Action::Assault:
      return Ending::FromBehind;
    case Action::TacticSuccess:
      return Ending::Strategy;
    default:
      return MenLeft(script, !attacker_lost) > MenLeft(script, attacker_lost) ? Ending::Outnumbered
                                                                              : Ending::Withdrawn;
  }
}

bool IsOfOthers(const models::FightingScript& script) {
  const std::string& own = Player().Index().UserId();
  return !own.empty() && script.Attacker().UserId() != own && script.Defender().UserId() != own;
}

std::string TellEnding(const models::FightingScript& script) {
  if (IsOfOthers(script)) {
    const std::string &attacker = script.Attacker().UserName(),
                      &defender = script.Defender().UserName();
    return script.IsAttackerWin() ? texts::OthersFought(attacker, defender)
                                  : texts::OthersFought(defender, attacker);
  }
  const bool won = script.IsAttackerWin() == script.IsAttacker();
  const int64_t left = MenLeft(script, !script.IsAttackerWin());
  const std::string men = StringHelper::FormatNumber(left);
  switch (HowItEnded(script)) {
    case Ending::Unfought:
      return won ? texts::WonUnfought() : texts::LostUnfought();
    case Ending::CentreFell:
      if (left == 0) return won ? texts::WonToTheLastMan() : texts::LostToTheLastMan();
      return won ? texts::WonCentre(men) : texts::LostCentre(men);
    case Ending::CampLost:
      return won ? texts::WonCamp() : texts::LostCamp();
    case Ending::Strategy:
      return won ? texts::WonByStrategy() : texts::LostByStrategy();
    case Ending::FromBehind:
      return won ? texts::WonFromBehind() : texts::LostFromBehind();
    case Ending::Outnumbered:
      return won ? texts::WonByNumbers() : texts::LostByNumbers();
    case Ending::Withdrawn:
      break;
  }
  return won ? texts::WonByRetreat() : texts::LostByRetreat();
}

// Where nobody was stronger, the fight itself tells.
static std::string TellHeavierLosses(const models::FightingScript& script) {
  using Count = BattleSoldiersStatictics;
  Statictics attack, defence;
  UIHelper::GetSoldierStatictics(attack, defence, script);
  const bool attacker_lost = !script.IsAttackerWin();
  struct Way {
    const ClientText<2>* words;
    int64_t ours, theirs;
  };
  const auto way = [&](const ClientText<2>& words, auto... died) {
    const auto all = [&](const Statictics& army) {
      int64_t sum = 0;
      for (const auto& [role, count] : army) sum += (... + (count.*died));
      return sum;
    };
    return Way{&words, all(attacker_lost ? attack : defence),
               all(attacker_lost ? defence : attack)};
  };
  const Way ways[] = {
      way(texts::LostToStrategies, &Count::DiedTacticsSoldiers),
      way(texts::LostInMelee, &Count::DiedMeleeSoldiers),
      way(texts::LostToSurprise, &Count::DiedAmbushSoldiers, &Count::DiedSwoopSoldiers)};
  const Way& worst =
      *std::ranges::max_element(ways, {}, [](const Way& one) { return one.ours - one.theirs; });
  if (worst.ours <= worst.theirs) return texts::CentreFellFirst();
  return (*worst.words)(StringHelper::FormatNumberDecimal(worst.ours),
                        StringHelper::FormatNumberDecimal(worst.theirs));
}

std::string TellWhyBeaten(const models::FightingScript& script) {
  if (IsOfOthers(script) || HowItEnded(script) != Ending::CentreFell) return "";
  constexpr double kClearly = 1.1;
  const bool winner = script.IsAttackerWin();
  const auto men = [&script](bool attacker) {  // as many as they weigh
    int64_t all = 0;
    for (const auto& [role, troop] : ArmyOf(script, attacker)) {
      const auto* kind = tables::SoldierInfo::mapInfo.Find(troop.SoldierType());
      if (IsLed(troop) && kind != nullptr) all += int64_t{kind->Unit} * troop.DeployedSoldiers();
    }
    return all;
  };
  const auto power = [&script](bool attacker) {
    int64_t all = 0;
    for (const auto& hero : attacker ? script.AttackerHeroes() : script.DefenderHeroes()) {
      all += hero.Power();
    }
    return all;
  };
  const auto ratio = [winner](const auto& count) {
    return static_cast<double>(count(winner)) /
           static_cast<double>(std::max<int64_t>(1, count(!winner)));
  };
  if (std::max(ratio(men), ratio(power)) < kClearly) return TellHeavierLosses(script);
  const bool more = ratio(men) >= ratio(power);
  const auto count = [&](bool of_winner) {
    const bool attacker = of_winner == winner;
    return StringHelper::FormatNumberDecimal(more ? men(attacker) : power(attacker));
  };
  return more ? texts::EnemyHadMoreMen(count(true), count(false))
              : texts::EnemyHadStrongerHeroes(count(true), count(false));
}

}  // namespace battle
