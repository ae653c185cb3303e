#include "city/building_screens.h"

#include "app/sound/scene_sound.h"
#include "calls/city.h"
#include "city/building_dialogs.h"
#include "city/building_rows.h"
#include "city/building_ui.h"
#include "city/research_categories_ui.h"
#include "city/send_hero_ui.h"
#include "city/speed_up.h"
#include "data/client_texts.h"
#include "data/player/player_model.h"
#include "data/rules/buildings.h"
#include "data/rules/costs.h"
#include "data/rules/resources.h"
#include "framework/common_ui/confirm_cost_ui.h"
#include "framework/common_ui/game_ui.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "heroes/hero_job_management.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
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
      return text::Format(effect.format, effect.isShort ? StringHelper::FormatNumber(value)
                                                        : StringHelper::FormatNumberDecimal(value));
    };
    data.effectName.push_back(effect.name() + ":");
    data.currentEffect.push_back(write(present ? present->brings[i] : 0));
    data.nextEffect.push_back(write(next->brings[i]));
  }
  return data;
}

namespace {

// Closes a screen that was opened by path.
template <class T>
std::function<void()> Releases(T& screen) {
  return [shown = Ref<T>(&screen)] { GameUI::Instance().ReleaseUI(shown.Get(), true); };
}

// What the buildings' screens ask and open; it keeps nothing between two calls.
class BuildingDataSource : public IBuildingUIDataSource {
 public:
  BuildingValueInfo BuildingProduceValue(const models::Castle& castle, int buildingType,
                                         int64_t workers, int64_t land) override {
    const buildings::Row* row = buildings::Find(buildingType);
    if (row == nullptr) return {};
    return {row->value(castle, PlayerModel::Instance(), workers, land), row->valueText.id};
  }

  void ShowExploreLand(const models::Castle& castle, int buildingType,
                       BuildingUI& buildingUI) override {
    const buildings::Row* row = buildings::Find(buildingType);
    if (row == nullptr || !row->land) return;
    Open<BuildingExploreLandUI>(
        "UI/BuildingExploreLandUI",
        [=, &castle, building = Ref<BuildingUI>(&buildingUI)](BuildingExploreLandUI& dialog) {
          dialog.Show(
              castle, buildingType,
              [&dialog, building, buildingType](int64_t land, int32_t heroId, int64_t turns) {
                NET_ManageLand(buildingType, land, heroId, static_cast<int32_t>(turns),
                               WhenDone(dialog, building));
              },
              Releases(dialog));
        });
  }

  void ShowUpgradeBuilding(const models::Castle& castle, int buildingType,
                           BuildingUI& buildingUI) override {
    const auto data = CalculateUpgradeBuildingData(castle, buildingType);
    if (!data) return;
    const int level = DataHelper::LevelOf(castle, buildingType);
    Open<BuildingUpgradeUI>("UI/BuildingUpgradeUI", [=, building = Ref<BuildingUI>(&buildingUI)](
                                                        BuildingUpgradeUI& dialog) {
      const auto upgrade = [&dialog, building, buildingType, level, data] {
        const PlayerModel& player = PlayerModel::Instance();
        const std::pair<int32_t, int64_t> costs[] = {{resource::kGold, data->costGold},
                                                     {resource::kFood, data->costFood},
                                                     {resource::kHoaCuong, data->hoacuong}};
        for (const auto& [resource, cost] : costs) {
          const int64_t owned = player.GetResource(resource);
          if (!UIHelper::CheckRequireResources(cost, owned, resource, true)) return;
        }
        const OnSuccess done = WhenDone(dialog, building);
        NET_UpgradeBuilding(buildingType, level + 1, [done](bool success) {
          done(success);
          if (success) SceneSound::Instance().PlayBuildingUpgradeSfx();
        });
      };
      dialog.Show(buildingType, level, *data, upgrade, Releases(dialog));
    });
  }

  void ShowInfoDetail(const models::Castle& castle, int buildingType, BuildingUI&) override {
    const buildings::Row* row = buildings::Find(buildingType);
    if (row == nullptr) return;
    Open<BuildingInfoDetailUI>("UI/BuildingInfoDetailUI",
                               [row, &castle](BuildingInfoDetailUI& dialog) {
                                 dialog.ShowInfo(*row, castle, Releases(dialog));
                               });
  }

  void ShowAssignHero(const models::Castle&, int, BuildingUI&) override {
    Open<HeroJobManagementUI>("UI/HeroJobManagementUI",
                              [](HeroJobManagementUI& dialog) { dialog.Show(Releases(dialog)); });
  }

 private:
  template <class T>
  static void Open(const char* path, std::function<void(T&)> show) {
    GameUI::Instance().ShowUIWithOverlayBackgroundAsync<T>(path, std::move(show));
  }
  // A request that worked closes its dialog; the building behind it shows what came of it.
  template <class T>
  static OnSuccess WhenDone(T& dialog, Ref<BuildingUI> building) {
    return WhileAlive(&dialog, [&dialog, building](bool success) {
      if (!success) return;
      if (building) building->Refresh(true);
      dialog.Close();
    });
  }
};

}  // namespace

void ShowBuilding(int32_t buildingId) {
  const buildings::Row* row = buildings::Find(buildingId);
  if (row == nullptr) return;
  static BuildingDataSource source;
  GameUI::Instance().ShowUIWithOverlayBackgroundAsync<BuildingUI>(
      row->screen, [buildingId](BuildingUI& building) {
        building.Show(PlayerModel::Instance().Castle(), buildingId, source, Releases(building));
      });
}

void ShowResearch(int32_t type) {
  GameUI::Instance().ShowUIWithOverlayBackgroundAsync<ResearchCategoriesUI>(
      "UI/ResearchCategoriesUI",
      [type](ResearchCategoriesUI& research) { research.ShowTab(type, Releases(research)); });
}

void BuyUpgradeSlot() {
  constexpr int32_t kPriceId = 24;
  const PlayerModel& player = PlayerModel::Instance();
  const int32_t price = player.GetPrice(kPriceId);
  GameUI::Instance().ShowConfirmCash(
      texts::OpenSlotTitle(), texts::OpenSlotQuestion(), price, player.Game().Cash(), nullptr,
      [price](ConfirmCostUI& question) {
        NET_OpenUpgradeSlot(price, WhileAlive(&question, [&question](bool success) {
                              if (success) question.Close();
                            }));
      });
}

void SkipUpgrade(int32_t buildingId) {
  const SpeedUpTarget target{.buildingId = buildingId};
  if (target.IsFree()) return FreeSkip(target);
  OpenSpeedUp(target);
}

}  // namespace building_screens
