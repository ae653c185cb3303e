/*
 * Joins the inventory tab with the grid's filter interface, so that one object holds the choice
 * and answers for the order and the selection.
 */
#pragma once

#include "items/inventory/inventory_tab.h"
#include "items/inventory_equip_view.h"
#include "items/inventory_grid.h"
#include "texts/items.h"

// Equipment and seals that nobody wears.
class InventoryTabEquip : public InventoryTab, public IEquipGridViewFilter {
 public:
  InventoryTabEquip() : InventoryTab(StoreType::Equipment, texts::ExtendEquipmentQuestion) {}

  void Refresh() override;
  void ChooseFirst() override;
  void OnTabChanged(ui::Toggle& toggle);
  void ShowEquipDetail() { ShowDetail(false); }
  void ShowBreakEquip() { ShowDetail(true); }
  void Delete();
  void OnCreated() override;

  void Sort(DataHelper::Equips& equips, int mode) override;
  // The null test keeps an empty pointer from counting as selected while nothing is chosen, when
  // both sides would be equal.
  bool IsEquipSelected(const DataHelper::EquipPtr& equip) const override {
    return equip && equip == selectedEquip;
  }

  Ref<InventoryGridEquipView> gridEquip;
  Ref<InventoryEquipView> equipView;
  Ref<Object> btnBreakEquip;
  Refs<ui::Toggle> tabToggles;
  Ref<ui::ToggleGroup> toggleGroup;

 private:
  void Select(const DataHelper::EquipPtr& equip);
  void ShowDetail(bool isTabBreak);
  void ShowSelectedEquip(const DataHelper::EquipPtr& equip);

  DataHelper::EquipPtr selectedEquip;
  // 0 while no toggle is on; otherwise the toggle's place counted from the end, starting at 1.
  int activeFilter = 0;
};
