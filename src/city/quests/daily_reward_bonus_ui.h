#pragma once

#include <functional>

#include "framework/common_ui/touch_parts.h"
#include "framework/kit/reward_strip.h"
#include "framework/ui_controller.h"

// What a chest of the daily quests holds; it can be opened once enough quests are done.
class DailyRewardBonusUI : public UIController {
 public:
  void Show(const std::vector<std::vector<int32_t>>& rewards, const std::string& message,
            bool finished, std::function<void()> onConfirm, std::function<void()> onClose);
  void Confirm();

  Ref<ui::Label> Message;
  Ref<RewardStrip> rewards;
  Ref<GrayscaleButton> btnConfirm;

 private:
  std::function<void()> _onConfirm;
};
