#pragma once

#include "events/rewards/event_reward_tab.h"
#include "framework/common_ui/touch_parts.h"
#include "platform/ui/button.h"
#include "platform/ui/slider.h"

// A card that is bought for a month and gives something each day.
class EventMonthCardTab : public EventRewardTab {
 public:
  Ref<ui::Label> OriginalPrice, SalePercent, RemainDay;
  Ref<ItemView> CostCash;
  Ref<RewardStrip> Rewards;

 protected:
  enum Today { kInactive, kClaimable, kClaimed };
  void ShowCard();
};

class EventRewardTabMonth : public EventMonthCardTab {
 public:
  void Refresh() override;
  void GetReward();

  Ref<ui::Image> picture;
  Ref<ui::Label> BtnText;
  Ref<ui::Slider> days;  // how long the card still lasts
  Ref<GrayscaleButton> BtnReceive;
};

// A card for a month that also brings chests and a last gift.
class EventRewardTabMonthlyMilestone : public EventMonthCardTab {
 public:
  void Refresh() override;
  void ActivateEvent();
  void GetReward() { Claim(); }
  void OpenChest();
  void GetFinalReward();

  Ref<ui::Button> BtnActivate;
  Ref<Object> BtnReceiveDaily, BtnOpenChest, BtnReceiveFinalReward;
  Ref<ui::Label> DailyStatus, NumChestText, ChestStatus, FinalRewardStatus;
  Ref<RewardStrip> ChestRewards, FinalRewards;
};
