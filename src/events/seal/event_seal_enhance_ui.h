#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/kit/countdown_label.h"
#include "framework/kit/list_rows.h"
#include "framework/kit/reward_strip.h"
#include "framework/kit/tab_strip.h"
#include "framework/ui_controller.h"
#include "models/forward/quests.h"
#include "platform/ui/button.h"
#include "protocol/sync/sync_object.h"

// What somebody who enhances seals is asked to do, and what for.
class EventSealQuestRow : public TableViewCell {
 public:
  void Show(const models::Quest& quest);

  Ref<ui::Label> questName, description, progress;
  Ref<RewardStrip> rewardViews;
  Ref<Object> objGetReward, objNotFinished;
};

// Today's quests that seals have to be enhanced for, the finished ones first.
class EventSealTabMain : public UIGroup {
 public:
  void Refresh();
  void OnSwitch(bool active) override {
    if (active) Refresh();
  }
  void GetRewards(EventSealQuestRow& row);
  void OnCreated() override;

  Ref<CountdownLabel> eventTimer;
  Ref<TableView> m_tableView;
  Ref<EventSealQuestRow> m_cellTemplate;
  Ref<Object> empty;

 private:
  ListRows<Shared<const models::Quest>, EventSealQuestRow> listQuestActions;
};

// A pack of the engravers; the first costs nothing and is there once a day.
class EventSealShopRow : public TableViewCell {
 public:
  void Show(int32_t packId);

  Ref<ui::Label> shopName, shopCount, costSaleOff;
  Ref<RewardStrip> rewardViews;
  Ref<ItemView> costCash;
  Ref<Object> objPaid, objFreeAvailable, objFreeReceived;
  Ref<ui::Button> buy;
};

class EventSealTabShop : public UIGroup {
 public:
  void Refresh();
  void OnSwitch(bool active) override {
    if (active) Refresh();
  }
  void BuyShop(EventSealShopRow& row);
  void OnCreated() override;

  Ref<CountdownLabel> eventTimer;
  Ref<ui::Label> eventInfo;
  Ref<TableView> m_tableView;
  Ref<EventSealShopRow> m_cellTemplate;

 private:
  ListRows<int32_t, EventSealShopRow> shopIds;
};

// The engravers' fair (event 16): while it lasts, seals are enhanced more surely, and what that
// takes is sold for less.
class EventSealEnhanceUI : public UIController {
 public:
  enum Tab : int { kMain, kShop };
  void Show() override;

  Ref<TabStrip> tabs;
  Ref<EventSealTabMain> tabMain;
  Ref<EventSealTabShop> tabShop;
  Ref<Object> objNotifyShop;

 private:
  void Refresh();
};
