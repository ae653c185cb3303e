/*
 * Announces finished quests as rows that appear and fade. At each player reset, Setup notes in
 * displayedQuests whatever is already done and then listens to the player's activity. When a sync
 * changes a watched key, the active groups of that quest line are looked through, and a quest that
 * is done and not yet noted gets a row from the pool. The noted ids are all that keeps a quest
 * from being announced twice.
 */
#include "framework/common_ui/finished_quest_noti_group.h"

#include "data/client_texts.h"
#include "data/player/player_model.h"
#include "data/tables.h"
#include "framework/common_ui/game_ui.h"
#include "framework/story_texts.h"
#include "framework/tween.h"
#include "models/activity.h"
#include "models/quests.h"
#include "platform/core/clock.h"
#include "platform/ui/movements.h"
#include "platform/view/theme.h"
#include "protocol/sync/sync_table.h"

UI_BIND(FinishedQuestNotiGroup, RowSample)

namespace {

using models::Activity;

// The lines that are announced, in the order in which they are looked through.
struct Announced {
  // Compared with the Line in a quest's table row, while `key` is looked up among the changed keys
  // of a sync.
  int32_t line;
  int32_t key;
  const models::QuestLine& (Activity::*quests)() const;
  const ClientText<1>& text;
};
const Announced kAnnounced[] = {
    {1, Activity::KEY_QUEST_TUTOR, &Activity::QuestTutor, texts::GuideQuestDone},
    {2, Activity::KEY_QUEST_MAIN, &Activity::QuestMain, texts::MainQuestDone},
    {4, Activity::KEY_QUEST_DAILY, &Activity::QuestDaily, texts::DailyQuestDone},
    {3, Activity::KEY_QUEST_ACHIEVEMENT, &Activity::QuestAchievement, texts::AchievementDone}};

}  // namespace

void FinishedQuestNotiGroup::OnCreated() {
  poolRows = ObjectPool(*RowSample);
  GetObject().GetAbove<GameUI>()->playerReset.Add(this, [this] { Setup(); });
}

void FinishedQuestNotiGroup::Setup() {
  PlayerModel& player = PlayerModel::Instance();
  displayedQuests.clear();
  // Comes before the subscription, so that the first sync finds these quests noted and stays
  // silent about them.
  for (const Announced& each : kAnnounced) AddFinishedQuests((player.Activity().*each.quests)());
  // Setup runs again at each reset; without this, the listeners would pile up.
  player.UnsubscribeAllOf(this);
  player.SubscribeTrackingListener(
      player.Activity(), this, [this](const auto& synced, const SyncedNetObjectData& data) {
        const auto& activity = static_cast<const Activity&>(synced);
        const SyncedKeys& keys = static_cast<const SyncedNetTableData&>(data).Keys;
        for (const Announced& each : kAnnounced) {
          if (keys.Contains(each.key)) CheckShowFinishedQuests((activity.*each.quests)());
        }
      });
}

void FinishedQuestNotiGroup::AddFinishedQuests(const models::QuestLine& line) {
  for (const auto& [group, quest] : line.ActiveGroups()) {
    if (quest.Done() >= quest.Need()) displayedQuests.insert(quest.QuestId());
  }
}

void FinishedQuestNotiGroup::CheckShowFinishedQuests(const models::QuestLine& line) {
  for (const auto& [group, quest] : line.ActiveGroups()) {
    if (quest.Done() >= quest.Need()) ShowQuest(quest);
  }
}

void FinishedQuestNotiGroup::ShowQuest(const models::Quest& quest) {
  const QuestInfo2* info = QuestInfo2::mapInfo.Find(quest.QuestId());
  if (info == nullptr || displayedQuests.contains(quest.QuestId())) return;
  const auto* announced =
      std::ranges::find(kAnnounced, info->Info->Line, [](const auto& each) { return each.line; });
  if (announced == std::end(kAnnounced)) return;
  // Noted at once: the quest can still be active and done at the next sync of its line.
  displayedQuests.insert(quest.QuestId());
  // Below the bars of the castle, or above the title of what covers it.
  constexpr float kBelowBars = -160, kAboveTitles = -1;
  const bool covered =
      GameUI::Instance().TopFrame(UIManager::UI_LAYER_NORMAL).HiddenData != nullptr;
  GetObject().Place().SetAnchoredPosition({0, covered ? kAboveTitles : kBelowBars});
  ui::CanvasGroup& row = poolRows.Get();
  row.GetObject().SetSiblingIndex(-1);  // below those that are still shown
  row.GetObject().GetBelow<ui::Label>()->SetText(
      announced->text(UIHelper::GetQuestName(*info, PlayerModel::Instance())));
  StartTask(PlayHideRow(&row));
}

// Several rows can run side by side, each with its own task. A row lasts about 3.75 seconds: 3
// with the fade-in included, as nothing waits for that, and 0.75 to fade out.
Task FinishedQuestNotiGroup::PlayHideRow(Ref<ui::CanvasGroup> row) {
  ui::Movements::Instance().Run(*row, view::ThemeTime("page"),
                                [&shown = *row](float part) { shown.alpha = part; });
  co_await Seconds(3);
  ActionEaseInverval fade(0.75f, TweenFunc::Circ_EaseOut);
  while (!fade.IsFinished()) {
    co_await NextFrame();
    // The cap keeps alpha from falling below 0 when the last step overshoots.
    row->alpha = 1 - std::min(1.0f, fade.Step(clocks::FrameSeconds()));
  }
  poolRows.Store(*row);
}
