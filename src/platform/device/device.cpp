/*
 * Puts together the set of services the game runs with and holds the one in use. InMemory and
 * Desktop share the services from WithServices and differ in where identity, settings and secrets
 * are kept. Use replaces the whole set.
 */
#include "platform/device/device.h"

#include <filesystem>

#include "platform/device/desktop_services.h"
#include "platform/device/sealed_store.h"

namespace {

Device& Current() {
  static Device device = Device::InMemory();
  return device;
}

// What stores and services have in common, wherever the stores lie.
Device WithServices(std::unique_ptr<DeviceIdentity> identity) {
  // The id is copied here, before identity is moved into the device. With id "ab12", "google" gets
  // user "google-ab12", token "google-token-ab12" and email "ab12@google".
  const auto account = [id = identity->Id()](const std::string& service) {
    return DesktopAccount{service + "-" + id, service + "-token-" + id, id + "@" + service};
  };
  Device device;
  device.browser = std::make_unique<DesktopBrowser>();
  device.clipboard = std::make_unique<DesktopClipboard>();
  device.notifications = std::make_unique<DesktopNotifications>();
  device.analytics = std::make_unique<DesktopAnalytics>();
  device.facebook = std::make_unique<DesktopFacebook>(account("facebook"));
  device.google = std::make_unique<DesktopGoogle>(account("google"));
  device.apple = std::make_unique<DesktopApple>(account("apple"));
  device.identity = std::move(identity);
  return device;
}

}  // namespace

bool Browser::Open(const std::string& address) {
  std::string start = address.substr(0, 8);
  for (char& c : start) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
  if (!start.starts_with("http://") && !start.starts_with("https://")) return false;
  return Show(address);
}

Device& Device::Instance() {
  return Current();
}

void Device::Use(Device device) {
  // Destroys the former services; pointers to them end here, while references from Instance stay
  // good.
  Current() = std::move(device);
}

Device Device::InMemory() {
  Device device = WithServices(std::make_unique<DesktopIdentity>(""));
  device.settings = std::make_unique<SavedSettings>();
  device.secrets = std::make_unique<MemoryProtectedStore>();
  return device;
}

Device Device::Desktop(const std::string& folder) {
  Device device = WithServices(std::make_unique<DesktopIdentity>(folder + "/device"));
  device.settings = std::make_unique<SavedSettings>(folder + "/settings");
  device.secrets = std::make_unique<SealedStore>(folder);
  return device;
}
