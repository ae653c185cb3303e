/*
 * Shows a chest's contents and claims it: Show stores the id that Confirm later sends, so it must
 * run first.
 */
#include "city/quests/daily_reward_bonus_ui.h"

#include "calls/quests.h"
#include "framework/dialogs.h"
#include "messages/quests.h"
#include "texts/city.h"

UI_BIND(DailyRewardBonusUI, Message, rewards, btnConfirm, Confirm)

void DailyRewardBonusUI::Show(const BonusChest& chest, bool finished) {
  chest_ = chest.id;
  Message->SetText(texts::DailyChestMessage(chest.needed));
  rewards->Show(chest.rewards);
  // An unfinished chest can be looked into, but its button stays disabled.
  btnConfirm->SetEnableButton(finished);
}

void DailyRewardBonusUI::Confirm() {
  NET_GetDailyQuestRewardsBonus(
      chest_, CloseOnSuccess(*this, [](const auto& reply) { ShowRewards(reply->Reward); }));
}
