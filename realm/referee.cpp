/*
 * Plays out a battle and records it as numbered turns in the steps of a script. Begin opens each
 * turn with the figures as they stand; the methods that fight then take men and strengths from
 * troops_ and write the new figures into the same turn, so later turns start from what earlier
 * ones left. FightAll picks the winner first and then steers the single fights towards it, with
 * Power as the measure throughout. Finish copies the survivors into the script. All chance comes
 * from one generator, so the order of the draws is part of the result: one more or one fewer
 * changes everything after it.
 */
#include "realm/referee.h"

#include <algorithm>

#include "realm/models/fights.h"
#include "realm/models/heroes.h"
#include "realm/models/player.h"

namespace realm {
namespace {

namespace key = battle::key;
using battle::Action;
using battle::Word;

// Which strength a word of a strategy's line is about, and whose: a duel changes its loser's.
struct Told {
  Word word;
  Strength strength;
  // Set for the words that Duel applies to whoever lost; it skips the others.
  bool of_loser = false;
};
// Words that aren't listed here change no strength: whoever searches the table skips them.
constexpr Told kTold[] = {
    {Word::ActorHealth, Health},
    {Word::ActorArmour, Armour},
    {Word::ActorSkillDefence, SkillDefence},
    {Word::ActorStratagemDefence, StratagemDefence},
    {Word::ActorDodge, Dodge},
    {Word::TargetHealth, Health},
    {Word::TargetArmour, Armour},
    {Word::TargetSkill, Skill},
    {Word::TargetStratagem, Stratagem},
    {Word::TargetAccuracy, Accuracy},
    {Word::LoserArmour, Armour, true},
    {Word::LoserHealth, Health, true},
    {Word::LoserSkill, Skill, true},
};

template <class List, class Item>
bool Contains(const List& list, const Item& item) {
  return std::ranges::find(list, item) != std::end(list);
}

bool HelpsAllies(const battle::Strategy& strategy) {
  return Contains(strategy.words, Word::Allies) || Contains(strategy.words, Word::AlliesClose);
}
// Use names the troops that are hit only for these strategies; for the others the list stays empty
// and Hit writes nothing.
bool IsForSeveral(const battle::Strategy& strategy) {
  return HelpsAllies(strategy) || Contains(strategy.words, Word::Enemies) ||
         Contains(strategy.words, Word::Cursed) || Contains(strategy.words, Word::Confused);
}

Side Other(Side side) {
  return side == Attacker ? Defender : Attacker;
}

}  // namespace

Referee::Referee(uint32_t seed) : random_(seed) {
  script_.Id = static_cast<int32_t>(seed);
  script_.IsAttacker = true;
  script_.CreateAt = 1'700'000'000;
  script_.Attacker.UserId = "100001";
  script_.Attacker.Level = 7;
  script_.Attacker.UserName = "Thăng Long";
  script_.Attacker.Warlord = 21;
  script_.Defender.UserId = "100002";
  script_.Defender.Level = 8;
  script_.Defender.UserName = "Thiên Trường";
  script_.Defender.Warlord = 30;
}

// The battle's Id is the seed, so the same opening with the same Id and rule is fought the same
// way again. random_ is declared ahead of script_, so the Id is read before the opening is moved
// from.
Referee::Referee(FightingScript opening, ChanceOf chance)
    : random_(static_cast<uint32_t>(opening.Id)), chance_(chance), script_(std::move(opening)) {
  for (const Side side : {Attacker, Defender}) {
    for (const auto& [role, troop] : Army(side)) {
      // Roles index an array of seven, so they must lie between 0 and 6.
      troops_[side][role].left = troop.DeployedSoldiers;
    }
  }
}

// Adds the troop, its count of men and its leader together, since Power and LeaderOf need all
// three. A second call for the same role overwrites the troop but adds one more hero.
void Referee::Troop(Side side, Role role, int hero, int kind, int soldiers, Tactic tactic) {
  realm::Troop& troop = Army(side)[role];
  troop.Id = role + 1;
  troop.LeaderId = hero;
  troop.SoldierType = kind;
  troop.SoldierLevel = 5;
  troop.DeployedSoldiers = soldiers;
  troop.Role = role;
  troop.Tactic = tactic;
  troops_[side][role].left = soldiers;
  Hero leader;
  leader.Id = hero;
  leader.Level = 40 + role;
  (side == Attacker ? script_.AttackerHeroes : script_.DefenderHeroes).push_back(leader);
}

// --- Turns ---

Referee::Turn& Referee::Begin(Step& step, Side side, Role actor, Role target, Action action) {
  // Turns are numbered from 1 without gaps, so the last key of a step is its latest turn; Duel and
  // Rout rely on that. The reference stays valid when more turns are added, as a map doesn't move
  // its entries.
  Turn& turn = step[step.empty() ? 1 : step.rbegin()->first + 1];
  const Soldiers &own = Of(side, actor), &other = Of(Other(side), target);
  turn = {{key::Actor, actor},
          {key::Target, target},
          {key::ByAttacker, side == Attacker},
          {key::Action, static_cast<int32_t>(action)},
          {key::ActorBeaten, 0},
          {key::TargetBeaten, 0},
          {key::ActorBefore, own.left},
          {key::ActorHealth, own.strength[Health]},
          {key::ActorArmour, own.strength[Armour]},
          {key::TargetBefore, other.left},
          {key::TargetHealth, other.strength[Health]},
          {key::TargetArmour, other.strength[Armour]}};
  return turn;
}

int Referee::Lose(Side side, Role role, int percent, int64_t enemies) {
  Soldiers& troop = Of(side, role);
  // At least 1, so that a troop without men doesn't divide by zero.
  const int64_t own = std::max<int64_t>(1, Power(side, role));
  // A stronger enemy takes no more than the full percentage; a weaker one takes its share. 1000
  // men of power 2000 at 60 percent lose 600 to an enemy of power 2000 or more, but 300 to one of
  // power 1000.
  const auto lost = static_cast<int>(troop.left * percent * std::min(own, enemies) / own / 100);
  troop.left -= lost;
  return lost;
}

void Referee::Melee(Step& step, Side side, Role actor, Role target, bool actor_wins) {
  Turn& turn = Begin(step, side, actor, target, Action::Melee);
  // Both powers are taken before anybody falls. Lose lowers the count that Power reads, so
  // otherwise the second side would suffer less for the losses of the first.
  const int64_t own = Power(side, actor), theirs = Power(Other(side), target);
  turn[key::TargetBeaten] = actor_wins;
  turn[key::ActorLost] = Lose(side, actor, actor_wins ? Between(12, 25) : Between(55, 80), theirs);
  turn[key::ActorLeft] = Of(side, actor).left;
  turn[key::TargetLost] =
      Lose(Other(side), target, actor_wins ? Between(55, 80) : Between(12, 25), own);
  turn[key::TargetLeft] = Of(Other(side), target).left;
  (actor_wins ? Of(Other(side), target) : Of(side, actor)).beaten = true;
}

// Only the target loses men here. Unless `beaten` is set, it stays on the field with at least 70
// percent of them.
void Referee::Strike(Step& step, Side side, Role actor, Role target, bool ambush, bool beaten) {
  Turn& turn = Begin(step, side, actor, target, ambush ? Action::Ambush : Action::Assault);
  turn[key::TargetBeaten] = beaten;
  turn[key::TargetLost] =
      Lose(Other(side), target, beaten ? Between(60, 80) : Between(15, 30), Power(side, actor));
  turn[key::TargetLeft] = Of(Other(side), target).left;
  Of(Other(side), target).beaten = beaten;
}

void Referee::Strategy(Step& step, Side side, Role actor, Role target, int id, bool works,
                       const std::vector<Role>& hits) {
  Turn& turn =
      Begin(step, side, actor, target, works ? Action::TacticSuccess : Action::TacticFailure);
  turn[key::Strategy] = id;
  turn[key::Chance] = Chance(side, actor);
  // The report lists what its leaders know: of a sample's, what they are seen to use.
  if (Hero* hero = LeaderOf(side, actor)) {
    // Puts the id into the first empty slot, unless an earlier slot already has it: 5, 0, 0
    // becomes 5, 7, 0 for id 7, and stays so when 7 is used again. Three full slots without the id
    // stay as they are.
    for (int32_t* slot : {&hero->Strategy.Slot1, &hero->Strategy.Slot2, &hero->Strategy.Slot3}) {
      if (*slot == 0) *slot = id;
      if (*slot == id) break;
    }
  }
  // A failed strategy costs nobody anything; its turn keeps only the figures from Begin, the id
  // and the chance.
  if (!works) return;
  // From here on the id must be one that FindStrategy knows, as the result isn't tested.
  const battle::Strategy& strategy = *battle::FindStrategy(id);
  const Side other = Other(side);
  const int64_t own = Power(side, actor);
  turn[key::TargetLost] = strategy.Kills() ? Lose(other, target, Between(12, 24), own) : 0;
  turn[key::TargetLeft] = Of(other, target).left;
  // The actor's own power stands in for the enemy's, so the scaling in Lose cancels out and he
  // pays the plain percentage: 80 to 150 of 1000 men.
  turn[key::ActorLost] =
      Contains(strategy.words, Word::ActorSoldiers) ? Lose(side, actor, Between(8, 15), own) : 0;
  turn[key::ActorLeft] = Of(side, actor).left;
  for (const Word word : strategy.words) {
    const auto* told = std::ranges::find(kTold, word, &Told::word);
    if (told == std::end(kTold)) continue;
    const battle::Figures& figures = *battle::FindFigures(word);
    const battle::Changed& keys = figures.keys;
    int& strength =
        (figures.of_actor ? Of(side, actor) : Of(other, target)).strength[told->strength];
    // The actor's strengths rise and the target's fall. A target's armour of 80 at 20 percent
    // changes by -16 and is now 64; whole-number division rounds small changes towards zero.
    turn[keys.by] = (figures.of_actor ? 1 : -1) * strength * Between(10, 25) / 100;
    turn[keys.now] = strength += turn[keys.by];
  }
  // Says that a duel was possible but not fought; Duel turns it into 1 afterwards.
  if (strategy.duel != nullptr) turn[key::IsDuel] = 0;
  // The other side is passed even when allies are helped: Hit then only lists roles and touches no
  // soldiers.
  Hit(turn, other, strategy, hits, own);
}

// Null when no hero has the troop's LeaderId. The pointer goes into the script's vector, so it
// doesn't outlive a later call of Troop. Ask only for roles that the army has, since the map would
// add an empty troop for any other.
Hero* Referee::LeaderOf(Side side, Role role) {
  auto& heroes = side == Attacker ? script_.AttackerHeroes : script_.DefenderHeroes;
  const auto hero = std::ranges::find(heroes, Army(side)[role].LeaderId, &Hero::Id);
  return hero == heroes.end() ? nullptr : &*hero;
}

int Referee::Chance(Side side, Role role) {
  const Hero* hero = LeaderOf(side, role);
  // Without a rule or a leader each call draws anew, so two calls may differ and both move the
  // generator on.
  if (chance_ == nullptr || hero == nullptr) return Between(25, 75);
  // The stored level is one below the level that the rule is asked for: 0 stands for level 1.
  return chance_(hero->Strategy.Slot1, hero->StrategyLevel.Slot1 + 1);
}

bool Referee::Use(Step& step, Side side, Role actor, Role target) {
  const Hero* hero = LeaderOf(side, actor);
  const int trick = hero != nullptr ? hero->Strategy.Slot1 : 0;  // which his lord prefers
  const battle::Strategy* strategy = battle::FindStrategy(trick);
  // No turn is written in this case, and nothing is drawn.
  if (strategy == nullptr) return false;
  const int chance = Chance(side, actor);
  // Draws 1 to 100, so a chance of 30 covers the numbers 1 to 30.
  bool works = Between(1, 100) <= chance;
  const bool bribes = strategy->show == battle::Strategy::Bribe;
  if (bribes) {
    // A bribe takes both troops off the field, so each side must have another one standing. It
    // also fails against a side that overwhelms, whatever the draw was.
    works =
        works && !Overwhelms(Other(side)) && MayLeave(side, actor) && MayLeave(Other(side), target);
  }
  std::vector<Role> hits;
  if (HelpsAllies(*strategy)) {
    // Whoever else still stands comes to help him.
    for (const auto& [place, troop] : Army(side)) {
      const Role role = static_cast<Role>(place);
      const Soldiers& ally = Of(side, role);
      // Takes the first in order of role. Unlike Standing, this also accepts troops that lie in
      // wait or guard a camp.
      if (hits.empty() && role != actor && ally.left > 0 && !ally.beaten) hits = {role};
    }
    if (hits.empty()) hits = {actor};
  } else if (IsForSeveral(*strategy)) {
    hits = {target};
  }
  Strategy(step, side, actor, target, trick, works, works ? hits : std::vector<Role>());
  if (bribes && works) {
    // Rout looks at the last turn of the step, which is the one Strategy has just written.
    Rout(step);
    Of(side, actor).beaten = true;  // who has bribed the enemy goes as well
  }
  return works;
}

// Standing leaves out hidden troops and camp guards, so this is false for them, and false for the
// last one on the field.
bool Referee::MayLeave(Side side, Role role) {
  const std::vector<Role> standing = Standing(side);
  return standing.size() > 1 && Contains(standing, role);
}

bool Referee::Spares(Side side, Role role) {
  if (Overwhelms(side) || !MayLeave(side, role)) return false;
  const auto power = [&](Side of) {
    int64_t all = 0;
    for (const Role each : Standing(of)) all += Power(of, each);
    return all;
  };
  // With 500, 400 and 300 standing against 900, the troop of 300 can be spared: 900 remain. The
  // one of 400 can't, as only 800 would.
  return power(side) - Power(side, role) >= power(Other(side));
}

void Referee::Hit(Turn& turn, Side side, const battle::Strategy& strategy,
                  const std::vector<Role>& hits, int64_t enemies) {
  if (hits.empty()) return;
  const bool allies = HelpsAllies(strategy);
  const int32_t count = allies ? key::Allies : key::Hits;
  // The count comes first and the roles follow in the keys after it; the figures of troop i lie i
  // places after the key of the first.
  turn[count] = static_cast<int32_t>(hits.size());
  for (int i = 0; i < turn[count]; ++i) {
    turn[count + 1 + i] = hits[i];
    // Helped allies and plain targets are only listed; losses and weaker strengths are for the
    // confused and the cursed.
    if (allies || Contains(strategy.words, Word::Enemies)) continue;
    Soldiers& hit = Of(side, hits[i]);
    if (Contains(strategy.words, Word::Confused)) {
      turn[key::HitLost + i] = Lose(side, hits[i], Between(10, 20), enemies);
      turn[key::HitLeft + i] = hit.left;
      turn[key::HitFlees + i] = 0;
      continue;
    }
    const auto fall = [&](Strength strength, int32_t now, int32_t by) {
      // A strength of 40 at 25 percent is written as -10 and 30. The new value is kept, so a
      // second curse starts from 30.
      turn[by + i] = -hit.strength[strength] * Between(10, 30) / 100;
      turn[now + i] = hit.strength[strength] += turn[by + i];
    };
    fall(SkillDefence, key::HitSkillDefenceNow, key::HitSkillDefence);
    fall(StratagemDefence, key::HitStratagemDefenceNow, key::HitStratagemDefence);
    fall(Armour, key::HitArmourNow, key::HitArmour);
  }
}

void Referee::Duel(Step& step, Side side, Role actor, Role target, int id, bool actor_wins) {
  // Always played as a success, since a failed strategy would end before its figures. The id must
  // belong to a strategy that has a duel, whose words are read below without a test.
  Strategy(step, side, actor, target, id, true);
  Turn& turn = step.rbegin()->second;
  turn[key::IsDuel] = 1;
  turn[key::ActorWinsDuel] = actor_wins;
  Soldiers& loser = actor_wins ? Of(Other(side), target) : Of(side, actor);
  for (const Word word : battle::FindStrategy(id)->duel->words) {
    const auto* told = std::ranges::find(kTold, word, &Told::word);
    if (told == std::end(kTold) || !told->of_loser) continue;
    const battle::Changed& keys = battle::FindFigures(word)->keys;
    int& strength = loser.strength[told->strength];
    // The loser's skill of 70 at 20 percent falls by 14 to 56, on top of what the strategy itself
    // has already changed.
    turn[keys.by] = -strength * Between(15, 30) / 100;
    turn[keys.now] = strength += turn[keys.by];
  }
}

bool Referee::Rout(Step& step) {
  Turn& turn = step.rbegin()->second;
  // The last turn must come from a strategy, because its id is looked up without a test.
  if (battle::FindStrategy(turn[key::Strategy])->show == battle::Strategy::BuffAlly) return false;
  turn[key::TargetBeaten] = 1;
  // The target is on the side that didn't act.
  const Side side = turn[key::ByAttacker] > 0 ? Defender : Attacker;
  Of(side, static_cast<Role>(turn[key::Target])).beaten = true;
  return true;
}

// --- Whole battles ---

void Referee::FightOut(Step& step, std::vector<Role> attackers, std::vector<Role> defenders,
                       Side winner) {
  // Drops whoever has no men or is beaten. Each Melee marks one of the two as beaten, so one list
  // shrinks every round and the loop comes to an end.
  const auto rest = [&](Side side, std::vector<Role>& roles) {
    std::erase_if(roles,
                  [&](Role role) { return Of(side, role).left == 0 || Of(side, role).beaten; });
  };
  const Side loser = Other(winner);
  const auto power = [&](Side side) { return [&, side](Role role) { return Power(side, role); }; };
  // References, not copies: they must see what `rest` removes from the lists.
  const std::vector<Role>& own = winner == Attacker ? attackers : defenders;
  const std::vector<Role>& others = winner == Attacker ? defenders : attackers;
  for (bool first = true;; first = false) {
    rest(Attacker, attackers);
    rest(Defender, defenders);
    if (attackers.empty() || defenders.empty()) return;
    const Side acts = Between(0, 1) == 0 ? Attacker : Defender;
    // Indexed by Side, so the attacker's troop has to come first. The lists aren't empty here,
    // which AnyOf needs.
    std::array<Role, 2> met{AnyOf(attackers), AnyOf(defenders)};
    // The loser gets this fight if it is the first or the winner's troop is too weak for it, if
    // his own isn't too weak, and if the winner can do without the troop. Spares never gives up
    // the last one standing, so the winner keeps somebody.
    const bool upset =
        (first || IsWeaker(winner, met)) && !IsWeaker(loser, met) && Spares(winner, met.at(winner));
    // Where chance has sent too few, the strongest goes, and to whom he can beat.
    if (!upset && IsWeaker(winner, met)) {
      met.at(winner) = *std::ranges::max_element(own, {}, power(winner));
      if (IsWeaker(winner, met)) {
        // Only when even the strongest is too weak for the enemy he met does he get their weakest
        // instead.
        met.at(loser) = *std::ranges::min_element(others, {}, power(loser));
      }
    }
    const Side wins = upset ? loser : winner;
    Melee(step, acts, met.at(acts), met.at(Other(acts)), acts == wins);
  }
}

Fought Referee::FightAll() {
  // Morale multiplies the power; one of zero or less counts as 1, so it can't wipe out an army.
  const int64_t ours = Power(Attacker) * std::max(1, script_.AttNhietHuyet);
  const int64_t theirs = Power(Defender) * std::max(1, script_.DefNhietHuyet);
  // Luck between 80 and 125 percent decides close battles. At 1000 against 1100 the attacker needs
  // 110 or more, which is 16 of 46 draws. From 1.25 times the enemy's power on he wins for
  // certain, and below 0.8 times he can't.
  const Side winner = ours * Between(80, 125) >= theirs * 100 ? Attacker : Defender;
  const auto both = [&](Role own, Role other) {
    return Of(Attacker, own).left > 0 && Of(Defender, other).left > 0;
  };
  // Too few of the winner's don't beat more, when they needn't.
  const auto better = [&](Role own, Role other) {
    const std::array<Role, 2> met{own, other};
    const bool loses = IsWeaker(winner, met) && Spares(winner, met.at(winner));
    return loses ? Other(winner) : winner;
  };
  if (both(Vanguard, Vanguard)) {
    Meet(script_.Step1, Vanguard, Vanguard, better(Vanguard, Vanguard));
  }
  // The lines face each other, so one side's left wing meets the other's right.
  for (const auto& [own, other] : {std::pair(LeftWing, RightWing), {RightWing, LeftWing}}) {
    if (!both(own, other)) continue;
    const bool we_hide = Army(Attacker)[own].Tactic == Ambush;
    const bool they_hide = Army(Defender)[other].Tactic == Ambush;
    if (we_hide && they_hide) continue;  // each waits for the other
    Step& step = we_hide || they_hide ? script_.Step3 : script_.Step2;
    // The hidden wing strikes first and without loss. `better` is asked only afterwards, so it
    // weighs the enemy's wing by the men it has left.
    if (we_hide || they_hide) {
      Strike(step, we_hide ? Attacker : Defender, we_hide ? own : other, we_hide ? other : own,
             true, false);
    }
    Meet(step, own, other, better(own, other));
  }
  for (const Side side : {Other(winner), winner}) {
    // The loser's wings go first and can't take the camp. The winner's may in two of three cases,
    // or surely if he overwhelms. The draw is made only for the winner.
    const bool wins = side == winner && (Between(0, 2) > 0 || Overwhelms(side));
    // A fallen camp ends the battle at once, with no fight in the centre.
    if (TakesCamp(side, wins)) return Finish(winner == Attacker);
  }
  for (const Side side : {Attacker, Defender}) Assault(side);
  Outwit(winner);
  FightOut(script_.Step5, Standing(Attacker), Standing(Defender), winner);
  return Finish(winner == Attacker);
}

// The attacker's troop and the defender's: first a trick of who will win, which may be enough, then
// the fight.
void Referee::Meet(Step& step, Role own, Role other, Side winner) {
  // Troops are passed attacker first, but Use wants the one who acts first, so they change places
  // when the defender wins.
  const bool used =
      Use(step, winner, winner == Attacker ? own : other, winner == Attacker ? other : own);
  if (Of(Other(winner), winner == Attacker ? other : own).beaten) return;  // bribed
  // A trick that worked is enough in one of four cases. Where it only helps allies, Rout refuses
  // and the melee follows.
  if (used && Between(0, 3) == 0 && Rout(step)) return;
  Melee(step, Attacker, own, other, winner == Attacker);
}

// Wings that have their way free fall upon a defended camp, one after the other, the strongest
// last. Too few neither take a camp nor drive a host away from it.
bool Referee::TakesCamp(Side side, bool wins) {
  const Side enemy = Other(side);
  if (!Defends(enemy)) return false;
  std::vector<Role> wings = Wings(side);
  // Weakest first, so that wings.back() is the strongest, the only one that may take the camp.
  std::ranges::sort(wings, {}, [&](Role wing) { return Power(side, wing); });
  for (const Role wing : wings) {
    std::array<Role, 2> met{wing, Supply};
    // `met` has the attacker's troop first, and here the defender's wing is the one that comes.
    if (side == Defender) std::swap(met[0], met[1]);
    const bool takes = wins && wing == wings.back() && !IsWeaker(side, met);
    // Neither outcome would be believable for this wing, so it writes no turn.
    if (!takes && IsWeaker(enemy, met)) continue;
    Meet(script_.Step4, met[0], met[1], takes ? side : enemy);
    if (takes) return true;
  }
  return false;
}

// Where no camp is defended, they strike the centre's back.
void Referee::Assault(Side side) {
  if (Defends(Other(side))) return;
  for (const Role wing : Wings(side)) {
    const std::vector<Role> enemies = Standing(Other(side));
    // AnyOf needs at least one role.
    if (enemies.empty()) return;
    Strike(script_.Step5, side, wing, AnyOf(enemies), false, false);
  }
}

// Some strategies decide who goes.
void Referee::Outwit(Side winner) {
  // Four tries, the attacker's first and then in turn. Standing is asked anew each time, because a
  // bribe or a rout may have taken somebody away.
  for (int i = 0; i < 4; ++i) {
    const std::vector<Role> attackers = Standing(Attacker), defenders = Standing(Defender);
    if (attackers.empty() || defenders.empty()) return;
    const Side acts = i % 2 == 0 ? Attacker : Defender;
    const Role own = AnyOf(attackers), other = AnyOf(defenders);
    const bool used =
        Use(script_.Step5, acts, acts == Attacker ? own : other, acts == Attacker ? other : own);
    // Only the winner's tricks may rout, so this draw can't take troops from him.
    if (used && acts == winner && Between(0, 3) == 0) Rout(script_.Step5);
  }
}

Fought Referee::Finish(bool attacker_wins) {
  script_.IsAttackerWin = attacker_wins;
  Fought battle;
  for (const Side side : {Attacker, Defender}) {
    for (auto& [role, troop] : Army(side)) {
      // Beaten troops count too, with the men they still have.
      battle.left[side][role] = troop.AliveSoldier = troops_[side][role].left;
    }
  }
  // With which the levels of the leaders begin, from role 0 on, who is about to reach another.
  constexpr std::array<int64_t, 7> kExperience{29'640, 32'340, 35'240, 38'440,
                                               41'940, 45'740, 49'840};
  auto& grown = script_.Reward.UpdatedHeroes;
  for (const auto& [role, troop] : script_.AttackerArmy) {
    if (troop.LeaderId <= 0) continue;
    UpdateHeroCell gain;
    gain.HeroType = troop.LeaderId;
    gain.GainExp = 200 + 35 * role;
    // Role 0 starts at 32'220 and gains 200, which takes him past 32'340. Role 2 starts at 35'240
    // + 600 = 35'840 and gains 270, which stays below 38'440.
    gain.BeforeExp =
        role == 0 ? kExperience[1] - 120 : kExperience.at(static_cast<size_t>(role)) + 300 * role;
    // Numbered from 0 without gaps, although troops without a leader are skipped.
    grown[static_cast<int32_t>(grown.size())] = gain;
  }
  // IsAttacker tells whose report this is: the spoils are there only if that side has won.
  if (attacker_wins == script_.IsAttacker) {
    script_.Reward.Resources = {{0, {4, 42'000}}, {1, {3, 18'500}}};
  }
  // Copied last, when survivors, outcome and reward are all in the script.
  battle.script = script_;
  return battle;
}

std::map<int32_t, realm::Troop>& Referee::Army(Side side) {
  return side == Attacker ? script_.AttackerArmy : script_.DefenderArmy;
}

// Who fights in the centre: neither those who lie in wait nor who defends his camp.
std::vector<Role> Referee::Standing(Side side) {
  std::vector<Role> roles;
  for (const auto& [role, troop] : Army(side)) {
    const Soldiers& soldiers = Of(side, static_cast<Role>(role));
    if (soldiers.left > 0 && !soldiers.beaten && troop.Tactic < Defend) {
      roles.push_back(static_cast<Role>(role));
    }
  }
  return roles;
}

std::vector<Role> Referee::Wings(Side side) {
  std::vector<Role> wings = Standing(side);
  std::erase_if(wings, [](Role role) { return role != LeftWing && role != RightWing; });
  return wings;
}

bool Referee::Defends(Side side) {
  // find adds nothing to the army, where operator[] would add an empty supply troop.
  const auto camp = Army(side).find(Supply);
  return camp != Army(side).end() && camp->second.Tactic == Defend;
}

int64_t Referee::Power(Side side, Role role) {
  // What a man is worth, as the player's own arrangement weighs him; each level adds a tenth.
  constexpr int kMilitia = 10, kSoldiers = 23, kFirstLevel = 10;
  const realm::Troop& troop = Army(side)[role];
  const int kind = troop.SoldierType;
  const int weight = kind == 4 ? 5 : kind == 5 ? 2 : 1;  // as many men follow a leader in its place
  // Level 1 counts 10 tenths and level 5 counts 14; levels below 1 count as 1.
  const int worth =
      (kind == 1 ? kMilitia : kSoldiers) * (kFirstLevel + std::max(1, troop.SoldierLevel) - 1);
  const int more = troop.SoldierDmg + troop.SoldierHp;  // percent of what they deal and endure
  // Percent that their leader adds: some if he is a beginner's, above 20 only the very best.
  constexpr int64_t kMost = 30, kHalfOfIt = 5000;
  const Hero* leader = LeaderOf(side, role);
  // Rises ever more slowly and stays below 30: a leader's power of 5000 adds 15 percent, one of
  // 20'000 adds 24.
  const int64_t led = leader == nullptr ? 0 : kMost * leader->Power / (kHalfOfIt + leader->Power);
  // Damage and health count half each, hence 200. For 1000 men of kind 2 at level 1, with 20
  // percent more and a leader who adds 15: 1000 * 230 * 220 * 115 / 20'000 = 290'950. Dividing
  // last keeps the fractions.
  return int64_t{Of(side, role).left} * weight * worth * (200 + more) * (100 + led) / (200 * 100);
}

int64_t Referee::Power(Side side) {
  int64_t power = 0;
  // Takes in everybody who has men left, also the beaten, the hidden and the guards of the camp.
  for (const auto& [role, troop] : Army(side)) power += Power(side, static_cast<Role>(role));
  return power;
}

bool Referee::Overwhelms(Side side) {
  constexpr int kTimes = 3;  // as strong: who is beaten by nobody
  return Power(side) > kTimes * Power(Other(side));
}

bool Referee::IsWeaker(Side side, const std::array<Role, 2>& met) {
  const auto power = [&](Side own) {
    const int morale = own == Attacker ? script_.AttNhietHuyet : script_.DefNhietHuyet;
    return Power(own, met.at(own)) * std::max(1, morale);
  };
  constexpr int kLuck = 125;  // percent that chance makes up for
  // 1000 against 1250 isn't weaker yet, 1000 against 1251 is. These are the same 125 percent that
  // luck can add at most in FightAll.
  return power(side) * kLuck < power(Other(side)) * 100;
}

Role Referee::AnyOf(const std::vector<Role>& roles) {
  // The list mustn't be empty: Between would then divide by zero.
  return roles[Between(0, static_cast<int>(roles.size()) - 1)];
}

}  // namespace realm
