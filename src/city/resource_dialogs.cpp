/*
 * Shows what the city stores and produces, its soldiers, the turns held and the current season.
 * ShowTab sets up the resource window and watches the models from which Refresh fills the stores,
 * equipment and soldiers. Amounts take their colour from ColorOf, which compares them with the
 * capacity and with the part that is safe. Turns and seasons run on server time instead, so
 * TurnDetailUI::Refresh and SeasonUI::RefreshTimer have to be called repeatedly to keep their
 * countdowns moving.
 */
#include "city/resource_dialogs.h"

#include <algorithm>

#include "city/building_screens.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/buildings.h"
#include "data/rules/capacities.h"
#include "data/rules/notices.h"
#include "data/rules/production.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/rules/turns.h"
#include "data/sprites.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "framework/windows.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/fights.h"
#include "models/player.h"
#include "platform/files/files.h"
#include "tables/city.h"
#include "tables/rules.h"
#include "texts/city.h"
#include "texts/common.h"

UI_BIND(ResourceDetailView, ResourceType, Current, Produce, Warehouse, fullness)
UI_BIND(MilitaryEquipDetailView, Icon, kind, Amount, Produce)
UI_BIND(ResourcesDetailUI, tabStrip, title, Views, TotalSoldiers, Morale, PeasantProduce,
        notiRecruitSoldier, barracksIdle, notiNhietHuyet, Soldiers, MilitaryEquips, armsRoom,
        ShowRecruitSoldiers, ShowTrainMorale)
UI_BIND(TurnDetailUI, CurrentTurn, Timer, fullness)
UI_BIND(SeasonUI, title, sign, bonus, timer, background)

using StringHelper::FormatNumber, StringHelper::FormatNumberDecimal;

namespace {

// Initialising this constant is what registers the window, so it happens when the program's
// globals are set up. The window opens at the soldiers' tab.
const bool soldiers_window = RegisterWindow("ResourcesDetailUI.soldiers", [] {
  OpenScreen<ResourcesDetailUI>(&ResourcesDetailUI::ShowTabSoldier);
});

// Red is lost, amber can be taken in a raid.
const char* ColorOf(int64_t amount, int64_t capacity, int64_t safe) {
  // Both limits belong to the better colour. With a capacity of 1000 and 200 safe, 200 is jade,
  // 201 to 1000 amber, and 1001 red.
  return amount > capacity ? "short" : amount > safe ? "gold-dark" : "jade-dark";
}

// The common base for all stores: gold and food use it as it is, while stone and equipment derive
// their own capacity from it.
int64_t WarehouseTotal() {
  return DataHelper::CapacityOf(DataHelper::Capacity::Warehouse, Player().Castle(), Player()).total;
}

void ShowShare(ui::Slider& bar, int64_t amount, int64_t most) {
  // Without a maximum the bar stays empty instead of dividing by zero. A store above its capacity,
  // such as 1500 of 1000, shows as just full.
  const double share = most > 0 ? static_cast<double>(amount) / static_cast<double>(most) : 0;
  bar.SetValue(static_cast<float>(std::min(share, 1.0)));
}

// What is stored, by resource.
struct Store {
  // Takes the colour and the formatted amount.
  ClientText<2> text;
  DataHelper::Good good;
  int64_t capacity = 0, safe = 0;
};
Store StoreOf(int resource) {
  const models::Resource& hidden = Player().Game().SafeResource();
  // Reads one resource through a pointer to its accessor. If the player has no record of safe
  // resources, nothing counts as safe.
  const auto safe = [&](int64_t (models::Resource::*of)() const) {
    return hidden.empty() ? 0 : (hidden.*of)();
  };
  const int64_t capacity = WarehouseTotal();
  // Any type other than 3 and 44 gets the text, production and limits of gold.
  switch (resource) {
    case 3:
      return {texts::FoodStored, DataHelper::Good::Food, capacity, safe(&models::Resource::Food)};
    case 44:
      return {texts::StoneStored, DataHelper::Good::Stone,
              DataHelper::WarehouseCapacityStone(capacity), safe(&models::Resource::HoaCuong)};
    default:
      return {texts::GoldStored, DataHelper::Good::Gold, capacity, safe(&models::Resource::Gold)};
  }
}

}  // namespace

// --- Stores and army ---

void ResourceDetailView::Refresh() {
  const Store store = StoreOf(ResourceType);
  const int64_t amount = stock::GetResource(ResourceType);
  Current->SetText(store.text(ColorOf(amount, store.capacity, store.safe), FormatNumber(amount)));
  const int64_t an_hour = DataHelper::PerHour(store.good, Player().Castle(), Player());
  // Full begins at the capacity itself, while ColorOf turns red only above it. At 1000 of 1000 the
  // store reads as full, but its amount is not red yet.
  Produce->SetText(amount >= store.capacity ? UIHelper::Colored("gold-light", texts::StoreFull())
                                            : texts::ProducedPerHour(FormatNumberDecimal(an_hour)));
  Warehouse->SetText(
      texts::WarehouseAndSafe(FormatNumber(store.capacity), FormatNumber(store.safe)));
  ShowShare(*fullness, amount, store.capacity);
}

void MilitaryEquipDetailView::Show(int type, int64_t amount, int64_t capacity, int64_t safe,
                                   int64_t produce) {
  Icon->SetSprite(GameAssets::GetResourceIcon(type));
  kind->SetText(UIHelper::ResourceName(type));
  Amount->SetText(UIHelper::Colored(ColorOf(amount, capacity, safe), FormatNumber(amount)));
  Produce->SetText(amount >= capacity ? texts::StoreFull()
                                      : texts::ProducedPerHour(FormatNumberDecimal(produce)));
}

void ResourcesDetailUI::ShowTab(int tab) {
  tabStrip->titles = fmt::format("{}|{}", texts::ResourcesTitle(), texts::SoldiersTitle());
  // The strip gets its titles and its label before Show uses them.
  tabStrip->title = title.Get();
  tabStrip->Show(tab);
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        // Refresh reads all three: the game for safe resources, soldiers and morale, the castle
        // for capacity and production, and the battle model for the soldiers' levels. If it comes
        // to read another model, that one belongs here too.
        return ModelWatch::Objects{&player.Game(), &player.Castle(), &player.Battle()};
      },
      [this] { Refresh(); });
}

void ResourcesDetailUI::Refresh() {
  for (const Ref<ResourceDetailView> view : Views) view->Refresh();
  RefreshSoldiers();
  constexpr int kFirst = 30;
  const int64_t capacity = DataHelper::WarehouseCapacityEquipment(WarehouseTotal());
  const models::Resource& hidden = Player().Game().SafeResource();
  // One capacity and one safe amount, that of shields, serve for every row of equipment.
  const int64_t safe = hidden.empty() ? 0 : hidden.Shield();
  armsRoom->SetText(texts::CapacityAndSafe(FormatNumber(capacity), FormatNumber(safe)));
  for (int i = 0; i < MilitaryEquips.Count(); ++i) {
    // Rows stand for consecutive resource types from 30 on, so the third row shows type 32. The
    // order of `MilitaryEquips` must follow the types.
    MilitaryEquips[i]->Show(kFirst + i, stock::GetResource(kFirst + i), capacity, safe,
                            DataHelper::MilitaryEquipPerHour(kFirst + i, Player()));
  }
}

void ResourcesDetailUI::RefreshSoldiers() {
  constexpr int32_t kTired = 50, kFull = 100;
  const models::SoldierQuantity& camp = Player().Game().Soldiers();
  const auto& levels = Player().Battle().SoldierLevel();
  TotalSoldiers->SetText(texts::TotalSoldiers(FormatNumber(camp.empty() ? 0 : camp.Total())));
  const int32_t morale = Player().Game().NhietHuyet();
  // Anything below 100 is shown as short, but the notice further down appears only at 50 or less:
  // 70 is red without a notice.
  Morale->SetText(texts::MoraleIs(
      UIHelper::Colored(morale < kFull ? "short" : "gain", std::to_string(morale))));
  // The militia is not under arms, and stands below those who are.
  if (Soldiers[0]->SiblingIndex() < Soldiers[1]->SiblingIndex()) {
    // With five rows at 0 to 4 the militia moves to 4 and the others close up. The condition then
    // fails, so later refreshes leave the order alone. Only the place on the page changes;
    // `Soldiers[0]` is still the militia.
    Soldiers[0]->SetSiblingIndex(Soldiers[Soldiers.Count() - 1]->SiblingIndex());
  }
  for (int i = 0; i < Soldiers.Count(); ++i) {
    // Soldier types count from 1, and the lists of amounts and levels are indexed by type, so row
    // 0 reads entry 1. A list that is too short or empty gives 0.
    const auto type = static_cast<size_t>(i) + 1;
    const Object& row = *Soldiers[i];
    row.FindBelow("icon")->Get<ui::Image>()->SetSprite(GameAssets::GetSoldierIcon(i + 1));
    row.FindBelow("kind")->Get<ui::Label>()->SetText(
        text::Format("{0}  <size=85%><color=note>{1}</color></size>",
                     GameAssets::NameOf<tables::SoldierInfo>(i + 1),
                     StringHelper::FormatLevel(type < levels.size() ? levels[type] : 0)));
    row.FindBelow("amount")->Get<ui::Label>()->SetText(
        FormatNumber(type < camp.size() ? camp[type] : 0));
  }
  const int64_t peasants =
      DataHelper::PerHour(DataHelper::Good::Peasant, Player().Castle(), Player());
  // Asks whether the peasants' store is full before anything is added; if so, a text replaces the
  // hourly rate.
  PeasantProduce->SetText(stock::Fills(resource::kPeasants, 0)
                              ? texts::PeasantsFull()
                              : fmt::format("+{}/h", FormatNumber(peasants)));
  notiNhietHuyet->SetActive(morale <= kTired);
  const bool idle = notices::IsNotifyRecruitSoldiers();
  notiRecruitSoldier->SetActive(idle);
  barracksIdle->SetActive(idle);
}

void ResourcesDetailUI::ShowRecruitSoldiers() {
  building_screens::ShowBuilding(DataHelper::building::kBarracks);
}
void ResourcesDetailUI::ShowTrainMorale() {
  building_screens::ShowBuilding(DataHelper::building::kMilitaryAcademy);
}

// --- Turns ---

void TurnDetailUI::Refresh() {
  const int64_t held = turns::RealTurns();
  const bool full = held >= turns::kMost;
  CurrentTurn->SetText(texts::CurrentTurns(full ? "white" : "gain", held));
  ShowShare(*fullness, held, turns::kMost);
  // The time at which the last turn arrives, less the time now. When the turns are full the value
  // is not used, and dashes stand in its place.
  const int64_t left = turns::HeldAt(turns::kMost) - ServerNow();
  Timer->SetText(texts::TurnsFullIn(full ? "--:--:--" : UIHelper::RunningTimer(left)));
}

// --- The season ---

void SeasonUI::Show() {
  // Copies of the model's values, since RefreshTimer moves them on by itself when a season ends.
  season = Player().Game().Season();
  nextSeasonTimer = Player().Game().NextSeasonAt();
  RefreshSeason();
}

void SeasonUI::RefreshSeason() {
  // A season that the table does not know borrows the picture and sign of season 1; its title and
  // bonus still come from the table's entry for unknown ids.
  const int shown = tables::SeasonInfo::mapInfo.Contains(season) ? season : 1;
  const std::string path = fmt::format("art/Season/season{}.png", shown);
  // The reader holds its own copy of the path, so it does not depend on this call's local
  // variable.
  background->SetTexture(draw::Texture::FromPng(path, [path] { return files::Read(path); }));
  const tables::SeasonInfo& info = tables::SeasonInfo::mapInfo.OrUnknown(season);
  title->SetText(GameAssets::GetLocalizeText(info.Name));
  bonus->SetText(GameAssets::GetLocalizeText(info.Description));
  sign->SetSprite(draw::FindSprite(fmt::format("seasonBonus{}", shown)));
  RefreshTimer();
}

void SeasonUI::RefreshTimer() {
  constexpr int kSeasonCount = 4;
  constexpr int64_t kSeconds = 18000;
  const int64_t left = nextSeasonTimer - ServerNow();
  if (left >= 0) return timer->SetText(UIHelper::RunningTimer(left));
  // Seasons run from 1 to 4 and start over: 2 becomes 3, and 4 becomes 4 % 4 + 1 = 1.
  season = season % kSeasonCount + 1;
  // Must be set before RefreshSeason, which calls this method again: with 18000 seconds ahead that
  // call only writes the timer and returns. With the old time the two would call each other
  // without end.
  nextSeasonTimer = ServerNow() + kSeconds;
  RefreshSeason();
}
