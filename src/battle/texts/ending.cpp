#include "battle/texts/ending.h"

#include <set>

#include "battle/texts/turns.h"
#include "data/rules/forces.h"
#include "framework/string_helper.h"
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

}  // namespace

Ending HowItEnded(const models::FightingScript& script) {
  const bool attacker_lost = !script.IsAttackerWin();
  std::set<int> beaten;  // of the loser's roles
  int last_beaten = -1;
  Turns last;
  for (const Step* step :
       {&script.Step1(), &script.Step2(), &script.Step3(), &script.Step4(), &script.Step5()}) {
    Turns turns = SoundTurns(script, *step);
    for (const Turn* turn : turns) {
      const bool by_loser = IsByAttacker(*turn) == attacker_lost;
      const bool melee = (*turn)[key::Action] == static_cast<int>(Action::Melee);
      const bool target_beaten = turn->ValueOr(key::TargetBeaten, 0) > 0;
      if (!by_loser && target_beaten) beaten.insert(last_beaten = (*turn)[key::Target]);
      if (by_loser && melee && !target_beaten) beaten.insert(last_beaten = (*turn)[key::Actor]);
    }
    if (!turns.empty()) last = std::move(turns);
  }
  if (last.empty()) return Ending::Unfought;

  const auto& losers = ArmyOf(script, attacker_lost);
  const models::Troop* camp = losers.Find(kSupply);
  const bool defends_camp = camp != nullptr && camp->Tactic() == kDefendCamp;
  if (last_beaten == kSupply && defends_camp) return Ending::CampLost;
  bool centre_stands = false;
  for (const auto& [role, troop] : losers) {
    centre_stands |=
        role >= kCentre && IsLed(troop) && troop.DeployedSoldiers() > 0 && !beaten.contains(role);
  }
  if (!centre_stands) return Ending::CentreFell;
  switch (static_cast<Action>((*last.back())[key::Action])) {
    case Action::Assault:
      return Ending::FromBehind;
    case Action::TacticSuccess:
      return Ending::Strategy;
    default:
      return MenLeft(script, !attacker_lost) > MenLeft(script, attacker_lost) ? Ending::Outnumbered
                                                                              : Ending::Withdrawn;
  }
}

std::string TellEnding(const models::FightingScript& script) {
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

}  // namespace battle
