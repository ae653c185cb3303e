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
  chat_ = std::make_unique<GameChat>(*this);
  Handlers().try_emplace(Home,
                         [](GameFlow& game, GSMachine::StateEvent event) { game.GameHome(event); });
  clocks::SetTargetFrameRate(GameSettings::Instance().TargetFramerate);
  ui::Input::Instance().SetMultiTouch(false);
  GetObject().Add<LocalNotifications>();
  StartTask(MainLoop());
}

void GameFlow::OnDestroyed() {
  HangUp("Exit game!");
  if (states_) states_->Shutdown();
  RequestRoad::Set(nullptr);
  GameControl::Set(nullptr);
  instance = nullptr;
}

void GameFlow::ShowStartUI() {
  if (!start_ui_) start_ui_ = GameUI::Instance().ShowUIOnTop<UIController>("UI/StartUI", 0);
}

void GameFlow::CloseStartUI() {
  GameUI::Instance().ReleaseUI(start_ui_.Get(), true);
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
    const auto found = Handlers().find(state);
    if (found == Handlers().end()) return nullptr;
    return [this, run = found->second](GSMachine::StateEvent event) { run(*this, event); };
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
  state.Set("chat", game->Chat().IsConnected());
  state.Set("player", player.Index().UserName());
  return state;
});
