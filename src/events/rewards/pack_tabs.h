#pragma once

#include "events/rewards/event_reward_tab.h"
#include "framework/common_ui/touch_parts.h"

// A pack that is sold for less, for a while.
class EventPackTab : public EventRewardTab {
 public:
  void BuySalePack();

  Ref<ui::Label> words, OriginalPrice, SalePercent;
  Ref<ItemView> CostCash;
  Ref<RewardStrip> Rewards;
  Ref<GrayscaleButton> BtnBuy;

 protected:
  struct Offer {
    bool can_buy = false;
    int64_t end = 0;
    int32_t price = 0;
    int64_t sale_off = 0;  // in percent
  };
  void Show(const Offer& offer);
  template <class Event>
  void ShowUsual(const Event& event);  // with the price and discount of the event's row
  virtual Names BoughtNames() const = 0;

 private:
  int32_t price_ = 0;
};

class EventRewardTabGoldEquip : public EventPackTab {
 public:
  void Refresh() override;

 protected:
  Names BoughtNames() const override { return {"purchase_golden_equip"}; }
};

// A pack for who has reached a level.
class EventRewardTabLevel : public EventPackTab {
 public:
  void Refresh() override;

 protected:
  Names BoughtNames() const override;
};

// A pack that asks for another one first; a third may make it cheaper.
class EventRewardTabLevelSpecial : public EventPackTab {
 public:
  void Refresh() override;

  Ref<ui::Label> SaleOffMsg, RequireMsg;

 protected:
  Names BoughtNames() const override;
};
