#include "city/building_screens.h"

#include "calls/city.h"
#include "city/building_dialogs.h"
#include "city/building_rows.h"
#include "city/building_ui.h"
#include "city/research_categories_ui.h"
#include "city/send_hero_ui.h"
#include "city/speed_up.h"
#include "data/player/player_model.h"
#include "data/rules/buildings.h"
#include "data/rules/costs.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "framework/opened_by.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "heroes/hero_job_management.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
#include "session/sound/scene_sound.h"
#include "tables/city.h"
#include "texts/city.h"

namespace building_screens {

std::optional<UpgradeData> CalculateUpgradeBuildingData(const models::Castle& castle,
                                                        int32_t buildingId) {
  const buildings::Row* row = buildings::Find(buildingId);
  const int32_t level = DataHelper::LevelOf(castle, buildingId);
  if (row == nullptr || level >= tables::BuildingInfo::mapInfo.OrUnknown(buildingId).MaxLv) {
    return std::nullopt;
  }
  const auto next = row->levelInfo(level + 1);
  if (!next) return std::nullopt;
  const PlayerModel& player = Player();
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
      return text::Format(effect.format, effect.isShort ? StringHelper::FormatNumber(value)
                                                        : StringHelper::FormatNumberDecimal(value));
    };
    data.effectName.push_back(effect.name() + ":");
    data.currentEffect.push_back(write(present ? present->brings[i] : 0));
    data.nextEffect.push_back(write(next->brings[i]));
  }
  return data;
}

std::array<std::pair<int32_t, int64_t>, 3> UpgradeData::Prices() const {
  return {
      {{resource::kGold, costGold}, {resource::kFood, costFood}, {resource::kHoaCuong, hoacuong}}};
}

namespace {

// What the buildings' screens ask and open; it keeps nothing between two calls.
class BuildingDataSource : public IBuildingUIDataSource {
 public:
  BuildingValueInfo BuildingProduceValue(const models::Castle& castle, int buildingType,
                                         int64_t workers, int64_t land) override {
    const buildings::Row* row = buildings::Find(buildingType);
    if (row == nullptr) return {};
    return {row->value(castle, Player(), workers, land), row->valueText.id};
  }

  void ShowExploreLand(const models::Castle& castle, int buildingType,
                       BuildingUI& buildingUI) override {
    const buildings::Row* row = buildings::Find(buildingType);
    if (row == nullptr || !row->land) return;
    GameUI::Instance().Open<BuildingExploreLandUI>(
        "UI/BuildingExploreLandUI",
        OpenedBy(&buildingUI, [buildingType, &castle, &buildingUI](BuildingExploreLandUI& dialog,
                                                                   std::function<void()> close) {
          const auto explore = [&dialog, &buildingUI, buildingType](int64_t land, int32_t heroId,
                                                                    int64_t turns) {
            NET_ManageLand(buildingType, land, heroId, static_cast<int32_t>(turns),
                           WhenDone(dialog, buildingUI));
          };
          dialog.Show(castle, buildingType, explore, std::move(close));
        }));
  }

  void ShowUpgradeBuilding(const models::Castle& castle, int buildingType,
                           BuildingUI& buildingUI) override {
    const auto data = CalculateUpgradeBuildingData(castle, buildingType);
    if (!data) return;
    const int level = DataHelper::LevelOf(castle, buildingType);
    GameUI::Instance().Open<BuildingUpgradeUI>(
        "UI/BuildingUpgradeUI",
        OpenedBy(&buildingUI, [buildingType, level, data = *data, &buildingUI](
                                  BuildingUpgradeUI& dialog, std::function<void()> close) {
          const auto upgrade = [&dialog, &buildingUI, buildingType, level, data] {
            if (!CanPay(data)) return;
            const OnSuccess done = WhenDone(dialog, buildingUI);
            NET_UpgradeBuilding(buildingType, level + 1, [done](bool success) {
              done(success);
              if (success) SceneSound::Instance().PlayBuildingUpgradeSfx();
            });
          };
          dialog.Show(buildingType, level, data, upgrade, std::move(close));
        }));
  }

  void ShowInfoDetail(const models::Castle& castle, int buildingType,
                      BuildingUI& buildingUI) override {
    const buildings::Row* row = buildings::Find(buildingType);
    if (row == nullptr) return;
    GameUI::Instance().Open<BuildingInfoDetailUI>(
        "UI/BuildingInfoDetailUI",
        OpenedBy(&buildingUI,
                 [row, &castle](BuildingInfoDetailUI& dialog, std::function<void()> close) {
                   dialog.ShowInfo(*row, castle, std::move(close));
                 }));
  }

  void ShowAssignHero(const models::Castle&, int, BuildingUI&) override {
    GameUI::Instance().Open<HeroJobManagementUI>(
        "UI/HeroJobManagementUI", [](HeroJobManagementUI& dialog, std::function<void()> close) {
          dialog.Show(std::move(close));
        });
  }

 private:
  static bool CanPay(const UpgradeData& data) {
    return std::ranges::all_of(data.Prices(), [](const auto& price) {
      const auto& [resource, cost] = price;
      return UIHelper::CheckRequireResources(cost, stock::GetResource(resource), resource, true);
    });
  }
  // A request that worked closes its dialog; the building behind it, with which the dialog would
  // have closed, shows what came of it.
  static OnSuccess WhenDone(UIController& dialog, BuildingUI& building) {
    return WhileAlive(&dialog, [&dialog, &building](bool success) {
      if (!success) return;
      building.Refresh(true);
      dialog.Close();
    });
  }
};

}  // namespace

void ShowBuilding(int32_t buildingId) {
  const buildings::Row* row = buildings::Find(buildingId);
  if (row == nullptr) return;
  static BuildingDataSource source;
  GameUI::Instance().Open<BuildingUI>(
      row->screen, [buildingId](BuildingUI& building, std::function<void()> close) {
        building.Show(Player().Castle(), buildingId, source, std::move(close));
      });
}

void ShowResearch(int32_t type) {
  GameUI::Instance().Open<ResearchCategoriesUI>(
      "UI/ResearchCategoriesUI",
      [type](ResearchCategoriesUI& research, std::function<void()> close) {
        research.ShowTab(type, std::move(close));
      });
}

void OfferResearch(const std::string& title, const std::string& message, ResearchType type) {
  Ask({.title = title, .message = message, .yes = texts::ToResearch()},
      [type] { ShowResearch(type); });
}

void BuyUpgradeSlot() {
  constexpr int32_t kPriceId = 24;
  const int32_t price = stock::GetPrice(kPriceId);
  AskThenRequest({.title = texts::OpenSlotTitle(),
                  .message = texts::OpenSlotQuestion(),
                  .cost = price,
                  .request = [price](auto answered) { NET_OpenUpgradeSlot(price, answered); }});
}

}  // namespace building_screens
