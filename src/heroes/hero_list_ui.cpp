#include "heroes/hero_list_ui.h"

#include <algorithm>

#include "data/player/player_model.h"
#include "data/texts.h"
#include "framework/common_ui/game_ui.h"
#include "framework/kit/model_watch.h"
#include "heroes/hero_detail_ui.h"
#include "heroes/hero_equip_change.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "texts/heroes.h"

UI_BIND(HeroTabEquip, m_tableView, rowTemplate, totalHeroesText, ShowHeroDetail, ChangeEquipment,
        ChangeSeal)
UI_BIND(HeroListUI, toggleEquip, toggleJob, tabEquip, tabJob, OnTabChanged)

// --- What they wear ---

void HeroTabEquip::OnCreated() {
  heroes_.Bind(*m_tableView, *rowTemplate, [this](HeroTabEquipCell& cell, const HeroPtr& hero) {
    cell.Show(hero.Get());
    cell.gearWaits->SetActive(to_arm_.contains(hero->Id()));
  });
}

void HeroTabEquip::OnSwitch(bool active) {
  if (!active) return;
  FindWhomToArm();
  heroes_.Show(InTheirPlaces(HeroesByPower()), heroes_.Count() > 0);
  totalHeroesText->SetText(texts::HeroesCount(heroes_.Count()));
  ModelWatch::On(*this).Watch(
      [](PlayerModel& player) { return ModelWatch::Objects{&player.Heroes()}; },
      [this] {
        FindWhomToArm();
        heroes_.Refresh();
      });
}

// The same pieces would fit many: the strongest have them first.
void HeroTabEquip::FindWhomToArm() {
  to_arm_.clear();
  std::set<int32_t> taken;
  for (const HeroPtr& hero : HeroesByPower()) {
    for (const auto& piece : DataHelper::FastHeroEquip(*hero, Player().Inventory(), taken)) {
      taken.insert(piece->Id());
      to_arm_.insert(hero->Id());
    }
  }
}

// New gear makes a hero stronger than others; he stays where the next tap looks for him. Whoever
// has come since stands below.
std::vector<HeroPtr> HeroTabEquip::InTheirPlaces(std::vector<HeroPtr> heroes) {
  const auto shown = heroes_.Shown();
  std::ranges::stable_sort(heroes, {}, [&](const HeroPtr& hero) {
    return std::ranges::find(shown, hero->Id(), &models::Hero::Id) - shown.begin();
  });
  return heroes;
}

void HeroTabEquip::ShowHeroDetail(HeroTabEquipCell& cell) {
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
  tabJob->Init(
      [this](const auto& staffs) { ConfirmJob(staffs); },
      [](int index, const std::vector<HeroPtr>& heroes) { OpenHeroDetail(heroes, index); });
  toggleEquip->SetOnSilently(true);
  OnTabChanged(*toggleEquip);
}

void HeroListUI::OnTabChanged(ui::Toggle& toggle) {
  if (!toggle.IsOn()) return;
  const bool jobs = &toggle == toggleJob.Get();
  tabEquip->Switch(!jobs);
  tabJob->Switch(jobs);
  activeGroup = jobs ? Ref<UIGroup>(tabJob.Get()) : Ref<UIGroup>(tabEquip.Get());
}

void HeroListUI::ConfirmJob(const HeroJobManagementView::Staffs& staffs) {
  GivePosts(staffs, WhileAlive(this, [this](bool success) {
              if (success) tabJob->Refresh();
            }));
}

void HeroListUI::OnUIActive() {
  if (activeGroup) activeGroup->Switch(true);
}
void HeroListUI::OnUIDeactive() {
  if (activeGroup) activeGroup->Switch(false);
}
