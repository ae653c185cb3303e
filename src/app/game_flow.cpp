#include "app/game_flow.h"

#include "app/game_analytics.h"
#include "app/game_request_road.h"
#include "app/identity.h"
#include "app/local_notifications.h"
#include "app/screens/developer_console.h"
#include "data/player/player_settings.h"
#include "framework/common_ui/game_ui.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/world.h"
#include "platform/device/device.h"
#include "platform/shell/openings.h"
#include "platform/shell/shell.h"
#include "platform/ui/input.h"

namespace {

GameFlow* instance = nullptr;

std::map<int, GameFlow::StateHandler>& Handlers() {
  static std::map<int, GameFlow::StateHandler> handlers;
  return handlers;
}

const bool opening =
    shell::RegisterOpening("", [](const std::vector<std::string>&) { GameFlow::Launch(); });

}  // namespace

GameFlow& GameFlow::Instance() {
  if (instance == nullptr) throw std::logic_error("the game has not been launched");
  return *instance;
}
GameFlow* GameFlow::Find() {
  return instance;
}

GameFlow& GameFlow::Launch() {
  if (!GameUI::Exists()) GameUI::Create();
  return Object::Create("GameFlow", World::Instance().Root()).Add<GameFlow>();
}

bool GameFlow::RegisterState(GameState state, StateHandler handler) {
  Handlers()[state] = std::move(handler);
  return true;
}

GameFlow::GameState GameFlow::CurrentState() const {
  return states_ && states_->CurrentState() ? static_cast<GameState>(*states_->CurrentState())
                                            : Init;
}

void GameFlow::OnCreated() {
  instance = this;
  GameControl::Set(this);
  road_ = std::make_unique<GameRequestRoad>(*this);
  RequestRoad::Set(road_.get());
  clocks::SetTargetFrameRate(GameSettings::Instance().TargetFramerate);
  ui::Input::Instance().SetMultiTouch(false);
  GetObject().Add<LocalNotifications>();
  StartTask(MainLoop());
}

void GameFlow::OnDestroyed() {
  // Closed without their callbacks: no error and no retry while the game ends.
  for (::NetClient* client : {static_cast<::NetClient*>(net_client_.get()),
                              static_cast<::NetClient*>(chat_client_.get())}) {
    if (client == nullptr) continue;
    client->SetDisconnectedDelegate(nullptr);
    client->Disconnect("Exit game!");
  }
  if (states_) states_->Shutdown();
  RequestRoad::Set(nullptr);
  GameControl::Set(nullptr);
  instance = nullptr;
}

void GameFlow::Quit() {
  shell::Leave();
}

Task GameFlow::MainLoop() {
  GameAnalytics::Init();
  LocalNotifications::InitNotification();
  FrameRate::Show();
  if (ClientSettings::Instance().IsMultiServers() && PlayerSettings::SelectedDefaultServer == 0) {
    PlayerSettings::GetDefaultServerConfigByPhoneSettings();
  }
  if (PlayerSettings::SelectedLanguage < 0) PlayerSettings::SelectedLanguage = 0;

  const std::string device = ClientSettings::Instance().DeviceID();
  logging::Info("Game", "Device Id: ...{}",
                device.substr(device.size() - std::min<size_t>(4, device.size())));
  FacebookInit();
  GGInit();

  states_ = std::make_unique<GSMachine>(
      [](GSMachine::State state) { return std::string_view(kStateNames[state]); });
  const auto handler_of = [this](GSMachine::State state) -> GSMachine::UpdateStateDelegate {
    using Handler = void (GameFlow::*)(GSMachine::StateEvent);
    static const std::map<int, Handler> own = {
        {Init, &GameFlow::GameInit}, {Login, &GameFlow::GameLogin}, {Home, &GameFlow::GameHome}};
    if (const auto found = Handlers().find(state); found != Handlers().end()) {
      return [this, run = found->second](GSMachine::StateEvent event) { run(*this, event); };
    }
    if (const auto found = own.find(state); found != own.end()) {
      return [this, run = found->second](GSMachine::StateEvent event) { (this->*run)(event); };
    }
    return nullptr;
  };
  states_->Init(handler_of, Init);
  for (;;) {
    co_await NextFrame();
    // A failing step ends itself, never the game.
    Guarded("state", [this] { states_->StateUpdate(); });
    Guarded("sign-in", [this] { UpdateApple(); });
    Guarded("network", [this] { UpdateNetwork(); });
  }
}

bool GameFlow::TakeNetworkRetryOK() {
  return std::exchange(network_retry_ok_, false);
}

static const bool report = shell::RegisterReport("game", [] {
  json::Value state;
  GameFlow* game = GameFlow::Find();
  if (game == nullptr) return state;
  const PlayerModel& player = PlayerModel::Instance();
  state.Set("state", GameFlow::kStateNames[game->CurrentState()]);
  state.Set("role", game->IsRoleLoaded());
  state.Set("connected", game->NetClient() != nullptr && game->NetClient()->Connected());
  state.Set("chat", game->NetChatClient() != nullptr && game->NetChatClient()->Connected());
  state.Set("player", player.Index().UserName());
  return state;
});
