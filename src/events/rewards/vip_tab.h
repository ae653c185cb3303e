#pragma once

#include "events/rewards/event_reward_tab.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/kit/list_rows.h"

// What a privilege level gives each day.
class RewardVipRow : public TableViewCell {
 public:
  void ShowVip(int32_t vipId, bool isCurrent);

  Ref<ui::Label> VipLevel;
  Ref<RewardStrip> Gifts;
};

class EventRewardTabVip : public EventRewardTab {
 public:
  void Refresh() override;
  void GetReward() { Claim(); }
  void ShowVipAll();

  Ref<Object> Status;  // why there is no reward today
  Ref<GrayscaleButton> BtnReceiveReward;
  Ref<ui::Label> BtnStatus;
  Ref<RewardVipRow> CurrentReward;
};

// The rewards of all levels.
class EventVipRewardUI : public UIController {
 public:
  void Show() override;

  Ref<TableView> m_tableView;
  Ref<RewardVipRow> m_cellTemplate;

 private:
  ListRows<int32_t, RewardVipRow> levels_;
};
