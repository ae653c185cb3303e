/*
 * Keeps the one GameFlow object and runs the game's main loop on it. OnCreated makes the object
 * known to the rest of the game, adds its helpers and starts MainLoop, which prepares settings and
 * texts, builds the state machine and then updates states, sign-in and network in each frame.
 * OnGameStateChange gives the machine the handler of a state. OnDestroyed closes the line and the
 * states before it withdraws the object.
 */
#include "app/game_flow.h"

#include "app/account_sign_in.h"
#include "app/announcements.h"
#include "app/battle_state.h"
#include "app/feature_states.h"
#include "app/game_login.h"
#include "app/intro/intro.h"
#include "app/local_notifications.h"
#include "app/screens/developer_console.h"
#include "app/startup.h"
#include "app/tutorial/tutorial.h"
#include "data/player/player.h"
#include "data/player_settings.h"
#include "framework/common_ui/game_ui.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/world.h"
#include "platform/device/device.h"
#include "platform/shell/openings.h"
#include "platform/shell/shell.h"
#include "platform/ui/input.h"
#include "session/game_analytics.h"
#include "session/game_request_sender.h"
#include "session/identity.h"

namespace {

GameFlow* instance = nullptr;

}  // namespace

GameFlow& GameFlow::Instance() {
  if (instance == nullptr) throw std::logic_error("the game has not been launched");
  return *instance;
}
GameFlow* GameFlow::Find() {
  return instance;
}

GameFlow& GameFlow::Launch() {
  // The states open their screens through GameUI, so it must exist before the game starts.
  if (!GameUI::Exists()) GameUI::Create();
  return Object::Create("GameFlow", World::Instance().Root()).Add<GameFlow>();
}

GameFlow::GameState GameFlow::CurrentState() const {
  // Init also stands for the time before MainLoop has built the machine, so callers may ask at any
  // moment after the launch.
  return states_ && states_->CurrentState() ? static_cast<GameState>(*states_->CurrentState())
                                            : Init;
}

void GameFlow::OnCreated() {
  instance = this;
  GameControl::Set(this);
  GameStates::Set(this);
  connection_ = &GetObject().Add<Connection>();
  QuestGuide::Set(&GetObject().Add<Tutorial>());
  clocks::SetTargetFrameRate(GameSettings::Instance().TargetFramerate);
  ui::Input::Instance().SetMultiTouch(false);
  GetObject().Add<LocalNotifications>();
  AnnounceNews(*this);
  login_dropped.Add(this, ForgetScreenAbove);
  // Comes last, as the loop works with the connection and the helpers set up above.
  StartTask(MainLoop());
}

void GameFlow::OnDestroyed() {
  connection_->HangUp("Exit game!");
  // Shut down while the instance and the interfaces are still set, so that whatever runs during it
  // can reach them. There is no machine if the object goes before MainLoop has built it.
  if (states_) states_->Shutdown();
  QuestGuide::Set(nullptr);
  GameStates::Set(nullptr);
  GameControl::Set(nullptr);
  instance = nullptr;
}

void GameFlow::ShowStartUI() {
  // DoLogin calls this on every attempt; a start screen that is still there is kept.
  if (!start_ui_) start_ui_ = GameUI::Instance().OpenNow(Template{"StartUI"}, Stays{});
}

void GameFlow::CloseStartUI() {
  GameUI::Instance().ReleaseUI(start_ui_.Get(), true);
}

void GameFlow::Quit() {
  shell::Leave();
}

Task GameFlow::MainLoop() {
  GameAnalytics::Init();
  FrameRate::Show();
  if (ClientSettings::Instance().IsMultiServers() && PlayerSettings::SelectedDefaultServer == 0) {
    PlayerSettings::GetDefaultServerConfigByPhoneSettings();
  }
  PlayerSettings::SelectedLanguage = 0;  // before any text is read
  GameAssets::ReadInitialTexts();
  LocalNotifications::InitNotification();

  const std::string device = ClientSettings::Instance().DeviceID();
  // Logs the last four characters at most. An id of 10 is cut at 6; one of 3 is cut at 3 - 3 = 0
  // and logged whole, where a plain size - 4 would wrap around.
  logging::Info("Game", "Device Id: ...{}",
                device.substr(device.size() - std::min<size_t>(4, device.size())));
  FacebookInit();
  GGInit();

  // Names are looked up by the state's number, so kStateNames must keep the order of the states.
  states_ = std::make_unique<GSMachine>(
      [](GSMachine::State state) { return std::string_view(kStateNames[state]); });
  states_->SetRefuge(Home);
  states_->Init(
      [this](GSMachine::State state) { return OnGameStateChange(static_cast<GameState>(state)); },
      Init);
  for (;;) {
    co_await NextFrame();
    // A failing step ends itself, never the game.
    Guarded("state", [this] { states_->StateUpdate(); });
    Guarded("sign-in", [this] { UpdateApple(); });
    // Runs after the state's step, so what changes here is seen by the state in the next frame.
    Guarded("network", [this] { connection_->UpdateNetwork(); });
  }
}

// Who runs each state.
GSMachine::UpdateStateDelegate GameFlow::OnGameStateChange(GameState state) {
  const auto run = [this](void (*on_state)(GameFlow&, GSMachine::StateEvent)) {
    return [this, on_state](GSMachine::StateEvent event) { on_state(*this, event); };
  };
  switch (state) {
    case Init:
      return run(Startup::GameInit);
    case AccountLogin:
      return run(AccountSignIn::GameAccountLogin);
    case Login:
      return run(GameLogin::OnState);
    case Intro:
      return run(Intro::GameIntro);
    case Home:
      return [this](GSMachine::StateEvent event) { GameHome(event); };
    case Battle:
      return run(GameBattle);
    default:
      // A state without a case above lands here and therefore needs a row in the table of
      // feature_states.cpp.
      return [this, state](GSMachine::StateEvent event) { OnFeatureState(*this, state, event); };
  }
}

// The constant exists for its initializer, which registers the report. Before the launch and after
// the exit the report is an empty value.
static const bool report = shell::RegisterReport("game", [] {
  json::Value state;
  GameFlow* game = GameFlow::Find();
  if (game == nullptr) return state;
  const PlayerState& player = Player();
  state.Set("state", GameFlow::kStateNames[game->CurrentState()]);
  state.Set("role", game->IsRoleLoaded());
  state.Set("connected",
            game->Net().NetClient() != nullptr && game->Net().NetClient()->Connected());
  state.Set("chat", game->Net().Chat().IsConnected());
  state.Set("player", player.Index().UserName());
  return state;
});
