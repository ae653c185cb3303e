// Whose names stand on the map of the war for the castle, and where: one for each troop.
#include <algorithm>
#include <tuple>

#include "platform/core/object.h"
#include "wars/coloa/coloa_war_map.h"

// Riders of a side who are as near to each other as a name is long are a troop.
void CoLoaWarMap::ShowNames() {
  constexpr int kNear = 3;
  std::vector<int> troop;
  for (int cell = 0; cell < CELL_NUM; ++cell) {
    const CoLoaBattlePlayer* player = PlayerAt(cell);
    if (!player) continue;
    const bool joins = !troop.empty() && cell - troop.back() <= kNear &&
                       cell / kLane == troop.back() / kLane &&
                       player->IsAttacker == PlayerAt(troop.back())->IsAttacker;
    if (!joins) {
      ShowNameOf(troop);
      troop.clear();
    }
    troop.push_back(cell);
  }
  ShowNameOf(troop);
}

void CoLoaWarMap::ShowNameOf(const std::vector<int>& troop) {
  const int named = NamedOf(troop);
  for (const int cell : troop) {
    CoLoaBattlePlayer& player = *PlayerAt(cell);
    player.namePlate->SetActive(cell == named);
    if (cell != named) continue;
    player.ShowFollowers(static_cast<int>(troop.size()) - 1);
    player.MoveName({NameAside(cell), -RoadBelow(cell)});
  }
}

// Whom the player has touched, else himself, else who rides in front.
int CoLoaWarMap::NamedOf(const std::vector<int>& troop) const {
  const auto claim = [this](int cell) {
    const CoLoaBattlePlayer& player = *PlayerAt(cell);
    return std::tuple(player.PlayerId == touched_, player.IsMine(),
                      player.IsAttacker ? cell : -cell);
  };
  return troop.empty() ? -1 : *std::ranges::max_element(troop, {}, claim);
}

bool CoLoaWarMap::MeetsEnemy(int cell) const {
  constexpr int kNear = 2;
  for (int near = std::max(cell - kNear, 0); near <= std::min(cell + kNear, CELL_NUM - 1); ++near) {
    const CoLoaBattlePlayer* other = PlayerAt(near);
    if (!other || near / kLane != cell / kLane) continue;
    if (other->IsAttacker != PlayerAt(cell)->IsAttacker) return true;
  }
  return false;
}

// Where two sides meet each name lies back over its own; else it keeps clear of the camps.
float CoLoaWarMap::NameAside(int cell) const {
  constexpr float kUnderHim = 20, kCamp = 46;
  const CoLoaBattlePlayer& player = *PlayerAt(cell);
  const float half = player.namePlate->Place().Width() / 2;
  if (MeetsEnemy(cell)) return player.IsAttacker ? kUnderHim - half : half - kUnderHim;
  const int first = cell / kLane * kLane;
  const float at = PlaceOf(cell).x;
  return std::clamp(at, PlaceOf(first).x + kCamp + half,
                    PlaceOf(first + kLane - 1).x - kCamp - half) -
         at;
}

// The road rises and falls: a name keeps clear of those beside whom it lies.
float CoLoaWarMap::RoadBelow(int cell) const {
  constexpr int kWide = 2;
  float below = 0;
  for (int near = std::max(cell - kWide, 0); near <= std::min(cell + kWide, CELL_NUM - 1); ++near) {
    if (near / kLane != cell / kLane || !PlayerAt(near)) continue;
    below = std::max(below, PlaceOf(cell).y - PlaceOf(near).y);
  }
  return below;
}
