#pragma once

#include "data/client_text.h"
#include "events/rewards/event_reward_tab.h"
#include "framework/common_ui/touch_parts.h"

// A gift for the first jade that somebody buys.
class EventRewardTab1stPurchase : public EventRewardTab {
 public:
  void Refresh() override;
  void GetReward() { Claim({}, {"first_purchase"}); }

  Ref<Object> TextStatus;  // why there is nothing to take yet
  Ref<GrayscaleButton> BtnReceive;
  Ref<RewardStrip> Rewards;
};

// Red envelopes on top of all jade that is bought.
class EventTopUpTab : public EventRewardTab {
 public:
  void GetReward();

  Ref<ui::Label> EventDetailText, TopUpText, AppliedText, ReceivedText;
  Ref<ItemView> CashReward;
  Ref<Object> BtnReceive, EventStatus;

 protected:
  template <class Event>
  void Show(const Event& event, const ClientText<3>& detail);

 private:
  int32_t waiting_ = 0;
};

class EventTabTopUpPromotion : public EventTopUpTab {
 public:
  void Refresh() override;
};
class EventTabNap1Tang1 : public EventTopUpTab {
 public:
  void Refresh() override;
};
