#pragma once

#include <string>

#include "platform/ui/canvas.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"
#include "wars/tiles/data_sources.h"

// News of the war, one after the other over the map.
class TileBattleNotifyMsg : public Component {
 public:
  void SetDataSource(ITileBattleNotifyMsgDataSource* source) { dataSource = source; }

  void OnStart() override;
  void OnEnabled() override { covered_ = 0; }
  void OnFrame() override;

  Ref<ui::CanvasGroup> groupBroadcast;
  Ref<ui::Label> messageNofity;

 private:
  bool IsReady();  // for the next
  void TellOverWhatCoversIt(const std::string& msg);
  Task PlayActive(bool active);

  ITileBattleNotifyMsgDataSource* dataSource = nullptr;
  std::string currentNotifyMsg;  // empty while none is shown
  float currentProgress = 0;
  double hideTime = 0;
  float in_view_ = 1;  // seconds since a battle or its rewards hid the war
  float covered_ = 0;  // seconds that something has lain over it
  bool playingActive = false;
};
