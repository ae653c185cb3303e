#pragma once

#include <algorithm>
#include <set>
#include <vector>

#include "battle/playback/battle_order.h"
#include "battle/playback/field.h"
#include "battle/playback/fights.h"

namespace battle {

// A place where troops meet. It gathers the groups that arrive, lets them fight, and plays its part
// of the script: strategies first, then the blows, each with its losses, until one side flees.
class BattleGround {
 public:
  BattleGround(Field& field, Vec2 middle) : field_(field), order_(middle) {}
  virtual ~BattleGround() = default;
  BattleGround(const BattleGround&) = delete;

  // What the scene and the script set.
  std::array<Line, 2> RunAwayLines;  // home, for each team
  std::optional<BattleGroundResult> battleResult;

  void RegisterGroup(SoldierGroupId groupId, int teamId) { expected_[teamId - 1].insert(groupId); }
  int GetRegisterGroupsCount(int teamId) const {
    return static_cast<int>(expected_[teamId - 1].size());
  }
  void AddSoldierGroup(SoldierGroup& group);

  bool IsFightMatched() const { return matched_; }
  bool IsFinished() const { return finished_; }
  bool PlayedBattleResult() const { return played_; }
  // Turns that nobody has seen yet.
  virtual bool HasTurnsLeft() const { return battleResult && !battleResult->IsEmpty() && !done_; }
  bool IsReady() const { return ready_; }

  void MovePairs(float seconds, float speed);
  void CheckPlayBattleResult();
  // Plays what it has, whoever is missing.
  virtual void PlayAnyway();

  // How far from the field's middle the men reach on a team's side who fight here or cheer, at this
  // height.
  float RoomTaken(int team, float height) const;
  // Men who flee from here, or go back into hiding, are still in the picture.
  bool IsBeingLeft() const;
  // Ends a fight that no turn decides any more; returns who was in it.
  std::vector<SoldierGroup*> Disband();
  bool HasJoined(const SoldierGroup& group) const {
    return std::ranges::find(joined_, &group) != joined_.end();
  }

 protected:
  virtual void OnAllUnitsReady() { should_play_ = true; }
  virtual void OnBattleFinished(int winTeamId);
  // Whose turn comes; none when he is not here.
  virtual SoldierGroup* Call(int team, SoldierGroupId group) { return FindJoined(team, group); }
  // Its troops only face each other while others have the field.
  virtual bool LooksOn() const { return field_.LooksElsewhere(*this); }
  // How far behind the front a team waits, in each row.
  virtual BattleOrder::Rooms KeepsBack(int /*team*/) const { return {}; }

  SoldierGroup* FindJoined(int team, SoldierGroupId group) const;
  SoldierGroup* FindWinner(int team) const;  // the first that came
  void Cheer(const SoldierGroup& group) const;
  int TacticsCount() const;
  int CombatCount() const;

  // Until both have come to the front, so that their turn is seen; but nobody waits for long.
  Task AwaitTroops(const SoldierGroup* first, const SoldierGroup* second);
  // A strike of ambush or assault.
  Task PlayStrike(BattleStrikeInfo info, bool isLastResult);

  void TakeDamage(int deadCount, SoldierGroupId groupId, int teamId);
  void GoesAway(SoldierUnit& man);
  void SoldierGroupSurrenderAndRunAway(SoldierGroupId groupId, int teamId, bool isContinue);

  Field& field_;
  BattleOrder order_;
  std::vector<SoldierGroup*> joined_;  // as they arrived
  bool should_play_ = false;

 private:
  const SoldierGroup* FirstRival(const SoldierGroup& group) const;
  using Opponents = std::pair<const SoldierGroup*, const SoldierGroup*>;
  Opponents Call(const BattleCombatDmgInfo& blow);
  void LineUpFor(int blow);  // its two troops come face to face
  // They do so already where there is room; false when they still have to wait.
  bool PrepareFor(int blow);
  Task CheckReady();
  void BeReady();
  void MakeReady(const SoldierGroup& group);
  bool UpdateReady(SoldierGroup& group);

  // The script.
  Task PlayBattleResult();
  Task PlayBattleTacticsDmg(BattleTacticsDmgInfo info, bool isLastResult);
  Task PlayBattleCombatDmg(BattleCombatDmgInfo info, bool isLastResult);
  void PlayGroupTakeDamage(int teamId, SoldierGroupId groupId, int died, int alive2, int died2);
  Task ShowBattleTextEffect(std::vector<std::string> lines, const SoldierGroup* troop);
  // Soldiers lost: header, bar and number.
  void CountLosses(int team, SoldierGroupId group, int lost, int left);

  // The shows of strategies.
  void BeginShowHeroTactics(const BattleTacticsDmgInfo& info, bool showTalk);
  Task ShowTacticsTargetEnemy(BattleTacticsDmgInfo info, bool showTalk, bool isLastResult);
  Task ShowTacticsBuffAlly(BattleTacticsDmgInfo info, bool showTalk);
  Task ShowTacticsThrown(BattleTacticsDmgInfo info, bool showTalk, bool isLastResult);
  Task GoAlong(StrategyScene& scene);  // with its troop
  void Hit(const BattleTacticsDmgInfo& info);
  const SoldierGroup* FindStage(const BattleTacticsDmgInfo& info) const;
  void ShowCurse(const BattleTacticsDmgInfo& info);
  Task Confuse(BattleTacticsDmgInfo info, bool isLastResult);
  Task Decide(BattleTacticsDmgInfo info, bool isLastResult);
  Task SetAlight(std::vector<SoldierUnit*> men, Vec2 from);
  // Both places are seen from the man at whom it is thrown.
  Task Fly(bool fire, const SoldierUnit* at, Vec2 from, Vec2 to, float seconds);
  Vec2 PlaceOf(int team, SoldierGroupId group) const;
  // The turn is about them.
  void PointOut(int team, SoldierGroupId group, float seconds);

  // Deaths and flight.
  void PlayDeadUnits(const std::vector<FightUnit*>& units);
  Task PlayDeadUnit(FightUnit& unit);
  void PlayRunAwayUnits(const std::vector<SoldierUnit*>& units, SoldierGroup& group);

  // Along the line where these two meet: dust, sparks, and men who stagger.
  Task Clash(const SoldierGroup* first, const SoldierGroup* second);
  void ShowBlow(const Melee::Blow& blow);

  Fights fights_;
  std::array<std::set<SoldierGroupId>, 2> expected_;
  std::vector<SoldierGroup*> waiting_;  // their units are not all in place
  std::vector<const SoldierUnit*> leaving_;
  std::vector<SoldierGroup*> moving_;  // of the side that came first
  bool matched_ = false;
  bool ready_ = false;
  bool played_ = false;
  bool done_ = false;
  bool finished_ = false;
};

}  // namespace battle
