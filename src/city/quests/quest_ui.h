#pragma once

#include "city/quests/time_limit_quests.h"
#include "framework/kit/tab_strip.h"

// All that the player is asked to do, a tab for each kind.
class QuestUI : public UIController {
 public:
  void Show() override;
  void PlayTutorialQuest();

  Ref<TabStrip> tabStrip;
  Ref<QuestTabMain> tabMain;
  Ref<QuestTabTimeLimit> tabTimeLimit, tabGuild;
  Ref<Object> objNotifyMain, objNotifyGoal, objNotifyDaily;
  Ref<ui::Image> imageNotifyTimeLimit, imageNotifyGuild;

 private:
  void RefreshNotifications();
};
