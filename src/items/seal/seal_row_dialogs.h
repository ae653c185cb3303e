#pragma once

#include <array>

#include "data/rules/equipment.h"
#include "framework/common_ui/item_view.h"
#include "framework/ui_controller.h"
#include "items/inventory_equip_view.h"
#include "platform/ui/toggle.h"

// Dialogs that stay open after a change, for another try.

// Engraves the open rows of a seal anew, but for those that are kept.
class SealChangeExtraUI : public UIController {
 public:
  void Show(const DataHelper::EquipPtr& equipment, int32_t heroId);
  void Refresh();
  void OnToggleValueChanged();
  void Confirm();

  Ref<InventoryEquipView> cellSeal;
  Refs<Object> subAttributes;
  Refs<ui::Label> extraNames, extraValues;
  Refs<ui::Toggle> toggles;
  Ref<ItemView> costCash;
  Ref<Object> objBtnConfirm;

 private:
  std::array<bool, 3> Locked() const;

  DataHelper::EquipPtr _equipment;
  int32_t hero_ = 0, _numCash = 0;
  std::array<EquipFigures::Row, 3> rows_;  // as they are shown
};

class SealChangeKingdomUI : public UIController {
 public:
  void ShowSeal(const DataHelper::EquipPtr& seal, int32_t heroId);
  void Refresh();
  void ConfirmChange();

  Ref<ui::Image> kingdomIcon;
  Ref<ItemView> costCash;

 private:
  DataHelper::EquipPtr _seal;
  int32_t hero_ = 0, needCash = 0;
};
