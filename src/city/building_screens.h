#pragma once

#include <optional>
#include <string>
#include <vector>

#include "models/forward.h"

// Opens what belongs to the buildings, from wherever it is asked for.
namespace building_screens {

// What the next level of a building costs and brings, with the player's own reductions.
struct UpgradeData {
  int64_t costGold = 0, costFood = 0, hoacuong = 0, buildTime = 0;
  int32_t playerLevel = 0, requireLevel = 0;
  std::vector<std::string> effectName, currentEffect, nextEffect;
  std::string textRequire;  // for `requireLevel`
};
// None at the top level.
std::optional<UpgradeData> CalculateUpgradeBuildingData(const models::Castle& castle,
                                                        int32_t buildingId);

void ShowBuilding(int32_t buildingId);
void ShowResearch(int32_t type);
void BuyUpgradeSlot();
void SkipUpgrade(int32_t buildingId);

}  // namespace building_screens
