#include "app/startup.h"

#include "data/announcements.h"
#include "data/player/word_filter.h"
#include "data/player_settings.h"
#include "data/tables.h"
#include "framework/common_ui/game_ui.h"
#include "platform/core/clock.h"
#include "platform/core/guard.h"
#include "platform/device/device.h"
#include "platform/device/downloads.h"
#include "platform/device/http.h"
#include "platform/shell/shell.h"
#include "session/sound/scene_sound.h"
#include "shop/payment_ui.h"
#include "texts/common.h"
#include "texts/launch.h"

namespace {

constexpr const char* kMasterData = "master-data";
constexpr double kServerListTime = 15;
constexpr float kContentServerTime = 5;  // without an answer the game starts with what it has

const std::string& ServerListAddress() {
  const std::string& given = shell::TheOptions().servers;
  return given.empty() ? ClientSettings::Instance().ServerListAPI : given;
}

// Tells of a failed download and waits until the player wants to try again.
Task AskToRetry() {
  GameUI& screens = GameUI::Instance();
  screens.HideLoading();  // it would cover the message
  const auto confirmed = std::make_shared<bool>(false);
  screens.ShowMessage(GameAssets::GetExtraText("error"), GameAssets::GetExtraText("download_error"),
                      [confirmed, &screens](MessageUI& message) {
                        screens.ReleaseUI(&message, true);
                        *confirmed = true;
                      });
  co_await Until([confirmed] { return *confirmed; });
  screens.ShowLoading(GameAssets::GetExtraText("checking_update"));
}

// Says how much has come while there is more to fetch.
Task TellOfDownload(downloads::Pending<bool> files) {
  int told = -1;
  while (!files->IsDone()) {
    const downloads::Progress progress = downloads::CurrentProgress();
    const int percent =
        static_cast<int>(progress.received * 100 / std::max<int64_t>(progress.total, 1));
    if (percent != std::exchange(told, percent)) {
      GameUI::Instance().ShowLoading(
          fmt::format("{}\n{}%", GameAssets::GetExtraText("download_update"), percent));
    }
    co_await NextFrame();
  }
}

// Brings the newest content, and says whether any came. An unreachable server is no reason to wait.
Task UpdateContent(bool& updated) {
  for (;;) {
    const auto check = downloads::CheckForUpdates();
    const double patience = clocks::RealSeconds() + static_cast<double>(kContentServerTime);
    co_await Until(
        [check, patience] { return check->IsDone() || clocks::RealSeconds() > patience; });
    if (!check->Succeeded()) co_return;
    const bool newer = !check->Value().empty();
    bool here = true;
    if (newer) {
      GameUI::Instance().ShowLoading(GameAssets::GetExtraText("download_update"));
      const auto catalogs = downloads::UpdateCatalogs(check->Value());
      co_await catalogs;
      here = catalogs->Succeeded();
    }
    if (here) {  // also the rest of what an earlier run began
      const auto files = downloads::Download(kMasterData);
      co_await TellOfDownload(files);
      here = files->Succeeded();
      updated |= here && files->Value();
    }
    if (here && !newer) co_return;
    if (!here) co_await AskToRetry();
  }
}

}  // namespace

void Startup::OnState(GameFlow& game, GSMachine::StateEvent event) {
  if (event != GSMachine::StateEvent::Enter) return;
  GameAssets::ReadInitialTexts();
  game.ShowStartUI();
  auto& startup = game.GetObject().GetOrAdd<Startup>();
  startup.StartTask(startup.InitFlow());
}

Task Startup::InitFlow() {
  GameUI::Instance().ShowLoading(GameAssets::GetExtraText("checking_update"));
  co_await downloads::Initialize();
  for (;;) {
    bool updated = false;
    co_await UpdateContent(updated);
    if (updated) game_data_loaded_ = false;
    co_await LoadGameData();
    const bool readable = GameAssets::TextsAreWhole() && GameAssets::TablesAreWhole();
    if (readable || !downloads::Discard()) break;
    game_data_loaded_ = false;
    co_await LoadGameData();  // the built-in texts can be read
    co_await AskToRetry();
  }
  SceneSound::Instance();  // touches are heard from here on
  co_await CheckServerStatus();
}

Task Startup::LoadGameData() {
  if (game_data_loaded_) co_return;
  game_data_loaded_ = true;
  co_await GameAssets::ReadAllTexts();
  co_await GameAssets::ReadAllExcels();
}

Task Startup::CheckServerStatus() {
  GameUI::Instance().ShowLoading(texts::FetchingServers());
  chat_filter_.Stop();  // it asks the server that is no longer chosen
  PlayerSettings::ResetServerConfigs();
  const auto list = http::Get(ServerListAddress());
  const double patience = clocks::RealSeconds() + kServerListTime;
  co_await Until([list, patience] { return list->IsDone() || clocks::RealSeconds() > patience; });
  if (list->Ok()) {
    Guarded("server list", [&] { PlayerSettings::ParseRemoteServerList(list->Body()); });
  }
  PlayerSettings::ReadDebugServer();
  chat_filter_ = StartTask(CheckUpdateChatFilter(-1));

  if (PlayerSettings::RemoteServerInfoList().empty()) {
    GameUI::Instance().ShowServerError(texts::ServerErrorTitle(), texts::NoServersMessage(),
                                       [this] { StartTask(CheckServerStatus()); });
    co_return;
  }
  const Session stored(*Device::Instance().secrets);
  if (!PlayerSettings::SelectedServerConfigInfo || stored.Value().empty() ||
      game_.account.ask_who) {
    game_.States().ChangeState(GameFlow::AccountLogin);
  } else {
    game_.SetupNetwork();
    game_.States().ChangeState(GameFlow::Login);
  }
}

Task Startup::CheckUpdateChatFilter(int version) {
  co_await Until([] { return PlayerSettings::SelectedServerConfigInfo.has_value(); });
  const int stored = PlayerSettings::ChatFilterVersion;
  bool renewed = false;
  if (stored == 0 || (stored != version && version >= 1)) {
    const auto words = http::Get(PlayerSettings::SelectedServerConfigInfo->ChatFilterURL);
    co_await words;
    if (words->Ok()) {
      PlayerSettings::ChatBadWords = std::string(words->Body());
      PlayerSettings::ChatFilterVersion = version;
      renewed = true;
    }
  }
  word_filter::InitFilterChat(renewed);
  co_await CheckNews();
  co_await LoadPaymentInfo();
}

Task Startup::CheckNews() {
  announcements::LoadReadNews();
  const auto news = http::Get(PlayerSettings::SelectedServerConfigInfo->NewsURL + "?id=0");
  co_await news;
  announcements::NewsData.clear();
  if (!news->Ok()) co_return;
  Guarded("news", [&] {
    const json::Value document = json::Parse(news->Body());
    for (const auto& [id, item] : document.AllMembers()) {
      announcements::NewsData[id] = item;
    }
    announcements::UpdateLatestNewsId();
  });
}

Task Startup::LoadPaymentInfo() {
  std::string address = PlayerSettings::SelectedServerConfigInfo->PurchaseInfoURL;
  if (const auto* by_default = PlayerSettings::DefaultServerConfigInfo();
      address.empty() && by_default) {
    address = by_default->PurchaseInfoURL;
  }
  const auto packs = http::Get(fmt::format("{}?pf={}", address, ClientSettings::Platform));
  co_await packs;
  PaymentUI::mNativePacks.clear();
  if (!packs->Ok()) co_return;
  Guarded("pack list", [&] {
    const json::Value document = json::Parse(packs->Body());
    for (const json::Value& pack : document.Items()) {
      const std::string id = pack["id"].Text();
      if (id.empty() || PaymentUI::mNativePacks.contains(id))
        throw json::Error("a pack without an id of its own");
      PaymentUI::mNativePacks[id] = pack;
    }
  });
}
