#pragma once

#include "events/chieuhien/chieu_hien_event_ui.h"
#include "events/chieuhien/chieu_hien_reward_cell.h"
#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/kit/coin_shop.h"
#include "framework/kit/countdown_label.h"
#include "framework/kit/list_rows.h"
#include "models/forward/mail.h"
#include "platform/ui/slider.h"
#include "protocol/sync/sync_object.h"

// What draws and ranks bring, and the chest that fills with every draw.
class ChieuHienTabReward : public ChieuHienTab {
 public:
  void Refresh() override;
  void OpenMilestoneChest();
  void OnCreated() override;

  Ref<TableView> m_tableViewGoal, m_tableViewTop;
  Ref<ChieuHienRewardCell> m_cellTemplateGoal, m_cellTemplateTop;
  Ref<ui::Slider> milestoneChestBar;
  Ref<ui::Label> milestoneText;
  Ref<GrayscaleButton> buttonMilestoneChest;
  Ref<Object> chestLight;

 private:
  using Gift = Shared<const models::Gift>;
  ListRows<Gift, ChieuHienRewardCell> goals_, tiers_;
};

// Shows what is in a chest, and opens all full ones.
class ChieuHienRewardBonusUI : public UIController {
 public:
  void Show() override;
  void Confirm();

  Ref<RewardStrip> itemSample;
  Ref<GrayscaleButton> btnConfirm;
  Ref<ui::Label> messageText, full;

 private:
  static int32_t FullChests();
};

// An errand that earns invitations, and how many it has brought.
class ChieuHienActionCell : public TableViewCell {
 public:
  void Show(int32_t actionId, int32_t count);

  Ref<ui::Image> sign;
  Ref<ui::Label> ActionText;
  Ref<ItemView> Reward;
};

class ChieuHienTabCard : public ChieuHienTab {
 public:
  void Refresh() override;
  void OnCreated() override;

  Ref<CountdownLabel> timer;
  Ref<ItemView> itemCard;
  Ref<TableView> m_tableView;
  Ref<ChieuHienActionCell> m_cellTemplate;

 private:
  ListRows<int32_t, ChieuHienActionCell> actions_;
};

// What the coins of the draws buy.
class ChieuHienTabShop : public UIGroup {
 public:
  void OnCreated() override;

  Ref<CoinShop> shop;
};
