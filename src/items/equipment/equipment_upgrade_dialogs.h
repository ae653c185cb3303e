#pragma once

#include "data/rules/equipment.h"
#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/ui_controller.h"
#include "items/inventory_equip_view.h"
#include "models/inventory.h"

// Dialogs that show what a piece is, what it would become, and the price. Each closes itself when
// there is nothing further to reach.

// Raises the level by one, or as far as it goes.
class EquipmentUpgradeUI : public UIController {
 public:
  void ShowUpgrade(const DataHelper::EquipPtr& piece, int32_t heroId);
  void Refresh();
  void OnConfirm1() { Confirm(equip->Level() + 1); }
  void OnConfirmMax() { Confirm(DataHelper::EquipmentLevelMax(*equip)); }

  Ref<InventoryEquipView> cellFrom, cellMax;
  Ref<ItemView> cost1, costMax;

 private:
  int64_t CostOf(int32_t level) const;
  void Confirm(int32_t level);

  DataHelper::EquipPtr equip;
  int32_t hero_ = 0;
};

// A piece beside what one more star or a better quality makes of it.
class EquipmentStepUI : public UIController {
 public:
  void Show(const DataHelper::EquipPtr& piece, int32_t heroId);
  virtual void Refresh() = 0;
  virtual void Confirm() = 0;

  Ref<InventoryEquipView> cellFrom, cellTo;
  Ref<ItemView> itemCost;
  Ref<GrayscaleButton> confirm;

 protected:
  void ShowCost(int32_t item, int64_t needed);
  void ShowStep(const EquipFigures& grown, bool growth);

  DataHelper::EquipPtr equip;
  int32_t hero_ = 0;
};

class EquipmentEnhanceQualityUI : public EquipmentStepUI {
 public:
  void Refresh() override;
  void Confirm() override;

  Ref<ui::Image> qualityFrom, qualityTo;
  Ref<ui::Label> levelMaxFrom, levelMaxTo;
};

class EquipmentUpgradeStarUI : public EquipmentStepUI {
 public:
  void Refresh() override;
  void Confirm() override;
};

// What a whole set gives at each quality.
class EquipmentQualityInfoUI : public UIController {
 public:
  void ShowInfo(int32_t setId);

  Ref<ui::Label> setName;
  Refs<ui::Label> setEffects;
  Refs<ui::Image> qualityIcons;
};
