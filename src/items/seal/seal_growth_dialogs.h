#pragma once

#include <functional>

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/ui_controller.h"
#include "items/growth_bar.h"
#include "items/inventory_equip_view.h"
#include "items/material_choice.h"

// How a seal gets levels and a better quality. The dialogs only ask, and close themselves when
// there is nothing further to reach.

// Uses up equipment and other seals.
class SealUpgradeLevelUI : public UIController {
 public:
  using OnUpgradeLevel = std::function<void(const std::vector<int32_t>& materials, bool precious)>;
  void Show(const DataHelper::EquipPtr& equip, int32_t ownerId, OnUpgradeLevel onUpgradeLevel,
            std::function<void()> onClose);
  void Refresh();
  void Confirm();

  Ref<InventoryEquipView> equipmentCell;
  Ref<ui::Slider> barExp, barExpBonus;
  Ref<ui::Label> expAmount, upgradedLevel;
  Ref<ItemView> costGold;
  Ref<InventoryGridEquipView> gridEquip;
  Ref<GrayscaleButton> confirm;

 private:
  void RefreshProgress();
  GrowthBar Bar() const;

  DataHelper::EquipPtr equipment;
  int32_t heroKingdomId = 0;
  MaterialChoice choice_;
  bool isMaxLevelExceeded = false;
  OnUpgradeLevel _onUpgradeLevel;
};

class SealUpgradeQualityUI : public UIController {
 public:
  void Show(const DataHelper::EquipPtr& equipment, std::function<void()> onConfirm,
            std::function<void()> onClose);
  void Refresh();
  void Confirm() { _onConfirm(); }

  Ref<InventoryEquipView> cellFrom, cellTo;
  Ref<ui::Image> qualityFrom, qualityTo;
  Ref<ui::Label> maxLevelFrom, maxLevelTo;
  Ref<ItemView> costGold, costStone;

 private:
  DataHelper::EquipPtr equip;
  std::function<void()> _onConfirm;
};

// Makes one of three that are alike.
class SealFusionUI : public UIController {
 public:
  using OnConfirm = std::function<void(const std::vector<int32_t>& materials)>;
  void Show(const DataHelper::EquipPtr& equip, OnConfirm onConfirm, std::function<void()> onClose);
  void Confirm();

  Ref<InventoryEquipView> equipmentCell, cellTo;
  Ref<ui::Label> maxLevelFrom, maxLevelTo, numMaterials;
  Ref<InventoryGridEquipView> gridEquip;
  Ref<GrayscaleButton> confirm;

 private:
  void RefreshSelected();

  DataHelper::EquipPtr equipment;
  MaterialChoice choice_;
  OnConfirm _onConfirm;
};

class SealFusionResultUI : public UIController {
 public:
  void Show(const DataHelper::EquipPtr& equipment, int32_t heroId, std::function<void()> onClose);

  Ref<InventoryEquipView> equipCell;
  Ref<ui::Label> maxLevel;
};
