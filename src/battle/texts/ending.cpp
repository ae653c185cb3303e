#include "battle/texts/ending.h"

#include <set>

#include "battle/texts/turns.h"
#include "data/rules/forces.h"

namespace battle {

using namespace DataHelper::troop;

Ending HowItEnded(const models::FightingScript& script) {
  const bool attacker_lost = !script.IsAttackerWin();
  std::set<int> beaten;  // of the loser's roles
  Turns last;
  for (const Step* step :
       {&script.Step1(), &script.Step2(), &script.Step3(), &script.Step4(), &script.Step5()}) {
    Turns turns = SoundTurns(script, *step);
    for (const Turn* turn : turns) {
      const bool by_loser = IsByAttacker(*turn) == attacker_lost;
      const bool melee = (*turn)[key::Action] == static_cast<int>(Action::Melee);
      const bool target_beaten = turn->ValueOr(key::TargetBeaten, 0) > 0;
      if (!by_loser && target_beaten) beaten.insert((*turn)[key::Target]);
      if (by_loser && melee && !target_beaten) beaten.insert((*turn)[key::Actor]);
    }
    if (!turns.empty()) last = std::move(turns);
  }
  bool centre_stands = false;
  for (const auto& [role, troop] : ArmyOf(script, attacker_lost)) {
    centre_stands |=
        role >= kCentre && IsLed(troop) && troop.DeployedSoldiers() > 0 && !beaten.contains(role);
  }
  if (last.empty() || !centre_stands) return Ending::FoughtOut;
  switch (static_cast<Action>((*last.back())[key::Action])) {
    case Action::Assault:
      return Ending::FromBehind;
    case Action::TacticSuccess:
      return Ending::Strategy;
    default:
      return beaten.contains(kSupply) ? Ending::SupplyLost : Ending::FoughtOut;
  }
}

}  // namespace battle
