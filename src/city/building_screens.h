#pragma once

#include <array>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "models/forward/city.h"

// Opens the dialogs of the buildings.
namespace building_screens {

// What the next level of a building costs and brings, with the player's own reductions.
struct UpgradeData {
  int64_t cost_gold = 0, cost_food = 0, hoacuong = 0, build_time = 0;
  int32_t player_level = 0, require_level = 0;
  std::vector<std::string> effect_name, current_effect, next_effect;
  std::string text_require;  // `require_level` in words

  // Gold, food and stone with their resource ids.
  std::array<std::pair<int32_t, int64_t>, 3> Prices() const;
  bool HasRank() const { return player_level >= require_level; }
  bool CanPay() const;
};
// None at the top level.
std::optional<UpgradeData> CalculateUpgradeBuildingData(const models::Castle& castle,
                                                        int32_t buildingId);

void ShowBuilding(int32_t buildingId);
void VisitBuilding(int32_t buildingId);  // if it is locked, tells what it needs

enum ResearchType : int32_t { kEconomy = 1, kArmy, kEquipment, kOffices, kCity };
void ShowResearch(int32_t type);
// Says that a research comes first, and offers the way there: to its place in the tree, to its
// progress, or to the building that it needs.
void OfferResearch(const std::string& title, const std::string& message, ResearchType type,
                   int32_t place);
void OfferSpies();

void BuyUpgradeSlot();

}  // namespace building_screens
