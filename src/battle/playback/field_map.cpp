/*
 * Reads the places of a battle from its settings once, when the map is built, and works out both
 * sides' starts and camps from the one side that is written down. Later calls mirror a stored
 * point on request or swap two starts.
 */
#include "battle/playback/field_map.h"

#include "platform/files/settings.h"

namespace battle {
namespace {

// Indexed by SoldierGroupId. TH1 stands twice because both wings share one entry, and Mirrored
// turns its height over for TH2.
constexpr const char* kGroupNames[] = {"TH1", "TH1", "VL", "TP", "TQ1", "TQ2", "TQ3"};

}  // namespace

FieldMap::FieldMap() {
  const resources::Settings file("Settings/BattleField");
  BattleDelayStart = file["BattleDelayStart"].Number();
  CentreDelay = file["CentreDelay"].Number();
  lane_middle_ = file["LaneMiddle"].Number();
  middle_ = file["Middle"].Point();
  before_camp_ = file["BeforeCamp"].Point();
  thickets_ = {file["Thickets"]["TH1"].Point(), file["Thickets"]["TH2"].Point()};
  for (const int team : {kAttacker, kDefender}) {
    for (int i = 0; i < kGroups; ++i) {
      const auto id = static_cast<SoldierGroupId>(i);
      starts_[team - 1][i] = Mirrored(file["Groups"][kGroupNames[i]].Point(), team, id);
    }
    camps_[team - 1] = {Mirrored(file["Camp"].Point(), team, SoldierGroupId::Any), team};
  }
}

Vec2 FieldMap::Mirrored(Vec2 place, int team, SoldierGroupId lane) const {
  // With a lane middle of 1, a wing at height 3 has its twin at 2 * 1 - 3 = -1.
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
