#pragma once

#include "framework/system_messages.h"
#include "platform/core/component.h"
#include "platform/ui/canvas.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// What the server announces runs through this bar from right to left. It is there while there is
// something to say. Many screens have one, so that no news waits until it is old: the latest shown
// takes over from the others.
class BroadcastServerMsgBar : public Component {
 public:
  Ref<ui::CanvasGroup> groupBroadcast;
  Ref<Object> rectBackground;
  Ref<ui::Label> messageRunner;

  void OnStart() override;
  void OnEnabled() override;
  void OnFrame() override;
  void OnDisabled() override;

  // Of the screen that is shown, which may hide it for a while; none below a dialog.
  static const BroadcastServerMsgBar* Shown();
  // Something lies over it in this frame: what runs stands still meanwhile.
  static void Hold();

  Maybe<Object> upTo;      // in the template: what stands to its right; it takes the room between
  float noticesBelow = 0;  // in the template: where other news has room, above if < 0; 0: over it

 private:
  void Begin(const std::string& message);
  float Room() const;  // up to what stands to its right
  void TakeRoom();
  float GoneOf(const SystemMsgData& said) const;  // of its text, through the left end
  void RunFrom(float gone);
  void FallSilent();
  bool IsScreenSeen() const;
  Task PlayActive(bool active);

  SystemMsgData* mCurNotification = nullptr;  // the queue keeps it while it shows
  TaskHandle fade_;
  float least_ = 0;
  float text_len_ = 0;
  float running_len_ = 0;
  bool current_finished_ = false;
  bool playing_active_ = false;
};
