/*
 * Reads and writes the player's settings on the device and keeps the server list, the chosen
 * server and the agreed prices in memory. A saved value goes to the device's store at each read
 * and each write, with nothing cached between. The notification switches are different: they are
 * loaded once, edited in place and stored when SaveNotiSettings is called. The server list is
 * replaced as a whole by each document that parses, after which the saved server id is looked up
 * in it again.
 */
#include "data/player_settings.h"

#include <map>

#include "platform/core/log.h"
#include "platform/device/device.h"
#include "platform/json/json.h"

template <>
int Saved<int>::Get() const {
  return Device::Instance().settings->GetInt(key_, number_);
}
// A switch is stored as a number: 1 and above is on, 0 and below is off.
template <>
bool Saved<bool>::Get() const {
  return Device::Instance().settings->GetInt(key_, number_) > 0;
}
template <>
std::string Saved<std::string>::Get() const {
  return Device::Instance().settings->GetText(key_, text_);
}

// Const because the object holds just the key and the fallback, while the value lives in the
// device's store. Each assignment also calls Save, so setting three values in a row saves three
// times.
template <class T>
const Saved<T>& Saved<T>::operator=(const T& value) const {
  SavedSettings& settings = *Device::Instance().settings;
  if constexpr (std::is_same_v<T, std::string>) {
    settings.SetText(key_, value);
  } else {
    settings.SetInt(key_, static_cast<int>(value));
  }
  settings.Save();
  return *this;
}

// Tells a stored value from the fallback, which Get can't: a stored 0 and a missing key with
// fallback 0 read the same.
template <class T>
bool Saved<T>::Exists() const {
  return Device::Instance().settings->Has(key_);
}

// The bodies of assignment and Exists are in this source file, so other files can link just the
// types listed here. A further type needs its own Get and a line here.
template class Saved<int>;
template class Saved<bool>;
template class Saved<std::string>;

// constinit has these built at compile time, so static initialisers elsewhere can't meet them half
// made. The device is first touched when a value is read or written.
constinit const Saved<int> PlayerSettings::SelectedDefaultServer("SelectedServer", 0);
constinit const Saved<std::string> PlayerSettings::SelectedRemoteServerId("SelectedRemoteServer",
                                                                          "");
constinit const Saved<int> PlayerSettings::SelectedLanguage("SelectedLanguage", -1);
constinit const Saved<int> PlayerSettings::LocalAttackForceFormation("LocalAttackForceFormation",
                                                                     0);
constinit const Saved<int> PlayerSettings::ChatFilterVersion("ChatFilterVersion", 0);
constinit const Saved<std::string> PlayerSettings::ChatBadWords("ChatBadWords", "");
constinit const Saved<std::string> PlayerSettings::OriginalDeviceId("OriginalDeviceId", "");
constinit const Saved<bool> PlayerSettings::MusicOn("MusicOn", 1);
constinit const Saved<bool> PlayerSettings::SfxOn("SfxOn", 1);
constinit const Saved<bool> PlayerSettings::NotiSwitch("NotiOn", 1);
constinit const Saved<bool> PlayerSettings::IsShowTutorialQuestHint("TutorialQuest", 1);
constinit const Saved<int> PlayerSettings::LastReadNews("READ_NEWS", 0);

bool PlayerSettings::InitializedNotify = false;
std::optional<ClientSettings::ServerConfig> PlayerSettings::SelectedServerConfigInfo;
std::string PlayerSettings::AccountServerIP;
uint16_t PlayerSettings::AccountServerPort = 0;
int PlayerSettings::ServerVersion = 0;
bool PlayerSettings::EnableUpdateAccount = false;
bool PlayerSettings::EnableDeleteAccount = false;
bool PlayerSettings::SkipPlayRewardAnimVFX = false;

// Loading and saving both walk this table, so a new switch needs a row here and the array size
// raised here and in the header. The names are the keys in the stored JSON: after a rename, the
// choice stored under the old name is no longer found.
const NotiSettings::Switch NotiSettings::kSwitches[11] = {
    {"Upgrade", &NotiSettings::Upgrade},
    {"Research", &NotiSettings::Research},
    {"RecruitSoldier", &NotiSettings::RecruitSoldier},
    {"RecruitTicket", &NotiSettings::RecruitTicket},
    {"Patrol", &NotiSettings::Patrol},
    {"DelayQuest", &NotiSettings::DelayQuest},
    {"SaleOff", &NotiSettings::SaleOff},
    {"Arena", &NotiSettings::Arena},
    {"TDC", &NotiSettings::TDC},
    {"Coloa", &NotiSettings::Coloa},
    {"ChieuHien", &NotiSettings::ChieuHien},
};

namespace {

constexpr const char* kNotiSettings = "NotiSettings";

std::optional<NotiSettings> notifications;  // none until they are first asked for
std::vector<ClientSettings::ServerConfig> remote_servers;
std::map<int, int64_t> confirm_cash;  // the highest price agreed to for good

ClientSettings::ServerConfig ReadListedServer(const json::Value& server) {
  constexpr int kTimeZone = 7;  // all servers of the list stand in Vietnam
  return {.ServerName = server["server_name"].Text(),
          .ServerId = server["server_id"].Text(),
          .Status = server["status"].Int(),
          .Message = server["message"].Text(),
          .GameIP = server["game_ip"].Text(),
          .GamePort = ClientSettings::ReadPort(server["game_port"]),
          .ChatIP = server["chat_ip"].Text(),
          .ChatPort = ClientSettings::ReadPort(server["chat_port"]),
          .PurchaseInfoURL = server["purchase_info_url"].Text(),
          .NewsURL = server["news_url"].Text(),
          .ChatFilterURL = server["chat_filter_url"].Text(),
          .TimeZoneShift = kTimeZone};
}

}  // namespace

NotiSettings& PlayerSettings::Notifications() {
  if (notifications) return *notifications;
  // The defaults are in place before anything is read, so empty or unreadable text leaves them
  // standing, and later calls return this same object without trying again.
  notifications.emplace();
  const std::string saved = Device::Instance().settings->GetText(kNotiSettings);
  if (saved.empty()) return *notifications;
  try {
    const json::Value json = json::Parse(saved);
    // Filled apart from the shared object, so that an error halfway through leaves no mixture of
    // read and default switches.
    NotiSettings read;
    for (const auto& [name, on] : NotiSettings::kSwitches) read.*on = json[name].Bool(true);
    *notifications = read;
  } catch (const json::Error& error) {
    logging::Warning("Settings", "notification switches can't be read: {}", error.what());
  }
  return *notifications;
}

void PlayerSettings::SaveNotiSettings() {
  // Never read means never changed: what is stored holds.
  if (!notifications) return;
  json::Value json;
  for (const auto& [name, on] : NotiSettings::kSwitches) json.Set(name, (*notifications).*on);
  Device::Instance().settings->SetText(kNotiSettings, json::Write(json));
  Device::Instance().settings->Save();
}

void PlayerSettings::ClearSettings() {
  MusicOn = true;
  SfxOn = true;
}

void PlayerSettings::ParseRemoteServerList(std::string_view text) {
  // Read whole before anything changes: a web page in its place leaves the list as it was.
  const json::Value document = text.empty() ? json::Value() : json::Parse(text);
  if (!document.IsNull() && !document.IsObject()) throw json::Error("no server list");
  std::vector<ServerConfig> servers;
  for (const json::Value& entry : document["game_servers"].Items()) {
    ServerConfig server = ReadListedServer(entry);
    const auto same = std::find_if(servers.begin(), servers.end(), [&](const ServerConfig& known) {
      return known.ServerId == server.ServerId;
    });
    // The last entry with an id wins and takes the later place: ids A, B, A give B and then the
    // second A.
    if (same != servers.end()) servers.erase(same);
    servers.push_back(std::move(server));
  }
  // Empty text makes a null document, which leaves the account server's address and port as they
  // were.
  if (!document.IsNull()) {
    const json::Value& account = document["account_server"];
    // The port is read before either field changes, so if that reading throws, the old address
    // keeps its old port.
    const uint16_t port = ClientSettings::ReadPort(account["account_server_port"]);
    AccountServerIP = account["account_server_ip"].Text();
    AccountServerPort = port;
  }
  // Pointers from FindRemoteServer and references into the old list end here, so callers must not
  // hold them across a new list.
  remote_servers = std::move(servers);

  if (remote_servers.empty()) {
    logging::Info("Settings", "No remote servers found!");
    return;
  }
  const std::string selected = SelectedRemoteServerId;
  const ServerConfig* server = FindRemoteServer(selected);
  if (server == nullptr) {
    logging::Info("Settings", "Selected remote server id not found: {}", selected);
    return;
  }
  logging::Info("Settings", "Selected remote server id: {}", selected);
  // A saved server that is listed with a Status other than 0 stays saved but leaves no
  // configuration selected.
  SelectedServerConfigInfo.reset();
  if (server->Status == 0) SelectedServerConfigInfo = *server;
}

// The id must be in the current list, so ParseRemoteServerList has to come first. An unknown id
// throws before anything is saved.
void PlayerSettings::SelectRemoteServer(const std::string& serverId) {
  const ServerConfig* server = FindRemoteServer(serverId);
  if (server == nullptr) throw std::invalid_argument("no server " + serverId);
  SelectedRemoteServerId = serverId;
  // A copy, so the selection outlasts the list it was taken from.
  SelectedServerConfigInfo = *server;
}

void PlayerSettings::ResetServerConfigs() {
  SelectedServerConfigInfo.reset();
  const auto& active = ClientSettings::Instance().ActiveConfigServers;
  // With no active server the choice falls back to 0, the same number as the setting's own
  // fallback. The saved remote server id is not touched.
  SelectedDefaultServer = active.empty() ? 0 : static_cast<int>(active.front());
  SelectedLanguage = static_cast<int>(Language::VI);
}

void PlayerSettings::ReadDebugServer() {
  ClientSettings& settings = ClientSettings::Instance();
  for (std::string* test :
       {&settings.Email, &settings.Password, &settings.AccEmail, &settings.AccPassword}) {
    test->clear();
  }
}

// Asks nothing of the phone: the choice is fixed to VN and saved.
void PlayerSettings::GetDefaultServerConfigByPhoneSettings() {
  SelectedDefaultServer = static_cast<int>(ClientSettings::ServerConfigId::VN);
}

const ClientSettings::ServerConfig* PlayerSettings::DefaultServerConfigInfo() {
  return ClientSettings::Instance().GetServerConfigInfo(
      static_cast<ClientSettings::ServerConfigId>(SelectedDefaultServer.Get()));
}

const std::vector<ClientSettings::ServerConfig>& PlayerSettings::RemoteServerInfoList() {
  return remote_servers;
}

// The pointer leads into remote_servers and is good until the list is next replaced; null means
// that no server has this id.
const ClientSettings::ServerConfig* PlayerSettings::FindRemoteServer(std::string_view serverId) {
  for (const ServerConfig& server : remote_servers) {
    if (server.ServerId == serverId) return &server;
  }
  return nullptr;
}

void PlayerSettings::GetLanguageByPhoneSettings() {
  const DeviceIdentity& device = *Device::Instance().identity;
  const std::string language = device.Language(), region = device.Region();
  Language chosen = Language::EN;
  if (language == "vi" || region == "VN") chosen = Language::VI;
  // Comes last so that it overrides the line above: language "vi" with region "TW" gives TW. The
  // search also accepts a language such as "zh-TW" when the region is another.
  if (region == "TW" || language.find("TW") != std::string::npos) chosen = Language::TW;
  SelectedLanguage = static_cast<int>(chosen);
}

int PlayerSettings::GetSelectedLanguageLogin() {
  switch (SelectedLanguageId()) {
    case Language::VI:
      return 1;
    case Language::TW:
      return 4;
    // English and unknown values end here.
    default:
      return 2;
  }
}

// With 100 agreed for an action, prices of 80 and 100 pass unasked and 101 asks again. An action
// with no agreed price asks at any price. The agreements are not saved, so a restart forgets them.
bool PlayerSettings::ActionNeedShowConfirmCash(int requestId, int64_t price) {
  const auto agreed = confirm_cash.find(requestId);
  return agreed == confirm_cash.end() || price > agreed->second;
}

void PlayerSettings::SetActionNeedShowConfirmCash(int requestId, int64_t price, bool needShow) {
  if (needShow) {
    confirm_cash.erase(requestId);
  } else {
    // Replaces the earlier price even when the new one is lower.
    confirm_cash[requestId] = price;
  }
}

void PlayerSettings::AskAgainForCash() {
  confirm_cash.clear();
}
