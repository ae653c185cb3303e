#pragma once

#include <functional>
#include <vector>

#include "framework/common_ui/item_view.h"
#include "framework/table_view.h"
#include "framework/ui_controller.h"
#include "items/inventory/gem_view.h"
#include "platform/ui/toggle.h"

// A place in a store of things that are only counted.
class StoreCell : public Component {
 public:
  int Index = 0;  // in the whole grid
  Ref<ItemView> itemCell;
  Maybe<InventoryGemView> gem;  // the gem's name and effect
  Maybe<Object> objRetrieve;
  Ref<Object> objSelected;
};

class StoreRow : public TableViewCell {
 public:
  Refs<StoreCell> Cells;
};

// Things of one kind in rows of cells, with as many places as the store has.
class StoreGrid : public UIGroup, public ITableViewDataSource {
 public:
  using OnSelect = std::function<void(int32_t id)>;
  void Init(OnSelect on_select);
  void SelectCell(StoreCell& cell);
  void Choose(int32_t id);  // 0: nothing
  void ChooseFirst();       // unless something is chosen
  void Clean() override { ids_.clear(); }

  int GetNumberOfRowsForTableView(TableView& table) override;
  float GetHeightForRowInTableView(TableView& table, int row) override;
  TableViewCell* GetCellForRowInTableView(TableView& table, int row) override;

  Ref<TableView> listView;
  Ref<StoreRow> rowTemplate;
  Maybe<Object> nothing;     // stands in place of a grid without any thing
  bool withoutFree = false;  // shows no empty places

 protected:
  void ShowIds(std::vector<int32_t> ids, int32_t capacity, bool visibleOnly);
  virtual void ShowCell(StoreCell& cell, int32_t id) = 0;
  const std::vector<int32_t>& Ids() const { return ids_; }

 private:
  std::vector<int32_t> ids_;
  int32_t capacity_ = 0, selected_ = 0;
  OnSelect on_select_;
};

// The player's items, in the order in which the server keeps them.
class InventoryGridItemView : public StoreGrid {
 public:
  void Reload(bool visibleOnly);

 protected:
  void ShowCell(StoreCell& cell, int32_t id) override;
};

// The player's gems, those of the chosen tab's type first, then the largest. For a socket that has
// a gem, the first place takes it out.
class InventoryGridGemView : public StoreGrid {
 public:
  static constexpr int32_t kTakeOut = -1;

  void InitGems(int32_t attachedGemId, OnSelect onSelectGem);
  void Reload(bool visibleOnly);
  void OnTabChanged(ui::Toggle& toggle);

  Refs<ui::Toggle> tabToggles;
  Ref<ui::ToggleGroup> toggleGroup;

 protected:
  void ShowCell(StoreCell& cell, int32_t id) override;

 private:
  int32_t activeFilter = 0;
  int32_t attachedGemId = 0;
};
