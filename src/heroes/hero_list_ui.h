#pragma once

#include "data/rules/equipment.h"
#include "framework/kit/list_rows.h"
#include "heroes/hero_equip_slot.h"
#include "heroes/hero_execute_list.h"
#include "heroes/hero_job_management.h"
#include "platform/ui/toggle.h"

// All heroes with their strengths and what they wear, the strongest first.
class HeroTabEquip : public UIGroup {
 public:
  void ShowHeroDetail(HeroTabEquipCell& cell);
  void ChangeEquipment(HeroTabEquipCell& cell, int slot);
  void ChangeSeal(HeroTabEquipCell& cell);

  void OnCreated() override;
  void OnSwitch(bool active) override;

  Ref<TableView> m_tableView;
  Ref<HeroTabEquipCell> rowTemplate;
  Ref<ui::Label> totalHeroesText;

 private:
  void Change(HeroTabEquipCell& cell, DataHelper::Slot slot);

  ListRows<HeroPtr, HeroTabEquipCell> heroes_;
};

// The player's heroes: what they wear, and what posts they hold.
class HeroListUI : public UIController {
 public:
  void Show() override;
  void OnTabChanged(ui::Toggle& toggle);

  Ref<ui::Toggle> toggleEquip, toggleJob;
  Ref<HeroTabEquip> tabEquip;
  Ref<HeroJobManagementView> tabJob;

 protected:
  void OnUIActive() override;
  void OnUIDeactive() override;

 private:
  void ConfirmJob(const HeroJobManagementView::Staffs& staffs);

  bool shows_equip_ = false;
};
