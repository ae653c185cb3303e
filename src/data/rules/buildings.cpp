/*
 * Gives the cost, requirements and benefits of a building's level in one common form, though each
 * building has a table type of its own. kLevelsOf makes a pair of functions for a table type, and
 * kLevelTables lines these pairs up by building id, so that FindBuildingLevel and LevelTableOf
 * just index it. The rest works on the player's castle: it collects the buildings still under
 * construction and derives the free upgrade slots from their number.
 */
#include "data/rules/buildings.h"

#include <algorithm>

#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "tables/city.h"

namespace {

struct LevelTable {
  std::string_view (*name)();
  std::optional<DataHelper::BuildingLevel> (*find)(int32_t level);
};
// Row is the table type and the member pointers name the columns that go into `brings`. That array
// has two places, so a third column would not compile, and a single one leaves the second at 0.
template <class Row, int32_t Row::*... brings>
constexpr LevelTable kLevelsOf{[] { return std::string_view(Row::Describe().name); },
                               [](int32_t id) -> std::optional<DataHelper::BuildingLevel> {
                                 const Row* row = Row::mapInfo.Find(id);
                                 if (row == nullptr) return std::nullopt;
                                 DataHelper::BuildingLevel level{.cost_gold = row->CostGold,
                                                                 .cost_food = row->CostFood,
                                                                 .seconds = row->BuildTime,
                                                                 .brings = {row->*brings...}};
                                 // Not all tables have these three columns. The requires tests
                                 // drop the assignment for a table without the column, and the
                                 // field keeps its default of 0.
                                 if constexpr (requires { row->CostHoaCuong; })
                                   level.cost_stone = row->CostHoaCuong;
                                 if constexpr (requires { row->HQLevel; })
                                   level.require_headquarters = row->HQLevel;
                                 if constexpr (requires { row->NeedWarlordLv; })
                                   level.require_lord = row->NeedWarlordLv;
                                 return level;
                               }};

using namespace tables;
// The order is that of the ids in building, shifted by one: the farm, id 2, stands at index 1. The
// assertion below checks the count but not the order, so a new building must go to the place that
// its id demands.
constexpr LevelTable kLevelTables[] = {
    kLevelsOf<HQBuildingInfo, &HQBuildingInfo::ReduceBuildTime>,
    kLevelsOf<FarmInfo, &FarmInfo::IncFoodProfit>,
    kLevelsOf<WorkshopInfo, &WorkshopInfo::IncGoldProfit>,
    kLevelsOf<PresidentInfo, &PresidentInfo::IncPopProfit, &PresidentInfo::BonusMaxPop>,
    kLevelsOf<TrainingGroupInfo, &TrainingGroupInfo::IncPeasantProfit,
              &TrainingGroupInfo::BonusMaxPeasant>,
    kLevelsOf<QuarryInfo, &QuarryInfo::IncHoaCuongProfit>,
    kLevelsOf<BarracksInfo, &BarracksInfo::SoldierProfit>,
    kLevelsOf<MilitaryAcademyInfo, &MilitaryAcademyInfo::NhietHuyetProfit>,
    kLevelsOf<LapInfo, &LapInfo::ReduceResearchTime>,
    kLevelsOf<WarehouseInfo, &WarehouseInfo::Capacity>,
    kLevelsOf<HiddenWarehouseInfo, &HiddenWarehouseInfo::SafeCapacity>,
    kLevelsOf<SpyCenterInfo, &SpyCenterInfo::SpyScore>,
    kLevelsOf<TemplesInfo, &TemplesInfo::MaxPopularity>,
    kLevelsOf<ShieldFactoryInfo, &ShieldFactoryInfo::Profit>,
    kLevelsOf<BowFactoryInfo, &BowFactoryInfo::Profit>,
    kLevelsOf<ElephantFactoryInfo, &ElephantFactoryInfo::Profit>,
    kLevelsOf<HorseFactoryInfo, &HorseFactoryInfo::Profit>,
    kLevelsOf<SwordFactoryInfo, &SwordFactoryInfo::Profit>,
};
static_assert(std::size(kLevelTables) == DataHelper::building::kCount);

}  // namespace

std::optional<DataHelper::BuildingLevel> DataHelper::FindBuildingLevel(int32_t building,
                                                                       int32_t level) {
  if (building < 1 || building > building::kCount) return std::nullopt;
  return kLevelTables[building - 1].find(level);
}

std::string_view DataHelper::LevelTableOf(int32_t building) {
  // There is no range check here, unlike in FindBuildingLevel; an id outside 1 to kCount would
  // read past the array.
  return kLevelTables[building - 1].name();
}

// Appends to the list without clearing it, so a caller who wants these ids alone passes an empty
// one.
void DataHelper::FillUpgradingIds(std::vector<int32_t>& buildingIds, const PlayerState& player) {
  for (const auto& [id, building] : player.Castle().Buildings()) {
    // A building that finishes in this very second still counts as upgrading.
    if (building.FinishedUpgradeAt() >= ServerNow()) buildingIds.push_back(building.Id());
  }
}

int32_t DataHelper::AvailableUpgradeSlot(const PlayerState& player) {
  std::vector<int32_t> running;
  FillUpgradingIds(running, player);
  // With 2 slots and 1 running upgrade this is 1. It falls below 0 when more upgrades run than
  // there are slots, so test for greater than 0.
  return std::max(player.Castle().NumUpgradeSlot(), 0) - static_cast<int32_t>(running.size());
}
