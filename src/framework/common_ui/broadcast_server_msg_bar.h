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

  // The bar of the screen in front, which may hide it for a while; none below a dialog.
  static const BroadcastServerMsgBar* Shown();
  // Stops the text for this frame: something lies over the bar.
  static void Hold();

  Maybe<Object> upTo;      // in the template: what stands to its right; it takes the room between
  float noticesBelow = 0;  // in the template: how far below it other news may stand; 0: over it

 private:
  void Begin(const std::string& message);
  float Room() const;  // up to what stands to its right
  void TakeRoom();
  float GoneOf(const SystemMsgData& said) const;  // how much of the text has left the bar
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
