#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "data/player/player.h"
#include "models/city.h"

namespace DataHelper {

// The 18 buildings by their ids in the castle and in the tables.
namespace building {
enum : int32_t {
  kHeadquarters = 1,
  kFarm,
  kWorkshop,
  kHouse,
  kTrainingGround,
  kQuarry,
  kBarracks,
  kMilitaryAcademy,
  kLab,
  kWarehouse,
  kHiddenWarehouse,
  kSpyCentre,
  kTemple,
  kShieldFactory,
  kBowFactory,
  kElephantFactory,
  kHorseFactory,
  kSwordFactory,
  kCount = 18
};
}  // namespace building

// What a level of a building needs and brings, from that building's table.
struct BuildingLevel {
  int32_t cost_gold = 0, cost_food = 0, cost_stone = 0, seconds = 0;  // before reductions
  int32_t require_headquarters = 0;  // the level of the headquarters
  int32_t require_lord = 0;          // the player's level, for the headquarters alone
  std::array<int32_t, 2> brings{};   // the table's own columns
};
// None when there is no such building, or no such level of it.
std::optional<BuildingLevel> FindBuildingLevel(int32_t building, int32_t level);
std::string_view LevelTableOf(int32_t building);  // `building` must exist

// The buildings that grow, and how many more could.
void FillUpgradingIds(std::vector<int32_t>& buildingIds, const PlayerState& player = Player());
int32_t AvailableUpgradeSlot(const PlayerState& player = Player());

// A building's level; 0 when it isn't there.
inline int32_t LevelOf(const models::Castle& castle, int32_t id) {
  const models::Building* found = castle.Buildings().Find(id);
  return found ? found->Level() : 0;
}

// A column of a building's level table at its present level; 0 without such a row.
template <class Row>
int32_t AtLevel(const models::Castle& castle, int32_t id, int32_t Row::* column) {
  const Row* row = Row::mapInfo.Find(LevelOf(castle, id));
  return row ? row->*column : 0;
}
// AtLevel as a function of its own for each column.
template <auto column>
int32_t ColumnAtLevel(const models::Castle& castle, int32_t id) {
  return AtLevel(castle, id, column);
}

}  // namespace DataHelper
