#pragma once

#include <array>

#include "data/rules/equipment.h"
#include "framework/common_ui/item_view.h"
#include "framework/ui_controller.h"
#include "items/inventory_equip_cell.h"

// Gathers pieces to be broken down, and shows what comes of them.
class EquipBreakView : public UIGroup {
 public:
  static constexpr int NUM_SLOTS = 12;

  void ShowBreakEquipment(const DataHelper::EquipPtr& equip);
  void OnAddEquip();
  void OnRemoveEquip(InventoryEquipCell& cell);
  void Confirm();

  void OnSwitch(bool active) override;
  void Clean() override;

  Refs<InventoryEquipCell> listSlots;
  Refs<ItemView> Materials;  // in the order of the gifts

 private:
  void Refresh();
  void AddEquip(const DataHelper::Equips& equips);
  void Draw();

  DataHelper::EquipPtr equipment;
  std::array<DataHelper::EquipPtr, NUM_SLOTS> listBreak;
  bool picking_ = false;  // covered by the picker of pieces, which leaves the chosen ones
  bool needReset = true;  // begins anew when it is shown again
};
