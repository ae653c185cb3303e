#pragma once

#include <functional>

#include "framework/common_ui/gift_view.h"
#include "framework/common_ui/item_view.h"
#include "framework/kit/countdown_label.h"
#include "framework/table_view.h"
#include "framework/ui_controller.h"

// A place in a shop that sells for coins of its own: what, for how much, and how often still. Other
// shops of this kind use it, too.
class GuildShopCell : public Component {
 public:
  struct Offer {
    int32_t id = 0;
    int32_t resource = 0;
    int64_t price = 0, available = 0;
    int32_t left = -1;  // how often it can still be bought; -1: as often as one likes
    RewardTuple reward;
  };
  void Show(const Offer& offer);
  void ShowEmpty() { GetObject().SetActive(false); }

  int32_t ShopId = 0;
  Ref<ui::Label> numPurchaseAvailable;
  Ref<ItemView> cost;
  Ref<GiftView> item;
};

class GuildShopRow : public TableViewCell {
 public:
  Refs<GuildShopCell> cells;
};

class GuildShopUI : public UIController, public ITableViewDataSource {
 public:
  void Show(std::function<void()> onClose);
  void ShowBuyItem(GuildShopCell& shopItem);

  int GetNumberOfRowsForTableView(TableView& table) override;
  float GetHeightForRowInTableView(TableView& table, int row) override;
  TableViewCell* GetCellForRowInTableView(TableView& table, int row) override;

  Ref<CountdownLabel> timer;
  Ref<ItemView> coins;
  Ref<TableView> m_tableView;
  Ref<GuildShopRow> m_cellTemplate;

 private:
  void Refresh();

  std::vector<int32_t> shopData;
};
