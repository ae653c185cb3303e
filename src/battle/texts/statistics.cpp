/*
 * Adds up, troop by troop, what the sound turns of a script's five steps did to both armies. Most
 * counts come from the table kAdditions, which is matched against each turn's action. The losses
 * by strategies don't fit it, as they depend on the strategy and may fall on several troops, so
 * they are added by hand after it.
 */
#include "battle/texts/statistics.h"

#include "battle/strategies/strategies.h"
#include "models/fights.h"

using namespace battle;
using models::FightingScript;
using models::Troop;

namespace {

using Count = int64_t BattleSoldiersStatictics::*;
using Stats = BattleSoldiersStatictics;

// What a turn adds: to whom, which count, and the difference of two of its keys (0: one more).
struct Addition {
  // A row with plus left at 0 counts the event itself, so key 0 can't serve as a minuend.
  Action action;
  bool to_actor;
  Count count;
  int32_t plus = 0, minus = 0;
};
// One turn may match several rows. A melee that takes its target from 500 to 420 adds 80 to the
// actor's kills and 80 to the target's dead, and the rows for the actor's own losses work the same
// way in reverse.
constexpr Addition kAdditions[] = {
    {Action::Melee, true, &Stats::KillMeleeSoldiers, key::TargetBefore, key::TargetLeft},
    {Action::Melee, false, &Stats::DiedMeleeSoldiers, key::TargetBefore, key::TargetLeft},
    {Action::Melee, true, &Stats::DiedMeleeSoldiers, key::ActorBefore, key::ActorLeft},
    {Action::Melee, false, &Stats::KillMeleeSoldiers, key::ActorBefore, key::ActorLeft},
    {Action::Melee, true, &Stats::TotalMelee},
    {Action::Melee, false, &Stats::TotalMelee},
    {Action::Assault, true, &Stats::KillSwoopSoldiers, key::TargetBefore, key::TargetLeft},
    {Action::Assault, false, &Stats::DiedSwoopSoldiers, key::TargetBefore, key::TargetLeft},
    {Action::Assault, false, &Stats::TotalDefSwoop},
    {Action::Ambush, true, &Stats::KillAmbushSoldiers, key::TargetBefore, key::TargetLeft},
    {Action::Ambush, false, &Stats::DiedAmbushSoldiers, key::TargetBefore, key::TargetLeft},
    {Action::TacticSuccess, true, &Stats::NumAtkTacticsSuccess},
    {Action::TacticSuccess, false, &Stats::NumDefTacticsSuccess},
    {Action::TacticSuccess, true, &Stats::TotalAtkTactics},
    {Action::TacticSuccess, false, &Stats::TotalDefTactics},
    {Action::TacticFailure, true, &Stats::TotalAtkTactics},
    {Action::TacticFailure, false, &Stats::TotalDefTactics},
};

void ParseBattleSoldiersStatictics(Statictics& attacker, Statictics& defender,
                                   const FightingScript& script, const Step& step) {
  for (const Turn* at : SoundTurns(script, step)) {
    const Turn& turn = *at;
    // The tie holds references, so what is written through own and others lands in the caller's
    // maps.
    const auto& [own, others] =
        IsByAttacker(turn) ? std::tie(attacker, defender) : std::tie(defender, attacker);
    // References into a std::map stay valid when the loop over hits below adds an entry.
    Stats& actor = own[ActorOf(script, turn).Role()];
    Stats& target = others[TargetOf(script, turn).Role()];
    const auto action = static_cast<Action>(turn[key::Action]);
    for (const Addition& add : kAdditions) {
      if (add.action != action) continue;
      (add.to_actor ? actor : target).*add.count +=
          add.plus == 0 ? 1 : int64_t{turn[add.plus]} - turn[add.minus];
    }
    if (action != Action::TacticSuccess) continue;
    // Dereferenced without a test, because SoundTurns lets a strategy's success through only when
    // its id is known.
    const Strategy& strategy = *FindStrategy(turn[key::Strategy]);
    if (strategy.Kills()) {
      actor.KillTacticsSoldiers += turn[key::TargetLost];
      target.DiedTacticsSoldiers += turn[key::TargetLost];
    }
    if (strategy.show != Strategy::Chaos) continue;
    // Hits holds a count n, the n roles follow it, and the loss of the i-th stands at HitLost + i.
    // With n = 2 the roles are at Hits + 1 and Hits + 2, the losses at HitLost and HitLost + 1.
    for (int i = 0; i < turn[key::Hits]; ++i) {
      const Troop& hit = ArmyOf(script, !IsByAttacker(turn))[turn[key::Hits + 1 + i]];
      actor.KillTacticsSoldiers += turn[key::HitLost + i];
      others[hit.Role()].DiedTacticsSoldiers += turn[key::HitLost + i];
    }
  }
}

}  // namespace

void UIHelper::GetSoldierStatictics(Statictics& attackStatictics, Statictics& defStatictics,
                                    const FightingScript& fightingScript) {
  // Makes an entry for every role, so that troops which never acted show up with zeros. Counts
  // already in the maps are not cleared: a second call with the same maps adds to them.
  for (int role = 0; role <= 6; ++role) {
    attackStatictics[role].Role = defStatictics[role].Role = role;
  }
  for (const Step* step :
       {&fightingScript.Step1(), &fightingScript.Step2(), &fightingScript.Step3(),
        &fightingScript.Step4(), &fightingScript.Step5()}) {
    ParseBattleSoldiersStatictics(attackStatictics, defStatictics, fightingScript, *step);
  }
}
