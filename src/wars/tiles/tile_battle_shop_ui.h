#pragma once

#include "data/rules/offers.h"
#include "data/tables/row.h"
#include "framework/common_ui/buy_shop_item_ui.h"
#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"

namespace tables {
struct TileBattleShopInfo;
}

// An offer of a war's shop: for a resource, a number of times and at a rising price, or for cash.
class TileBattleShopItem : public Component {
 public:
  void Show(int32_t resBoughtTimes, int32_t cashBoughtTimes, IBuyShopItemDataSource& dataSource);

  int32_t shopId = 0;  // of TileBattleShopInfo
  Ref<ui::Image> itemImage;
  Ref<ui::Label> itemName, itemDescription, limitBuyTimes, cashCost;
  Ref<ItemView> resourceCost;
  Ref<GrayscaleButton> btnBuyResource;
};

// What can be bought while a guild war runs. Each war has a template with its own offers.
class TileBattleShopUI : public UIController, public IBuyShopItemDataSource {
 public:
  void Show(ITileBattleShopDataSource& source);
  void Refresh();
  void OnUISecond() override {  // prices may change while the war goes on
    if (dataSource) Refresh();
  }
  void BuyShopItemLimit(TileBattleShopItem& shopItem);
  void BuyShopItemCash(TileBattleShopItem& shopItem);

  int64_t GetAvailableCash(int32_t costType) override;

  Refs<TileBattleShopItem> shopItems;
  Ref<ui::Label> gold, food, point, cash;

 private:
  struct Price {
    int32_t resource = 0;
    tables::Ints ladder;  // the price of each purchase; the last one repeats
    int32_t bought = 0, most = 0;
  };
  void Buy(const tables::TileBattleShopInfo& offer, const std::function<Price()>& price_now);

  ITileBattleShopDataSource* dataSource = nullptr;
};
