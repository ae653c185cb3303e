#pragma once

#include <functional>

#include "framework/common_ui/item_view.h"
#include "items/growth_dialog.h"

// Dialogs that raise a seal's level and quality. They close when there is nothing further to reach.

// Raises a seal's level by using up equipment and other seals.
class SealUpgradeLevelUI : public GrowthDialog {
 public:
  void Refresh() override;
  void Confirm();

  Ref<ItemView> costGold;

 private:
  void RefreshProgress() override;
};

class SealUpgradeQualityUI : public UIController {
 public:
  void Show(const DataHelper::EquipPtr& equipment, int32_t heroId);
  void Refresh();
  void Confirm();

  Ref<InventoryEquipView> cellFrom, cellTo;
  Ref<ui::Image> qualityFrom, qualityTo;
  Ref<ui::Label> maxLevelFrom, maxLevelTo;
  Ref<ItemView> costGold, costStone;
  Ref<GrayscaleButton> confirm;

 private:
  DataHelper::EquipPtr equip;
  int32_t hero_ = 0;
};

// Merges three seals of a kind into a better one.
class SealFusionUI : public UIController {
 public:
  using OnMerged = std::function<void(int32_t sealId)>;  // the new seal
  void Show(const DataHelper::EquipPtr& equip, int32_t heroId, OnMerged on_merged);
  void Confirm();

  Ref<InventoryEquipView> equipmentCell, cellTo;
  Ref<ui::Label> maxLevelFrom, maxLevelTo, numMaterials;
  Ref<InventoryGridEquipView> gridEquip;
  Ref<GrayscaleButton> confirm;

 private:
  void Refresh();
  void RefreshSelected();
  void Merge();

  DataHelper::EquipPtr equipment;
  int32_t hero_ = 0;
  MaterialChoice choice_;
  OnMerged merged_;
};

class SealFusionResultUI : public UIController {
 public:
  void Show(const DataHelper::EquipPtr& equipment, int32_t heroId);

  Ref<InventoryEquipView> equipCell;
  Ref<ui::Label> maxLevel;
};
