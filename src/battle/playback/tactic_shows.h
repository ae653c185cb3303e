#pragma once

#include "battle/playback/telling.h"

namespace battle {

// How strategies are seen: their name over who uses them, their picture over the target, the losses
// at its blow.
class TacticShows {
 public:
  explicit TacticShows(Stage& stage) : stage_(stage) {}

  // Ends when the player has seen what came of it.
  Task Show(BattleTacticsDmgInfo info);

 private:
  Task AgainstEnemy(const BattleTacticsDmgInfo& info);
  Task ForAllies(const BattleTacticsDmgInfo& info);
  Task Thrown(const BattleTacticsDmgInfo& info);

  void Begin(const BattleTacticsDmgInfo& info);
  const SoldierGroup* FindStage(const BattleTacticsDmgInfo& info) const;
  Task GoAlong(StrategyScene& scene);  // with its troop
  void Hit(const BattleTacticsDmgInfo& info);
  void ShowCurse(const BattleTacticsDmgInfo& info);
  Task Confuse(const BattleTacticsDmgInfo& info);
  Task Decide(const BattleTacticsDmgInfo& info);
  // Changes of a troop's strengths, one after the other.
  void Raise(std::vector<std::string> lines, int team, SoldierGroupId id);
  Task RaiseSlowly(std::vector<std::string> lines, const SoldierGroup& troop);
  Task SetAlight(std::vector<SoldierUnit*> men, Vec2 from);
  // `from` and `to` are seen from the man at whom it is thrown, if there is one.
  Task Fly(bool fire, const SoldierUnit* at, Vec2 from, Vec2 to, float seconds);

  Stage& stage_;
};

}  // namespace battle
