/*
 * Moves a group of soldiers along a chain of legs in lanes and columns. Init cuts each leg into
 * targets for each lane, so Routes must be filled before it; RouteUpdate then sends each man from
 * target to target. Rear columns end as many targets short as their column number, which leaves
 * the group standing in ranks. Stop only sets a limit that later updates apply.
 */
#include "battle/playback/route.h"

#include <algorithm>
#include <cmath>

namespace battle {
namespace {

constexpr float kNothing = 1e-5f;

Vec2 Direction(Vec2 from, Vec2 to) {
  const Vec2 way = to - from;
  const float length = way.Length();
  return length < kNothing ? Vec2() : way / length;
}

struct Sample {
  Vec2 at;
  Vec2 heading;
};

// Every `step` along the line; its last point always, once.
std::vector<Sample> SampleLine(const std::vector<Vec2>& points, float step) {
  std::vector<Sample> samples;
  if (points.empty()) return samples;
  samples.push_back({points[0], points.size() > 1 ? Direction(points[0], points[1]) : Vec2()});
  float covered = 0;
  Vec2 heading;
  for (size_t i = 1; i < points.size(); ++i) {
    const float length = (points[i] - points[i - 1]).Length();
    if (length < kNothing) continue;
    heading = Direction(points[i - 1], points[i]);
    // The way gone since the last sample is carried over each corner: with a step of 2 and two
    // stretches of 3, samples fall at 2 on the first, then at 1 and 3 on the second.
    float at = step - covered;
    for (; at <= length; at += step) samples.push_back({points[i - 1] + heading * at, heading});
    covered = length - (at - step);
  }
  if ((samples.back().at - points.back()).Length() > step * 0.01f) {
    samples.push_back({points.back(), heading});
  }
  return samples;
}

}  // namespace

std::vector<Vec2> SoldierPath::Points() const {
  if (kind == Polygon || nodes.size() != 4) return nodes;
  std::vector<Vec2> points;
  for (int i = 0; i <= NumOfSegments; ++i) {
    const float t = static_cast<float>(i) / static_cast<float>(NumOfSegments), u = 1 - t;
    points.push_back(nodes[0] * (u * u * u) + nodes[1] * (3 * u * u * t) +
                     nodes[2] * (3 * u * t * t) + nodes[3] * (t * t * t));
  }
  return points;
}

void SoldierRoute::Init(battle::SoldierGroup& group) {
  running_time_ = 0;
  stop_.reset();
  leading_.reset();
  group_ = &group;
  units_.clear();
  for (SoldierUnit* unit : group.Units) units_.push_back({unit});
  following_ = static_cast<int>(units_.size());
  PreparePaths();
}

void SoldierRoute::PreparePaths() {
  group_->CreateLeadingUnits();
  const SoldierFormationConfig& formation =
      BattleConfigs::Instance().GetFormation(group_->SoldierType);
  legs_.clear();
  for (const GroupPath& path : Routes) {
    Leg& leg = legs_.emplace_back();
    leg.lanes = path.Lanes > 0 ? path.Lanes : formation.Lanes;
    const int rows = std::min(leg.lanes, UnitCount());
    leg.targets.resize(rows);
    for (const Sample& sample : SampleLine(path.Path.Points(), formation.Size.x)) {
      const float angle =
          std::abs(std::atan2(sample.heading.y, sample.heading.x)) * 180 / 3.14159265f;
      const Vec2 aside =
          sample.heading == Vec2() ? Vec2{0, 1} : Vec2{-sample.heading.y, sample.heading.x};
      for (int lane = 0; lane < rows; ++lane) {
        // Heading right, the attacker has lane 0 at the largest y. A defender heading left has his
        // sides turned about, so his places are counted backwards to put lane 0 there too.
        const int place = group_->Team == kAttacker ? lane : rows - 1 - lane;
        const float offset =
            formation.Size.y * (static_cast<float>(rows - 1) * 0.5f - static_cast<float>(place));
        leg.targets[lane].push_back({sample.at + aside * offset, angle});
      }
    }
  }
  if (legs_.empty()) following_ = 0;
}

void SoldierRoute::EndFollowing(FollowRouteUnit& follower) {
  follower.IsFollowing = false;
  --following_;
}

void SoldierRoute::RouteUpdate(float seconds) {
  if (following_ == 0) return;
  running_time_ += seconds;
  for (int i = 0; i < UnitCount(); ++i) {
    if (units_[i].IsFollowing) Advance(units_[i], i, seconds);
  }
}

void SoldierRoute::Advance(FollowRouteUnit& follower, int index, float seconds) {
  UnitFollowingStatus& status = follower.Status;
  const Leg& leg = legs_[status.PathIdx];
  const int column = index / leg.lanes;
  // A column counts as further on by its own number: with the stop at target 6, column 2 ends once
  // it makes for 5, having reached 4, two behind the front.
  const bool passed_stop = stop_ && (stop_->PathIdx < status.PathIdx ||
                                     (stop_->PathIdx == status.PathIdx &&
                                      stop_->TargetSegmentIdx < column + status.TargetSegmentIdx));
  if (passed_stop || follower.unit->lost) return EndFollowing(follower);
  if (running_time_ < WaitPerCol * static_cast<float>(column)) return;

  SoldierUnit& unit = *follower.unit;
  const Lane& lane = leg.targets[index % leg.lanes];
  const int count = static_cast<int>(lane.size());
  if (status.TargetSegmentIdx >= count) return EndFollowing(follower);
  const UnitFollowingTarget& target = lane[status.TargetSegmentIdx];
  const Vec2 direction = Direction(unit.at, target.Position);
  unit.ChangeState(SoldierUnit::RUN);
  Vec2 next = unit.at + direction * (seconds * Routes[status.PathIdx].Speed);
  const Vec2 rest = target.Position - next;
  // No way left in the walking direction means the target is reached or passed, so he is set on it
  // exactly and a long frame can't carry him beyond. A man already there has a zero direction and
  // passes too.
  if (direction.x * rest.x + direction.y * rest.y <= 0) {
    next = target.Position;
    ++status.TargetSegmentIdx;
    // Counted from 0, of 10 targets column 0 ends on number 9 and column 2 on number 7.
    if (count - 1 - status.TargetSegmentIdx < column) {
      if (status.PathIdx + 1 < static_cast<int>(legs_.size())) {
        status = {status.PathIdx + 1, 0};
      } else {
        unit.ChangeState(SoldierUnit::IDLE);
        EndFollowing(follower);
      }
    }
    if (follower.IsFollowing && column == 0 && (!leading_ || *leading_ < status)) leading_ = status;
  }
  unit.FaceAngle(target.Angle);
  unit.at = next;
}

// The limit is a copy, so it stays put while the front goes on to it. Before the front has reached
// any target, it is the first target of the first leg.
void SoldierRoute::Stop() {
  if (!leading_) leading_ = UnitFollowingStatus();
  stop_ = leading_;
}

}  // namespace battle
