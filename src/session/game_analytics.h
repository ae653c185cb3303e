#pragma once

#include <string>
#include <vector>

// Events for whoever looks after the game: a name each, to the analytics service and to Facebook.
class GameAnalytics {
 public:
  static void Init();
  static void Log(const std::string& eventName);
  static void IntroBegin() { Log("intro_begin"); }
  static void IntroComplete() { Log("intro_complete"); }
  static void SetUserId(const std::string& userId);

 private:
  static bool ready_;  // the service has all that it needs
};

// Which content this build was made with.
struct PlayerAssetsVersion {
  struct ProfileAssetsVersion {
    std::string Name, AssetsVersion;
  };

  std::string ActiveProfile;
  std::vector<ProfileAssetsVersion> Profiles;
  const ProfileAssetsVersion* GetProfile(const std::string& name) const;

  static const std::string& Version();  // of the profile in force; empty when there is none
};
