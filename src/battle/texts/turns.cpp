/*
 * Picks the turns of a step that can be told and finds the troops they speak of. SoundTurns puts a
 * step's turns in order and keeps those that pass IsSound, which tests keys, troops and strategy
 * from the general to the particular. Code that gets its turns from there may read the tested keys
 * and call ActorOf and TargetOf without further checks, so a new key read by such code needs a
 * test here as well.
 */
#include "battle/texts/turns.h"

#include <algorithm>

#include "battle/strategies/strategies.h"
#include "models/fights.h"
#include "platform/core/log.h"
#include "tables/city.h"
#include "tables/heroes.h"
#include "tables/rules.h"

namespace battle {
namespace {

using models::FightingScript;
using models::Troop;

bool Has(const Turn& turn, std::initializer_list<int32_t> keys) {
  return std::ranges::all_of(keys, [&](int32_t key) { return turn.ContainsKey(key); });
}

bool IsTroop(const SyncMapObject<Troop>& army, int role) {
  const Troop* troop = army.Find(role);
  // The soldier type must also be in the table, not just be positive.
  return troop != nullptr && IsLed(*troop) && troop->Role() >= 0 &&
         tables::SoldierInfo::mapInfo.Find(troop->SoldierType()) != nullptr;
}

// A count at `first`, that many roles of an army behind it, and for each what `more` names.
bool HasRoles(const Turn& turn, int32_t first, const SyncMapObject<Troop>& army,
              std::initializer_list<int32_t> more = {}) {
  int32_t count = 0;
  // Zero is a valid count: a strategy that hit nobody is still sound.
  if (!turn.TryGetValue(first, count) || count < 0 || count > kMostHits) return false;
  for (int i = 0; i < count; ++i) {
    int32_t role = 0;
    if (!turn.TryGetValue(first + 1 + i, role) || !IsTroop(army, role)) return false;
    for (const int32_t key : more) {
      // Roles start one behind their count, but these keys have no count before them: for i = 0
      // the role is at first + 1 and its value at key itself.
      if (!turn.ContainsKey(key + i)) return false;
    }
  }
  return true;
}

bool HasWord(const FightingScript& script, const Turn& turn, Word word) {
  if (const Figures* figures = FindFigures(word)) {
    // A change needs both its numbers, the new value and the difference.
    return Has(turn, {figures->keys.now, figures->keys.by});
  }
  const auto& others = ArmyOf(script, !IsByAttacker(turn));
  switch (word) {
    case Word::Winner:
      return Has(turn, {key::ActorWinsDuel});
    case Word::Allies:
    case Word::AlliesClose:
      // Allies are looked up in the actor's own army, the hits below in the other one. The same
      // role number means a different troop in each.
      return HasRoles(turn, key::Allies, ArmyOf(script, IsByAttacker(turn)));
    case Word::Enemies:
      return HasRoles(turn, key::Hits, others);
    case Word::Cursed:
      return HasRoles(turn, key::Hits, others,
                      {key::HitSkillDefenceNow, key::HitStratagemDefenceNow, key::HitArmourNow,
                       key::HitSkillDefence, key::HitStratagemDefence, key::HitArmour});
    case Word::Confused:
      return HasRoles(turn, key::Hits, others, {key::HitLeft, key::HitLost, key::HitFlees});
    default:
      // Words such as Actor, TargetKind and Name need no key of their own: IsSound has tested both
      // troops and the strategy before it comes to the words.
      return true;
  }
}

bool IsKnownStrategy(const Turn& turn) {
  const int id = turn.ValueOr(key::Strategy, 0);
  // Both tables must know the id, the one for the battle and the one of the rules.
  return FindStrategy(id) != nullptr && tables::StrategyInfo::mapInfo.Find(id) != nullptr;
}

bool HasOutcome(const FightingScript& script, const Turn& turn) {
  // IsKnownStrategy has to hold before this is called, since the result of FindStrategy is
  // dereferenced at once.
  if (!Has(turn, {key::TargetBeaten})) return false;
  if (FindStrategy(turn[key::Strategy])->duel != nullptr && !Has(turn, {key::IsDuel})) return false;
  return std::ranges::all_of(StrategyOf(turn).words,
                             [&](Word word) { return HasWord(script, turn, word); });
}

// What lines of melee, ambush and assault share.
bool HasExchange(const Turn& turn) {
  return Has(turn, {key::TargetBeaten, key::ActorBefore, key::ActorHealth, key::ActorArmour,
                    key::TargetBefore, key::TargetHealth, key::TargetArmour, key::TargetLeft,
                    key::TargetLost});
}

// All that a turn's line, record and counts read is there and exists.
bool IsSound(const FightingScript& script, const Turn& turn) {
  // These four come first because the steps below read them to choose the army, the troops and the
  // case.
  if (!Has(turn, {key::Actor, key::Target, key::ByAttacker, key::Action})) return false;
  const bool by_attacker = IsByAttacker(turn);
  if (!IsTroop(ArmyOf(script, by_attacker), turn[key::Actor]) ||
      !IsTroop(ArmyOf(script, !by_attacker), turn[key::Target])) {
    return false;
  }
  switch (static_cast<Action>(turn[key::Action])) {
    case Action::TacticSuccess:
      return IsKnownStrategy(turn) && HasOutcome(script, turn);
    case Action::TacticFailure:
      // A failure needs no TargetBeaten, which is why Beaten reads that key with a default of 0.
      return IsKnownStrategy(turn);
    case Action::Melee:
      return HasExchange(turn) && Has(turn, {key::ActorBeaten, key::ActorLost, key::ActorLeft});
    case Action::Assault:
    case Action::Ambush:
      return HasExchange(turn);
  }
  // An action number outside the cases ends here, and its turn is left out.
  return false;
}

}  // namespace

bool IsLed(const Troop& troop) {
  // The length is tested before the leader and the soldier type are read.
  return troop.size() > Troop::KEY_SOLDIER_HP && troop.LeaderId() > 0 && troop.SoldierType() > 0;
}

Turns SoundTurns(const FightingScript& script, const Step& step) {
  std::vector<int32_t> keys = step.Keys();
  // Turns are told by ascending key, whatever order Keys() gives. With keys 3, 1, 2 and an unsound
  // turn 2 the result is turns 1 and 3, and a warning for 2.
  std::ranges::sort(keys);
  Turns turns;
  for (const int32_t key : keys) {
    if (IsSound(script, step[key])) {
      // Pointers into the step, not copies: the script must outlive the list.
      turns.push_back(&step[key]);
    } else {
      logging::Warning("Battle", "script {}: turn {} is left out", script.Id(), key);
    }
  }
  return turns;
}

bool IsByAttacker(const Turn& turn) {
  return turn[key::ByAttacker] >= 1;
}
const SyncMapObject<Troop>& ArmyOf(const FightingScript& script, bool attacker) {
  return attacker ? script.AttackerArmy() : script.DefenderArmy();
}
const Troop& ActorOf(const FightingScript& script, const Turn& turn) {
  return ArmyOf(script, IsByAttacker(turn))[turn[key::Actor]];
}
const Troop& TargetOf(const FightingScript& script, const Turn& turn) {
  // The target is sought in the army that didn't act, also for strategies that help the actor's
  // own side. With ByAttacker 0, Actor 2 and Target 1, the defender's role 2 acts on the
  // attacker's role 1.
  return ArmyOf(script, !IsByAttacker(turn))[turn[key::Target]];
}

}  // namespace battle
