/*
 * Works out what the loser of a battle lacked at its end and tells it from the player's side.
 * TellEnding sets battles of other users aside, then asks HowItEnded, which goes by the roles that
 * Beaten collects from the turns of the five steps. All of it rests on sound turns: what
 * SoundTurns leaves out counts here as if it had not happened.
 */
#include "battle/texts/ending.h"

#include <algorithm>

#include "battle/strategies/strategies.h"
#include "battle/texts/turns.h"
#include "data/player/player.h"
#include "data/rules/forces.h"
#include "framework/string_helper.h"
#include "models/fights.h"
#include "models/player.h"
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
  // The action is tested first: other turns need not carry a strategy, and StrategyOf throws for
  // an id it doesn't know.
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
    // A melee fells one of its two sides here: unless the target was beaten, the actor was. If the
    // attacker's role 1 strikes the defender's role 1 and TargetBeaten is 0, the attacker's list
    // gets 1 and the defender's nothing.
    if (own && melee && !target_beaten) beaten.push_back((*turn)[key::Actor]);
    if (own && target_beaten && IsBribe(*turn)) beaten.push_back((*turn)[key::Actor]);
  }
  return beaten;
}

Ending HowItEnded(const models::FightingScript& script) {
  const bool attacker_lost = !script.IsAttackerWin();
  // A script whose turns were all left out as unsound ends here too.
  if (AllTurns(script).empty()) return Ending::Unfought;
  const std::vector<int> beaten = Beaten(script, attacker_lost);

  const auto& losers = ArmyOf(script, attacker_lost);
  const models::Troop* camp = losers.Find(kSupply);
  const bool defends_camp = camp != nullptr && camp->Tactic() == kDefendCamp;
  // The camp comes before the centre, and must be the last that fell. back() needs a list that
  // isn't empty.
  if (!beaten.empty() && beaten.back() == kSupply && defends_camp) return Ending::CampLost;
  bool centre_stands = false;
  for (const auto& [role, troop] : losers) {
    // One led centre troop with men deployed that was never beaten is enough to make the ending
    // Untold.
    centre_stands |= role >= kCentre && IsLed(troop) && troop.DeployedSoldiers() > 0 &&
                     std::ranges::find(beaten, role) == beaten.end();
  }
  return centre_stands ? Ending::Untold : Ending::CentreFell;
}

bool IsOfOthers(const models::FightingScript& script) {
  const std::string& own = Player().Index().UserId();
  // Without an own id the battle counts as the player's.
  return !own.empty() && script.Attacker().UserId() != own && script.Defender().UserId() != own;
}

std::string TellEnding(const models::FightingScript& script) {
  if (IsOfOthers(script)) {
    const std::string &attacker = script.Attacker().UserName(),
                      &defender = script.Defender().UserName();
    return script.IsAttackerWin() ? texts::OthersFought(attacker, defender)
                                  : texts::OthersFought(defender, attacker);
  }
  // A defender whose attacker lost has false on both sides, which are equal, so he won.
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
    case Ending::Untold:
      break;
  }
  return {};
}

}  // namespace battle
