/*
 * Fills the game and client settings from two JSON files and derives the device's id from them or
 * from the hardware. Each Instance() reads its file on the first call, through Read and a reader
 * function, and hands out the same changeable object from then on. Names of servers and languages
 * in the JSON become enum values through Choice. DeviceID stores the first id it gets in
 * PlayerSettings and answers with that one later.
 */
#include "data/settings.h"

#include "data/player_settings.h"
#include "platform/device/device.h"
#include "platform/device/durable_file.h"
#include "platform/device/md5.h"
#include "platform/files/settings.h"

namespace {

using resources::Settings;

// The order must be that of ServerConfigId, because Choice turns the position into the enum value:
// "Dev_Local" at place 2 becomes Dev_Local.
constexpr std::string_view kServers[] = {"None", "Dev_VN", "Dev_Local", "VN"};

template <class T, size_t N>
T Choice(const std::string_view (&names)[N], const std::string& name) {
  const auto found = std::find(names, names + N, name);
  // A misspelt name is an error rather than a silent default.
  if (found == names + N) throw json::Error(fmt::format("there is no \"{}\"", name));
  return static_cast<T>(found - names);
}

template <class T>
T Read(std::string_view path, void (*read)(const Settings&, T&)) {
  // Starts with the defaults of the struct's members, so whatever the reader leaves alone keeps
  // them.
  T settings;
  read(Settings(path), settings);
  return settings;
}

void ReadGame(const Settings& json, GameSettings& game) {
  // The only member here whose default is not false, 0 or empty, so it is passed along as the
  // fallback.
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

ClientSettings::ServerConfig ReadBuiltInServer(const Settings& json) {
  const auto port = [&json](std::string_view name) {
    // The port stays 0 unless Read hands over a value, which then has to pass ReadPort.
    uint16_t number = 0;
    json[name].Read([&](const json::Value& value) { number = ClientSettings::ReadPort(value); });
    return number;
  };
  return {.ServerName = json["ServerName"].Text(),
          .ServerId = json["ServerId"].Text(),
          .Status = json["Status"].Int(),
          .Message = json["Message"].Text(),
          .GameIP = json["GameIP"].Text(),
          .GamePort = port("GamePort"),
          .ChatIP = json["ChatIP"].Text(),
          .ChatPort = port("ChatPort"),
          .PurchaseInfoURL = json["PurchaseInfoURL"].Text(),
          .NewsURL = json["NewsURL"].Text(),
          .FanfageURL = json["FanfageURL"].Text(),
          .ChatFilterURL = json["ChatFilterURL"].Text(),
          .TimeZoneShift = json["TimeZoneShift"].Int()};
}

void ReadClient(const Settings& json, ClientSettings& client) {
  client.ServerListAPI = json["ServerListAPI"].Text();
  client.PrivacyURL = json["PrivacyURL"].Text();
  using ServerId = ClientSettings::ServerConfigId;
  // Being active and being configured are separate: a server listed here needs its own entry under
  // "Servers", or GetServerConfigInfo finds nothing for it.
  for (const Settings& active : json["ActiveServers"].Items()) {
    active.Read([&](const json::Value& name) {
      client.ActiveConfigServers.push_back(Choice<ServerId>(kServers, name.Text()));
    });
  }
  for (const Settings& active : json["ActiveLanguages"].Items()) {
    active.Read([&](const json::Value& name) {
      client.ActiveConfigLanguagues.push_back(Choice<Language>(kLanguages, name.Text()));
    });
  }
  // Here and for the servers the member's name is the key, so it too must be one that Choice
  // knows.
  for (const auto& [name, language] : json["Languages"].AllMembers()) {
    language.Read([&](const json::Value& text) {
      client.LanguageNames[Choice<Language>(kLanguages, name)] = text.Text();
    });
  }
  for (const auto& [name, server] : json["Servers"].AllMembers()) {
    // The value itself is not used: ReadBuiltInServer takes the Settings around it to look up the
    // members by name.
    server.Read([&](const json::Value&) {
      client.ServerConfigs[Choice<ServerId>(kServers, name)] = ReadBuiltInServer(server);
    });
  }
  const Settings product = json["Product"];
  client.ProductInfo = {.VerMajor = product["VerMajor"].Int(),
                        .VerMinor = product["VerMinor"].Int(),
                        .VerBuild = product["VerBuild"].Int(),
                        .VerRevision = product["VerRevision"].Int(),
                        .GooglePlayURL = product["GooglePlayURL"].Text(),
                        .GoogleWebClientId = product["GoogleWebClientId"].Text()};
  const Settings test = json["TestLogin"];
  client.Email = test["Email"].Text();
  client.Password = test["Password"].Text();
  client.AccEmail = test["AccEmail"].Text();
  client.AccPassword = test["AccPassword"].Text();
}

}  // namespace

GameSettings& GameSettings::Instance() {
  // If an error escapes from the reading, the static stays unset and the next call reads the file
  // again.
  static GameSettings settings = Read<GameSettings>("Settings/GameSettings", ReadGame);
  return settings;
}

ClientSettings& ClientSettings::Instance() {
  static ClientSettings settings = Read<ClientSettings>("Settings/ClientSettings", ReadClient);
  return settings;
}

const ClientSettings::ServerConfig* ClientSettings::GetServerConfigInfo(ServerConfigId id) const {
  const auto found = ServerConfigs.find(id);
  // Null when the server has no entry. The pointer leads into the map, so it holds only as long as
  // that entry does.
  return found == ServerConfigs.end() ? nullptr : &found->second;
}

std::string ClientSettings::BuildVersion() const {
  // Versions 1, 2, 3 and revision 4 give "1.2.3 - rev: 4".
  return fmt::format("{}.{}.{} - rev: {}", ProductInfo.VerMajor, ProductInfo.VerMinor,
                     ProductInfo.VerBuild, ProductInfo.VerRevision);
}

std::optional<std::string> ClientSettings::GetClientLanguageName(Language language) const {
  const auto found = LanguageNames.find(language);
  return found == LanguageNames.end() ? std::nullopt : std::optional(found->second);
}

uint16_t ClientSettings::ReadPort(const json::Value& port) {
  const int number = port.Int();
  // Checked while still an int, since the cast would wrap: 70000 would become port 4464. 0 is let
  // through.
  if (number < 0 || number > 0xFFFF) throw json::Error(fmt::format("{} is no port", number));
  return static_cast<uint16_t>(number);
}

std::string ClientSettings::DeviceUniqueIdentifier() const {
  // The sources are tried in order: the id set by SetDeviceID, the platform's id, the network
  // card's address, and last a made-up one. Only the platform's id and the address are hashed.
  if (UseEditorDeviceId) return EditorDeviceId;
  std::string id = Device::Instance().identity->Id();
  if (id.empty()) {
    // Old phones have no id, but a network card. Newer ones give everybody the same address.
    constexpr std::string_view kNobodys = "020000000000";
    id = durable::Read("/sys/class/net/wlan0/address").value_or("");
    // Cuts the line end; without one, find gives npos and the full size stays.
    id.resize(std::min(id.find('\n'), id.size()));
    // The colons must go before the comparison: "02:00:00:00:00:00" becomes "020000000000" and is
    // then recognised as nobody's.
    std::erase(id, ':');
    if (id == kNobodys) id.clear();
  }
  return id.empty() ? MadeUpId() : getMd5Hash(id);
}

std::string ClientSettings::DeviceID() const {
  // The device is asked only while nothing is stored, so a later change of its hardware id, or a
  // late SetDeviceID, does not alter the answer.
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
  // MD5 of an empty text is a valid digest, the same for everyone, and would pass for a real id.
  return input.empty() ? std::string() : Md5(input);
}
