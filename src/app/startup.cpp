/*
 * Brings the game from its first screen to a login state. GameInit starts InitFlow, which updates
 * the content, loads texts and tables, and then reads the server list in CheckServerStatus. That
 * step goes on to Login or AccountLogin, while a second task, documents_, fetches the word filter,
 * news and packs of the chosen server. The tasks share their state through PlayerSettings, above
 * all SelectedServerConfigInfo.
 */
#include "app/startup.h"

#include "app/content_update.h"
#include "data/announcements.h"
#include "data/cash_packs.h"
#include "data/player/chat_store.h"
#include "data/player/player.h"
#include "data/player/word_filter.h"
#include "data/player_settings.h"
#include "data/tables.h"
#include "framework/common_ui/game_ui.h"
#include "platform/core/guard.h"
#include "platform/core/time_limit.h"
#include "platform/device/device.h"
#include "platform/device/http.h"
#include "platform/shell/shell.h"
#include "session/sound/scene_sound.h"
#include "texts/common.h"
#include "texts/launch.h"

namespace {

constexpr float kServerListTime = 15;

const std::string& ServerListAddress() {
  const std::string& given = shell::TheOptions().servers;
  // A list address given in the options goes before the one in the settings.
  return given.empty() ? ClientSettings::Instance().ServerListAPI : given;
}

}  // namespace

void Startup::GameInit(GameFlow& game, GSMachine::StateEvent event) {
  if (event != GSMachine::StateEvent::Enter) return;
  GameAssets::ReadInitialTexts();
  game.ShowStartUI();
  // Entering the state again finds the same component, so game_data_loaded_ keeps its value and
  // the data is not read twice.
  auto& startup = game.GetObject().GetOrAdd<Startup>();
  startup.StartTask(startup.InitFlow());
}

Task Startup::InitFlow() {
  GameUI::Instance().ShowLoading(GameAssets::GetExtraText("checking_update"));
  bool updated = false;
  co_await UpdateDynamicData(updated);
  // New content makes what was read before out of date, so the flag is cleared to have it read
  // again.
  if (updated) game_data_loaded_ = false;
  co_await LoadGameData();
  SceneSound::Instance();  // touches are heard from here on
  co_await CheckServerStatus();
}

Task Startup::LoadGameData() {
  if (game_data_loaded_) co_return;
  // Set before the first wait, so that a second call in the meantime does not start another read.
  game_data_loaded_ = true;
  co_await GameAssets::ReadAllTexts();
  co_await GameAssets::ReadAllExcels();
}

Task Startup::CheckServerStatus() {
  GameUI::Instance().ShowLoading(texts::FetchingServers());
  documents_.Stop();  // they are those of the server that is no longer chosen
  PlayerSettings::ResetServerConfigs();
  co_await ReadServerList();
  PlayerSettings::ReadDebugServer();
  // Runs beside the login and waits by itself until a server is chosen, which may happen only on a
  // later screen.
  documents_ = StartTask(LoadServerDocuments());

  if (PlayerSettings::RemoteServerInfoList().empty()) {
    GameUI::Instance().ShowServerError(texts::ServerErrorTitle(), texts::NoServersMessage(),
                                       [this] { StartTask(CheckServerStatus()); });
    co_return;
  }
  const Session stored(*Device::Instance().secrets);
  // Going straight to Login takes a chosen server, a stored session and no demand for the account
  // screen. If one is lacking, the player signs in by hand.
  if (!PlayerSettings::SelectedServerConfigInfo || stored.Value().empty() ||
      game_.account._forceShowAccountLogin) {
    game_.States().ChangeState(GameFlow::AccountLogin);
  } else {
    game_.SetupNetwork();
    game_.States().ChangeState(GameFlow::Login);
  }
}

Task Startup::ReadServerList() {
  const auto list = http::Get(ServerListAddress());
  // The time limit lives inside the mutable lambda, so it is the same one at each check and ends
  // the wait even if no answer comes.
  co_await Until([list, patience = TimeLimit(kServerListTime)]() mutable {
    return list->IsDone() || patience.IsUp();
  });
  if (!list->Ok()) co_return;
  const auto chosen = PlayerSettings::SelectedServerConfigInfo;
  Guarded("server list", [&] { PlayerSettings::ParseRemoteServerList(list->Body()); });
  // Who plays on a server that has closed since stays there.
  if (!PlayerSettings::SelectedServerConfigInfo) PlayerSettings::SelectedServerConfigInfo = chosen;
}

void Startup::FindServersAnew() {
  // A read that is still running is left to finish instead of starting a second.
  if (!servers_.IsRunning()) servers_ = StartTask(ReadServerList());
}

Task Startup::LoadServerDocuments() {
  // The three steps below use the chosen server without checking for it.
  co_await Until([] { return PlayerSettings::SelectedServerConfigInfo.has_value(); });
  co_await CheckUpdateChatFilter();
  co_await CheckNews();
  co_await LoadPaymentInfo();
}

// Once for each device: no start asks for a newer version.
Task Startup::CheckUpdateChatFilter() {
  constexpr int kWhicheverThereIs = -1;
  word_filter::InitFilterChat(false);
  if (PlayerSettings::ChatFilterVersion == 0) {
    const auto words = http::Get(PlayerSettings::SelectedServerConfigInfo->ChatFilterURL);
    co_await words;
    if (words->Ok()) {
      word_filter::TakeBadWords(words->Body());
      // Set only after a successful download: a failure leaves 0, so the next run tries again,
      // while -1 keeps later runs from asking.
      PlayerSettings::ChatFilterVersion = kWhicheverThereIs;
    }
  }
  Player().Chat().FilterAnew();
}

Task Startup::CheckNews() {
  announcements::LoadReadNews();
  const auto news = http::Get(PlayerSettings::SelectedServerConfigInfo->NewsURL + "?id=0");
  co_await news;
  // Cleared before the answer is checked, so a failed request leaves no news rather than that of
  // the server before.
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
  // A server without an address of its own for packs uses the default server's.
  if (const auto* by_default = PlayerSettings::DefaultServerConfigInfo();
      address.empty() && by_default) {
    address = by_default->PurchaseInfoURL;
  }
  const auto packs = http::Get(fmt::format("{}?pf={}", address, ClientSettings::Platform));
  co_await packs;
  cash_packs::mNativePacks.clear();
  if (!packs->Ok()) co_return;
  Guarded("pack list", [&] {
    const json::Value document = json::Parse(packs->Body());
    for (const json::Value& pack : document.Items()) {
      const std::string id = pack["id"].Text();
      // An empty or repeated id ends the reading: of packs a, b, a, the first two stay in the map
      // and the third throws.
      if (id.empty() || cash_packs::mNativePacks.contains(id))
        throw json::Error("a pack without an id of its own");
      cash_packs::mNativePacks[id] = pack;
    }
  });
}
