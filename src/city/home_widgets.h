#pragma once

#include "data/rules/contests.h"
#include "framework/kit/countdown_label.h"
#include "models/forward/quests.h"
#include "platform/ui/button.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// How long until a war, the arena or the boss begins, then until it ends.
// Times are the server's.
class HomeActivityTimer : public Component {
 public:
  void Refresh(DataHelper::Span time);

  Ref<ui::Label> textTimer;
  int beforeStartTimeDuration = 0;  // shown from so many seconds before the start on; 0: always
  int prepareTimeDuration = 0;      // so many seconds before the start it turns yellow
};

// An event that runs: its sign, its remaining time, and a dot when something can be claimed.
class HomeEventIcon : public Component {
 public:
  void Setup(int event);
  void Show(std::function<void()> onNotify, int64_t expired);
  void RefreshNotify();
  void BeOver();

  int eventId = 0;
  Ref<ui::Image> icon, KingdomIcon;
  Ref<ui::Label> eventName, Level;  // the level that the event asks for
  Ref<Object> objNotify;
  Ref<CountdownLabel> timer;

 private:
  std::function<void()> onEventNotifyRefreshed;
};

// The next quest, in short.
class TutorialQuestHint : public Component {
 public:
  void Show(const models::Quest& quest);
  void ShowHint(bool show) { objArrowHint->SetActive(show); }

  Ref<ui::Image> questIcon;
  Ref<ui::Label> tutorialName, tutorialDes, progress;
  Ref<Object> objTickDone, objArrowHint;
};
