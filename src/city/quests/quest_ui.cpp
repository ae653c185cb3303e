/*
 * Sets up the quest window's tabs and keeps their notification marks in step with the player's
 * model. The marks are computed once on showing and again whenever the watched activity or
 * communication data changes. The lists themselves are left to the tabs.
 */
#include "city/quests/quest_ui.h"

#include "data/player/player.h"
#include "data/rules/offers.h"
#include "data/rules/quests.h"
#include "models/activity.h"
#include "models/guild.h"
#include "session/quest_guide.h"

UI_BIND(QuestUI, tabStrip, tabMain, tabTimeLimit, tabGuild, objNotifyMain, objNotifyGoal,
        objNotifyDaily, imageNotifyTimeLimit, imageNotifyGuild, PlayTutorialQuest)

using namespace DataHelper;

void QuestUI::Show() {
  constexpr int kResetItem = 8;
  // Both timed tabs are one class, told apart by these values. Init comes before the strip shows a
  // tab, since loading reads them.
  tabTimeLimit->Init(2, kResetItem, quest_line::kTimed);
  tabGuild->Init(20, kResetItem, quest_line::kGuild);
  tabStrip->Show(0);
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.Activity(), &player.Communication()};
      },
      [this] { RefreshNotifications(); });
  RefreshNotifications();
}

void QuestUI::RefreshNotifications() {
  const PlayerState& player = Player();
  const models::Activity& activity = player.Activity();
  objNotifyMain->SetActive(MainRewardWaits(activity));
  objNotifyGoal->SetActive(CheckGotQuestDone(activity.QuestAchievement()));
  objNotifyDaily->SetActive(CheckGotDailyDone(activity.QuestDaily()));
  const auto timed = [](ui::Image& mark, const models::QuestLine& line, bool open) {
    // A finished line hides its mark, as does the guild's without a guild.
    mark.SetShown(open && !IsFinishedQuest(line));
    mark.SetSprite(IsDelayQuestAvailable(line) ? "icon_online" : "icon_cooldown");
  };
  timed(*imageNotifyTimeLimit, activity.QuestDelay(), true);
  timed(*imageNotifyGuild, activity.QuestGuild(), player.Communication().GuildId() > 0);
}

void QuestUI::PlayTutorialQuest() {
  Close();
  QuestGuide::Instance().PlayTutorialQuest();
}
