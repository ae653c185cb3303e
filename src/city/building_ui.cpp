/*
 * Runs the screen of one building: its land, workers, output, staff and upgrade. Show binds the
 * castle, the building and its row, fills the fixed parts, then listens to both models, so that a
 * change from the server redraws the rest. The choice of workers lives in `chosen_workers_` and
 * `choosing_`: moving the entry only previews the output, letting go sends the number. The staff
 * part turns around `staff_index_`, which RefreshHero brings back into range. Show has to come
 * before whatever asks for Id(), which reads the bound building.
 */
#include "city/building_ui.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "calls/city.h"
#include "city/building_dialogs.h"
#include "city/building_rows.h"
#include "city/building_screens.h"
#include "city/send_hero_ui.h"
#include "city/work_countdown.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/army.h"
#include "data/rules/capacities.h"
#include "data/rules/heroes.h"
#include "data/rules/production.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "heroes/hero_job_management.h"
#include "models/heroes.h"
#include "platform/core/clock.h"
#include "platform/core/while_alive.h"
#include "platform/ui/at_most.h"
#include "session/sound/scene_sound.h"
#include "tables/city.h"
#include "texts/city.h"

UI_BIND(StaffPlace, hero, empty, frame)
UI_BIND(BuildingUI, tellsOfStaff, post, vacancy, works, sheet, prospect, arms, armsPicture,
        armsOwned, armsShare, Image, BuildingName, FuncName, ResourceType, ProduceValue, Level,
        GroupTimer, ButtonUpgrade, upgrade, ObjLevelMax, Land, LandEmpty, MaxWorkers, FreePop,
        workers, heroExecute, staffPlaces, ArrowNext, ArrowPrev, AssignHero, ShowInfoDetail,
        ShowExploreLand, ShowUpgradeBuilding, NextHero, PrevHero, TouchStaff)

using StringHelper::FormatNumber;

namespace {

constexpr const char* kRed = "<color=short>{0}</color>";

const tables::BuildingInfo& InfoOf(int buildingId) {
  return tables::BuildingInfo::mapInfo.OrUnknown(buildingId);
}

}  // namespace

void StaffPlace::Show(const models::Hero* who, bool chosen) {
  // The cell is filled only for a real hero, since its own Show takes a reference; an empty place
  // just hides it.
  hero->SetShown(who != nullptr);
  empty->SetActive(who == nullptr);
  frame->SetActive(chosen);
  if (who != nullptr) hero->Show(*who);
}

void BuildingUI::Show(int32_t buildingId) {
  castle_ = Shared<const models::Castle>(Player().Castle());
  building_ = Shared<const models::Building>(castle_->Buildings()[buildingId]);
  // The building needs a row, because the code below reads `row_` without a test. ShowBuilding
  // opens this screen only after it has found one.
  row_ = buildings::Find(buildingId);
  const tables::BuildingInfo& info = InfoOf(buildingId);
  Image->SetSprite(GameAssets::GetBuildingView(buildingId));
  BuildingName->SetText(GameAssets::GetLocalizeText(info.Name));
  // A building whose staff has no job entry leaves the label as it was.
  if (const tables::JobInfo* job = tables::JobInfo::mapInfo.Find(info.Staff)) {
    FuncName->SetText(GameAssets::GetLocalizeText(job->Name));
  }
  ResourceType->SetText(row_->effects[0].name());
  if (workers) {
    workers->change.Add(this, [this](int64_t count) { ChooseWorkers(count); });
    workers->end.Add(this, [this](int64_t count) { SendWorkers(count); });
  }
  GetObject().Get<WorkCountdown>()->finished.Add(this, [this] { RefreshTimer(); });
  Refresh();
  RefreshHero();
  Listen();
}

// To the building, and to the city for its people and land.
void BuildingUI::Listen() {
  ModelWatch::On(*this).Watch(
      [this](PlayerState&) { return ModelWatch::Objects{castle_.Get(), building_.Get()}; },
      [this] {
        Refresh();
        RefreshHero();
      });
}

// Each building is heard from within: by what its template says, else by its number.
void BuildingUI::OnUIStart() {
  if (!building_) return;
  std::vector<sound::ClipPtr> clips;
  // If several entries carry this building's number, the last one found wins, as each match
  // replaces the clips before it.
  for (const auto* sounds : GetObject().GetAllBelow<BuildingUISfxConfig>()) {
    if (sounds->BuildingId == Id()) clips = sounds->Clips;
  }
  if (clips.empty()) clips.push_back(sound::Find(fmt::format("Sounds/building{}", Id())));
  SceneSound::Instance().PlayCastleSfx(std::move(clips));
}

void BuildingUI::OnUIRemoved() {
  SceneSound::Instance().PlaySoundHome();
}

void BuildingUI::OnUIActive() {
  // The building is tested because the screen can become active before Show has bound one.
  if (building_) RefreshTimer();
}

// The order counts: RefreshTimer compares with `max_level_`, and RefreshProduction reads the
// `chosen_workers_` that RefreshWorkers has just set.
void BuildingUI::Refresh() {
  max_level_ = InfoOf(Id()).MaxLv;
  Level->SetText(StringHelper::FormatLevel(building_->Level()));
  ObjLevelMax->SetActive(building_->Level() >= max_level_);
  RefreshTimer();
  RefreshLand();
  RefreshWorkers();
  RefreshProduction();
}

// --- Land, workers and what they make ---

int64_t BuildingUI::MaxWorkersOfBuilding() const {
  return DataHelper::MaxWorkersOfBuilding(DataHelper::BuildingLands(*castle_, Id()));
}

// The number must fit into the request.
int64_t BuildingUI::MostWorkers() const {
  // People already working here count as available, since they can be placed again. With 50 free,
  // 30 at work and land for 60, the sum of 80 is cut to 60.
  constexpr int64_t kMostAsked = std::numeric_limits<int32_t>::max();
  return std::min(
      {castle_->FreePop() + building_->CurWorker(), MaxWorkersOfBuilding(), kMostAsked});
}

void BuildingUI::RefreshLand() {
  if (!Land) return;
  Land->SetText(text::Format("{0} <color=gain>({1}%)</color>",
                             FormatNumber(DataHelper::BuildingLands(*castle_, Id())),
                             DataHelper::PercentBuildingLands(*castle_, Id())));
  if (!LandEmpty) return;
  // A castle that has no land data yet shows 0 waste.
  const int64_t waste = castle_->Land().empty() ? 0 : castle_->Land().LandWaste();
  LandEmpty->SetText(
      text::Format(waste > 0 ? "{0} <color=aside>({1}%)</color>" : "{0} <color=gain>({1}%)</color>",
                   FormatNumber(waste), DataHelper::PercentBuildingLands(*castle_, 0)));
}

// While the player chooses, the limits follow the server and his choice stays.
void BuildingUI::RefreshWorkers() {
  const int64_t present = building_->CurWorker();
  if (!choosing_) chosen_workers_ = present;
  if (!workers) return;
  // The upper end never falls below the present workers. If 30 work here but the land now takes
  // only 20, the range still reaches 30 and can show the true number.
  workers->SetRange(0, std::max(MostWorkers(), present));
  workers->SetValue(chosen_workers_);
  // Shows who would be left free after the choice: 50 free and 30 at work, with 45 chosen, leaves
  // 35.
  if (FreePop) FreePop->SetText(FormatNumber(castle_->FreePop() + present - chosen_workers_));
  if (MaxWorkers) MaxWorkers->SetText(texts::AtMostWorkers(FormatNumber(MaxWorkersOfBuilding())));
}

float BuildingUI::Made(int64_t count) const {
  return row_->value(*castle_, Player(), count, DataHelper::BuildingLands(*castle_, Id()));
}

std::string BuildingUI::Framed(float value) const {
  // The cap of 1e18 keeps the cast within int64_t, where a larger float would have no defined
  // result. Below 1000 the value is written without the cast, which would cut off its fraction.
  return row_->value_text(value >= 1000 ? FormatNumber(static_cast<int64_t>(std::min(value, 1e18f)))
                                        : text::WriteNumber(double{value}));
}

// What it makes, and what the choice would change.
void BuildingUI::RefreshProduction() {
  // Both figures use the same land, so the difference comes from the workers alone. While no other
  // number is chosen they are equal, and the plain value is shown, in red if it is 0.
  const float now = Made(building_->CurWorker()), then = Made(chosen_workers_);
  const float change = then - now;
  if (change == 0) {
    return ProduceValue->SetText(now == 0 ? text::Format(kRed, Framed(now)) : Framed(now));
  }
  std::string difference = Framed(std::abs(change));
  // The row's text may carry a plus, which would clash with the minus written below. A fall from
  // 120 to 90 thus reads 90 with (-30) beside it.
  if (change < 0) std::erase(difference, '+');
  ProduceValue->SetText(
      text::Format("<color=gold-light>{0}</color> <size=30><color={1}>({2}{3})</color></size>",
                   Framed(then), change > 0 ? "gain" : "short", change > 0 ? "" : "-", difference));
}

void BuildingUI::ChooseWorkers(int64_t count) {
  choosing_ = true;
  chosen_workers_ = std::min(count, MostWorkers());  // more can be left from when it had more land
  RefreshWorkers();
  RefreshProduction();
}

// ChooseWorkers cuts the number to what MostWorkers allows, which also makes it fit the int32_t of
// the request. It sets `choosing_` again, so the flag has to be cleared after it.
void BuildingUI::SendWorkers(int64_t count) {
  ChooseWorkers(count);
  choosing_ = false;  // what the server says next counts, also when it refuses
  NET_FillWorkers(Id(), static_cast<int32_t>(chosen_workers_),
                  WhileAlive(this, [this](bool) { Refresh(); }));
}

// --- Staff ---

int BuildingUI::StaffSize() const {
  // Both the rules and the template limit the staff, so an index below this size has a place to be
  // drawn in.
  return std::min(InfoOf(Id()).NumOfStaff, staffPlaces.Count());
}

// Null stands for an index outside the list as well as for a place whose id is 0 or less, so
// callers need only one test.
const models::Hero* BuildingUI::StaffAt(int index) const {
  const auto& staff = building_->Staff();
  if (index < 0 || index >= static_cast<int>(staff.size()) || staff[index] <= 0) return nullptr;
  return army::GetHero(staff[index]);
}

// The index may lie one step outside, as NextHero and PrevHero do not check it; RefreshHero clamps
// it.
void BuildingUI::ShowStaff(int index) {
  staff_index_ = index;
  RefreshHero();
}

void BuildingUI::TouchStaff(int index) {
  ShowStaff(index);
  if (StaffAt(index) == nullptr) AssignHero();
}

void BuildingUI::RefreshHero() {
  // A building without staff has size 0, and `last` must still be 0, because std::clamp needs a
  // lower bound that is not above the upper one.
  const int last = std::max(0, StaffSize() - 1);
  staff_index_ = std::clamp(staff_index_, 0, last);
  for (int i = 0; i < staffPlaces.Count(); ++i) {
    staffPlaces[i]->SetShown(i < StaffSize());
    if (i < StaffSize()) staffPlaces[i]->Show(StaffAt(i), i == staff_index_);
  }
  const models::Hero* hero = StaffAt(staff_index_);
  post->SetActive(tellsOfStaff && hero != nullptr);
  vacancy->SetActive(tellsOfStaff && hero == nullptr);
  ShowArms(hero == nullptr);
  ShowProspect(hero == nullptr);
  heroExecute->ShowHero(hero);
  heroExecute->SetProficiency(DataHelper::HeroProficiency(hero));
  ArrowNext->SetActive(staff_index_ < last);
  ArrowPrev->SetActive(staff_index_ > 0);
}

void BuildingUI::ShowArms(bool there_is_room) {
  // The store takes the room of a missing hero, and only where the building makes a resource. The
  // early return keeps a `makes` of 0 from being looked up as one.
  arms->SetActive(there_is_room && row_->makes > 0);
  if (!arms->IsActiveSelf()) return;
  const int64_t owned = stock::GetResource(row_->makes);
  const int64_t room = DataHelper::WarehouseCapacityEquipment(
      DataHelper::CapacityOf(DataHelper::Capacity::Warehouse, *castle_, Player()).total);
  armsPicture->SetSprite(GameAssets::GetResourceIcon(row_->makes));
  armsOwned->SetText(
      text::Format("{0}<color=aside>/{1}</color>", FormatNumber(owned), FormatNumber(room)));
  // Dividing by at least 1 keeps a store without any room from a division by zero.
  armsShare->SetValue(static_cast<float>(owned) / static_cast<float>(std::max<int64_t>(1, room)));
}

// A portrait takes the room that a tablet has; without one the sheet stays as high as on a phone.
void BuildingUI::ShowProspect(bool vacant) {
  constexpr float kHeightOnPhone = 420;
  if (!prospect) return;
  const bool calm = vacant || !tellsOfStaff || !works->IsActiveSelf();
  sheet->Get<ui::AtMost>()->largest.y = calm ? kHeightOnPhone : 0;
  prospect->SetActive(calm);
}

// --- Growing ---

void BuildingUI::RefreshTimer() {
  auto& countdown = *GetObject().Get<WorkCountdown>();
  // The countdown must be given the building first, since the lines below ask it whether work is
  // running.
  countdown.Show({.building_id = Id()});
  GroupTimer->SetActive(countdown.IsRunning());
  ButtonUpgrade->SetActive(!countdown.IsRunning() && building_->Level() < max_level_);
  // Nothing comes back at the top level, which hides the button. Too low a rank greys it, while a
  // lack of goods does not.
  const auto next = building_screens::CalculateUpgradeBuildingData(Player().Castle(), Id());
  upgrade->SetShown(next.has_value());
  upgrade->SetGreyed(next && !next->HasRank());  // while something else has to grow first
}

// --- What lies behind its buttons ---

void BuildingUI::AssignHero() {
  OpenScreen<HeroJobManagementUI>();
}
void BuildingUI::ShowInfoDetail() {
  OpenScreen<BuildingInfoDetailUI>(Id());
}
void BuildingUI::ShowExploreLand() {
  if (row_->land) OpenScreen<BuildingExploreLandUI>(Id());
}
void BuildingUI::ShowUpgradeBuilding() {
  OpenScreen<BuildingUpgradeUI>(Id());
}
