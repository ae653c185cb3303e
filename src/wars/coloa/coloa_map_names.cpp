// Whose names stand on the map of the war for the castle, and where: one for each troop.
#include <algorithm>
#include <cmath>
#include <ranges>
#include <tuple>

#include "platform/core/object.h"
#include "wars/coloa/coloa_war_map.h"

// Riders of a side who are as near to each other as a name is long are a troop.
void CoLoaWarMap::ShowNames() {
  constexpr int kNear = 3;
  for (int first = 0; first < CELL_NUM; first += kLane) {
    std::vector<int> troop, named;
    const auto end_troop = [&] {
      if (!troop.empty()) named.push_back(NameTroop(troop));
      troop.clear();
    };
    for (int cell = first; cell < first + kLane; ++cell) {
      const CoLoaBattlePlayer* player = PlayerAt(cell);
      if (!player) continue;
      if (!troop.empty() && (cell - troop.back() > kNear ||
                             player->IsAttacker != PlayerAt(troop.back())->IsAttacker)) {
        end_troop();
      }
      troop.push_back(cell);
    }
    end_troop();
    PlaceNames(first, named);
  }
}

// Whom the player has touched, else himself, else who rides in front.
int CoLoaWarMap::NameTroop(const std::vector<int>& troop) {
  const auto claim = [this](int cell) {
    const CoLoaBattlePlayer& player = *PlayerAt(cell);
    return std::tuple(player.PlayerId == touched_, player.IsMine(),
                      player.IsAttacker ? cell : -cell);
  };
  const int named = *std::ranges::max_element(troop, {}, claim);
  for (const int cell : troop) PlayerAt(cell)->namePlate->SetActive(cell == named);
  PlayerAt(named)->ShowFollowers(static_cast<int>(troop.size()) - 1);
  return named;
}

// Side by side, between the camps at the ends of the road. Of two that would touch each gives way.
void CoLoaWarMap::PlaceNames(int first, const std::vector<int>& named) {
  constexpr float kCamp = 46, kApart = 4;
  struct Name {
    CoLoaBattlePlayer* player;
    float width, left;
  };
  std::vector<Name> names;
  for (const int cell : named) {
    CoLoaBattlePlayer* player = PlayerAt(cell);
    const float width = player->namePlate->Place().Width() + kApart;
    names.push_back({player, width, PlaceOf(*player).x - width / 2});
  }
  for (size_t i = 1; i < names.size(); ++i) {
    const float shared = names[i - 1].left + names[i - 1].width - names[i].left;
    if (shared <= 0) continue;
    names[i - 1].left -= shared / 2;
    names[i].left += shared / 2;
  }
  float free = PlaceOf(first).x + kCamp;
  for (Name& name : names) {
    name.left = std::max(name.left, free);
    free = name.left + name.width;
  }
  free = PlaceOf(first + kLane - 1).x - kCamp;
  for (Name& name : std::views::reverse(names)) {
    name.left = free = std::min(name.left, free - name.width);
    const float middle = name.left + name.width / 2;
    name.player->MoveName({middle - PlaceOf(*name.player).x, -RidersBelow(first, *name.player)});
  }
}

// The road rises and falls: a name keeps clear of those beside whom it lies.
float CoLoaWarMap::RidersBelow(int first, const CoLoaBattlePlayer& named) const {
  constexpr float kWide = 110;
  const Vec2 at = PlaceOf(named);
  float below = 0;
  for (int cell = first; cell < first + kLane; ++cell) {
    if (!PlayerAt(cell)) continue;
    const Vec2 other = PlaceOf(*PlayerAt(cell));
    if (std::abs(other.x - at.x) < kWide) below = std::max(below, at.y - other.y);
  }
  return below;
}
