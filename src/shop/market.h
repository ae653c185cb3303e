/*
 * Declares the player market's part of the shop: a tab that pages through the offers of all
 * players, a tab for the player's own offers, and the dialog that asks a price for a piece. Both
 * tabs draw with the same MarketItemRow and its cells. Trade records travel as shared pointers to
 * const, so a view can keep a record alive but not change it through the pointer.
 */
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/common_ui/count_entry.h"
#include "framework/common_ui/item_view.h"
#include "framework/common_ui/reward_views.h"
#include "framework/kit/list_rows.h"
#include "framework/kit/page_turner.h"
#include "framework/ui_controller.h"
#include "items/inventory_equip_view.h"
#include "items/inventory_grid.h"
#include "models/forward/quests.h"
#include "platform/ui/drop_down.h"
#include "platform/ui/toggle.h"

// What players sell each other: equipment, for cash.

using TradePtr = Shared<const models::TradeRecord>;

class MarketItemCell : public Component {
 public:
  void ShowItem(int index, const TradePtr& record);

  int Index = 0;
  Ref<InventoryEquipView> equipCellUI;
  Ref<ItemView> cash;
  Maybe<ui::Label> seller;
  Ref<ui::Label> sellDate;
};

class MarketItemRow : public TableViewCell {
 public:
  Refs<MarketItemCell> itemCells;
};

// A page of all offers, by set and by kind of equipment.
class ShopTabMarket : public UIGroup, public ITableViewDataSource {
 public:
  // Fetches the page already on view, so a refresh keeps the player's place.
  void RefreshCurrent() { Fetch(currentPage); }
  void NextPage() { Turn(1); }
  void PrevPage() { Turn(-1); }
  void OnFilterChanged();
  void OnTabChanged(ui::Toggle& toggle);
  void SelectMarketCell(MarketItemCell& cell);

  void OnSwitch(bool active) override;
  void Clean() override;
  void OnCreated() override;
  int GetNumberOfRowsForTableView(TableView& table) override;
  float GetHeightForRowInTableView(TableView& table, int row) override;
  TableViewCell* GetCellForRowInTableView(TableView& table, int row) override;

  Refs<ui::Toggle> tabToggles;
  Refs<ui::Label> typeSummary;
  Ref<Object> toggleGroup, legend;
  Ref<ui::DropDown> dropdownKind;
  Ref<ui::Label> empty;
  Ref<PageTurner> pager;
  Ref<TableView> m_tableView;
  Ref<MarketItemRow> m_cellTemplate;

 private:
  static constexpr int kPageSize = 6;

  // Takes an absolute page number, while Turn takes a signed step: 1 from NextPage, -1 from
  // PrevPage.
  void Fetch(int page);
  void Turn(int pages);
  void ShowPage();
  void UpdateFilterCount();

  int currentType = 0, currentKind = 0, currentPage = 0, pageCount = 0;
  std::vector<TradePtr> listRecords;
  std::vector<int32_t> summaryRecords, summaryType;
};

// The player's own offers, and what he may offer.
class ShopTabMerchant : public UIGroup {
 public:
  void ShowHelp();
  void OnSwitch(bool active) override;
  void OnCreated() override;

  Ref<ui::Label> currentSellingCount;
  Ref<Object> empty, objMaySell, objSellRequireLevel;
  Ref<TableView> m_tableView;
  Ref<MarketItemRow> m_cellTemplate;
  Ref<InventoryGridEquipView> gridEquip;

 private:
  void Refresh();
  void ShowSelectedEquip(const DataHelper::EquipPtr& equip);

  // The element is a single record, so a row of this list stands for one offer, although
  // MarketItemRow has room for several cells.
  ListRows<TradePtr, MarketItemRow> rows_;
};

class ConfirmSellToMarketUI : public UIController {
 public:
  void Show(const DataHelper::EquipPtr& equipment, const Ref<UIController>& shown_by);
  // Takes no arguments: the piece, its least price and the window to close have to come from the
  // private fields, so Show must run first.
  void Confirm();

  Ref<EquipCell> piece;
  Ref<CountEntry> inputPrice;
  Ref<ui::Label> leastPrice;

 private:
  int64_t minPrice = 0;
  DataHelper::EquipPtr equipment_;
  Ref<UIController> shown_by_;  // closes when the piece is offered
};
