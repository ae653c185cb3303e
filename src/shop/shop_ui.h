#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/kit/cell_rows.h"
#include "framework/kit/tab_strip.h"
#include "framework/ui_controller.h"

// One offer with a fixed price.
class ShopItemCell : public Component {
 public:
  void ShowItemShop(int32_t shopId);

  int32_t ShopId = 0;
  Ref<ui::Label> itemName, itemDescription;
  Ref<ItemView> itemCash, item;
};

class ShopItemRow : public TableViewCell {
 public:
  std::string_view reuseIdentifier() const override { return cells.Count() == 3 ? "three" : "two"; }

  Refs<ShopItemCell> cells;
};

// Three of the shop's tabs: the same list with other offers.
class ShopTabSystem : public UIGroup {
 public:
  void Refresh(std::vector<int32_t> shopIds) { offers_.Show(std::move(shopIds)); }
  void BuyItemCell(ShopItemCell& cell);
  void OnCreated() override;
  void OnLateFrame() override { offers_.FitScreen(); }

  Ref<TableView> m_tableView;
  Ref<ShopItemRow> m_cellTemplate, threes;

 private:
  CellRows<int32_t, ShopItemRow> offers_;
};

// Sales, offers with fixed prices, and the market of the players.
class ShopUI : public UIController {
 public:
  enum Tab : int { kSaleOff, kSpecial, kUpgrade, kResource, kMarket, kMerchant };
  void Show() override { ShowTab(kSaleOff); }
  void ShowTab(int tab) { tabs->Show(tab); }
  void OnTabChanged(int tab);

  Ref<ui::Label> title;
  Ref<TabStrip> tabs;
  Ref<UIGroup> tabSaleOff, tabMarket, tabMerchant;
  Ref<ShopTabSystem> tabSystem;

 protected:
  void OnUIRemoved() override;
};
