#pragma once

#include <functional>
#include <vector>

#include "app/tutorial/tutorial_ui.h"
#include "data/rules/tutorial_steps.h"
#include "models/forward/quests.h"
#include "session/quest_guide.h"
#include "session/tutorial_targets.h"

// Guides a newcomer through a quest: says a word, points at a control and waits until it was used,
// and leaves out what is done already. It ends when the player leaves what it points at.
class Tutorial : public Component, public QuestGuide {
 public:
  void PlayTutorialQuest() override;
  bool KnowsWayTo(const models::Quest& quest) const override;
  void PlayHintMainQuest(const models::Quest& quest) override;
  bool IsPlayingTutorial() const override { return playing_; }
  void EndTutorial() override;

  void OnDestroyed() override;

 private:
  void Start(TutorialQuestInfo quest);
  Task Play(TutorialQuestInfo quest);
  Task PlayTutorialStep(TutorialQuestStepInfo step);
  Task ShowTutorialClickUIRect(TutorialQuestStepInfo step);
  void Say(const TutorialQuestStepInfo& step);
  void Hook(const TutorialTarget& target);
  void Unhook();

  Ref<TutorialUI> ui_;
  TaskHandle task_;
  bool playing_ = false;
  bool used_ = false;      // the player did what the step wants
  bool lost_ = false;      // the target's row has gone out of view
  bool filled_ = false;    // the target's list was read anew
  std::vector<int> goal_;  // a condition: once it is met, the steps that lead to it are over
  std::vector<std::function<void()>> hooks_;
};
