/*
 * Holds the tables that say how each strategy looks and which words its line is given. A turn's id
 * leads through StrategyOf to a row of kStrategies or to kDuel; the row's words lead through
 * FindFigures to the keys of the turn that hold the numbers. The same words decide which keys a
 * turn must have to be sound, so a word added to a row also makes the check of its turns stricter.
 */
#include "battle/texts/strategies.h"

#include "battle/texts/labels.h"

namespace battle {
namespace {

using enum SoldierUnit::Mood;
using enum Word;

constexpr bool kActors = true, kTargets = false;
// Words missing here are not changes, and FindFigures gives null for them. Rows for soldiers name
// no function, so nothing rises over the troop for them.
constexpr Figures kFigures[] = {
    {ActorSoldiers, kActors, changed::ActorSoldiers},
    {ActorHealth, kActors, changed::ActorHealth, UIHelper::BattleEffectSinhLuc},
    {ActorArmour, kActors, changed::ActorArmour, UIHelper::BattleEffectGiapChien},
    {ActorSkillDefence, kActors, changed::ActorSkillDefence, UIHelper::BattleEffectKCP},
    {ActorStratagemDefence, kActors, changed::ActorStratagemDefence, UIHelper::BattleEffectKML},
    {ActorDodge, kActors, changed::ActorDodge, UIHelper::BattleEffectNeTranh},
    {TargetSoldiers, kTargets, changed::TargetSoldiers},
    {TargetHealth, kTargets, changed::TargetHealth, UIHelper::BattleEffectSinhLuc},
    {TargetArmour, kTargets, changed::TargetArmour, UIHelper::BattleEffectGiapChien},
    {TargetSkill, kTargets, changed::TargetSkill, UIHelper::BattleEffectChienPhap},
    {TargetStratagem, kTargets, changed::TargetStratagem, UIHelper::BattleEffectMuuLuoc},
    {TargetAccuracy, kTargets, changed::TargetAccuracy, UIHelper::BattleEffectChinhXac},
    // A duel's changes rise over who was challenged, whoever lost.
    {LoserArmour, kTargets, changed::LoserArmour, UIHelper::BattleEffectGiapChien},
    {LoserHealth, kTargets, changed::LoserHealth, UIHelper::BattleEffectSinhLuc},
    {LoserSkill, kTargets, changed::LoserSkill, UIHelper::BattleEffectChienPhap},
};

// The places left over are Word::None, which HasWord accepts without looking for a key.
constexpr std::array<Word, 9> kLosses = {Actor, Target, TargetSoldiers, TargetKind, Name};

// A row's place is its id less one, so rows can't be moved or inserted without changing what
// scripts mean: id 8 must stay the one that may become a duel. Words stand in the order the line
// takes them and may repeat, as Actor does in the last row. Only rows 11 and 13 touch the chances,
// with 20 for the actor and -20 for the target.
constexpr Strategy kStrategies[] = {
    {Strategy::Stones, Flung, kLosses},
    {Strategy::TargetEnemy,
     Daunted,
     {Actor, AlliesClose, Target, TargetSoldiers, TargetKind, Name}},
    {Strategy::BuffAlly,
     Cheers,
     {Actor, ActorHealth, ActorSkillDefence, ActorStratagemDefence, ActorDodge, Name}},
    {Strategy::TargetEnemy, Lured, kLosses},
    {Strategy::TargetEnemy,
     Flooded,
     {Actor, Target, TargetSoldiers, TargetKind, TargetHealth, TargetArmour, TargetSkill,
      TargetStratagem, Name}},
    {Strategy::BuffAlly, Stands, {Actor, ActorArmour, ActorHealth, Name}},
    {Strategy::TargetEnemy, Pelted, kLosses},
    {Strategy::TargetEnemy, Daunted, {Actor, ActorArmour, Target, TargetArmour, Name}},
    {Strategy::TargetEnemy, Daunted, kLosses},
    {Strategy::TargetEnemy,
     Flooded,
     {Actor, Target, TargetArmour, TargetHealth, TargetSkill, TargetStratagem, Name}},
    {Strategy::BuffAlly, Cheers, {Actor, Allies, Name}, 20},
    {Strategy::BuffAlly, Stands, {Actor, ActorHealth, ActorArmour, Name}},
    {Strategy::TargetEnemy, Searches, {Actor, Enemies, Name}, 0, -20},
    {Strategy::TargetEnemy,
     Flooded,
     {Actor, Target, TargetSoldiers, TargetKind, TargetSkill, TargetStratagem, Name}},
    {Strategy::TargetEnemy,
     Pelted,
     {Actor, Target, TargetArmour, TargetHealth, TargetSkill, TargetStratagem, TargetAccuracy,
      Name}},
    {Strategy::TargetEnemy, Daunted, {Actor, Target, TargetAccuracy, TargetArmour, Name}},
    {Strategy::FireStorm, Burns, kLosses},
    {Strategy::TargetEnemy, Flung, kLosses},
    {Strategy::TargetEnemy, Pelted, kLosses},
    {Strategy::TargetEnemy,
     Stands,
     {Actor, Target, TargetArmour, TargetSkill, TargetStratagem, Name}},
    {Strategy::Curse, Pelted, {Actor, Cursed, Name}},
    {Strategy::Chaos, Quarrels, {Actor, Confused, Name}},
    {Strategy::TargetEnemy, Flooded, {Actor, Target, TargetArmour, TargetHealth, Name}},
    {Strategy::Bribe, Cheers, {Actor, Actor, ActorSoldiers, ActorKind, Name}},
};
// Catches a row too many or too few, but not two that changed places.
static_assert(std::size(kStrategies) == 24);

}  // namespace

// All nine places are taken, so one more word needs a longer array in Strategy. The extern
// declaration in the header is what lets other sources link to this const.
const Strategy kDuel = {
    Strategy::TargetEnemy,
    Stands,
    {Actor, ActorArmour, Winner, Loser, Loser, LoserArmour, LoserHealth, LoserSkill, Name}};

const Figures* FindFigures(Word word) {
  const auto* found = std::ranges::find(kFigures, word, &Figures::word);
  return found != std::end(kFigures) ? found : nullptr;
}

const Strategy* FindStrategy(int id) {
  // Id 24 gives index 23. Id 0 gives null, which is how IsKnownStrategy turns down a turn without
  // a strategy.
  return id >= 1 && id <= static_cast<int>(std::size(kStrategies)) ? &kStrategies[id - 1] : nullptr;
}

const Strategy& StrategyOf(const Turn& turn) {
  const int id = turn[key::Strategy];
  // IsDuel is read only for this id, as other strategies' turns need not have it. FindStrategy
  // never gives the duel, so whoever wants the words of a turn's line must come through here.
  if (id == kDuelStrategy && turn[key::IsDuel] >= 1) return kDuel;
  const Strategy* strategy = FindStrategy(id);
  if (strategy == nullptr) throw std::out_of_range(fmt::format("there is no strategy {}", id));
  return *strategy;
}

}  // namespace battle
