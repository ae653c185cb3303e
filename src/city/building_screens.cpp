/*
 * Works out what a building's next level costs and brings, and leads the player to the screen he
 * can use next. A visit passes two gates, the headquarters' level and the unlocking; a closed one
 * ends in a message or in the offer of a research. That offer leads to a running study, to a
 * missing building, or to the research and its place in the tree. The functions keep no state of
 * their own between calls.
 */
#include "city/building_screens.h"

#include <algorithm>

#include "calls/city.h"
#include "city/building_rows.h"
#include "city/building_ui.h"
#include "city/research_categories_ui.h"
#include "city/research_dialogs.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/buildings.h"
#include "data/rules/capacities.h"
#include "data/rules/costs.h"
#include "data/rules/features.h"
#include "data/rules/research.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/player.h"
#include "platform/text/unicode.h"
#include "tables/city.h"
#include "tables/rules.h"
#include "texts/city.h"
#include "texts/common.h"

namespace building_screens {

namespace {

// Which buildings a study still needs, and the way to the one that comes first.
void OfferBuildings(const std::string& title, std::string message,
                    const std::vector<NeededBuilding>& missing) {
  const auto name = &GameAssets::NameOf<tables::BuildingInfo>;
  std::string needs;
  for (const auto& [id, level] : missing) {
    needs += (needs.empty() ? "" : ", ") + texts::BuildingOfLevel(name(id), level);
  }
  message += "\n" + texts::StudyNeedsBuildings(needs);
  // `missing` must not be empty, since its first entry becomes the way; OfferResearch checks this
  // before it calls.
  int32_t way = missing.front().id;
  // A building that opens above the present headquarters cannot be visited yet, so the way turns
  // to the headquarters. With headquarters at 3 and a building that opens at 5, the message gains
  // a line and the button leads to the headquarters.
  const int32_t opens = tables::BuildingInfo::mapInfo.OrUnknown(way).RequireHQLevel;
  if (DataHelper::LevelOf(Player().Castle(), DataHelper::building::kHeadquarters) < opens) {
    message += "\n" + texts::BuildingOpensWith(name(way), opens);
    way = DataHelper::building::kHeadquarters;
  }
  Ask({.title = title, .message = message, .yes = texts::WayTo(name(way))},
      [way] { VisitBuilding(way); });
}

}  // namespace

// Gives nothing for a building without a row, at its top level, or without an entry for the next
// level, so the result must be tested before use.
std::optional<UpgradeData> CalculateUpgradeBuildingData(const models::Castle& castle,
                                                        int32_t buildingId) {
  const buildings::Row* row = buildings::Find(buildingId);
  const int32_t level = DataHelper::LevelOf(castle, buildingId);
  if (row == nullptr || level >= tables::BuildingInfo::mapInfo.OrUnknown(buildingId).MaxLv) {
    return std::nullopt;
  }
  const auto next = DataHelper::FindBuildingLevel(buildingId, level + 1);
  if (!next) return std::nullopt;
  const PlayerState& player = Player();
  // The headquarters are measured by the player's level, other buildings by the headquarters'
  // level. `player_level` holds whichever applies, so that HasRank compares like with like.
  const bool leads = buildingId == DataHelper::building::kHeadquarters;
  const int32_t require_level = leads ? next->require_lord : next->require_headquarters;
  UpgradeData data{
      .cost_gold = DataHelper::CostGoldUpgradeBuilding(next->cost_gold, player),
      .cost_food = next->cost_food,
      .hoacuong = next->cost_stone,
      .build_time = DataHelper::CostTimeUpgradeBuilding(next->seconds, castle, player),
      .player_level = leads ? player.Game().Level()
                            : DataHelper::LevelOf(castle, DataHelper::building::kHeadquarters),
      .require_level = require_level,
      .text_require = leads ? texts::NeedsPlayerLevel(require_level)
                            : texts::NeedsHeadquartersLevel(require_level)};
  const auto present = DataHelper::FindBuildingLevel(buildingId, level);
  // The three effect lists grow together, so one index means the same effect in each. `brings`
  // needs an entry for each effect of the row. Without an entry for the present level, the
  // building counts as bringing 0.
  for (size_t i = 0; i < row->effects.size(); ++i) {
    const buildings::Effect& effect = row->effects[i];
    const auto write = [&](int64_t value) {
      return text::Format(effect.format, effect.is_short
                                             ? StringHelper::FormatNumber(value)
                                             : StringHelper::FormatNumberDecimal(value));
    };
    data.effect_name.push_back(effect.name() + ":");
    data.current_effect.push_back(write(present ? present->brings[i] : 0));
    data.next_effect.push_back(write(next->brings[i]));
  }
  return data;
}

std::array<std::pair<int32_t, int64_t>, 3> UpgradeData::Prices() const {
  return {{{resource::kGold, cost_gold},
           {resource::kFood, cost_food},
           {resource::kHoaCuong, hoacuong}}};
}

// Having exactly the price is enough: 500 gold in store pays for 500.
bool UpgradeData::CanPay() const {
  return std::ranges::all_of(
      Prices(), [](const auto& price) { return stock::GetResource(price.first) >= price.second; });
}

void ShowBuilding(int32_t buildingId) {
  const buildings::Row* row = buildings::Find(buildingId);
  if (row) OpenScreen<BuildingUI>(Template{row->screen}, buildingId);
}

// The headquarters are tested first, so a building that fails both tests tells of the
// headquarters' level and not of the spies' research.
void VisitBuilding(int32_t buildingId) {
  const tables::BuildingInfo& info = tables::BuildingInfo::mapInfo.OrUnknown(buildingId);
  const int32_t headquarters =
      DataHelper::LevelOf(Player().Castle(), DataHelper::building::kHeadquarters);
  if (headquarters < info.RequireHQLevel) {
    ShowMessage(GameAssets::GetLocalizeText(info.Name),
                texts::BuildingNeedsHeadquarters(info.RequireHQLevel), text::Side::Start, 550);
  } else if (!DataHelper::IsBuildingUnlocked(buildingId, Player())) {
    OfferSpies();
  } else {
    ShowBuilding(buildingId);
  }
}

void ShowResearch(int32_t type) {
  OpenScreen<ResearchCategoriesUI>(type);
}

void OfferResearch(const std::string& title, const std::string& message, ResearchType type,
                   int32_t place) {
  // A study already running for this place comes before anything else: the player is led to its
  // progress and not asked to start it.
  if (const int32_t running = research::ResearchingId(place); running > 0) {
    const int64_t left = research::ResearchingTime(running) - ServerNow();
    return Ask({.title = title,
                .message = texts::ResearchRuns(GameAssets::NameOf<tables::ResearchPosInfo>(place),
                                               UIHelper::RunningTimer(left)),
                .yes = texts::SeeResearch()},
               [running] { OpenResearchProgress(running); });
  }
  // A level below 0 marks a place that is not open yet. It leads to the tree and its missing
  // buildings go unmentioned; from level 0 on, the way goes to the research itself.
  const bool is_open = research::ResearchLevel(place) >= 0;
  const auto go = [type, place, is_open] {
    if (is_open) return OpenResearch(place);
    OpenScreen<ResearchCategoriesUI>(&ResearchCategoriesUI::ShowPlace, type, place);
  };
  const std::vector<NeededBuilding> missing = MissingBuildings(place);
  if (is_open && !missing.empty()) {
    return OfferBuildings(title, message, missing);
  }
  Ask({.title = title, .message = message, .yes = texts::ToResearch()}, go);
}

void OfferSpies() {
  const int32_t place = research::OpensFeature(feature::kSpies);
  OfferResearch(GameAssets::NameOf<tables::BuildingInfo>(DataHelper::building::kSpyCentre),
                texts::SpiesLockedMessage(GameAssets::NameOf<tables::ResearchPosInfo>(place)),
                kEconomy, place);
}

void BuyUpgradeSlot() {
  // Read once, so that the price shown in the question is also the one sent with the request.
  const int32_t price = stock::GetPrice(stock::price::kBuilders);
  AskThenRequest({.title = texts::OpenSlotTitle(),
                  .message = texts::OpenSlotQuestion(),
                  .cost = price,
                  .request = [price](auto answered) { NET_OpenUpgradeSlot(price, answered); }});
}

}  // namespace building_screens
