#pragma once

#include "data/rules/equipment.h"
#include "framework/common_ui/touch_parts.h"
#include "heroes/hero_detail_tab.h"
#include "heroes/hero_equip_slot.h"

// A hero's title and post, his strengths, and what he wears.
class HeroDetailTabHero : public HeroDetailTab {
 public:
  void OnSwitch(bool active) override;

  void ChangeEquipment(int slot);
  void ChangeSeal();
  void FastEquip();
  void TakeOffEquipments();
  void ShowIncLoyal();
  void ShowTitleInfo();

  Ref<ui::Label> Intelligence, Strength, Agility, Soldier, Title, Job, Loyal;
  Refs<ui::Image> bars, ownBars;  // of the first four figures: the whole, and over it his own part
  Ref<ui::Label> GChien, SLuc, CPhap, MLuoc, CXac, NTranh, KCPhap, KMuu;
  Ref<HeroEquipSlot> slotHelmet, slotArmor, slotWeapon, slotRiding, slotBoots, slotGloves, slotSeal;
  Ref<GrayscaleButton> fastEquip;
  Ref<Object> objSealEvent, objGroupFastEquip, objLoyalInc, objTitleDetail;

 private:
  void Draw() override;
  void ShowOffices();
  void ShowStrengths();
  void ShowWorn();
  void RefreshSealEvent();
  void Change(DataHelper::Slot slot);
};
