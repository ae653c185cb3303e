/*
 * Follows how far quests are, pays for finished ones and opens the daily chests. Count, registered
 * through RegisterPassing, refreshes Done from the player's state; TakeReward compares that Done
 * with Need, hands out the gift and opens the quest that follows. OpenChest goes by the number of
 * quests finished in the daily line.
 */
#include <algorithm>

#include "realm/server/people.h"
#include "tables/quests.h"

namespace realm {
namespace {

// Lines are numbered from 1. Any other number gives null, so a caller that takes the number from a
// request has to check the result.
QuestLine* Line(Activity& activity, int32_t line) {
  QuestLine* lines[] = {&activity.QuestTutor, &activity.QuestMain,  &activity.QuestAchievement,
                        &activity.QuestDaily, &activity.QuestDelay, &activity.QuestGuild};
  return line >= 1 && line <= 6 ? lines[line - 1] : nullptr;
}

// How far a task is that the person's state itself answers.
int32_t Progress(const Player& player, const tables::QuestInfo& quest, int32_t counted) {
  enum Action { kBuildingLevel = 21, kWorkers = 22, kAtWork = 23, kHeroes = 31 };
  // The first parameter is the building for the first two actions and a switch for kHeroes, where
  // 1 asks for the number of heroes. What the state cannot answer keeps the value counted so far.
  const int32_t first = quest.Params.empty() ? 0 : quest.Params[0];
  const auto building = player.Castle.Buildings.find(first);
  switch (quest.Action) {
    case kBuildingLevel:
      return building == player.Castle.Buildings.end() ? 0 : building->second.Level;
    case kWorkers:
      return building == player.Castle.Buildings.end()
                 ? 0
                 : static_cast<int32_t>(building->second.CurWorker);
    case kAtWork:
      return static_cast<int32_t>(std::ranges::count_if(
          player.Heroes.Heroes_, [](const auto& hero) { return hero.second.Job.Id > 0; }));
    case kHeroes:
      return first == 1 ? static_cast<int32_t>(player.Heroes.Heroes_.size()) : counted;
    default:
      return counted;
  }
}

void Count(Realm&, Person& person, int64_t) {
  for (int32_t line = 1; line <= 4; ++line) {
    for (auto& [group, quest] : Line(person.player.Activity, line)->ActiveGroups) {
      const auto* info = tables::QuestInfo::mapInfo.Find(quest.QuestId);
      // Capped at Need: with Need 3 and a building at level 5, Done is 3. Where the value is read
      // from the state, Done can also fall again.
      if (info) quest.Done = std::min(quest.Need, Progress(person.player, *info, quest.Done));
    }
  }
}

void TakeReward(Turn& turn, const ask::QuestGetReward& asked) {
  Player& player = turn.player();
  QuestLine* line = Line(player.Activity, asked.quest_line);
  Turn::Require(line != nullptr, "Không có nhiệm vụ này.");
  const auto quest = line->ActiveGroups.find(asked.quest_group);
  Turn::Require(quest != line->ActiveGroups.end() && quest->second.QuestId == asked.quest_id,
                "Nhiệm vụ này đã xong.");
  Turn::Require(quest->second.Done >= quest->second.Need, "Nhiệm vụ chưa xong.");
  const auto reward = std::ranges::find(line->Rewards, asked.quest_id, &Gift::Id);
  QuestGetRewardResponse answer;
  if (reward != line->Rewards.end()) {
    answer.Reward = *reward;
    line->Rewards.erase(reward);
  }
  // A quest without a stored reward still ends; the answer then carries an empty gift.
  Give(player, answer.Reward);
  line->ActiveGroups.erase(quest);
  line->ListFinishedQuestId.push_back(asked.quest_id);
  if (const auto* info = tables::QuestInfo::mapInfo.Find(asked.quest_id); info && info->Next > 0) {
    OpenQuest(*line, info->Next);
  }
  turn.Answer(answer);
}

void OpenChest(Turn& turn, const ask::QuestOpenChest& asked) {
  QuestLine& daily = turn.player().Activity.QuestDaily;
  // From the chest's id to the finished daily quests it needs. The first payment below grows with
  // that number: 5 quests give 25000, 10 give 50000, 15 give 75000.
  const std::map<int32_t, size_t> needed = {{1, 5}, {2, 10}, {6, 15}};
  const auto chest = needed.find(asked.chest_id);
  Turn::Require(chest != needed.end() && daily.ListFinishedQuestId.size() >= chest->second,
                "Chưa đủ nhiệm vụ.");
  Turn::Require(std::ranges::count(daily.ListOpenedChestId, asked.chest_id) == 0,
                "Rương đã mở rồi.");
  daily.ListOpenedChestId.push_back(asked.chest_id);
  QuestOpenChestResponse answer;
  Fill(answer.Reward, std::array{1, 4, 5000 * static_cast<int32_t>(chest->second)});
  Fill(answer.Reward, std::array{2, 12, 1});
  Give(turn.player(), answer.Reward);
  turn.Answer(answer);
}

const bool kRules = Register({TakeReward, OpenChest}) && RegisterPassing(Count);

}  // namespace
}  // namespace realm
