/*
 * Shows pieces of equipment in a grid and drives two windows around it: one takes a single piece,
 * the other several up to a limit. A window gives the grid a function for clicks and itself as the
 * filter, then loads the list. The grid keeps the list and has the filter sort it. While drawing,
 * it asks the filter which pieces are selected, so the selection stays with the window. Init has
 * to come before Reload, which sorts through that filter.
 */
#include "items/inventory_grid.h"

#include <algorithm>

#include "data/player/player.h"
#include "models/inventory.h"
#include "platform/core/object.h"

UI_BIND(InventoryGridEquipView, listView, rowTemplate, nothing, ShowSelectedEquip)
UI_BIND(InventoryGridUI, title, filter, gridEquip, OnFilterChanged)
UI_BIND(InventoryGridBreakUI, gridEquip, tabToggles, toggleGroup, choose, OnTabChanged, Confirm)

using DataHelper::EquipPtr, DataHelper::Equips;

// --- The grid ---

void InventoryGridEquipView::Init(OnSelect onSelectEquip, IEquipGridViewFilter* filter) {
  _onSelectEquip = std::move(onSelectEquip);
  filterDelegate = filter;
  listView->SetDataSource(this);
}

void InventoryGridEquipView::Reload(Equips equips, bool visibleOnly, bool sort, int mode) {
  listEquipments = std::move(equips);
  has_list_ = true;
  // What takes a piece off comes on top of a full store.
  numSlots = std::max(Player().Inventory().MaxEquipSize(), static_cast<int>(listEquipments.size()));
  // An empty list shows this sign and no cells. A grid without the sign shows the free places of
  // the store instead.
  if (nothing) {
    nothing->SetActive(listEquipments.empty());
    if (listEquipments.empty()) numSlots = 0;
  }
  Refresh(visibleOnly, sort, mode);
}

void InventoryGridEquipView::Refresh(bool visibleOnly, bool sort, int mode) {
  if (sort) SortEquipment(mode);
  if (visibleOnly) {
    listView->ReloadVisible();
  } else {
    listView->ReloadData();
  }
}

void InventoryGridEquipView::SortEquipment(int mode) {
  if (filterDelegate) filterDelegate->Sort(listEquipments, mode);
}

void InventoryGridEquipView::ShowSelectedEquip(InventoryEquipCell& cell) {
  // A free place gives null here, so the listener has to test for it.
  if (_onSelectEquip) _onSelectEquip(At(cell.Index));
}

void InventoryGridEquipView::Clean() {
  listEquipments.clear();
  // numSlots keeps its old value, so this flag is what brings the rows to 0.
  has_list_ = false;
}

EquipPtr InventoryGridEquipView::At(int index) const {
  const bool known = index >= 0 && index < static_cast<int>(listEquipments.size());
  return known ? listEquipments[static_cast<size_t>(index)] : nullptr;
}

int InventoryGridEquipView::GetNumberOfRowsForTableView(TableView&) {
  // Rounds up: 10 slots in 4 columns give 9 / 4 + 1 = 3 rows.
  return has_list_ && numSlots > 0 ? (numSlots - 1) / Columns() + 1 : 0;
}

float InventoryGridEquipView::GetHeightForRowInTableView(TableView&, int) {
  return rowTemplate->GetObject().Place().Height();
}

TableViewCell* InventoryGridEquipView::GetCellForRowInTableView(TableView& table, int row) {
  InventoryEquipRow& cells = *table.GetReusableCell(*rowTemplate);
  for (int i = 0; i < Columns(); ++i) {
    const EquipPtr equip = At(row * Columns() + i);
    cells.Show(row, i, equip.Get(), filterDelegate && filterDelegate->IsEquipSelected(equip), 0);
  }
  return &cells;
}

// --- One piece ---

void InventoryGridUI::Show(const std::string& name, Equips equips, OnChoose on_choose) {
  title->SetText(name);
  const auto select = [this, choose = std::move(on_choose)](const EquipPtr& equip) {
    // A free place is passed over, but an empty piece goes through, since it stands for taking one
    // off.
    if (equip) choose(*this, equip);
  };
  gridEquip->Init(select, this);
  gridEquip->Reload(std::move(equips), false, true, activeFilter);
}

void InventoryGridUI::OnFilterChanged() {
  if (filter->Value() == activeFilter) return;
  activeFilter = filter->Value();
  gridEquip->Refresh(true, true, activeFilter);
}

void InventoryGridUI::Sort(Equips& equips, int mode) {
  DataHelper::SortEquipmentsByAttribute(equips, mode);
}

// --- Several ---

void InventoryGridBreakUI::Show(int max_slots, Equips equips, OnSelectEquips on_select_equips) {
  MaxSlots = max_slots;
  _onSelectEquips = std::move(on_select_equips);
  choose->SetInteractable(false);
  gridEquip->Init([this](const EquipPtr& equip) { SelectedEquip(equip); }, this);
  gridEquip->Reload(std::move(equips), false, true, activeFilter);
}

// The tabs stand in the order of the types, which the rule counts from the last one, the seals.
int InventoryGridBreakUI::FilterByToggle(const ui::Toggle& toggle) const {
  constexpr int kTypes = 7;
  const int index = tabToggles.IndexOf(&toggle);
  // The first of seven tabs gives 7 and the last, at index 6, gives 1. A toggle that is not among
  // them gives 0, the same as no tab.
  return index < 0 ? 0 : kTypes - index;
}

void InventoryGridBreakUI::OnTabChanged(ui::Toggle& toggle) {
  // When the tab changes, the one going off is ignored, as the chosen one brings the new mode.
  // With none left on, the mode becomes 0.
  if (!toggle.IsOn() && toggleGroup->Chosen() != nullptr) return;
  const int mode = toggle.IsOn() ? FilterByToggle(toggle) : 0;
  if (mode == activeFilter) return;
  activeFilter = mode;
  gridEquip->Refresh(false, true, mode);
}

void InventoryGridBreakUI::SelectedEquip(const EquipPtr& equip) {
  if (!equip || equip->empty()) return;
  // A second click takes a piece out again. With MaxSlots at 5 and five chosen, a sixth is ignored
  // until one is taken out.
  const auto chosen = std::ranges::find(_listSelected, equip);
  if (chosen != _listSelected.end()) {
    _listSelected.erase(chosen);
  } else if (static_cast<int>(_listSelected.size()) < MaxSlots) {
    _listSelected.push_back(equip);
  }
  choose->SetInteractable(!_listSelected.empty());
  // Only the marks change, so nothing is sorted and the pieces stay in their places.
  gridEquip->Refresh(true, false, activeFilter);
}

void InventoryGridBreakUI::Confirm() {
  _onSelectEquips(_listSelected);
  Close();
}

void InventoryGridBreakUI::Sort(Equips& equips, int mode) {
  DataHelper::SortEquipmentByType(equips, mode);
}

bool InventoryGridBreakUI::IsEquipSelected(const EquipPtr& equip) const {
  // The grid asks about free places too, and passes null for them.
  return equip && std::ranges::find(_listSelected, equip) != _listSelected.end();
}
