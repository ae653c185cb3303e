/*
 * Runs the pages of the quest window that list main, achievement and daily quests, on a base that
 * the timed pages can share. When a page is first switched to, it binds its list and starts
 * watching the model, and from then on a change in the watched objects reloads it. A reload reads
 * the quest lines afresh, filters them and hands them to the list, which orders them by the keys
 * given at binding. Claiming a reward only sends a request and shows the reply's rewards; the rows
 * change when the model does.
 */
#include "city/quests/quest_tabs.h"

#include <algorithm>
#include <set>

#include "calls/quests.h"
#include "city/quests/daily_reward_bonus_ui.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/player_settings.h"
#include "data/rules/offers.h"
#include "data/rules/quests.h"
#include "data/sprites.h"
#include "data/tables.h"
#include "framework/common_ui/visual_widgets.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "messages/quests.h"
#include "models/activity.h"
#include "models/mail.h"
#include "texts/city.h"

UI_BIND(QuestTab, m_tableView, empty)
UI_BIND(QuestTabMain, rowTemplate, suggestQuest, GetReward, ToggleQuestSuggestion)
UI_BIND(QuestTabAchievement, rowTemplate, GetReward)
UI_BIND(DailyChest, chest, glow, objOpen)
UI_BIND(QuestTabDaily, rowTemplate, progress, progressBar, chests, refreshTimer, GetReward,
        ShowBonusRewards, RefreshTimer)

namespace {

// What the label and the bar measure against. The chests have thresholds of their own in
// kDailyChests.
constexpr int kQuestsOfADay = 15;

const models::Activity& Activity() {
  return Player().Activity();
}

// Like its namesake for cells, it needs an id that the table knows, which holds for quests that
// came through ActiveQuests.
const tables::QuestInfo& InfoOf(const QuestPtr& quest) {
  return *QuestInfo2::mapInfo.Find(quest->QuestId())->Info;
}

// Keys of the lists: each says which of two comes first.
bool DoneFirst(const QuestPtr& a, const QuestPtr& b) {
  // Two done quests, or two undone ones, are equal here in both directions, which leaves the
  // choice to the next key.
  return IsDone(*a) && !IsDone(*b);
}
bool ById(const QuestPtr& a, const QuestPtr& b) {
  return a->QuestId() < b->QuestId();
}

}  // namespace

void QuestTab::OnSwitch(bool active) {
  if (!active) return;
  // std::exchange hands back the old flag while setting it, so binding and watching happen once,
  // however often the page is switched to. A second watch would reload the list twice for one
  // change.
  if (!std::exchange(begun_, true)) {
    Begin();
    ModelWatch::On(*this).Watch([this](PlayerState& player) { return Lines(player); },
                                [this] { Reload(true); });
  }
  // Runs on the first visit too, since Begin only binds and does not fill the list.
  Reload(false);
}

std::vector<QuestPtr> QuestTab::ActiveQuests(const models::QuestLine& line) {
  std::vector<QuestPtr> quests;
  for (const auto& [group, quest] : line.ActiveGroups()) {
    // Both InfoOf helpers dereference the table entry, so an unknown id must be stopped here.
    if (QuestInfo2::mapInfo.Find(quest.QuestId())) quests.emplace_back(quest);
  }
  return quests;
}

// A gift belongs to the quest whose id it carries. Null when there is none: the daily page then
// shows a row without rewards, while the timed page leaves the quest out.
GiftPtr QuestTab::GiftOf(const models::QuestLine& line, const models::Quest& quest) {
  for (const models::Gift& gift : line.Rewards()) {
    if (gift.Id() == quest.QuestId()) return GiftPtr(gift);
  }
  return nullptr;
}

void QuestTab::Claim(const models::Quest& quest) {
  // The request names the quest by line, group and id, all taken from its table row.
  const tables::QuestInfo& info = tables::QuestInfo::mapInfo.OrUnknown(quest.QuestId());
  NET_GetQuestReward(info.Line, info.Group, info.id, [](const auto& reply) {
    if (reply->Success()) ShowRewards(reply->Reward);
  });
}

// --- The main line, with the guide's quest on top ---

void QuestTabMain::Begin() {
  quests_.Bind(
      *m_tableView, *rowTemplate,
      [this](MainQuestCell& cell, const QuestPtr& quest, int row) {
        // The dividing line is left off the last row: of three rows, 0 and 1 have it and 2 does
        // not.
        cell.Show(*quest, row + 1 < quests_.Count());
      },
      empty.Get());
  quests_.roomiest = 500;  // there are one or two, and the page is theirs
  // A later key counts only when the earlier ones tie. An unfinished tutorial quest thus stays
  // above a finished main quest, and of two unfinished main quests, priority 1 comes before
  // priority 3. The id settles what is left, so the order does not waver between reloads.
  quests_.SortBy(
      {[](const QuestPtr& a, const QuestPtr& b) {
         return InfoOf(a).Line == quest_line::kTutorial && InfoOf(b).Line != quest_line::kTutorial;
       },
       DoneFirst,
       [](const QuestPtr& a, const QuestPtr& b) { return InfoOf(a).Priority < InfoOf(b).Priority; },
       ById});
}

ModelWatch::Objects QuestTabMain::Lines(PlayerState& player) {
  // Both lines are watched because Reload merges both into one list.
  return {&player.Activity().QuestMain(), &player.Activity().QuestTutor()};
}

void QuestTabMain::Reload(bool visible) {
  std::vector<QuestPtr> quests = ActiveQuests(Activity().QuestMain());
  for (QuestPtr& guided : ActiveQuests(Activity().QuestTutor())) {
    // Of the tutorial line only this one group is listed; its other active quests are passed over.
    if (InfoOf(guided).Group == kTutorialGroup) quests.push_back(std::move(guided));
  }
  quests_.Show(std::move(quests), visible);
  suggestQuest->SetOnSilently(PlayerSettings::IsShowTutorialQuestHint);
}

void QuestTabMain::GetReward(MainQuestCell& cell) {
  Claim(*quests_.Of(cell));
}

MainQuestCell* QuestTabMain::GetQuestCell(int row) const {
  return static_cast<MainQuestCell*>(m_tableView->GetCellAtRow(row));
}

// The hint can be given up once the guide has nothing more to say.
void QuestTabMain::ToggleQuestSuggestion(ui::Toggle& toggle) {
  if (toggle.IsOn()) {
    PlayerSettings::IsShowTutorialQuestHint = true;
  } else if (!DataHelper::IsFinishedQuest(Activity().QuestTutor())) {
    // The toggle is already off by now, so it is put back on; the stored setting has not been
    // touched.
    toggle.SetOnSilently(true);
    ShowMessage(texts::QuestHintTitle(), texts::QuestHintNeeded());
  } else if (!DataHelper::IsFinishedQuest(Activity().QuestMain())) {
    toggle.SetOnSilently(true);  // until the player agrees
    Ask({.title = texts::QuestHintTitle(),
         .message = texts::QuestHintQuestion(),
         .yes = texts::SwitchOff()},
        [shown = Ref<ui::Toggle>(&toggle)] {
          // The setting is stored even if the toggle has gone by the time the player answers,
          // hence the test on the reference below.
          PlayerSettings::IsShowTutorialQuestHint = false;
          if (shown) shown->SetOnSilently(false);
        });
  }
}

// --- Achievements ---

void QuestTabAchievement::Begin() {
  quests_.Bind(
      *m_tableView, *rowTemplate,
      [this](AchievementQuestCell& cell, const QuestPtr& quest, int row) {
        const tables::Ints goal = InfoOf(quest).Params;
        // The first parameter is the key of the player's counter. With parameters {3} the row
        // shows counter 3, and a missing counter or an empty list counts as 0.
        const int32_t counted = goal.empty() ? 0 : Activity().Achievement().ValueOr(goal[0], 0);
        cell.Show(*quest, counted, row + 1 < quests_.Count());
      },
      empty.Get());
  quests_.roomiest = 170;
  quests_.SortBy({DoneFirst, ById});
}

ModelWatch::Objects QuestTabAchievement::Lines(PlayerState& player) {
  return {&player.Activity().QuestAchievement()};
}

void QuestTabAchievement::Reload(bool visible) {
  quests_.Show(ActiveQuests(Activity().QuestAchievement()), visible);
}

void QuestTabAchievement::GetReward(AchievementQuestCell& cell) {
  Claim(*quests_.Of(cell));
}

// --- The day's quests ---

void DailyChest::Show(bool opened, bool reached) {
  // A chest that is neither opened nor reached is grey, a reached one glows until it is opened,
  // and an opened one gives way to objOpen.
  chest->SetShown(!opened);
  objOpen->SetActive(opened);
  glow->SetActive(reached && !opened);
  SetGrey(*chest, !reached);
}

void QuestTabDaily::Begin() {
  quests_.Bind(
      *m_tableView, *rowTemplate,
      [this](DailyQuestCell& cell, const Daily& daily, int row) {
        cell.Show(*daily.quest, daily.gift.Get(), row + 1 < quests_.Count());
      },
      empty.Get());
  quests_.SortBy({[](const Daily& a, const Daily& b) { return DoneFirst(a.quest, b.quest); },
                  [](const Daily& a, const Daily& b) { return ById(a.quest, b.quest); }});
  // Reload does not touch this timer, so it needs its first end here.
  RefreshTimer();
}

ModelWatch::Objects QuestTabDaily::Lines(PlayerState& player) {
  return {&player.Activity().QuestDaily()};
}

void QuestTabDaily::Reload(bool visible) {
  const models::QuestLine& line = Activity().QuestDaily();
  std::vector<Daily> quests;
  // The quest is copied, not moved: the braces are evaluated from left to right, so a move would
  // leave GiftOf a null quest to read.
  for (QuestPtr& quest : ActiveQuests(line)) quests.push_back({quest, GiftOf(line, *quest)});
  quests_.Show(std::move(quests), visible);

  const auto& ids = line.ListFinishedQuestId();
  // The set drops repeated ids: 7, 7, 9 counts as two finished quests.
  finished_ = static_cast<int>(std::set<int32_t>(ids.begin(), ids.end()).size());
  progress->SetText(texts::DailyQuestsDone(finished_, kQuestsOfADay));
  progressBar->SetValue(static_cast<float>(finished_) / kQuestsOfADay);
  // One index serves both the bound chests and kDailyChests, so the two must be in the same order,
  // with no more chests bound than the table holds.
  for (int i = 0; i < chests.Count(); ++i) {
    chests[i]->Show(line.ListOpenedChestId().Contains(kDailyChests[i].id),
                    finished_ >= kDailyChests[i].needed);
  }
}

void QuestTabDaily::RefreshTimer() {
  // Goes by the server's clock rather than the device's. On server day 100 the countdown ends at
  // the second that day 101 gives.
  const int64_t today = DataHelper::findServerDay(ServerNow());
  refreshTimer->SetEnd(DataHelper::secondsOfDay(today + 1));
}

void QuestTabDaily::GetReward(DailyQuestCell& cell) {
  Claim(*quests_.Of(cell).quest);
}

void QuestTabDaily::ShowBonusRewards(int chest) {
  const BonusChest& bonus = kDailyChests[chest];
  // An opened chest does nothing more. One that is not yet reached still opens the screen, which
  // is told so by the second argument; finished_ is as the last Reload counted it.
  if (Activity().QuestDaily().ListOpenedChestId().Contains(bonus.id)) return;
  OpenScreen<DailyRewardBonusUI>(bonus, finished_ >= bonus.needed);
}
