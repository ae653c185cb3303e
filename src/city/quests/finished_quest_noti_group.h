#pragma once

#include "framework/object_pool.h"
#include "platform/ui/canvas.h"
#include "platform/view/bind.h"

// Says which quests the player has just finished, whatever screen is open: a row for each, that
// soon fades.
class FinishedQuestNotiGroup : public Component {
 public:
  Ref<ui::CanvasGroup> RowSample;

  void OnCreated() override;
  void OnLateFrame() override;

 private:
  Task Announce(int32_t quest);
  Vec2 Corner() const;
  void ShowQuest(int32_t quest);
  Task PlayHideRow(Ref<ui::CanvasGroup> row);

  ObjectPool<ui::CanvasGroup> poolRows;
};
