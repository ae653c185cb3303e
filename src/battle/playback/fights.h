#pragma once

#include <array>
#include <deque>
#include <optional>
#include <vector>

#include "battle/playback/soldiers.h"

namespace battle {

struct FightUnit {
  SoldierGroup* Group = nullptr;
  SoldierUnit* Unit = nullptr;
  bool IsReadyAtk = false;    // stands in place and may charge
  bool IsDead = false;        // chosen to die
  bool IsFadedDead = false;   // falls
  bool IsFadedDead2 = false;  // lies there, nearly gone
};

// Who fights whom on one ground. Decides nothing: the losses are told to it, it keeps everybody
// busy.
class Fights {
 public:
  // One defender and those who attack him; the first of them is the one he himself fights. Numbers
  // are places in the lists of the teams.
  struct FightGroup {
    std::vector<int> Attackers;
    int Defender = 0;
    int AtkTeam = 0;
    bool ended = false;  // in this exchange of blows
  };
  struct FightPair {
    FightUnit* UnitMove;
    FightUnit* UnitTarget;
    Vec2 Distance;  // within which they strike
    bool Attacking = false;
  };

  // New men of a group, from the returned number on.
  int Add(SoldierGroup& group);
  std::deque<FightUnit>& Team(int team) { return teams_[team - 1]; }
  FightUnit* Find(const SoldierUnit& unit);

  void MatchAll();                                                   // both sides have come
  void MatchLate(int team, std::vector<int> newcomers);              // while the others fight
  void MatchFreed(std::vector<int> first, std::vector<int> second);  // of team 1 and 2

  // Brings each to his opponent and lets them strike.
  void Move(float seconds, float speed);

  // Chooses who dies, and gives the others new opponents when `goes_on`. For an exchange of blows:
  // both sides lose at once.
  struct Loss {
    int team;
    SoldierGroupId group;
    int count;
  };
  std::vector<FightUnit*> Kill(std::vector<Loss> losses, bool goes_on);
  // Of a troop those fall who have run into the enemy, as long as there are any.
  void LetFightersFall(const std::vector<FightUnit*>& fallen);
  // Takes a whole group out; returns those who fought.
  std::vector<FightUnit*> Remove(int team, SoldierGroupId group, bool goes_on);

  const std::vector<FightGroup>& Groups() const { return groups_; }
  const std::deque<FightPair>& Pairs() const { return pairs_; }

 private:
  struct Outcome {  // of one side's losses
    std::vector<int> died;
    std::vector<int> freed;  // of the other side
  };
  struct Heir {  // one who fell as the first of several attackers, and their group
    int died;
    int group;
  };
  Outcome Choose(const Loss& loss, std::vector<FightGroup>& groups);
  std::optional<int> Victim(const FightGroup& group, const Loss& loss);
  void TurnToHeirs(int losers, const std::vector<int>& died, const std::vector<Heir>& heirs,
                   const std::vector<FightGroup>& groups);
  void Pair(FightUnit& moves, FightUnit& target, bool turn);
  void Unpair(const FightUnit& moves, const FightUnit& target);
  bool IsOf(int team, int index, SoldierGroupId group) {
    return Team(team)[index].Group->GroupId == group;
  }

  std::array<std::deque<FightUnit>, 2> teams_;  // they only grow
  std::deque<FightPair> pairs_;
  std::vector<FightGroup> groups_;
};

}  // namespace battle
