#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "data/texts.h"
#include "platform/json/json.h"

// Settings that are fixed when the game is built: content/settings/NAME.json. Read when first asked
// for; what a file does not say keeps the value that stands here. Changes hold for this run only.

// How the game behaves.
struct GameSettings {
  int TargetFramerate = 60;
  bool ShowDialogAnim = false;
  bool HideDialogAnim = false;
  bool ShowFPS = false;
  bool CheatEnable = false;
  std::string CheatReceiver;  // a letter to this one is a developer's command: its title
  std::vector<std::string> FilteredRoleNames;  // further words that no role may be named
  int HistoryChatCount = 0;
  int BlackListCount = 0;

  static GameSettings& Instance();
};

// Which servers it knows, in which languages, as which version.
struct ClientSettings {
  enum class ServerConfigId { None, Dev_VN, Dev_Local, VN };

  struct ServerConfig {
    std::string ServerName, ServerId;
    int Status = 0;  // 0 is open
    std::string Message;
    std::string GameIP;
    uint16_t GamePort = 0;
    std::string ChatIP;
    uint16_t ChatPort = 0;
    std::string PurchaseInfoURL, NewsURL, FanfageURL, ChatFilterURL;
    int TimeZoneShift = 0;  // hours
  };

  struct ProductConfig {
    int VerMajor = 0, VerMinor = 0, VerBuild = 0, VerRevision = 0;
    std::string GooglePlayURL, GoogleWebClientId;
  };

  std::string ServerListAPI;
  std::string PrivacyURL;  // the page that says what becomes of the player's data
  std::vector<ServerConfigId> ActiveConfigServers;
  std::vector<Language> ActiveConfigLanguagues;
  ProductConfig ProductInfo;
  bool UseEditorDeviceId = false;
  std::string EditorDeviceId;
  std::string Email, Password;        // test login of the game server
  std::string AccEmail, AccPassword;  // test login of the account server
  std::map<ServerConfigId, ServerConfig> ServerConfigs;
  std::map<Language, std::string> LanguageNames;

  static ClientSettings& Instance();

  std::string BuildVersion() const;
  const std::string& StoreURL() const { return ProductInfo.GooglePlayURL; }
  bool IsMultiServers() const { return ActiveConfigServers.size() > 1; }
  const ServerConfig* GetServerConfigInfo(ServerConfigId id) const;
  static uint16_t ReadPort(const json::Value& port);  // throws json::Error when it is no port
  std::optional<std::string> GetClientLanguageName(Language language) const;

  // The servers' number for Android phones, which computers use, too.
  static constexpr int32_t Platform = 1;
  // What the device says of itself now, and what is sent for it: the first that it ever said.
  std::string DeviceUniqueIdentifier() const;
  std::string DeviceID() const;
  void SetDeviceID(std::string id);  // for tests: used while none was sent yet
  // Lower-case digits; the empty text has no digest.
  static std::string getMd5Hash(std::string_view input);
};
