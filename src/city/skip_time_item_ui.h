#pragma once

#include <map>

#include "city/speed_up.h"
#include "framework/common_ui/fast_use_time_items_ui.h"
#include "framework/common_ui/item_view.h"
#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"

// A time item of the shop. The player uses one that he has, or buys it.
class SkipTimeItemRow : public TableViewCell {
 public:
  void Show(int shopId, int amount, bool showLine);

  Ref<ui::Image> itemIcon;
  Ref<ui::Label> itemDesc, itemAmount, itemEffect;
  Ref<Object> objBtnUse, objBtnBuy;
  Ref<ItemView> cost;
  Maybe<Object> line;
};

// Shortens any wait with time items, and closes by itself when there is nothing left to wait for.
class SkipTimeItemUI : public UIController, public FastUseTimeItemsDelegate {
 public:
  void Show(const SpeedUpTarget& target);
  void BuyItem(SkipTimeItemRow& row);
  // Whether more than 30 % of an item's time would be lost.
  bool CheckConfirmSkip(int seconds) const;

  int64_t FinishedAt() override { return _finishedAt; }
  int GetItemCount(int itemId) override;
  int TimePerItem(int itemId) override;
  int StartUseItem(Object& button) override;
  void EndUseItem(int itemId, int count) override;
  void RefreshUsed(int itemId, int count) override;
  void RefreshShowTime(int64_t finishedAt) override;

  Ref<ui::Label> timer;
  Ref<TableView> m_tableView;
  Ref<SkipTimeItemRow> rowTemplate;

 protected:
  void OnUISecond() override { RefreshTimer(); }

 private:
  void Refresh();
  void RefreshTimer();

  ListRows<int32_t, SkipTimeItemRow> offers_;  // by their ids in the shop
  int64_t _finishedAt = 0;
  bool autoClose = true;
  std::map<int32_t, int32_t> inventory;  // by item; counts down while a button is held
  SpeedUpTarget target_;
};
