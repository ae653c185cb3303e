#include "data/rules/buildings.h"

#include <algorithm>

#include "data/player/player_model.h"
#include "data/player/server_clock.h"

void DataHelper::FillUpgradingIds(std::vector<int32_t>& buildingIds, const PlayerModel& player) {
  for (const auto& [id, building] : player.Castle().Buildings()) {
    if (building.FinishedUpgradeAt() >= ServerNow()) buildingIds.push_back(building.Id());
  }
}

int32_t DataHelper::AvailableUpgradeSlot(const PlayerModel& player) {
  std::vector<int32_t> running;
  FillUpgradingIds(running, player);
  return std::max(player.Castle().NumUpgradeSlot(), 0) - static_cast<int32_t>(running.size());
}

int32_t DataHelper::AwaitedBuilding(const PlayerModel& player) {
  std::vector<int32_t> running;
  FillUpgradingIds(running, player);
  if (running.empty() || AvailableUpgradeSlot(player) > 0) return 0;
  return *std::ranges::min_element(running, {}, [&player](int32_t id) {
    return player.Castle().Buildings().Find(id)->FinishedUpgradeAt();
  });
}
