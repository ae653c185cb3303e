/*
 * Describes reminders and the channels they belong to as plain data, and the interface that hands
 * them to a device; Schedule names the channel by its id alone.
 */
#pragma once

#include <cstdint>
#include <string>

// The numbers are set by hand and leave out 1, so they don't follow from the order of the names.
enum class NotificationImportance { None = 0, Low = 2, Default = 3, High = 4 };

struct NotificationChannel {
  std::string id;
  std::string name;
  std::string description;
  NotificationImportance importance = NotificationImportance::Default;
  bool bypasses_do_not_disturb = false;
  bool shows_badge = false;
  bool lights = false;
  bool vibrates = false;
  int lock_screen_visibility = 0;
};

struct Notification {
  std::string title;
  std::string text;
  std::string small_icon;
  std::string large_icon;
  int64_t fire_at = 0;  // device UTC, seconds since 1970
  int repeat_days = 0;  // 0: once
};

// Reminders that the device shows by itself while the game is away.
class Notifications {
 public:
  virtual ~Notifications() = default;
  virtual void RegisterChannel(const NotificationChannel& channel) = 0;
  virtual void Schedule(const std::string& channel_id, const Notification& notification) = 0;
  virtual void CancelAllScheduled() = 0;
};
