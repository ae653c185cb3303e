/*
 * Plays battles turn by turn and writes them as JSON. A Referee holds the script with its armies,
 * the soldiers and strengths left per side and role, and a random sequence seeded by the script's
 * id, so a battle can be repeated. Armies are drawn up first; then each move adds a turn of
 * numbered values to a step and carries its losses on to the next. Finish comes last and copies
 * survivors and rewards into the result. The named battles follow a fixed plan, while Decide lets
 * FightAll choose the moves for a given opening.
 */
#include "realm/battles.h"

#include <fmt/format.h>

#include <algorithm>
#include <random>

namespace realm {
namespace {

using Turn = std::map<int32_t, int32_t>;
using Step = std::map<int32_t, Turn>;

// The values are indices into troops_ and keys of the army maps, and they stand in the turns as
// they are, so their order is part of every written battle.
enum Role { Vanguard, LeftWing, RightWing, Supply, Centre, Centre2, Centre3 };
enum Side { Attacker, Defender };
enum Tactic { March = 1, Defend, Ambush };
// In the order of the starting values in Soldiers::strength: Armour, the second, starts at 80.
enum Strength { Health, Armour, Skill, Stratagem, SkillDefence, StratagemDefence, Dodge, Accuracy };

// What a strategy changes: the turn says what it is now and by how much it went up or down.
struct Change {
  int strategy;
  // True when the actor's troop changes, false when the target's does.
  bool own;
  Strength strength;
  int32_t now, by;
};
// One row per strength that a strategy changes; a strategy without a row changes none here. The
// same strength of the same party has the same two keys throughout: the target's Armour is at 96
// and 83 whichever strategy hits it.
constexpr Change kChanges[] = {
    {3, true, Health, 44, 55},           {3, true, SkillDefence, 65, 56},
    {3, true, StratagemDefence, 67, 57}, {3, true, Dodge, 69, 58},
    {6, true, Armour, 73, 60},           {6, true, Health, 44, 55},
    {8, true, Armour, 73, 60},           {8, false, Armour, 96, 83},
    {12, true, Health, 44, 55},          {12, true, Armour, 73, 60},
    {5, false, Health, 50, 78},          {5, false, Armour, 96, 83},
    {5, false, Skill, 98, 85},           {5, false, Stratagem, 94, 84},
    {10, false, Armour, 96, 83},         {10, false, Health, 50, 78},
    {10, false, Skill, 98, 85},          {10, false, Stratagem, 94, 84},
    {14, false, Skill, 98, 85},          {14, false, Stratagem, 94, 84},
    {15, false, Armour, 96, 83},         {15, false, Health, 50, 78},
    {15, false, Skill, 98, 85},          {15, false, Stratagem, 94, 84},
    {15, false, Accuracy, 100, 86},      {16, false, Accuracy, 100, 86},
    {16, false, Armour, 96, 83},         {20, false, Armour, 96, 83},
    {20, false, Skill, 98, 85},          {20, false, Stratagem, 94, 84},
    {23, false, Armour, 96, 83},         {23, false, Health, 50, 78},
};
// Strategies that cost the target soldiers. 5 and 14 also have rows above and do both.
constexpr int kKilling[] = {1, 2, 4, 5, 7, 9, 14, 17, 18, 19};

struct Soldiers {
  int left = 0;
  // Needed because no loss takes everybody: the highest share is 80 percent, rounded down. A
  // beaten troop is out of the fight in the centre though it has soldiers left.
  bool beaten = false;
  int strength[8] = {120, 80, 70, 65, 40, 40, 25, 90};
};

// Fights a battle turn by turn.
class Referee {
 public:
  explicit Referee(uint32_t seed) : random_(seed) {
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

  // Between armies that somebody has drawn up.
  explicit Referee(FightingScript opening)
      : random_(static_cast<uint32_t>(opening.Id)), script_(std::move(opening)) {
    // The roles of the opening index troops_, so they must lie between 0 and 6. The count starts
    // from DeployedSoldiers; AliveSoldier is not read and is overwritten by Finish.
    for (const Side side : {Attacker, Defender}) {
      for (auto& [role, troop] : Army(side)) {
        troops_[side][role].left = troop.DeployedSoldiers;
        if (role == Supply) troop.Tactic = March;  // nobody hides behind his carts here
      }
    }
  }

  // Enters the troop in the script and in troops_: DeployedSoldiers stays as it is, while `left`
  // falls in the fight. Meant for one call per role, as each call adds a hero.
  void Troop(Side side, Role role, int hero, int kind, int soldiers, Tactic tactic = March) {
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
    // Gives 1 to 24: hero 23 has strategy 24, hero 24 has 1 again.
    leader.Strategy.Slot1 = 1 + hero % 24;
    (side == Attacker ? script_.AttackerHeroes : script_.DefenderHeroes).push_back(leader);
  }

  // The loser gives up 55 to 80 percent, the winner 12 to 25: at 20 percent, 620 soldiers lose 124
  // and 496 stay. Keys 8 and 42 hold the actor's loss and rest, 54 and 48 the target's, whoever
  // wins.
  void Melee(Step& step, Side side, Role actor, Role target, bool actor_wins) {
    Turn& turn = Begin(step, side, actor, target, 3);
    turn[5] = 0;
    turn[6] = actor_wins;
    turn[8] = Lose(side, actor, actor_wins ? Between(12, 25) : Between(55, 80));
    turn[42] = Of(side, actor).left;
    turn[54] = Lose(Other(side), target, actor_wins ? Between(55, 80) : Between(12, 25));
    turn[48] = Of(Other(side), target).left;
    (actor_wins ? Of(Other(side), target) : Of(side, actor)).beaten = true;
  }

  // Everybody against everybody, until one side has nobody left. The winner loses one troop first.
  void FightOut(Step& step, std::vector<Role> attackers, std::vector<Role> defenders, Side winner) {
    // Runs before each melee, so a troop that is absent, or was beaten here or in an earlier step,
    // is not drawn.
    const auto rest = [&](Side side, std::vector<Role>& roles) {
      std::erase_if(roles,
                    [&](Role role) { return Of(side, role).left == 0 || Of(side, role).beaten; });
    };
    bool first = true;
    for (;; first = false) {
      rest(Attacker, attackers);
      rest(Defender, defenders);
      if (attackers.empty() || defenders.empty()) return;
      // A winner with more than one troop loses the first melee and wins all the others. Each
      // melee takes one troop out, so the loop ends: six against five, won by the six, is one
      // upset and five wins.
      const bool upset = first && (winner == Attacker ? attackers : defenders).size() > 1;
      const Side wins = upset ? Other(winner) : winner;
      // Who acts is drawn apart from who wins, so the winner may also win a melee that the other
      // side began.
      const Side acts = Between(0, 1) == 0 ? Attacker : Defender;
      const Role a = attackers[Between(0, static_cast<int>(attackers.size()) - 1)];
      const Role d = defenders[Between(0, static_cast<int>(defenders.size()) - 1)];
      Melee(step, acts, acts == Attacker ? a : d, acts == Attacker ? d : a, acts == wins);
    }
  }

  // Only the target loses soldiers, so the turn holds no loss for the actor. The flag is written
  // either way: the target should still be standing, as `false` would bring a beaten troop back.
  void Strike(Step& step, Side side, Role actor, Role target, bool ambush, bool beaten) {
    Turn& turn = Begin(step, side, actor, target, ambush ? 5 : 4);
    turn[5] = 0;
    turn[6] = beaten;
    turn[54] = Lose(Other(side), target, beaten ? Between(60, 80) : Between(15, 30));
    turn[48] = Of(Other(side), target).left;
    Of(Other(side), target).beaten = beaten;
  }

  // A strategy that fails leaves a turn with its id but no losses or changes. One that works may
  // kill, change the strengths listed in kChanges, and reach further troops, given in `hits`.
  void Strategy(Step& step, Side side, Role actor, Role target, int id, bool works,
                std::vector<Role> hits = {}) {
    Turn& turn = Begin(step, side, actor, target, works ? 1 : 2);
    turn[5] = turn[6] = 0;
    turn[7] = id;
    turn[244] = Between(25, 75);
    if (!works) return;
    const Side other = Other(side);
    const bool kills = std::ranges::count(kKilling, id) > 0;
    turn[54] = kills ? Lose(other, target, Between(12, 24)) : 0;
    turn[48] = Of(other, target).left;
    // Strategy 24 is the only one that costs the actor soldiers. It isn't in kKilling, so its
    // target loses none.
    turn[8] = id == 24 ? Lose(side, actor, Between(8, 15)) : 0;
    turn[42] = Of(side, actor).left;
    for (const Change& change : kChanges) {
      if (change.strategy != id) continue;
      int& strength =
          Of(change.own ? side : other, change.own ? actor : target).strength[change.strength];
      // `strength` refers into troops_, so later turns start from the new value. A target's Armour
      // of 80 at 20 percent puts -16 at key 83 and 64 at key 96.
      turn[change.by] = (change.own ? 1 : -1) * strength * Between(10, 25) / 100;
      turn[change.now] = strength += turn[change.by];
    }
    // Nobody has come out to the challenge; Duel overwrites this with 1.
    if (id == 8) turn[101] = 0;
    // These two list troops of the actor's own side, with their number at key 9 and the roles from
    // 10 on; the others use 25 and 26. Strategy 2 with Centre2 and Centre3 gives 9: 2, 10: 5, 11:
    // 6.
    const bool allies = id == 2 || id == 11;
    const int first = allies ? 9 : 25;
    if (!hits.empty()) turn[first] = static_cast<int32_t>(hits.size());
    for (int i = 0; i < static_cast<int>(hits.size()); ++i) {
      turn[first + 1 + i] = hits[i];
      // For these the list of roles is all; the strategies that go on from here also change each
      // troop in it.
      if (allies || id == 13) continue;
      Soldiers& hit = Of(other, hits[i]);
      if (id == 22) {
        // Entry i of each block belongs to hit i. The blocks start 15 keys apart, so the seven
        // roles of a side fit without running into the next.
        turn[169 + i] = Lose(other, hits[i], Between(10, 20));
        turn[154 + i] = hit.left;
        turn[229 + i] = 0;
        continue;
      }
      // Takes 10 to 30 percent off one strength of one hit: a SkillDefence of 40 at 25 percent
      // leaves -10 at 184 + i and 30 at 109 + i.
      const auto fall = [&](Strength strength, int32_t now, int32_t by) {
        turn[by + i] = -hit.strength[strength] * Between(10, 30) / 100;
        turn[now + i] = hit.strength[strength] += turn[by + i];
      };
      fall(SkillDefence, 109, 184);
      fall(StratagemDefence, 124, 199);
      fall(Armour, 139, 214);
    }
  }

  // He who was challenged comes out, and one of them is shaken.
  void Duel(Step& step, Side side, Role actor, Role target, bool actor_wins) {
    // Strategy has to run first: it adds the turn, which is then fetched as the last of the step,
    // and the loser's Armour falls from the value that strategy 8 has left.
    Strategy(step, side, actor, target, 8, true);
    Turn& turn = step.rbegin()->second;
    turn[101] = 1;
    turn[102] = actor_wins;
    Soldiers& loser = actor_wins ? Of(Other(side), target) : Of(side, actor);
    // Here the difference stands right behind the new value: Armour at 103 and 104, Health at 105
    // and 106, Skill at 107 and 108. Nobody dies in a duel or counts as beaten after it.
    const auto fall = [&](Strength strength, int32_t now) {
      turn[now + 1] = -loser.strength[strength] * Between(15, 30) / 100;
      turn[now] = loser.strength[strength] += turn[now + 1];
    };
    fall(Armour, 103);
    fall(Health, 105);
    fall(Skill, 107);
  }

  // All of it: vanguards, wings, centre. The stronger side mostly wins; morale counts.
  Fought FightAll() {
    // Morale of zero counts as 1, or it would wipe out the whole army's power.
    const int64_t ours = Power(Attacker) * std::max(1, script_.AttNhietHuyet);
    const int64_t theirs = Power(Defender) * std::max(1, script_.DefNhietHuyet);
    // The draw shifts the attacker's power by -20 to +25 percent. 5000 against 6000 at equal
    // morale wins with 120 or more, 6 draws out of 46. Beyond 1.25 to 1 the stronger side wins
    // whatever is drawn.
    const Side winner = ours * Between(80, 125) >= theirs * 100 ? Attacker : Defender;
    const auto meet = [&](Step& step, Role own, Role other) {
      Strategy(step, winner, winner == Attacker ? own : other, winner == Attacker ? other : own,
               kTricks[Between(0, 5)], Between(0, 1) == 0);
      Melee(step, Attacker, own, other, winner == Attacker);
    };
    const auto both = [&](Role own, Role other) {
      return Of(Attacker, own).left > 0 && Of(Defender, other).left > 0;
    };
    if (both(Vanguard, Vanguard)) meet(script_.Step1, Vanguard, Vanguard);
    // The wings meet crosswise, left against right. If just one of the two hides, it strikes first
    // and the meeting moves to Step3; if both hide, they meet in Step2 as if neither did.
    for (const auto& [own, other] : {std::pair(LeftWing, RightWing), {RightWing, LeftWing}}) {
      // Must come before the lookups below, which would add an empty troop to the script for a
      // role that isn't there.
      if (!both(own, other)) continue;
      const bool we_hide = Army(Attacker)[own].Tactic == Ambush;
      const bool they_hide = Army(Defender)[other].Tactic == Ambush;
      if (we_hide != they_hide) {
        Strike(script_.Step3, we_hide ? Attacker : Defender, we_hide ? own : other,
               we_hide ? other : own, true, false);
      }
      meet(we_hide != they_hide ? script_.Step3 : script_.Step2, own, other);
    }
    const auto standing = [&](Side side) {
      std::vector<Role> roles;
      for (int role = 0; role < 7; ++role) {
        const Soldiers& troop = Of(side, static_cast<Role>(role));
        if (troop.left > 0 && !troop.beaten) roles.push_back(static_cast<Role>(role));
      }
      return roles;
    };
    // Taken after the lanes, so the beaten are left out. Strategies beat nobody, so both lists
    // hold for all the turns of the loop.
    const std::vector<Role> attackers = standing(Attacker), defenders = standing(Defender);
    for (int i = 0; i < 4 && !attackers.empty() && !defenders.empty(); ++i) {
      const Side acts = i % 2 == 0 ? Attacker : Defender;
      const Role own = attackers[Between(0, static_cast<int>(attackers.size()) - 1)];
      const Role other = defenders[Between(0, static_cast<int>(defenders.size()) - 1)];
      Strategy(script_.Step5, acts, acts == Attacker ? own : other, acts == Attacker ? other : own,
               kTricks[Between(0, 5)], Between(0, 2) > 0);
    }
    FightOut(script_.Step5, attackers, defenders, winner);
    return Finish(winner == Attacker);
  }

  // To be called once, after the last move, as it adds to the rewards. The outcome is taken as
  // told, not worked out from who is left.
  Fought Finish(bool attacker_wins) {
    script_.IsAttackerWin = attacker_wins;
    Fought battle;
    for (const Side side : {Attacker, Defender}) {
      for (auto& [role, troop] : Army(side)) {
        battle.left[side][role] = troop.AliveSoldier = troops_[side][role].left;
        // The attacker's heroes gain whoever wins, in the order of their roles: the leader of
        // Centre, role 4, gets 200 + 35 * 4 = 340.
        if (side == Attacker && troop.LeaderId > 0) {
          UpdateHeroCell gain;
          gain.HeroType = troop.LeaderId;
          gain.GainExp = 200 + 35 * role;
          gain.BeforeExp = 12'000;
          script_.Reward.UpdatedHeroes[static_cast<int32_t>(script_.Reward.UpdatedHeroes.size())] =
              gain;
        }
      }
    }
    // True when the player's side has won, be it as attacker or as defender.
    if (attacker_wins == script_.IsAttacker) {
      script_.Reward.Resources = {{0, {4, 42'000}}, {1, {3, 18'500}}};
    }
    battle.script = script_;
    return battle;
  }

  FightingScript& script() { return script_; }

 private:
  // All of these kill, and none changes a strength or needs `hits`, so FightAll can draw any of
  // them for any troop.
  static constexpr int kTricks[] = {1, 4, 7, 17, 18, 19};
  int64_t Power(Side side) {
    int64_t power = 0;
    for (const auto& [role, troop] : Army(side)) {
      // 60 soldiers of type 4 weigh as much as 1200 of type 1.
      const int weight = troop.SoldierType == 4 ? 20 : troop.SoldierType == 5 ? 2 : 1;
      power += int64_t{troop.DeployedSoldiers} * weight;
    }
    return power;
  }
  static Side Other(Side side) { return side == Attacker ? Defender : Attacker; }
  std::map<int32_t, realm::Troop>& Army(Side side) {
    return side == Attacker ? script_.AttackerArmy : script_.DefenderArmy;
  }
  Soldiers& Of(Side side, Role role) { return troops_[side][role]; }
  // Both ends are included: Between(12, 25) is 12 plus a remainder of 0 to 13. `to` must not be
  // below `from`, so a list has to be checked for emptiness before an index is drawn.
  int Between(int from, int to) { return from + static_cast<int>(random_() % (to - from + 1)); }
  int Lose(Side side, Role role, int percent) {
    Soldiers& troop = Of(side, role);
    // Rounded down: 48 soldiers at 15 percent lose 7, and 5 at 12 percent lose none.
    const int lost = troop.left * percent / 100;
    troop.left -= lost;
    return lost;
  }

  Turn& Begin(Step& step, Side side, Role actor, Role target, int action) {
    // Turns count from 1 in each step. The reference stays valid when more are added, as a map
    // doesn't move its entries.
    Turn& turn = step[step.empty() ? 1 : step.rbegin()->first + 1];
    turn = {{1, actor}, {2, target}, {3, side == Attacker}, {4, action}};
    // The state before the move, so Begin must come before any loss or change of strength: 41, 43
    // and 72 for the actor, 47, 49 and 95 for the target.
    turn[41] = Of(side, actor).left;
    turn[43] = Of(side, actor).strength[Health];
    turn[72] = Of(side, actor).strength[Armour];
    turn[47] = Of(Other(side), target).left;
    turn[49] = Of(Other(side), target).strength[Health];
    turn[95] = Of(Other(side), target).strength[Armour];
    return turn;
  }

  // Declared before script_, so the second constructor reads the id before it moves the opening
  // away.
  std::mt19937 random_;
  FightingScript script_;
  // By side and role. A role without a troop keeps `left` at 0 and so counts as absent.
  std::array<std::array<Soldiers, 7>, 2> troops_;
};

void FullArmies(Referee& referee) {
  referee.Troop(Attacker, Vanguard, 5, 5, 620);
  referee.Troop(Attacker, LeftWing, 7, 6, 900);
  referee.Troop(Attacker, RightWing, 12, 3, 760);
  referee.Troop(Attacker, Supply, 15, 1, 1200);
  referee.Troop(Attacker, Centre, 21, 2, 1500);
  referee.Troop(Attacker, Centre2, 22, 4, 60);
  referee.Troop(Attacker, Centre3, 24, 3, 980);
  referee.Troop(Defender, Vanguard, 30, 5, 540);
  referee.Troop(Defender, LeftWing, 33, 2, 1000);
  referee.Troop(Defender, RightWing, 36, 6, 840);
  referee.Troop(Defender, Supply, 140, 1, 1400);
  referee.Troop(Defender, Centre, 41, 4, 48);
  referee.Troop(Defender, Centre2, 44, 6, 1300);
  referee.Troop(Defender, Centre3, 47, 3, 1100);
}

Fought Roles() {
  Referee referee(1);
  FullArmies(referee);
  FightingScript& script = referee.script();
  // Each works for one side and fails for the other.
  const auto show = [&](Step& step, int id, Role attacker, Role defender,
                        std::vector<Role> hits = {}) {
    // Odd ids work for the attacker, even ones for the defender, and the other side then fails
    // with the same id: two turns each. Over the whole battle every id from 1 to 24 comes up.
    const Side works = id % 2 == 1 ? Attacker : Defender;
    const Side fails = works == Attacker ? Defender : Attacker;
    const auto by = [&](Side side, bool success) {
      referee.Strategy(step, side, side == Attacker ? attacker : defender,
                       side == Attacker ? defender : attacker, id, success,
                       success ? hits : std::vector<Role>());
    };
    by(works, true);
    by(fails, false);
  };
  for (const int id : {1, 3, 4, 7, 6}) show(script.Step1, id, Vanguard, Vanguard);
  referee.Duel(script.Step1, Attacker, Vanguard, Vanguard, true);
  referee.Melee(script.Step1, Attacker, Vanguard, Vanguard, true);
  for (const int id : {8, 9, 10, 12, 14}) show(script.Step2, id, LeftWing, RightWing);
  // The defender's right wing acts and loses here, the attacker's does so below. Both left wings
  // stay unbeaten and can go on to strike in the centre.
  referee.Melee(script.Step2, Defender, RightWing, LeftWing, false);
  for (const int id : {5, 15, 16, 17, 18}) show(script.Step2, id, RightWing, LeftWing);
  referee.Melee(script.Step2, Attacker, RightWing, LeftWing, false);

  Step& centre = script.Step5;
  referee.Strike(centre, Attacker, LeftWing, Centre2, false, false);
  referee.Strike(centre, Defender, LeftWing, Centre3, false, false);
  show(centre, 2, Centre, Centre, {Centre2, Centre3});
  show(centre, 11, Centre, Centre2, {Centre2, Centre3, Supply});
  show(centre, 13, Centre2, Centre2, {Centre, Centre2, Centre3});
  for (const int id : {19, 20, 23}) show(centre, id, Centre3, Centre2);
  show(centre, 21, Centre, Centre, {Centre, Centre3});
  show(centre, 22, Centre2, Centre3, {Centre, Centre2, Centre3});
  show(centre, 24, Centre, Centre);
  referee.FightOut(centre, {Centre, Centre2, Centre3, Supply, Vanguard, LeftWing},
                   {Centre, Centre2, Centre3, Supply, LeftWing}, Attacker);
  return referee.Finish(true);
}

Fought Ambushed(Side hides) {
  Referee referee(hides == Attacker ? 2 : 3);
  referee.Troop(Attacker, LeftWing, 7, 6, 900, hides == Attacker ? Ambush : March);
  referee.Troop(Attacker, Supply, 15, 1, 800);
  referee.Troop(Attacker, Centre, 21, 2, 1500);
  referee.Troop(Attacker, Centre3, 24, 3, 980);
  referee.Troop(Defender, RightWing, 36, 5, 700, hides == Defender ? Ambush : March);
  referee.Troop(Defender, Supply, 38, 1, 900);
  referee.Troop(Defender, Centre2, 44, 6, 1300);
  Step& lane = referee.script().Step3;
  // Whoever hides strikes first. The strategy and the melee that follow on this lane go to the
  // attacker in both variants.
  referee.Strike(lane, hides, hides == Attacker ? LeftWing : RightWing,
                 hides == Attacker ? RightWing : LeftWing, true, false);
  referee.Strategy(lane, Attacker, LeftWing, RightWing, 7, true);
  referee.Melee(lane, Attacker, LeftWing, RightWing, true);
  Step& centre = referee.script().Step5;
  if (hides == Defender) referee.Strike(centre, Attacker, LeftWing, Centre2, false, false);
  referee.Strategy(centre, Defender, Centre2, Centre, 18, true);
  referee.FightOut(centre, {Centre, Centre3, Supply}, {Centre2, Supply}, Attacker);
  return referee.Finish(true);
}

Fought Camp() {
  Referee referee(4);
  referee.Troop(Attacker, LeftWing, 7, 5, 600);
  referee.Troop(Attacker, Supply, 15, 1, 800);
  referee.Troop(Attacker, Centre, 21, 2, 1500);
  referee.Troop(Defender, RightWing, 36, 6, 500);
  referee.Troop(Defender, Supply, 38, 1, 900, Defend);
  referee.Troop(Defender, Centre, 41, 2, 1300);
  FightingScript& script = referee.script();
  referee.Strategy(script.Step2, Attacker, LeftWing, RightWing, 19, true);
  referee.Melee(script.Step2, Attacker, LeftWing, RightWing, true);
  // The defender's Supply has the tactic Defend and is fought in a step of its own. The battle
  // ends there: the centres never meet and keep all their soldiers.
  referee.Strategy(script.Step4, Attacker, LeftWing, Supply, 17, true);
  referee.Melee(script.Step4, Attacker, LeftWing, Supply, true);
  return referee.Finish(true);
}

Fought Assault() {
  Referee referee(5);
  referee.Troop(Attacker, RightWing, 12, 5, 600);
  referee.Troop(Attacker, Supply, 15, 1, 800);
  referee.Troop(Attacker, Centre, 21, 2, 1500);
  referee.Troop(Defender, LeftWing, 36, 3, 500);
  referee.Troop(Defender, Supply, 38, 1, 900);
  referee.Troop(Defender, Centre2, 44, 6, 1000);
  FightingScript& script = referee.script();
  referee.Melee(script.Step2, Attacker, RightWing, LeftWing, true);
  // This strike beats its target by itself, with 60 to 80 percent lost, and no melee follows.
  referee.Strike(script.Step5, Attacker, RightWing, Centre2, false, true);
  return referee.Finish(true);
}

Fought NoSupply() {
  Referee referee(6);
  referee.Troop(Attacker, Supply, 15, 1, 800);
  referee.Troop(Attacker, Centre, 21, 2, 1500);
  referee.Troop(Defender, Centre, 41, 2, 1300);
  // No turn is played: the steps stay empty, everybody survives, and the win is simply declared.
  return referee.Finish(true);
}

// The player's castle is attacked and holds.
Fought Raid() {
  Referee referee(7);
  // The player defends, so Finish(false) below is a win for him and brings the resources.
  referee.script().IsAttacker = false;
  referee.Troop(Attacker, Vanguard, 5, 5, 620);
  referee.Troop(Attacker, Supply, 15, 1, 900);
  referee.Troop(Attacker, Centre, 21, 2, 1200);
  referee.Troop(Attacker, Centre3, 24, 3, 900);
  referee.Troop(Defender, Vanguard, 30, 6, 800);
  referee.Troop(Defender, Supply, 38, 1, 1000);
  referee.Troop(Defender, Centre, 41, 4, 60);
  referee.Troop(Defender, Centre2, 44, 2, 1300);
  FightingScript& script = referee.script();
  referee.Strategy(script.Step1, Attacker, Vanguard, Vanguard, 4, false);
  referee.Melee(script.Step1, Defender, Vanguard, Vanguard, true);
  referee.Strategy(script.Step5, Defender, Centre, Centre, 18, true);
  referee.FightOut(script.Step5, {Centre, Centre3, Supply}, {Centre, Centre2, Vanguard, Supply},
                   Defender);
  return referee.Finish(false);
}

// Full armies of all kinds, all at once: nobody decides anything before the centre does.
Fought Host() {
  Referee referee(8);
  // Rows follow Side and columns follow Role, so both tables depend on the order of those enums.
  constexpr int kHeroes[2][7] = {{5, 7, 12, 15, 21, 22, 24}, {30, 33, 36, 38, 41, 44, 47}};
  constexpr int kKinds[2][7] = {{5, 6, 3, 1, 2, 4, 5}, {5, 2, 3, 1, 4, 6, 2}};
  for (const Side side : {Attacker, Defender}) {
    for (int role = 0; role < 7; ++role) {
      const int kind = kKinds[side][role];
      const int soldiers = kind == 4 ? 50 : kind == 5 ? 560 : 900;
      // The role sets the sizes apart: the attacker's Centre2, of kind 4, has 50 + 25 = 75
      // soldiers.
      referee.Troop(side, static_cast<Role>(role), kHeroes[side][role], kind, soldiers + 5 * role);
    }
  }
  Step& centre = referee.script().Step5;
  for (const int id : {18, 19, 17, 4, 16, 5}) {
    referee.Strategy(centre, Attacker, Centre, Centre2, id, true);
    referee.Strategy(centre, Defender, Centre3, Centre, id, true);
  }
  // Six against six makes one upset and six wins. With the 12 strategies before them that is 19
  // turns, all in Step5.
  referee.FightOut(centre, {Centre, Centre2, Centre3, Supply, Vanguard, LeftWing},
                   {Centre, Centre2, Centre3, Supply, Vanguard, RightWing}, Defender);
  return referee.Finish(false);
}

// Lambdas without captures convert to plain function pointers, here to fix the argument of
// Ambushed. The names are literals, so the views that BattleNames hands out stay valid.
constexpr std::pair<std::string_view, Fought (*)()> kBattles[] = {
    {"roles", Roles},
    {"ambush-won", [] { return Ambushed(Attacker); }},
    {"ambush-lost", [] { return Ambushed(Defender); }},
    {"camp", Camp},
    {"assault", Assault},
    {"no-supply", NoSupply},
    {"raid", Raid},
    {"host", Host},
};

std::string Numbers(const Turn& turn) {
  std::string text;
  // The map is ordered, so keys ascend as numbers, 9 before 10, and equal turns give equal text.
  for (const auto& [key, value] : turn) {
    text += fmt::format("{}\"{}\": {}", text.empty() ? "" : ", ", key, value);
  }
  return "{" + text + "}";
}

// A member whose entries stand on a line each.
template <class Map, class Write>
std::string Lines(std::string_view name, const Map& map, const Write& write) {
  std::string text;
  for (const auto& [key, value] : map) {
    // The comma goes in front of every entry but the first. An empty map becomes {} on the line of
    // its name.
    text += fmt::format("{}\n    \"{}\": {}", text.empty() ? "" : ",", key, write(value));
  }
  return fmt::format("  \"{}\": {{{}{}}}", name, text, text.empty() ? "" : "\n  ");
}

}  // namespace

std::vector<std::string_view> BattleNames() {
  std::vector<std::string_view> names;
  for (const auto& [name, fight] : kBattles) names.push_back(name);
  return names;
}

Fought Fight(std::string_view wanted) {
  for (const auto& [name, fight] : kBattles) {
    if (name == wanted) return fight();
  }
  // An unknown name gives an empty battle, not an error.
  return {};
}

Fought Decide(FightingScript opening) {
  // The opening's id is the seed, so the same opening gets the same battle again.
  return Referee(std::move(opening)).FightAll();
}

std::string WriteBattle(const Fought& battle) {
  const FightingScript& script = battle.script;
  const auto person = [](const Index& index) {
    return fmt::format(
        "{{\"UserId\": \"{}\", \"UserName\": \"{}\", \"Level\": {}, \"Warlord\": {}}}",
        index.UserId, index.UserName, index.Level, index.Warlord);
  };
  const auto troops_of = [](const std::vector<Hero>& heroes) {
    // The writer refers to the heroes inside `battle`, which outlive it.
    return [&heroes](const Troop& t) {
      // Level and strategy come from the hero with the troop's LeaderId; if there is none, the
      // defaults of Hero are written.
      const auto leader = std::ranges::find(heroes, t.LeaderId, &Hero::Id);
      const Hero hero = leader == heroes.end() ? Hero() : *leader;
      return fmt::format(
          "{{\"LeaderId\": {}, \"HeroLevel\": {}, \"Strategy\": {}, \"SoldierType\": {}, "
          "\"SoldierLevel\": {}, \"DeployedSoldiers\": {}, \"AliveSoldier\": {}, \"Tactic\": {}}}",
          t.LeaderId, hero.Level, hero.Strategy.Slot1, t.SoldierType, t.SoldierLevel,
          t.DeployedSoldiers, t.AliveSoldier, t.Tactic);
    };
  };
  // Each entry is a complete, indented member, so joining needs only commas. battle.left is not
  // written, since Finish has put the same numbers into AliveSoldier.
  std::vector<std::string> lines = {
      fmt::format("  \"Id\": {}", script.Id),
      fmt::format("  \"IsAttacker\": {}", script.IsAttacker),
      fmt::format("  \"IsAttackerWin\": {}", script.IsAttackerWin),
      fmt::format("  \"Attacker\": {}", person(script.Attacker)),
      fmt::format("  \"Defender\": {}", person(script.Defender)),
      Lines("AttackerArmy", script.AttackerArmy, troops_of(script.AttackerHeroes)),
      Lines("DefenderArmy", script.DefenderArmy, troops_of(script.DefenderHeroes)),
      Lines("Step1", script.Step1, Numbers),
      Lines("Step2", script.Step2, Numbers),
      Lines("Step3", script.Step3, Numbers),
      Lines("Step4", script.Step4, Numbers),
      Lines("Step5", script.Step5, Numbers),
      Lines("Resources", script.Reward.Resources,
            [](const ResourceCell& cell) {
              return fmt::format("[{}, {}]", cell.ResourceType, cell.Quantity);
            }),
      Lines("UpdatedHeroes", script.Reward.UpdatedHeroes,
            [](const UpdateHeroCell& cell) {
              return fmt::format("[{}, {}]", cell.HeroType, cell.GainExp);
            }),
  };
  return fmt::format("{{\n{}\n}}\n", fmt::join(lines, ",\n"));
}

}  // namespace realm
