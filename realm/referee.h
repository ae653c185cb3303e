#pragma once

#include <array>
#include <random>
#include <vector>

#include "battle/strategies/strategies.h"
#include "realm/battles.h"
#include "realm/models/fights.h"

namespace realm {

enum Role { Vanguard, LeftWing, RightWing, Supply, Centre, Centre2, Centre3 };
enum Side { Attacker, Defender };
enum Tactic { March = 1, Defend, Ambush };
enum Strength { Health, Armour, Skill, Stratagem, SkillDefence, StratagemDefence, Dodge, Accuracy };

// Fights a battle turn by turn. Whoever calls decides what happens; the referee counts soldiers and
// strengths, and writes the turns down as a server would.
class Referee {
 public:
  using Turn = std::map<int32_t, int32_t>;
  using Step = std::map<int32_t, Turn>;

  explicit Referee(uint32_t seed);
  // For armies that somebody has drawn up.
  Referee(FightingScript opening, ChanceOf chance);

  void Troop(Side side, Role role, int hero, int kind, int soldiers, Tactic tactic = March);

  void Melee(Step& step, Side side, Role actor, Role target, bool actor_wins);
  void Strike(Step& step, Side side, Role actor, Role target, bool ambush, bool beaten);
  // `hits`: the troops that a strategy is for, when it is for several.
  void Strategy(Step& step, Side side, Role actor, Role target, int id, bool works,
                const std::vector<Role>& hits = {});
  // A strategy that challenges: he who was asked comes out, and one of them is shaken.
  void Duel(Step& step, Side side, Role actor, Role target, int id, bool actor_wins);

  // The last turn of the step drives its target off the field, unless all it does is to help its
  // own.
  bool Rout(Step& step);

  // Everybody against everybody, until one side has nobody left. The winner loses the fights for
  // which he has too few men, and the first if he can.
  void FightOut(Step& step, std::vector<Role> attackers, std::vector<Role> defenders, Side winner);
  // A whole battle: vanguards, wings, camps, centre. The stronger side mostly wins; morale counts.
  Fought FightAll();
  Fought Finish(bool attacker_wins);

  FightingScript& script() { return script_; }

 private:
  struct Soldiers {
    int left = 0;
    bool beaten = false;
    std::array<int, 8> strength = {120, 80, 70, 65, 40, 40, 25, 90};
  };

  std::map<int32_t, realm::Troop>& Army(Side side);
  Soldiers& Of(Side side, Role role) { return troops_[side][role]; }
  std::vector<Role> Standing(Side side);
  std::vector<Role> Wings(Side side);   // those that still stand
  bool Defends(Side side);              // its supply troop guards the camp
  int64_t Power(Side side, Role role);  // of the men who are left
  int64_t Power(Side side);
  bool Overwhelms(Side side);  // the other side then beats nobody
  // So much that luck doesn't help. `met`: the troops that meet, the attacker's first.
  bool IsWeaker(Side side, const std::array<Role, 2>& met);
  int Between(int from, int to) { return from + static_cast<int>(random_() % (to - from + 1)); }
  Role AnyOf(const std::vector<Role>& roles);

  Turn& Begin(Step& step, Side side, Role actor, Role target, battle::Action action);
  Hero* LeaderOf(Side side, Role role);
  int Chance(Side side, Role role);  // percent: the leader's first strategy works
  // Plays the leader's first strategy. False: it fails, or he has none.
  bool Use(Step& step, Side side, Role actor, Role target);
  bool MayLeave(Side side, Role role);  // his side has others on the field
  bool Spares(Side side, Role role);    // its side is as strong as the enemy without him
  // Takes `percent` of a troop, less when `enemies` are weaker.
  int Lose(Side side, Role role, int percent, int64_t enemies);
  void Hit(Turn& turn, Side side, const battle::Strategy& strategy, const std::vector<Role>& hits,
           int64_t enemies);
  void Meet(Step& step, Role own, Role other, Side winner);
  bool TakesCamp(Side side, bool wins);
  void Assault(Side side);
  void Outwit(Side winner);

  std::mt19937 random_;
  ChanceOf chance_ = nullptr;
  FightingScript script_;
  std::array<std::array<Soldiers, 7>, 2> troops_;
};

}  // namespace realm
