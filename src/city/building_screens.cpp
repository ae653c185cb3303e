#include "city/building_screens.h"

#include "city/building_rows.h"
#include "city/kit.h"
#include "data/client_texts.h"
#include "data/rules/buildings.h"
#include "data/rules/costs.h"
#include "tables/city.h"

namespace building_screens {

std::optional<UpgradeData> CalculateUpgradeBuildingData(const models::Castle& castle,
                                                        int32_t buildingId) {
  const buildings::Row* row = buildings::Find(buildingId);
  const int32_t level = DataHelper::LevelOf(castle, buildingId);
  if (row == nullptr || level >= tables::BuildingInfo::mapInfo[buildingId].MaxLv) {
    return std::nullopt;
  }
  const auto next = row->levelInfo(level + 1);
  if (!next) return std::nullopt;
  const PlayerModel& player = PlayerModel::Instance();
  const bool leads = buildingId == DataHelper::building::kHeadquarters;
  UpgradeData data{
      .costGold = DataHelper::CostGoldUpgradeBuilding(next->costGold, player),
      .costFood = next->costFood,
      .hoacuong = next->costStone,
      .buildTime = DataHelper::CostTimeUpgradeBuilding(next->seconds, castle, player),
      .playerLevel = leads ? player.Game().Level()
                           : DataHelper::LevelOf(castle, DataHelper::building::kHeadquarters),
      .requireLevel = next->requireLevel,
      .textRequire = leads ? texts::NeedsPlayerLevel(next->requireLevel)
                           : texts::NeedsHeadquartersLevel(next->requireLevel)};
  const auto present = row->levelInfo(level);
  for (size_t i = 0; i < row->effects.size(); ++i) {
    const buildings::Effect& effect = row->effects[i];
    const auto write = [&](int64_t value) {
      return effect.isShort ? text::Format(effect.format, StringHelper::FormatNumber(value))
                            : text::Format(effect.format, value);
    };
    data.effectName.push_back(effect.name() + ":");
    data.currentEffect.push_back(write(present ? present->brings[i] : 0));
    data.nextEffect.push_back(write(next->brings[i]));
  }
  return data;
}

void ShowBuilding(int32_t) {}
void ShowResearch(int32_t) {}
void BuyUpgradeSlot() {}
void SkipUpgrade(int32_t) {}

}  // namespace building_screens
