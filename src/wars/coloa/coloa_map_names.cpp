// Whose names stand on the map of the war for the castle, and where.
#include <algorithm>
#include <map>

#include "platform/core/object.h"
#include "wars/coloa/coloa_war_map.h"

namespace {

// How many wait in the camp stands there.
bool IsBesideCamp(int cell) {
  constexpr int kLane = CoLoaWarMap::kLane;
  return cell % kLane == 1 || cell % kLane == kLane - 2;
}

}  // namespace

// The names of a troop stand by its leader, or by the player, as far as there is room.
void CoLoaWarMap::ShowNames() {
  constexpr float kBeam = 155;  // the war's score lies over this much of the map
  const Vec2 map = GetObject().Place().Size();
  std::map<int, std::vector<int>> troops;
  std::vector<Rect> taken = {{-map.x / 2, map.y / 2 - kBeam, map.x, kBeam}};
  for (int cell = 0; cell < CELL_NUM; ++cell) {
    CoLoaBattlePlayer* player = PlayerAt(cell);
    if (!player) continue;
    taken.push_back(RoomOf(player->GetObject()));
    const int leader = LeaderOf(cell);
    if (leader != cell) {
      troops[leader].push_back(cell);
      continue;
    }
    const bool above = IsNameAbove(cell);
    player->MoveName(NameAside(cell, above), above);
    player->namePlate->SetActive(player->IsMine() || !IsBesideCamp(cell));
    if (player->namePlate->IsActiveSelf()) taken.push_back(RoomOf(*player->namePlate));
  }
  for (const auto& [leader, troop] : troops) ShowNamesOfTroop(leader, troop, taken);
}

void CoLoaWarMap::ShowNamesOfTroop(int leader, const std::vector<int>& troop,
                                   std::vector<Rect>& taken) {
  const CoLoaBattlePlayer& first = *PlayerAt(leader);
  const float aside = NameAside(leader, !IsNameAbove(leader));
  int by = 1, across = 0;  // lines on either side of the road
  const auto takes_room = [&](const CoLoaBattlePlayer& player) {
    const Rect room = RoomOf(*player.namePlate);
    const bool free = std::ranges::none_of(taken, [&room](const Rect& other) {
      const Rect both = room.Intersect(other);
      return both.w > 0 && both.h > 0;
    });
    if (free) taken.push_back(room);
    return free;
  };
  const auto show = [&](int cell) {
    CoLoaBattlePlayer& player = *PlayerAt(cell);
    player.PutNameBy(first, by);
    bool shown = takes_room(player);
    if (shown) {
      ++by;
    } else {
      player.PutNameAcross(first, across, aside);
      shown = takes_room(player);
      if (shown) ++across;
    }
    player.namePlate->SetActive(shown);
  };
  if (first.IsAttacker) {  // who rides in front comes first
    std::for_each(troop.rbegin(), troop.rend(), show);
  } else {
    std::ranges::for_each(troop, show);
  }
}

int CoLoaWarMap::LeaderOf(int cell) const {
  const int beside = NamedBeside(cell);
  return beside == cell ? cell : LeaderOf(beside);
}

// The player's name, or that of who rides ahead; none but his own for a leader.
int CoLoaWarMap::NamedBeside(int cell) const {
  constexpr int kReach = 2;
  const CoLoaBattlePlayer& player = *PlayerAt(cell);
  if (player.IsMine()) return cell;
  const int ahead = player.IsAttacker ? 1 : -1;
  int leader = cell;
  for (int step = -kReach; step <= kReach; ++step) {
    const int near = cell + step * ahead;
    if (step == 0 || near < 0 || near / kLane != cell / kLane) continue;
    const CoLoaBattlePlayer* other = PlayerAt(near);
    if (!other || other->IsAttacker != player.IsAttacker) continue;
    if (other->IsMine()) return near;
    if (step > 0 && leader == cell && !IsBesideCamp(near)) leader = near;
  }
  return leader;
}

// Names lie on the land below their road. Where two sides meet, those who defend have theirs above
// them, so that neither covers the other's.
bool CoLoaWarMap::IsNameAbove(int cell) const {
  constexpr int kWide = 5;
  if (PlayerAt(cell)->IsAttacker) return false;
  for (int near = std::max(cell - kWide, 0); near <= std::min(cell + kWide, CELL_NUM - 1); ++near) {
    if (near / kLane == cell / kLane && PlayerAt(near) && PlayerAt(near)->IsAttacker) return true;
  }
  return false;
}

// The road rises and falls: a name keeps clear of those beside whom it lies.
float CoLoaWarMap::NameAside(int cell, bool above) const {
  constexpr int kWide = 2;
  float aside = 0;
  for (int near = std::max(cell - kWide, 0); near <= std::min(cell + kWide, CELL_NUM - 1); ++near) {
    if (near / kLane != cell / kLane || !PlayerAt(near)) continue;
    const float higher = PlaceOf(near).y - PlaceOf(cell).y;
    aside = std::max(aside, above ? higher : -higher);
  }
  return aside;
}

// What it covers of the map, without the faint ends of a name's plate.
Rect CoLoaWarMap::RoomOf(const Object& object) const {
  constexpr float kFaint = 24;
  const Transform& map = GetObject().Place();
  const Rect local = object.Place().LocalRect();
  const Vec2 low = map.FromWorld(object.Place().ToWorld() * Vec2{local.x, local.y});
  const Vec2 high =
      map.FromWorld(object.Place().ToWorld() * Vec2{local.x + local.w, local.y + local.h});
  return {low.x + kFaint, low.y + 1, std::max(0.0f, high.x - low.x - 2 * kFaint),
          high.y - low.y - 2};
}
