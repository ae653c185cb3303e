#pragma once

#include "framework/object_pool.h"
#include "platform/view/bind.h"

class BroadcastServerMsgBar;

// Says which quests the player has just finished, whatever screen is open: a row for each, that
// soon fades.
class FinishedQuestNotiGroup : public Component {
 public:
  Ref<Object> RowSample;

  void OnCreated() override;
  void OnLateFrame() override;

 private:
  static bool IsLevelShown();
  Task Announce(int32_t quest);
  Vec2 CornerAt(const BroadcastServerMsgBar& bar) const;
  Vec2 From(Vec2 corner) const;
  void ShowQuest(int32_t quest);
  Task PlayHideRow(Ref<Object> row);

  ObjectPool<Object> poolRows;
};
