#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "data/settings.h"

// A value that the player's device keeps. Reads like the value itself; writing it saves it.
template <class T>
class Saved {
 public:
  constexpr Saved(const char* key, const char* fallback) : key_(key), text_(fallback) {}
  constexpr Saved(const char* key, int fallback) : key_(key), number_(fallback) {}
  Saved(const Saved&) = delete;

  T Get() const;
  operator T() const { return Get(); }
  const Saved& operator=(const T& value) const;
  bool Exists() const;

 private:
  const char* key_;
  const char* text_ = "";
  int number_ = 0;
};

template <>
int Saved<int>::Get() const;
template <>
bool Saved<bool>::Get() const;
template <>
std::string Saved<std::string>::Get() const;

// Which local notifications the player wants.
struct NotiSettings {
  bool Upgrade = true, Research = true, RecruitSoldier = true, RecruitTicket = true, Patrol = true,
       DelayQuest = true, SaleOff = true, Arena = true, TDC = true, Coloa = true, ChieuHien = true;

  struct Switch {
    const char* name;
    bool NotiSettings::* on;
  };
  static const Switch kSwitches[11];
};

// What outlives every player model: the player's saved settings and the servers to choose from.
class PlayerSettings {
 public:
  using ServerConfig = ClientSettings::ServerConfig;

  // Saved.
  static const Saved<int> SelectedDefaultServer;
  static const Saved<std::string> SelectedRemoteServerId;
  static const Saved<int> SelectedLanguage;
  static const Saved<int> LocalAttackForceFormation;
  static const Saved<int> ChatFilterVersion;  // of the bad words; 0 while there are none
  static const Saved<std::string> ChatBadWords;
  static const Saved<std::string> OriginalDeviceId;
  static const Saved<bool> MusicOn;
  static const Saved<bool> SfxOn;
  static const Saved<bool> NotiSwitch;
  static const Saved<bool> IsShowTutorialQuestHint;
  static const Saved<int> LastReadNews;

  // Off until the device's notifications are set up, whatever the player chose.
  static bool NotiOn() { return NotiSwitch && InitializedNotify; }
  static bool InitializedNotify;
  static NotiSettings& Notifications();  // shared: the settings screen edits it in place
  static void SaveNotiSettings();
  static void ClearSettings();  // sound as for a new player

  // The servers, from the document that is fetched at each start.
  static void ParseRemoteServerList(std::string_view text);  // throws when `text` is no server list
  static void SelectRemoteServer(const std::string& serverId);
  static void ResetServerConfigs();
  static void ReadDebugServer();  // forgets the test logins, so that no build signs in with them
  static void GetDefaultServerConfigByPhoneSettings();
  static const ServerConfig* DefaultServerConfigInfo();
  static const std::vector<ServerConfig>& RemoteServerInfoList();
  static const ServerConfig* FindRemoteServer(std::string_view serverId);
  static std::optional<ServerConfig> SelectedServerConfigInfo;
  static std::string AccountServerIP;
  static uint16_t AccountServerPort;
  static int ServerVersion;  // from the join reply

  // Language. Each start chooses Vietnamese; a build with more of them would ask there.
  static void GetLanguageByPhoneSettings();
  static Language SelectedLanguageId() { return static_cast<Language>(SelectedLanguage.Get()); }
  static int GetSelectedLanguageLogin();  // as the servers number them

  // Whether the player is asked before spending, by action. Who asked not to be asked again has
  // agreed to that price and to lower ones, until he logs out.
  static bool ActionNeedShowConfirmCash(int requestId, int64_t price);
  static void SetActionNeedShowConfirmCash(int requestId, int64_t price, bool needShow);
  static void AskAgainForCash();

  // Which buttons the settings screen has, from the join reply.
  static bool EnableUpdateAccount, EnableDeleteAccount;
  static bool SkipPlayRewardAnimVFX;
};
