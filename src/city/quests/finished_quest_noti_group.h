#pragma once

#include "framework/object_pool.h"
#include "platform/view/bind.h"

class BroadcastServerMsgBar;

// A quest that was just finished. A touch leads to where its reward is taken.
class FinishedQuestRow : public Component {
 public:
  void Lead() const;

  int page = 0;  // of the window with all quests
};

// Says which quests the player has just finished, whatever screen is open: a row for each, that
// soon fades.
class FinishedQuestNotiGroup : public Component {
 public:
  Ref<FinishedQuestRow> RowSample;

  void OnCreated() override;
  void OnLateFrame() override;

 private:
  static bool IsLevelShown();
  Task Announce(int32_t quest);
  Vec2 CornerAt(const BroadcastServerMsgBar& bar) const;
  Vec2 From(Vec2 corner) const;
  void ShowQuest(int32_t quest);
  Task PlayHideRow(Ref<FinishedQuestRow> row);

  ObjectPool<FinishedQuestRow> poolRows;
};
