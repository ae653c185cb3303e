#pragma once

#include "framework/ui_controller.h"
#include "items/inventory/inventory_tab.h"
#include "platform/view/bind.h"

// All that the player holds outside of his heroes' hands: equipment and seals, gems, items.
class InventoryUI : public UIController {
 public:
  void Show() override;
  void OnTabChanged(int index);

  Ref<ui::Label> Title;
  Refs<InventoryTab> tabs;

 private:
  Ref<InventoryTab> activeGroup;
};
