#pragma once

#include <functional>

#include "framework/common_ui/item_view.h"
#include "framework/kit/list_rows.h"
#include "framework/kit/tab_strip.h"
#include "framework/ui_controller.h"

// One offer with a fixed price.
class ShopItemRow : public TableViewCell {
 public:
  void ShowItemShop(int32_t shopId);

  int32_t ShopId = 0;
  Ref<ui::Label> itemName, itemDescription;
  Ref<ItemView> itemCash, item;
};

// Three of the shop's tabs: the same list with other offers.
class ShopTabSystem : public UIGroup {
 public:
  void Refresh(std::vector<int32_t> shopIds) { rows_.Show(std::move(shopIds)); }
  void BuyItemCell(ShopItemRow& row);
  void OnCreated() override;

  Ref<TableView> m_tableView;
  Ref<ShopItemRow> m_cellTemplate;

 private:
  ListRows<int32_t, ShopItemRow> rows_;
};

// Sales, offers with fixed prices, and the market of the players.
class ShopUI : public UIController {
 public:
  enum Tab : int { kSaleOff, kSpecial, kUpgrade, kResource, kMarket, kMerchant };
  void Show(std::function<void()> onClose) { ShowTab(kSaleOff, std::move(onClose)); }
  void ShowTabSpecial(std::function<void()> onClose) { ShowTab(kSpecial, std::move(onClose)); }
  void ShowTabResources(std::function<void()> onClose) { ShowTab(kResource, std::move(onClose)); }
  void OnTabChanged(int tab);

  Ref<ui::Label> title;
  Ref<TabStrip> tabs;
  Ref<UIGroup> tabSaleOff, tabMarket, tabMerchant;
  Ref<ShopTabSystem> tabSystem;

 protected:
  void OnUIRemoved() override;

 private:
  void ShowTab(int tab, std::function<void()> onClose);
};
