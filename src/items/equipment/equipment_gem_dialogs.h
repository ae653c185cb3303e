#pragma once

#include "data/rules/equipment.h"
#include "framework/common_ui/item_view.h"
#include "framework/ui_controller.h"
#include "items/inventory/inventory_tab_gem.h"
#include "items/inventory/store_grid.h"

// Opens a socket of a piece. Sockets are counted from 1.
class EquipmentMakeHoleUI : public UIController {
 public:
  void ShowMakeSlot(const DataHelper::EquipPtr& equip, int32_t heroId, int32_t socket);
  void Confirm();

  Ref<ItemView> itemView;

 private:
  DataHelper::EquipPtr equip_;
  int32_t hero_ = 0, socket_ = 0;
};

// Chooses a gem for a socket, takes out the one in it, or joins that into a larger one.
class EquipmentAttachGemUI : public UIController {
 public:
  void Show(const DataHelper::EquipPtr& equip, int32_t heroId, int32_t socket);
  void UpgradeGem();

  Ref<Object> objUpgrade;
  Ref<InventoryGemView> present;  // the gem in the socket
  Ref<InventoryGridGemView> gridGem;

 private:
  void Refresh();

  DataHelper::EquipPtr equip_;
  int32_t hero_ = 0, socket_ = 0;
  int32_t gem_ = 0;  // the gem in the socket
};
