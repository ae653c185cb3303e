#pragma once

#include "battle/playback/tactic_shows.h"

namespace battle {

// Plays a script's turns, one after the other wherever they were fought: vanguards and wings first,
// then camps, then the centre with all who are left. Decides nothing.
class ScriptPlayer {
 public:
  ScriptPlayer(Stage stage, BattleResult result, int winner);

  Task Play();
  bool IsOver() const { return over_; }  // every turn has been told

 private:
  using Place = Armies::Place;

  // How troops come and go.
  void SetOut(SoldierGroup& group);
  Task Follow(SoldierGroup& group, float after);
  Task Rest(SoldierGroup& group);
  Task Hide(SoldierGroup& group);
  Task Celebrate(SoldierGroup& winner);
  bool SendOn(SoldierGroup& group);  // to the enemy's camp or back; false when nobody waits for it
  bool Assaults(const SoldierGroup& group) const;
  void SendWinner(SoldierGroupId lane);
  void Gather();  // brings all into the centre
  bool IsHidden(const SoldierGroup& group) const;
  bool IsEarly(const SoldierGroup& group) const;  // fights before the centre
  const BattleGroundResult* CampTurns(int team) const;

  // How turns are played.
  SoldierGroup* Call(int team, SoldierGroupId id, Place place);
  // The attacker's and the defender's.
  using Opponents = std::pair<SoldierGroupId, SoldierGroupId>;
  std::pair<SoldierGroup*, SoldierGroup*> CallBoth(const Opponents& opponents, Place place);
  void Face(const BattleGroundResult& turns, Place place);  // the troops of the first turn
  Task Await(const SoldierGroup* first, const SoldierGroup* second, Place place);
  Task PlayLane(const std::optional<BattleGroundResult>& turns, SoldierGroupId lane);
  Task PlayAmbush(const std::optional<BattleAmbushResult>& ambush, SoldierGroupId lane, int hides);
  Task PlayAssault(const BattleStrikeInfo& strike);
  Task PlayTurns(const BattleGroundResult& turns, Place place);
  Task PlayStrategy(const BattleTacticsDmgInfo& turn);
  Task PlayBlow(const BattleCombatDmgInfo& turn, Place place);
  Task PlayStrike(const BattleStrikeInfo& turn);
  Task Clash(const SoldierGroup* first, const SoldierGroup* second, float front);
  Task End();

  Stage stage_;
  TacticShows shows_{stage_};
  BattleResult result_;
  int winner_;
  int lanes_left_ = 0;  // in which somebody fights before the centre does
  bool gathered_ = false;
  bool over_ = false;
};

}  // namespace battle
