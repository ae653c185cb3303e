/*
 * Lists the unworn pieces in a grid and shows the chosen one in detail, as equipment or as a seal.
 * selectedEquip and activeFilter are the shared state: Select sets the choice and redraws the
 * grid, while Refresh reloads the grid from the inventory and drops a choice that has left it. The
 * detail and delete buttons act on selectedEquip and do nothing without one.
 */
#include "items/inventory/inventory_tab_equip.h"

#include "calls/inventory.h"
#include "data/player/player.h"
#include "framework/dialogs.h"
#include "framework/item_texts.h"
#include "framework/opening.h"
#include "items/equipment/equipment_view_ui.h"
#include "items/seal/seal_view_ui.h"
#include "models/inventory.h"
#include "platform/core/object.h"
#include "texts/common.h"
#include "texts/items.h"

UI_BIND(InventoryTabEquip, gridEquip, equipView, btnBreakEquip, tabToggles, toggleGroup,
        OnTabChanged, ShowEquipDetail, ShowBreakEquip, Delete)

using DataHelper::EquipPtr, DataHelper::Equips;

void InventoryTabEquip::OnCreated() {
  gridEquip->Init([this](const EquipPtr& equip) { Select(equip); }, this);
}

void InventoryTabEquip::Select(const EquipPtr& equip) {
  ShowSelectedEquip(equip);
  gridEquip->Refresh(true, false, activeFilter);
}

void InventoryTabEquip::ChooseFirst() {
  if (!selectedEquip) Select(gridEquip->First());
}

void InventoryTabEquip::Refresh() {
  const models::Inventory& inventory = Player().Inventory();
  Equips equips;
  for (const auto& [id, equip] : inventory.Equips()) equips.emplace_back(equip);
  // Counted before the list is moved into the grid, after which its size can't be relied on.
  const auto count = static_cast<int64_t>(equips.size());
  gridEquip->Reload(std::move(equips), true, true, activeFilter);
  // A piece that somebody has put on meanwhile is here no longer.
  if (selectedEquip && inventory.Equips().Find(selectedEquip->Id()) == nullptr) {
    selectedEquip = nullptr;
  }
  ShowSelectedEquip(selectedEquip);
  ShowFill(count, inventory.MaxEquipSize());
}

void InventoryTabEquip::ShowSelectedEquip(const EquipPtr& equip) {
  selectedEquip = equip;
  ShowContent(static_cast<bool>(equip));
  // Without a piece the detail view keeps its old content, which ShowContent has just hidden.
  if (!equip) return;
  const bool seal = EquipFigures::Of(*equip).IsSeal();
  btnBreakEquip->SetActive(!seal);
  if (seal) {
    equipView->ShowSeal(*equip, 0);
  } else {
    equipView->ShowEquipment(*equip, 0);
  }
}

void InventoryTabEquip::OnTabChanged(ui::Toggle& toggle) {
  if (!toggle.IsOn() && toggleGroup->Chosen() != nullptr) return;  // the other one says so
  // Counts from the end: of three toggles the first gives 3 and the last 1, while 0 means that
  // none is on.
  const int filter = toggle.IsOn() ? tabToggles.Count() - tabToggles.IndexOf(&toggle) : 0;
  if (filter == activeFilter) return;
  activeFilter = filter;
  gridEquip->Refresh(false, true, filter);
}

void InventoryTabEquip::Sort(Equips& equips, int mode) {
  DataHelper::SortEquipmentByType(equips, mode);
}

void InventoryTabEquip::ShowDetail(bool isTabBreak) {
  if (!selectedEquip) return;
  // Seals have a screen of their own, so isTabBreak matters for equipment alone.
  if (EquipFigures::Of(*selectedEquip).IsSeal()) {
    return OpenScreen<SealViewUI>(&SealViewUI::ShowSeal, selectedEquip);
  }
  OpenScreen<EquipmentViewUI>(&EquipmentViewUI::ShowEquipment, selectedEquip, isTabBreak);
}

void InventoryTabEquip::Delete() {
  if (!selectedEquip) return;
  const models::Equip& equip = *selectedEquip;
  // The request keeps the id, not the choice, so it still names this piece if another is selected
  // while the question is open.
  AskThenRequest({.title = texts::DiscardEquipmentTitle(),
                  .message = texts::DiscardEquipmentQuestion(
                      UIHelper::EquipmentNameLvl(equip.EquipId(), equip.Quality(), equip.Level())),
                  .yes = texts::Remove(),
                  .grave = true,
                  .request = [id = equip.Id()](auto answered) {
                    NET_DeleteInventory(static_cast<int32_t>(StoreType::Equipment), id, 1,
                                        answered);
                  }});
}
