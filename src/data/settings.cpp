#include "data/settings.h"

#include "data/player_settings.h"
#include "platform/core/log.h"
#include "platform/device/device.h"
#include "platform/device/durable_file.h"
#include "platform/device/md5.h"
#include "platform/files/resources.h"

namespace {

constexpr std::string_view kServers[] = {"None", "Dev_VN", "Dev_Local", "VN"};

template <class T, size_t N>
T Choice(const std::string_view (&names)[N], const std::string& name) {
  const auto found = std::find(names, names + N, name);
  if (found == names + N) throw json::Error(fmt::format("there is no \"{}\"", name));
  return static_cast<T>(found - names);
}

// What can't be read leaves all values as they were.
template <class T>
T Read(std::string_view name, void (*read)(const json::Value&, T&)) {
  T settings;
  try {
    const json::Value json = resources::Json(fmt::format("Settings/{}", name));
    read(json, settings);
    return settings;
  } catch (const std::exception& error) {
    logging::Error("Settings", "{}: {}", name, error.what());
    return T();
  }
}

void ReadGame(const json::Value& json, GameSettings& game) {
  game.TargetFramerate = json["TargetFramerate"].Int(game.TargetFramerate);
  game.ShowDialogAnim = json["ShowDialogAnim"].Bool();
  game.HideDialogAnim = json["HideDialogAnim"].Bool();
  game.ShowFPS = json["ShowFPS"].Bool();
  game.CheatEnable = json["CheatEnable"].Bool();
  game.CheatReceiver = json["CheatReceiver"].Text();
  game.FilteredRoleNames = json["FilteredRoleNames"].Texts();
  game.HistoryChatCount = json["HistoryChatCount"].Int();
  game.BlackListCount = json["BlackListCount"].Int();
}

ClientSettings::ServerConfig ReadBuiltInServer(const json::Value& json) {
  return {.ServerName = json["ServerName"].Text(),
          .ServerId = json["ServerId"].Text(),
          .Status = json["Status"].Int(),
          .Message = json["Message"].Text(),
          .GameIP = json["GameIP"].Text(),
          .GamePort = ClientSettings::ReadPort(json["GamePort"]),
          .ChatIP = json["ChatIP"].Text(),
          .ChatPort = ClientSettings::ReadPort(json["ChatPort"]),
          .PurchaseInfoURL = json["PurchaseInfoURL"].Text(),
          .NewsURL = json["NewsURL"].Text(),
          .FanfageURL = json["FanfageURL"].Text(),
          .ChatFilterURL = json["ChatFilterURL"].Text(),
          .TimeZoneShift = json["TimeZoneShift"].Int()};
}

void ReadClient(const json::Value& json, ClientSettings& client) {
  client.ServerListAPI = json["ServerListAPI"].Text();
  client.PrivacyURL = json["PrivacyURL"].Text();
  for (const std::string& name : json["ActiveServers"].Texts()) {
    client.ActiveConfigServers.push_back(Choice<ClientSettings::ServerConfigId>(kServers, name));
  }
  for (const std::string& name : json["ActiveLanguages"].Texts()) {
    client.ActiveConfigLanguagues.push_back(Choice<Language>(kLanguages, name));
  }
  for (const auto& [name, language] : json["Languages"].AllMembers()) {
    client.LanguageNames[Choice<Language>(kLanguages, name)] = language.Text();
  }
  for (const auto& [name, server] : json["Servers"].AllMembers()) {
    client.ServerConfigs[Choice<ClientSettings::ServerConfigId>(kServers, name)] =
        ReadBuiltInServer(server);
  }
  const json::Value& product = json["Product"];
  client.ProductInfo = {.VerMajor = product["VerMajor"].Int(),
                        .VerMinor = product["VerMinor"].Int(),
                        .VerBuild = product["VerBuild"].Int(),
                        .VerRevision = product["VerRevision"].Int(),
                        .GooglePlayURL = product["GooglePlayURL"].Text(),
                        .GoogleWebClientId = product["GoogleWebClientId"].Text()};
  const json::Value& test = json["TestLogin"];
  client.Email = test["Email"].Text();
  client.Password = test["Password"].Text();
  client.AccEmail = test["AccEmail"].Text();
  client.AccPassword = test["AccPassword"].Text();
}

}  // namespace

GameSettings& GameSettings::Instance() {
  static GameSettings settings = Read<GameSettings>("GameSettings", ReadGame);
  return settings;
}

ClientSettings& ClientSettings::Instance() {
  static ClientSettings settings = Read<ClientSettings>("ClientSettings", ReadClient);
  return settings;
}

const ClientSettings::ServerConfig* ClientSettings::GetServerConfigInfo(ServerConfigId id) const {
  const auto found = ServerConfigs.find(id);
  return found == ServerConfigs.end() ? nullptr : &found->second;
}

std::string ClientSettings::BuildVersion() const {
  return fmt::format("{}.{}.{} - rev: {}", ProductInfo.VerMajor, ProductInfo.VerMinor,
                     ProductInfo.VerBuild, ProductInfo.VerRevision);
}

std::optional<std::string> ClientSettings::GetClientLanguageName(Language language) const {
  const auto found = LanguageNames.find(language);
  return found == LanguageNames.end() ? std::nullopt : std::optional(found->second);
}

uint16_t ClientSettings::ReadPort(const json::Value& port) {
  const int number = port.Int();
  if (number < 0 || number > 0xFFFF) throw json::Error(fmt::format("{} is no port", number));
  return static_cast<uint16_t>(number);
}

std::string ClientSettings::DeviceUniqueIdentifier() const {
  if (UseEditorDeviceId) return EditorDeviceId;
  std::string id = Device::Instance().identity->Id();
  if (id.empty()) {
    // Old phones have no id, but a network card. Newer ones give everybody the same address.
    constexpr std::string_view kNobodys = "020000000000";
    id = durable::Read("/sys/class/net/wlan0/address").value_or("");
    id.resize(std::min(id.find('\n'), id.size()));
    std::erase(id, ':');
    if (id == kNobodys) id.clear();
  }
  return id.empty() ? MadeUpId() : getMd5Hash(id);
}

std::string ClientSettings::DeviceID() const {
  if (PlayerSettings::OriginalDeviceId.Get().empty()) {
    PlayerSettings::OriginalDeviceId = DeviceUniqueIdentifier();
  }
  return PlayerSettings::OriginalDeviceId;
}

void ClientSettings::SetDeviceID(std::string id) {
  EditorDeviceId = std::move(id);
  UseEditorDeviceId = true;
}

std::string ClientSettings::getMd5Hash(std::string_view input) {
  return input.empty() ? std::string() : Md5(input);
}
