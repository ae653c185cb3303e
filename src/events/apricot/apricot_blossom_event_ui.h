#pragma once

#include "framework/common_ui/gift_view.h"
#include "framework/common_ui/item_view.h"
#include "framework/kit/countdown_label.h"
#include "framework/kit/list_rows.h"
#include "framework/kit/tab_strip.h"
#include "framework/ui_controller.h"
#include "platform/ui/button.h"

// An errand of the festival and the petals that it brings.
class ApricotBlossomQuestRow : public TableViewCell {
 public:
  void Show(int32_t questId);

  Ref<ui::Label> questGroupName, questName, questDone;
  Ref<Object> objReward, objNotFinished;
  Ref<GiftView> petals, blossoms;
};

// Blossoms for cash.
class ApricotBlossomShopRow : public TableViewCell {
 public:
  void Show(int32_t packId);

  Ref<ui::Label> shopName, boughtCount;
  Ref<ItemView> costCash;
  Ref<GiftView> petals, blossoms;
  Ref<ui::Button> buy;
};

// A reward for petals or blossoms.
struct BlossomTrade {
  int32_t id = 0;
  int32_t item = 0;  // what is paid: petals or blossoms
  int32_t price = 0;
  int32_t left = 0;  // so many exchanges
  RewardTuple reward;
};
class ApricotBlossomExchangeRow : public TableViewCell {
 public:
  void Show(const BlossomTrade& trade);

  Ref<GiftView> reward, costItem;
  Ref<ui::Label> rewardName, exchangedCount;
  Ref<ui::Button> exchange;
};

// The apricot blossom festival (event 17). First there are errands that bring petals and blossoms;
// when those are over, what was picked can still be exchanged for some days.
class ApricotBlossomEventUI : public UIController {
 public:
  enum Tab : int { kQuests, kShop, kExchange };
  void Show() override;
  void OnTabChanged(int tab);
  void ShowRule();
  void GetQuestReward(ApricotBlossomQuestRow& row);
  void BuyShop(ApricotBlossomShopRow& row);
  void Exchange(ApricotBlossomExchangeRow& row);

  Ref<TabStrip> tabs;
  Ref<Object> toggleQuest, objNotifyExchange, objDaily, empty;
  Ref<ui::Label> tabName;
  Ref<CountdownLabel> timer, dailyTimer;
  Ref<ItemView> flowerCount, petalCount;
  Ref<TableView> m_tableView;
  Ref<ApricotBlossomQuestRow> rowQuest;
  Ref<ApricotBlossomShopRow> rowShop;
  Ref<ApricotBlossomExchangeRow> rowExchange;

 protected:
  void OnUIRefresh() override;

 private:
  void Refresh();
  void ShowRows(bool keep);

  ListRows<int32_t, ApricotBlossomQuestRow> quests_;
  ListRows<int32_t, ApricotBlossomShopRow> packs_;
  ListRows<BlossomTrade, ApricotBlossomExchangeRow> trades_;
  bool picking_ = true;  // while there are errands
};
