#pragma once

#include <functional>

#include "framework/common_ui/touch_parts.h"
#include "framework/ui_controller.h"
#include "items/growth_bar.h"
#include "items/inventory_equip_view.h"
#include "items/material_choice.h"

// Lets a piece grow beyond level 50, by using up others of its set.
class EquipmentLimitBreakUI : public UIController {
 public:
  using OnLimitBreak = std::function<void(const std::vector<int32_t>& materials, bool precious)>;
  void Show(const DataHelper::EquipPtr& equip, OnLimitBreak onLimitBreak,
            std::function<void()> onClose);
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
  MaterialChoice choice_;
  bool isMaxLevelExceeded = false;
  OnLimitBreak _onLimitBreak;
};
