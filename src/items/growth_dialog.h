/*
 * Base for dialogs that grow a piece: Show stores the piece and its owner and hooks up the choice,
 * while derived classes fill in the two refresh hooks.
 */
#pragma once

#include "framework/common_ui/touch_parts.h"
#include "framework/ui_controller.h"
#include "items/growth_bar.h"
#include "items/inventory_equip_view.h"
#include "items/material_choice.h"

// Lets a piece of equipment, or a seal, grow by using up others.
class GrowthDialog : public UIController {
 public:
  void Show(const DataHelper::EquipPtr& equip, int32_t ownerId);
  virtual void Refresh() {}

  Ref<InventoryEquipView> equipmentCell;
  Ref<ui::Slider> barExp, barExpBonus;
  Ref<ui::Label> expAmount, upgradedLevel;
  Ref<InventoryGridEquipView> gridEquip;
  Ref<GrayscaleButton> confirm;

 protected:
  virtual void RefreshProgress() {}
  // The bar refers to this dialog's widgets, so it must not outlive them.
  GrowthBar Bar(int32_t (*begins)(int32_t level)) const;
  void Spend(const std::string& title, SendMaterials send);

  DataHelper::EquipPtr equipment;
  int32_t heroId = 0;  // who wears it
  MaterialChoice choice_;
  // Read anew at each may_add call, so it may change after Show.
  bool isMaxLevelExceeded = false;
};
