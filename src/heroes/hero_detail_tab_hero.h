#pragma once

#include "data/rules/equipment.h"
#include "framework/ui_controller.h"
#include "heroes/hero_equip_slot.h"
#include "heroes/hero_execute_list.h"

// A hero's title and post, his strengths, and what he wears.
class HeroDetailTabHero : public UIGroup {
 public:
  // Redraws when he is another, or has changed; while it can't be seen, the next time it is shown.
  void Show(const HeroPtr& hero, int index, bool viewOnly, int32_t peakGloryLvl);
  void RefreshContent();
  void OnSwitch(bool active) override;
  void Clean() override;

  void ChangeEquipment(int slot);
  void ChangeSeal();
  void FastEquip();
  void TakeOffEquipments();

  Ref<ui::Label> Title, Job, Intelligence, Strength, Agility, Soldier, Loyal;
  Ref<ui::Label> GChien, SLuc, CPhap, MLuoc, CXac, NTranh, KCPhap, KMuu;
  Ref<HeroEquipSlot> slotHelmet, slotArmor, slotWeapon, slotRiding, slotBoots, slotGloves, slotSeal;
  Ref<Object> objGroupFastEquip;

 private:
  void Change(DataHelper::Slot slot);

  HeroPtr _hero;
  int cellIndex = 0;
  int32_t versionHero = 0;  // of what is drawn
  bool isViewOnly = false;
  int32_t peakGloryLevel = 0;
  bool seen_ = false;
};
