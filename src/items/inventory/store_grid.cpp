/*
 * Shows things that are only counted, items or gems, in rows of cells. Reload gathers the ids the
 * player owns and passes them to ShowIds, which works out the number of places and reloads the
 * table. The table then asks back for its rows, and the derived grid draws each filled cell
 * through ShowCell. The chosen id is kept in the grid and not in the cells, because these are
 * reused.
 */
#include "items/inventory/store_grid.h"

#include <algorithm>
#include <tuple>

#include "data/player/player.h"
#include "data/rules/stock.h"
#include "models/inventory.h"
#include "platform/core/object.h"
#include "tables/equipment.h"

UI_BIND(StoreCell, itemCell, gem, objRetrieve, objSelected)
UI_BIND(StoreRow, Cells)
UI_BIND(StoreGrid, listView, rowTemplate, nothing, withoutFree, SelectCell)
UI_BIND(InventoryGridItemView)
UI_BIND(InventoryGridGemView, tabToggles, toggleGroup, OnTabChanged)

void StoreGrid::Init(OnSelect on_select) {
  on_select_ = std::move(on_select);
  listView->SetDataSource(this);
}

void StoreGrid::ShowIds(std::vector<int32_t> ids, int32_t capacity, bool visibleOnly) {
  ids_ = std::move(ids);
  if (std::ranges::find(ids_, selected_) == ids_.end()) selected_ = 0;  // used up
  // The places grow past the store's size when there are more ids than it holds: 21 ids in a store
  // of 20 give 21 places.
  capacity_ = std::max(withoutFree ? 0 : capacity, static_cast<int32_t>(ids_.size()));
  if (nothing) nothing->SetActive(capacity_ == 0);
  if (visibleOnly) {
    listView->ReloadVisible();
  } else {
    listView->ReloadData();
  }
}

void StoreGrid::SelectCell(StoreCell& cell) {
  if (cell.Index < static_cast<int>(ids_.size())) Choose(ids_[static_cast<size_t>(cell.Index)]);
}

void StoreGrid::ChooseFirst() {
  if (selected_ == 0 && !ids_.empty()) Choose(ids_.front());
}

void StoreGrid::Choose(int32_t id) {
  // The rows compare their ids with this one, so it is set before the reload.
  selected_ = id;
  listView->ReloadVisible();
  on_select_(id);
}

int StoreGrid::GetNumberOfRowsForTableView(TableView&) {
  const int columns = rowTemplate->Cells.Count();
  // Rounds up: 21 places in 4 columns give 20 / 4 + 1 = 6 rows. Without the test, 0 places would
  // still give one row.
  return capacity_ > 0 ? (capacity_ - 1) / columns + 1 : 0;
}

float StoreGrid::GetHeightForRowInTableView(TableView&, int) {
  return rowTemplate->GetObject().Place().Height();
}

TableViewCell* StoreGrid::GetCellForRowInTableView(TableView& table, int row) {
  StoreRow& cells = *table.GetReusableCell(*rowTemplate);
  for (int i = 0; i < cells.Cells.Count(); ++i) {
    StoreCell& cell = *cells.Cells[i];
    cell.Index = row * cells.Cells.Count() + i;
    const auto at = static_cast<size_t>(cell.Index);
    // Above 0 is a thing, below 0 the place that takes a gem out, 0 a free place. A reused cell
    // still shows its former row, so its parts are switched off as well as on.
    const int32_t id = at < ids_.size() ? ids_[at] : 0;
    if (withoutFree) cell.SetShown(id != 0);
    cell.itemCell->SetShown(id > 0);
    cell.objSelected->SetActive(id > 0 && id == selected_);
    if (cell.objRetrieve) cell.objRetrieve->SetActive(id < 0);
    if (cell.gem) cell.gem->SetShown(id > 0);
    if (id > 0) ShowCell(cell, id);
  }
  return &cells;
}

// --- Items ---

void InventoryGridItemView::Reload(bool visibleOnly) {
  const models::Inventory& inventory = Player().Inventory();
  std::vector<int32_t> items;
  for (const auto& [id, count] : inventory.Items()) {
    const tables::ItemInfo* info = tables::ItemInfo::mapInfo.Find(id);
    if (info && info->Visible > 0 && count > 0) items.push_back(id);
  }
  ShowIds(std::move(items), inventory.MaxItemSize(), visibleOnly);
}

void InventoryGridItemView::ShowCell(StoreCell& cell, int32_t id) {
  cell.itemCell->ShowItem(id, stock::GetItemCount(id));
}

// --- Gems ---

void InventoryGridGemView::InitGems(int32_t attached, OnSelect onSelectGem) {
  attachedGemId = attached;
  Init(std::move(onSelectGem));
}

void InventoryGridGemView::Reload(bool visibleOnly) {
  const models::Inventory& inventory = Player().Inventory();
  struct Gem {
    int32_t id, type, level;
  };
  std::vector<Gem> owned;
  for (const auto& [id, count] : inventory.Gems()) {
    const tables::GemInfo* info = tables::GemInfo::mapInfo.Find(id);
    if (info && count > 0) owned.push_back({id, info->Type, info->Lv});
  }
  // The smaller tuple comes first, so the level is negated. With filter 2, a gem of type 2 and
  // level 3 has (-1, -3) and stands before one of type 1 and level 5 with (1, -5). With filter 0
  // the level decides, and the order is reversed.
  std::ranges::sort(owned, [this](const Gem& a, const Gem& b) {
    const auto rank = [this](const Gem& gem) {
      const int32_t type = gem.type == activeFilter ? -1 : gem.type;
      return activeFilter == 0 ? std::tuple(-gem.level, type, gem.id)
                               : std::tuple(type, -gem.level, gem.id);
    };
    return rank(a) < rank(b);
  });
  std::vector<int32_t> gems;
  // Added after the sort, so that it keeps the first place.
  if (attachedGemId > 0) gems.push_back(kTakeOut);
  for (const Gem& gem : owned) gems.push_back(gem.id);
  ShowIds(std::move(gems), inventory.MaxGemSize(), visibleOnly);
}

void InventoryGridGemView::ShowCell(StoreCell& cell, int32_t id) {
  const int32_t count = stock::GetGemCount(id);
  cell.itemCell->ShowGem(id, count);
  if (cell.gem) cell.gem->ShowGem(id, count);
}

void InventoryGridGemView::OnTabChanged(ui::Toggle& toggle) {
  if (!toggle.IsOn() && toggleGroup->Chosen() != nullptr) return;  // the other one says so
  // Tabs count from 1, as 0 means that none is on.
  const int32_t filter = toggle.IsOn() ? tabToggles.IndexOf(&toggle) + 1 : 0;
  if (filter == activeFilter) return;
  activeFilter = filter;
  Reload(false);
}
