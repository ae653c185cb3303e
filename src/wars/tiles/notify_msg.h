#pragma once

#include <string>

#include "platform/ui/canvas.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"
#include "wars/tiles/data_sources.h"

// Shows a war's news, one after the other. They wait while a battle hides the war.
class TileBattleNotifyMsg : public Component {
 public:
  void SetDataSource(ITileBattleNotifyMsgDataSource* source) { dataSource = source; }

  void OnStart() override;
  void OnFrame() override;

  Ref<ui::CanvasGroup> groupBroadcast;
  Ref<ui::Label> messageNofity;

 private:
  Task PlayActive(bool active);

  ITileBattleNotifyMsgDataSource* dataSource = nullptr;
  std::string currentNotifyMsg;  // empty while none is shown
  float left_ = 0;               // seconds that the notice still stands
  TaskHandle fade_;
};
