#pragma once

#include <cstdint>
#include <vector>

#include "platform/core/component.h"
#include "platform/device/notifications.h"

class PlayerState;

// While the game is away it hears nothing of the server: so it leaves reminders of all that it
// already knows will happen, and takes them back when it returns.
class LocalNotifications : public Component {
 public:
  static void InitNotification();  // at the start
  static void CancelAllScheduledNotifications();
  static void ScheduleNotifications();

  // What there is to remind of, for a device clock that shows `now` (seconds since 1970).
  static std::vector<Notification> Plan(PlayerState& player, int64_t now);

  bool IsAppPaused = false;
  void OnPause(bool paused) override { Hear(paused); }
  void OnFocus(bool focused) override { Hear(!focused); }

 private:
  void Hear(bool paused);  // both come when a phone is put away; the second changes nothing
  static void ProcessAppPaused(bool paused);
};
