#pragma once

#include <set>

#include "framework/object_pool.h"
#include "models/forward.h"
#include "platform/ui/canvas.h"
#include "platform/view/bind.h"

// Says which quests the player has just finished, whatever screen is open: a row for each, that
// soon fades. Each quest is announced once a login, and never one that was done before.
class FinishedQuestNotiGroup : public Component {
 public:
  void Setup();  // for the player who has just come

  Ref<ui::CanvasGroup> RowSample;

  void OnCreated() override;

 private:
  void AddFinishedQuests(const models::QuestLine& line);
  void CheckShowFinishedQuests(const models::QuestLine& line);
  void ShowQuest(const models::Quest& quest);
  Task PlayHideRow(Ref<ui::CanvasGroup> row);

  ObjectPool<ui::CanvasGroup> poolRows;
  std::set<int32_t> displayedQuests;
};
