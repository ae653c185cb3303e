#pragma once

#include "framework/common_ui/touch_parts.h"
#include "framework/ui_controller.h"
#include "items/growth_bar.h"
#include "items/inventory_equip_view.h"
#include "items/material_choice.h"

// Lets a piece grow beyond level 50, by using up others of its set.
class EquipmentLimitBreakUI : public UIController {
 public:
  void Show(const DataHelper::EquipPtr& equip, int32_t ownerId);
  void Refresh();
  void Confirm();
  void ShowHelp();

  Ref<InventoryEquipView> equipmentCell;
  Ref<ui::Slider> barExp, barExpBonus;
  Ref<ui::Label> expAmount, upgradedLevel;
  Ref<InventoryGridEquipView> gridEquip;
  Ref<GrayscaleButton> confirm;

 private:
  void RefreshProgress();
  GrowthBar Bar() const;

  DataHelper::EquipPtr equipment;
  int32_t heroId = 0;
  MaterialChoice choice_;
  bool isMaxLevelExceeded = false;
};
