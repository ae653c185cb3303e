#pragma once

#include "events/rewards/event_reward_tab.h"

// The golden hours: gifts for who buys jade meanwhile, opened one by one.
class EventRewardTabGoldenTime : public EventRewardTab {
 public:
  void Refresh() override;
  void GetReward() { Claim({}, {"purchase_golden_time"}); }

  Ref<ui::Label> purchasedCash, numOfGifts, status;
  Ref<RewardStrip> gifts;
  Ref<Object> objGetReward;
};
