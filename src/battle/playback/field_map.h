#pragma once

#include <array>
#include <vector>

#include "battle/playback/records.h"

namespace battle {

// Before its palisade at the field's far edge a side's camp stands, out of everybody's way: whoever
// has nobody to fight yet rests there, and supplies can be defended before it.
struct Camp {
  Vec2 at;
  int team = 0;
  bool shown = false;
};

// The land of a battle: content/settings/BattleField.json has the attacker's side and the upper
// wing's lane, the others are mirrored.
class FieldMap {
 public:
  FieldMap();

  float BattleDelayStart = 1;  // seconds until the first troops set out
  float CentreDelay = 5;       // seconds until the centre follows them

  Vec2 Start(int team, SoldierGroupId id) const { return starts_[team - 1][static_cast<int>(id)]; }
  void ChangeStarts(int team, SoldierGroupId one, SoldierGroupId other);
  Vec2 Middle() const { return middle_; }  // of the uppermost row in which the armies meet
  Vec2 BeforeCamp(int team) const;         // of the uppermost row in a fight for a camp

  std::array<Camp, 2>& Camps() { return camps_; }
  const std::array<Camp, 2>& Camps() const { return camps_; }
  // The middle of the reeds by the river in which a wing can hide.
  Vec2 Thicket(int team, SoldierGroupId wing) const;

 private:
  Vec2 Mirrored(Vec2 place, int team, SoldierGroupId lane) const;

  std::array<std::array<Vec2, kGroups>, 2> starts_;
  std::array<Camp, 2> camps_;
  std::array<Vec2, 2> thickets_;  // of the upper and the lower wing
  Vec2 middle_, before_camp_;
  float lane_middle_ = 0;
};

}  // namespace battle
