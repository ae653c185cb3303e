#pragma once

#include "data/rules/quests.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/kit/reward_strip.h"
#include "framework/ui_controller.h"

// What a chest for the day's quests holds. It opens once enough of them are done.
class DailyRewardBonusUI : public UIController {
 public:
  void Show(const BonusChest& chest, bool finished);
  void Confirm();

  Ref<ui::Label> Message;
  Ref<RewardStrip> rewards;
  Ref<GrayscaleButton> btnConfirm;

 private:
  int32_t chest_ = 0;
};
