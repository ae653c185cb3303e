#pragma once

#include <cstdint>
#include <vector>

#include "models/forward/city.h"

class PlayerState;

// What the castle's buildings hold and allow.
namespace DataHelper {

enum class Capacity {
  BarrackSoliders = 7,
  MilitaryAcademyMorale = 8,
  Warehouse = 10,
  HiddenWarehouseSafe = 11,
  SpyPoints = 12,
  TemplePopularity = 13
};

// A capacity and what it is made of: each bonus with what it adds to the base.
struct CapacityParts {
  int64_t base = 0;
  int32_t staff_bonus = 0;  // per mille
  int64_t staff = 0;
  int32_t research_bonus = 0;  // percent
  int64_t research = 0;
  int32_t guild_research_bonus = 0;  // percent
  int64_t guild_research = 0;
  int64_t total = 0;
};
CapacityParts CapacityOf(Capacity capacity, const models::Castle& castle,
                         const PlayerState& player);

// What a warehouse of this capacity holds of stone, and of each kind of equipment.
int64_t WarehouseCapacityStone(int64_t capacity);
int64_t WarehouseCapacityEquipment(int64_t capacity);

int32_t LabBase(const models::Castle& castle);  // percent off each research
int32_t SpyPointLevel(int32_t point);

// Land, by building: 2 farm, 3 workshop, 4 houses, 5 training ground, 6 quarry; 0 is waste land.
int64_t BuildingLands(const models::Castle& castle, int32_t buildingType);
int64_t PercentBuildingLands(const models::Castle& castle, int32_t buildingType);  // 100 in all
// What so much land would allow: workers; or people; or at the training ground both.
std::vector<int64_t> BuildingLandEffect(const models::Castle& castle, int32_t buildingType,
                                        int64_t land);
int64_t MaxWorkersOfBuilding(int64_t land);
int64_t HouseMaxPop(const models::Castle& castle, int64_t land);
int64_t TrainingGroundMaxPeasant(const models::Castle& castle, int64_t land);

bool IsBuildingUnlocked(int32_t buildingId, const PlayerState& player);

// An effect of the research of the player's own guild; 0 when he has none or it is not known yet.
int64_t GuildResearchEffect(const PlayerState& player, int32_t effect);

}  // namespace DataHelper
