#include "city/quests/daily_reward_bonus_ui.h"

#include "framework/common_ui/dialog_anim.h"

UI_BIND(DailyRewardBonusUI, Message, rewards, btnConfirm, Confirm)

void DailyRewardBonusUI::Show(const std::vector<std::vector<int32_t>>& shown,
                              const std::string& message, bool finished,
                              std::function<void()> onConfirm, std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  _onConfirm = std::move(onConfirm);
  Message->SetText(message);
  rewards->Show(shown);
  btnConfirm->SetEnableButton(finished);
}

void DailyRewardBonusUI::Confirm() {
  _onConfirm();
}
