#include "city/quests/daily_reward_bonus_ui.h"

#include <algorithm>
#include <set>

#include "calls/quests.h"
#include "city/quests/quest_ways.h"
#include "data/player/player_model.h"
#include "framework/common_ui/game_ui.h"
#include "messages/quests.h"
#include "models/activity.h"
#include "models/mail.h"
#include "tables/quests.h"
#include "texts/city.h"

UI_BIND(DailyRewardBonusUI, Message, rewards, btnConfirm, Confirm)

namespace {

// How the day gets as many tasks as the chest asks for; nothing when it has them.
std::string MoreTasks(int needed) {
  constexpr size_t kNamed = 3;
  const models::QuestLine& daily = Player().Activity().QuestDaily();
  std::set<int32_t> known(daily.ListFinishedQuestId().begin(), daily.ListFinishedQuestId().end());
  for (const auto& [group, quest] : daily.ActiveGroups()) known.insert(quest.QuestId());
  if (std::ssize(known) >= needed) return "";
  std::vector<std::string> needs;
  for (const tables::QuestInfo& quest : tables::QuestInfo::mapInfo) {
    if (quest.Line != quest_line::kDaily || known.contains(quest.id)) continue;
    std::string need = WhatItNeeds(quest);
    if (need.empty() || std::ranges::count(needs, need) > 0) continue;
    needs.push_back(std::move(need));
    if (needs.size() == kNamed) break;
  }
  if (needs.empty()) return "";
  return "\n" + texts::DailyTasksToCome(std::ssize(known), fmt::to_string(fmt::join(needs, ", ")));
}

}  // namespace

void DailyRewardBonusUI::Show(const BonusChest& chest, bool finished) {
  chest_ = chest.id;
  Message->SetText(texts::DailyChestMessage(chest.needed) + MoreTasks(chest.needed));
  rewards->Show(chest.rewards);
  btnConfirm->SetEnableButton(finished);
}

void DailyRewardBonusUI::Confirm() {
  NET_GetDailyQuestRewardsBonus(chest_, CloseOnSuccess(*this, [](const auto& reply) {
                                  GameUI::Instance().ShowRewards(reply->Reward);
                                }));
}
