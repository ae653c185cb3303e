#pragma once

#include <vector>

#include "framework/common_ui/item_view.h"
#include "framework/kit/countdown_label.h"
#include "framework/ui_controller.h"

// An offer with its old and its new price.
class SaleOffItemCell : public Component {
 public:
  void Show(int saleIdx, int32_t saleId, int64_t priceOff, bool isSold);

  int Index = 0;
  Ref<ItemView> itemView, basePrice, saleoffPrice;
  Ref<ui::Label> saleoffPercent;
  Maybe<ui::Label> saleName;
  Maybe<Object> press, objSold;
};

// The offers that change together: each hour, day or week.
class ShopSaleOffGroup : public Component {
 public:
  struct Offer {
    int32_t id = 0;
    int64_t price = 0;  // 0: that of the table
    bool sold = false;
  };
  void Show(int64_t nextRefreshAt, std::vector<Offer> offers);
  void SelectCell(SaleOffItemCell& cell);
  void OnCreated() override { cells_ = {cell}; }

  Ref<CountdownLabel> refreshTimer;
  Ref<SaleOffItemCell> cell;  // copied for further offers
  Ref<Object> cells, empty;

 private:
  std::vector<Offer> offers_;
  std::vector<Ref<SaleOffItemCell>> cells_;
};

class ShopTabSaleOff : public UIGroup {
 public:
  void OnSwitch(bool active) override;
  Ref<ShopSaleOffGroup> groupTimeLimit, groupDaily, groupWeekly;

 private:
  void Refresh();
};

class ConfirmBuySaleOffUI : public UIController {
 public:
  void Show(int32_t saleId, int64_t price);
  void Buy();

  Ref<SaleOffItemCell> itemCell;
  Ref<ui::Label> itemName, itemDescription, itemUse;

 private:
  int32_t sale_ = 0;
  int64_t price_ = 0;
};
