#pragma once

#include <functional>

#include "framework/common_ui/item_view.h"
#include "framework/ui_controller.h"
#include "items/inventory/store_grid.h"

inline constexpr int32_t kDrill = 7;  // the item that makes sockets

// Opens a socket.
class EquipmentMakeHoleUI : public UIController {
 public:
  void ShowMakeSlot(int32_t socketId, int32_t owned, std::function<void()> onClose,
                    std::function<void()> onConfirm);
  void Confirm() { _onConfirm(); }

  Ref<ItemView> itemView;

 private:
  std::function<void()> _onConfirm;
};

// Chooses a gem for a socket; of one that is set, also takes it out or joins it into a larger one.
class EquipmentAttachGemUI : public UIController {
 public:
  void Show(int32_t gemId, StoreGrid::OnSelect onSelectGem, std::function<void()> onUpgradeGem,
            std::function<void()> onClose);
  void UpgradeGem() { _onUpgradeGem(); }

  Ref<Object> objUpgrade;
  Ref<InventoryGridGemView> gridGem;

 private:
  std::function<void()> _onUpgradeGem;
};
