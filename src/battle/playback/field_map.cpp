#include "battle/playback/field_map.h"

#include "platform/files/resources.h"

namespace battle {
namespace {

constexpr const char* kGroupNames[] = {"TH1", "TH1", "VL", "TP", "TQ1", "TQ2", "TQ3"};

Vec2 Point(const json::Value& pair) {
  return {static_cast<float>(pair.Items().at(0).Number()),
          static_cast<float>(pair.Items().at(1).Number())};
}

}  // namespace

FieldMap::FieldMap() {
  const json::Value file = resources::Json("Settings/BattleField");
  const auto number = [&](const char* name) { return static_cast<float>(file[name].Number()); };
  BattleDelayStart = number("BattleDelayStart");
  CentreDelay = number("CentreDelay");
  lane_middle_ = number("LaneMiddle");
  middle_ = Point(file["Middle"]);
  before_camp_ = Point(file["BeforeCamp"]);
  thickets_ = {Point(file["Thickets"]["TH1"]), Point(file["Thickets"]["TH2"])};
  for (const int team : {kAttacker, kDefender}) {
    for (int i = 0; i < kGroups; ++i) {
      const auto id = static_cast<SoldierGroupId>(i);
      starts_[team - 1][i] = Mirrored(Point(file["Groups"][kGroupNames[i]]), team, id);
    }
    camps_[team - 1] = {Mirrored(Point(file["Camp"]), team, SoldierGroupId::Any), team};
  }
}

Vec2 FieldMap::Mirrored(Vec2 place, int team, SoldierGroupId lane) const {
  return {team == kDefender ? -place.x : place.x,
          lane == SoldierGroupId::TH2 ? 2 * lane_middle_ - place.y : place.y};
}

void FieldMap::ChangeStarts(int team, SoldierGroupId one, SoldierGroupId other) {
  std::swap(starts_[team - 1][static_cast<int>(one)], starts_[team - 1][static_cast<int>(other)]);
}

Vec2 FieldMap::BeforeCamp(int team) const {
  return Mirrored(before_camp_, team, SoldierGroupId::Any);
}

Vec2 FieldMap::Thicket(int team, SoldierGroupId wing) const {
  const Vec2 thicket = thickets_[wing == SoldierGroupId::TH2 ? 1 : 0];
  return Mirrored(thicket, team, SoldierGroupId::Any);
}

}  // namespace battle
