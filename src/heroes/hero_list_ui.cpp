/*
 * Runs a hero screen with two tabs, one listing heroes by power with their equipment, the other
 * choosing posts. The toggle handler switches one tab on and the other off, and shows_equip_
 * remembers which, so that activation events touch only the equipment tab. Row presses lead to a
 * hero's details or to a change of equipment. Confirmed posts go to the server, and the answer
 * comes back to the job tab.
 */
#include "heroes/hero_list_ui.h"

#include "data/player/player.h"
#include "data/texts.h"
#include "framework/kit/model_watch.h"
#include "heroes/hero_detail_ui.h"
#include "heroes/hero_equip_change.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "session/requests/city.h"
#include "texts/heroes.h"

UI_BIND(HeroTabEquip, m_tableView, rowTemplate, totalHeroesText, ShowHeroDetail, ChangeEquipment,
        ChangeSeal)
UI_BIND(HeroListUI, toggleEquip, toggleJob, tabEquip, tabJob, OnTabChanged)

// --- What they wear ---

void HeroTabEquip::OnCreated() {
  heroes_.Bind(*m_tableView, *rowTemplate,
               [](HeroTabEquipCell& cell, const HeroPtr& hero) { cell.Show(hero.Get()); });
}

void HeroTabEquip::OnSwitch(bool active) {
  if (!active) return;
  // The second argument is false while the list is still empty, as on the first fill.
  heroes_.Show(HeroesByPower(), heroes_.Count() > 0);
  totalHeroesText->SetText(texts::HeroesCount(heroes_.Count()));
  // A change in the player's heroes only refreshes the rows. Sorting by power and the total wait
  // for the next switch to this tab.
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Heroes()}; },
      [this] { heroes_.Refresh(); });
}

void HeroTabEquip::ShowHeroDetail(HeroTabEquipCell& cell) {
  // The line of the pressed cell is an index into this same list, so both must be taken together.
  const auto heroes = heroes_.Shown();
  OpenHeroDetail({heroes.begin(), heroes.end()}, m_tableView->LineOf(cell));
}

void HeroTabEquip::ChangeEquipment(HeroTabEquipCell& cell, int slot) {
  Change(cell, static_cast<DataHelper::Slot>(slot));
}
void HeroTabEquip::ChangeSeal(HeroTabEquipCell& cell) {
  Change(cell, DataHelper::Slot::Seal);
}
void HeroTabEquip::Change(HeroTabEquipCell& cell, DataHelper::Slot slot) {
  ChangeHeroEquip(heroes_.Of(cell), slot, Player().Game().PeakLevel());
}

// --- The screen ---

void HeroListUI::Show() {
  tabJob->Init([this](const auto& staffs) { ConfirmJob(staffs); },
               [this](int index, const std::vector<HeroPtr>& heroes) {
                 OpenHeroDetail(heroes, index, WhileAlive(this, [this] { tabJob->Refresh(); }));
               });
  // The toggle is set without its event, so the handler has to be called by hand to bring up the
  // first tab.
  toggleEquip->SetOnSilently(true);
  OnTabChanged(*toggleEquip);
}

void HeroListUI::OnTabChanged(ui::Toggle& toggle) {
  // A toggle going off is ignored; the one going on decides which tab shows.
  if (!toggle.IsOn()) return;
  shows_equip_ = &toggle == toggleEquip.Get();
  tabEquip->Switch(shows_equip_);
  tabJob->Switch(!shows_equip_);
}

void HeroListUI::ConfirmJob(const HeroJobManagementView::Staffs& staffs) {
  NET_EditStaffBuildings(staffs, WhileAlive(this, [this](bool success) {
                           // After a failure the tab is left alone, so the chosen posts are still
                           // there to confirm again.
                           if (success) tabJob->Refresh();
                         }));
}

// Posts that were chosen stay while an explanation lies over them.
void HeroListUI::OnUIActive() {
  if (shows_equip_) tabEquip->Switch(true);
}
void HeroListUI::OnUIDeactive() {
  if (shows_equip_) tabEquip->Switch(false);
}
