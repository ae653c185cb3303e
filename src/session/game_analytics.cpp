/*
 * Sends named events to the device's analytics service and to Facebook, and reads from a settings
 * file which content version is in force. The service gets events only after Init has found
 * nothing missing; Facebook doesn't depend on that.
 */
#include "session/game_analytics.h"

#include <algorithm>

#include "platform/core/log.h"
#include "platform/device/device.h"
#include "platform/files/settings.h"

bool GameAnalytics::ready_ = false;

void GameAnalytics::Init() {
  // Until the callback reports an empty problem, events for the service are dropped, not queued.
  Device::Instance().analytics->CheckDependencies([](const std::string& problem) {
    ready_ = problem.empty();
    if (!ready_) logging::Error("Analytics", "Could not resolve all dependencies: {}", problem);
  });
}

void GameAnalytics::Log(const std::string& eventName) {
  if (ready_) Device::Instance().analytics->LogEvent(eventName);
  if (Device::Instance().facebook) Device::Instance().facebook->LogAppEvent(eventName);
}

void GameAnalytics::SetUserId(const std::string& userId) {
  Device::Instance().analytics->SetUserId(userId);
}

const PlayerAssetsVersion::ProfileAssetsVersion* PlayerAssetsVersion::GetProfile(
    const std::string& name) const {
  const auto profile = std::ranges::find(Profiles, name, &ProfileAssetsVersion::Name);
  // The pointer leads into `Profiles` and holds only while that vector is unchanged; the first of
  // equal names wins.
  return profile == Profiles.end() ? nullptr : &*profile;
}

const std::string& PlayerAssetsVersion::Version() {
  static std::string version;
  // An empty result doesn't count as read, so the next call opens the file again.
  if (version.empty()) {
    const resources::Settings json("Settings/PlayerAssetsVersion");
    PlayerAssetsVersion read{.ActiveProfile = json["ActiveProfile"].Text()};
    for (const resources::Settings& profile : json["Android"].Items()) {
      read.Profiles.push_back({profile["Name"].Text(), profile["AssetsVersion"].Text()});
    }
    if (const auto* active = read.GetProfile(read.ActiveProfile)) version = active->AssetsVersion;
  }
  logging::Info("Game", "version: {}", version);
  return version;
}
