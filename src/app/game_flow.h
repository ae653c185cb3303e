#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "framework/game_control.h"
#include "framework/gs_machine.h"
#include "framework/scene_director.h"
#include "framework/ui_controller.h"
#include "models/forward/fights.h"
#include "models/forward/player.h"
#include "platform/core/component.h"
#include "platform/core/event.h"
#include "platform/json/json.h"
#include "protocol/sync/sync_object.h"
#include "session/connection.h"
#include "session/game_states.h"
#include "session/sign_in_services.h"

// The application controller: one object from launch to exit. It runs the game's states and leads
// from one to the next; what each of them does lies in a file of its own beside this one, and the
// line to the servers in `Connection`, on the same object.
class GameFlow : public Component, public GameControl, public GameStates, public SignInServices {
 public:
  static constexpr int INTRO_STEP_START = 1;
  static constexpr int INTRO_STEP_END = 1000;
  static constexpr const char* kStateNames[] = {
      "Init",        "AccountLogin", "Login",       "Intro",    "Home",     "ListHeroes",
      "Guild",       "Fighting",     "Battle",      "Campaign", "Activity", "Arena",
      "ThanhDamWar", "CoLoaWar",     "CoLoaCastle", "BinhLoan"};

  static GameFlow& Instance();
  static GameFlow* Find();  // none before the launch and after the exit
  static GameFlow& Launch();

  using Step = GameStates::Step;
  GSMachine& States() { return *states_; }
  GameState CurrentState() const;
  Connection& Net() const { return *connection_; }

  // --- Changes of state behind a fade ---
  // `captureHome`: the home screen stays to be seen behind the new one until the fade has ended.
  void HomeShowGameState(GameState state, std::shared_ptr<SceneLoader> sceneLoader = nullptr,
                         bool captureHome = true, Step onStepOut = nullptr);
  void PushGameState(GameState state, std::shared_ptr<SceneLoader> sceneLoader = nullptr,
                     bool captureHome = false, Step onStepOut = nullptr) override;
  void PopGameState(UIController* controller, bool destroy);
  void BackToHome(UIController* controller, bool destroy);
  void PlayGame();  // from the login to the story, or to the castle

  // In feature_states.cpp and battle_state.cpp.
  void EnterFromHome(GameState state) override;
  void OpenStateScreen(GameState state) override;
  void ReturnToCastle() override;
  void ShowBattle(Shared<models::FightingScript> fightScript, bool isRevenged,
                  Step onStepOut) override;
  void AfterBattle(Step act) override;

  // --- The login, its loss and its end; in relogin.cpp ---
  bool IsRoleLoaded() const override { return connection_->IsRoleLoaded(); }
  void SetupNetwork();       // new connections to the chosen server
  void NetworkRetry();       // after a lost line
  void Relogin();            // out, with new connections
  void DropLogin();          // Relogin, and an end to all that the old login began
  void ForceLoginAccount();  // DropLogin, with the account sign-in as the next step
  Event<> login_dropped;     // for what a login began beside the states' screens
  // After two failures in a row the server list is read anew: the account server or the game server
  // may have moved.
  void LineFailed();
  void LineHolds() { line_failures_ = 0; }

  // --- The account and its characters ---
  struct Account {  // as the account server has told in this run
    std::vector<Shared<const models::Character>> characters;
    bool signed_in = false;
    bool _forceShowAccountLogin = false;  // the next sign-in is the player's choice
  };
  Account account;
  void ShowStartUI();  // behind every sign-in
  void CloseStartUI();

  int savedIntroStep = 0;
  // Whether the story is over; whoever plays it says so.
  bool IsIntroFinished() const override { return intro_finished_; }
  void SetIntroFinished(bool finished) { intro_finished_ = finished; }
  void Quit() override;

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  Task MainLoop();
  GSMachine::UpdateStateDelegate OnGameStateChange(GameState state);

  void ShowNetErrorAndRetry();
  void ComeBack(const JoinGameResponse& reply);
  Task AwaitRoleAnew();
  void BeginAnew();
  void EndPlay();  // all that a login began
  void RegisterCommands();
  void HearGame(::NetClient& game);
  void HearChat(::NetClient& chat);
  void RoleLoaded(int coloa_flag_icon);

  void GameHome(GSMachine::StateEvent event);
  Task TellArrival();
  std::shared_ptr<TransitionFade> Fade(float seconds) const;
  void ReleaseHome();
  void LeaveHome(Step enter, std::shared_ptr<SceneLoader> sceneLoader, bool captureHome,
                 Step onStepOut);

  std::unique_ptr<GSMachine> states_;
  Connection* connection_ = nullptr;  // on the same object

  Ref<UIController> start_ui_;
  Ref<UIController> home_ui_;

  int line_failures_ = 0;     // since it last held
  bool role_is_new_ = false;  // after a lost line
  double fade_began_ = 0;     // when the fade into the game began
  bool arrived_ = false;      // in the castle, in this run
  bool intro_finished_ = true;
  // The player's as he came back, until the role is whole: who then has none or another has begun
  // anew on another phone.
  int kingdom_before_ = 0;
};
