#pragma once

#include <array>
#include <deque>

#include "battle/playback/battle_order.h"
#include "battle/playback/field_map.h"
#include "platform/core/component.h"

namespace battle {

// Leads the troops of both sides: into line, around the enemy, into ambush, into their camp, and
// off the field.
class Armies {
 public:
  // Puts everybody where he begins. `runs` has the tasks and lives as long as the battle.
  Armies(Component& runs, Teams teams, int player_team, const BattleGroundResult* centre);

  const std::deque<SoldierUnit>& Soldiers() const { return soldiers_; }
  const SoldierGroupHeroManager& Avatars() const { return avatars_; }
  const FieldMap& Map() const { return map_; }
  const BattleTeamData& TeamData(int team) const { return teams_[team - 1]; }
  SoldierGroup* Find(int team, SoldierGroupId id);  // none when the side has no such troop
  std::vector<Vec2> Thickets() const;               // where wings lie in ambush

  // Where troops stand in line: against each other, or before the camp of a side.
  enum Place { Field, AttackersCamp, DefendersCamp };
  BattleOrder& At(Place place) { return orders_[place]; }
  const BattleOrder& At(Place place) const { return orders_[place]; }
  static Place CampOf(int team) { return team == kAttacker ? AttackersCamp : DefendersCamp; }

  // Brings a troop into line there, from wherever it is.
  void Join(SoldierGroup& group, Place place);
  void GoAround(SoldierGroup& group);
  void Hide(SoldierGroup& group);
  void MakeCamp(SoldierGroup& group);
  bool IsCamping(const SoldierGroup& group) const;

  // Shows both leaders. True when the view changes its place.
  bool Call(const SoldierGroup* first, const SoldierGroup* second, Place place);

  void Fall(SoldierGroup& group, int men);
  void Flee(int team, SoldierGroupId id);  // if there is such a troop
  void Cheer(SoldierGroup& group, float seconds);
  // Shows at once how the battle ended: the dead lie there, who fled is gone.
  void Settle();
  void LookOn(const SoldierGroup& group, float seconds);  // a duel: nobody else fights this troop
  void Run(Task task) { runs_.StartTask(std::move(task)); }

  void Move(float seconds);  // the troops that are in line
  void Step(float seconds);  // each man

 private:
  void LineUpCentre(const BattleGroundResult& centre);
  void LayOut(SoldierGroup& group, const BattleTroop& troop, std::array<float, 3>& taken);
  void CompareTroops();
  void Leave(SoldierGroup& group);  // its line or its camp
  // Whoever passes those whom the turn is about goes round their standards.
  void KeepStandardsFree(float seconds);

  Component& runs_;
  Teams teams_;
  int player_team_;
  FieldMap map_;
  std::deque<SoldierUnit> soldiers_;
  SoldierGroupHeroManager avatars_;
  std::array<std::array<SoldierGroup, kGroups>, 2> groups_;
  std::array<BattleOrder, 3> orders_;
  std::vector<const SoldierGroup*> camping_;
  Place looked_at_ = Field;
};

}  // namespace battle
