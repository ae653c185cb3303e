#pragma once

#include <optional>
#include <vector>

#include "battle/playback/soldiers.h"

namespace battle {

// The way of one leg.
struct SoldierPath {
  enum Kind { Polygon, Bezier };
  Kind kind = Polygon;
  std::vector<Vec2> nodes;  // of a curve: four
  int NumOfSegments = 8;

  std::vector<Vec2> Points() const;
};

struct GroupPath {
  float Speed = 1;
  int Lanes = 0;  // 0: those of the soldiers' own formation
  SoldierPath Path;
};

// Leads a group along its legs: in lanes, column behind column, until all stand at its end or where
// it was stopped.
class SoldierRoute {
 public:
  std::vector<GroupPath> Routes;
  float WaitPerCol = 0;  // seconds by which each column starts later

  void Init(battle::SoldierGroup& group);
  void RouteUpdate(float seconds);
  void Stop();  // each column halts where the front has got to

  bool IsFinished() const { return following_ == 0; }
  bool IsUnitFollowingRoute(int unit) const { return units_[unit].IsFollowing; }
  int UnitCount() const { return static_cast<int>(units_.size()); }
  battle::SoldierGroup* SoldierGroup() const { return group_; }
  // The man with this number when the route began; his group may have lost others since.
  SoldierUnit& Unit(int unit) const { return *units_[unit].unit; }

 private:
  struct UnitFollowingTarget {
    Vec2 Position;
    float Angle = 0;  // from the right, 0 to 180
  };
  struct UnitFollowingStatus {
    int PathIdx = 0;
    int TargetSegmentIdx = 0;
    friend auto operator<=>(const UnitFollowingStatus&, const UnitFollowingStatus&) = default;
  };
  struct FollowRouteUnit {
    SoldierUnit* unit;
    bool IsFollowing = true;
    UnitFollowingStatus Status;
  };
  using Lane = std::vector<UnitFollowingTarget>;
  struct Leg {
    int lanes = 1;
    std::vector<Lane> targets;
  };

  void PreparePaths();
  void Advance(FollowRouteUnit& follower, int index, float seconds);
  void EndFollowing(FollowRouteUnit& follower);

  battle::SoldierGroup* group_ = nullptr;
  std::vector<Leg> legs_;
  std::vector<FollowRouteUnit> units_;
  int following_ = 0;
  float running_time_ = 0;
  std::optional<UnitFollowingStatus> stop_, leading_;
};

}  // namespace battle
