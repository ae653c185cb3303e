#pragma once

#include <memory>
#include <string>

#include "platform/device/analytics.h"
#include "platform/device/browser.h"
#include "platform/device/identity.h"
#include "platform/device/notifications.h"
#include "platform/device/protected_store.h"
#include "platform/device/saved_settings.h"
#include "platform/device/sign_in.h"

// Everything the game asks of the device it runs on. Each service can be exchanged, for a phone's
// own or in a test.
struct Device {
  std::unique_ptr<SavedSettings> settings;
  std::unique_ptr<ProtectedStore> secrets;
  std::unique_ptr<Browser> browser;
  std::unique_ptr<Clipboard> clipboard;
  std::unique_ptr<DeviceIdentity> identity;
  std::unique_ptr<Notifications> notifications;
  std::unique_ptr<Analytics> analytics;
  std::unique_ptr<FacebookService> facebook;
  std::unique_ptr<GoogleService> google;
  std::unique_ptr<AppleService> apple;

  // The one in use. Until Use is called it keeps everything in memory only.
  static Device& Instance();
  static void Use(Device device);

  static Device InMemory();
  // A computer's: its stores lie in this folder.
  static Device Desktop(const std::string& folder);
};
