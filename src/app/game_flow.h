#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "app/chat.h"
#include "app/sign_in_services.h"
#include "data/player/player_model.h"
#include "framework/game_control.h"
#include "framework/gs_machine.h"
#include "framework/scene_director.h"
#include "framework/ui_controller.h"
#include "platform/core/component.h"
#include "platform/core/event.h"
#include "protocol/wire/net_tcp_client2.h"

class GameRequestRoad;
class JoinGameResponse;

// The application controller: one object from launch to exit. It runs the game's states, owns the
// connections and the session, and hands what the servers send to the player's model. What it does
// in each part of the game lies in a file of its own beside this one.
class GameFlow : public Component, public GameControl, public SignInServices {
 public:
  enum GameState {
    Init,
    AccountLogin,
    Login,
    Intro,
    Home,
    ListHeroes,
    Guild,
    Fighting,
    Battle,
    Campaign,
    Activity,
    Arena,
    ThanhDamWar,
    CoLoaWar,
    CoLoaCastle,
    BinhLoan
  };
  static constexpr int INTRO_STEP_START = 1;
  static constexpr int INTRO_STEP_END = 1000;
  static constexpr const char* kStateNames[] = {
      "Init",        "AccountLogin", "Login",       "Intro",    "Home",     "ListHeroes",
      "Guild",       "Fighting",     "Battle",      "Campaign", "Activity", "Arena",
      "ThanhDamWar", "CoLoaWar",     "CoLoaCastle", "BinhLoan"};

  static GameFlow& Instance();
  static GameFlow* Find();  // none before the launch and after the exit
  static GameFlow& Launch();

  // States that other files and features bring. True, so that a static bool can call it.
  using StateHandler = std::function<void(GameFlow& game, GSMachine::StateEvent event)>;
  static bool RegisterState(GameState state, StateHandler handler);
  // Pushes that a feature answers with a screen of its own. Run for each new connection.
  static bool RegisterListener(std::function<void(::NetClient& game)> listener);

  GSMachine& States() { return *states_; }
  GameRequestRoad& Road() { return *road_; }
  GameState CurrentState() const;

  // --- Changes of state behind a fade ---
  using Step = std::function<void()>;
  // `captureHome`: the home screen stays to be seen behind the new one until the fade has ended.
  void HomeShowGameState(GameState state, std::shared_ptr<SceneLoader> sceneLoader = nullptr,
                         bool captureHome = true, Step onStepOut = nullptr,
                         Step onStepIn = nullptr);
  void PushGameState(GameState state, std::shared_ptr<SceneLoader> sceneLoader = nullptr,
                     bool captureHome = false, Step onStepOut = nullptr, Step onStepIn = nullptr);
  void PopGameState(UIController* controller, bool destroy);
  void BackToHome(UIController* controller, bool destroy);
  void PlayGame();  // from the login to the story, or to the castle

  // --- Connections and session ---
  NetTCPClient2* NetClient() const { return net_client_.get(); }
  GameChat& Chat() const { return *chat_; }
  Session& NetSession() const { return *session_; }
  bool IsRoleLoaded() const override { return role_loaded_; }
  bool TakeNetworkRetryOK();  // once after each retry that rejoined the game

  void SetupNetwork();
  void ConnectServer(Step connectOK, Step onConnectError, Step onDisconnected);
  struct JoinForm {
    std::string account_token, server_id, email, password, character_id;
  };
  using OnJoined = std::function<void(const std::shared_ptr<JoinGameResponse>& reply)>;
  void Join(const JoinForm& form, OnJoined cb);
  void NetworkRetry();       // after a loss
  void Relogin();            // new connections, which know nobody
  void DropLogin();          // the same, with all that played in the old ones
  void ForceLoginAccount();  // the same, towards the account sign-in
  // For whoever keeps something beside the states' screens: the story, the guide.
  Event<> LoginDropped;
  Event<> Rejoined;  // after a lost connection, which took all unanswered requests with it
  void ShowUpdateClient(Step onShown = [] {});
  void RequireClientUpdate();

  // --- The account and its characters ---
  struct Account {  // as its server has told in this run
    std::vector<Shared<const models::Character>> characters;
    bool signed_in = false;
    bool ask_who = false;  // the next sign-in is the player's choice
  };
  Account account;
  void ShowStartUI();  // behind every sign-in
  void CloseStartUI();

  // The first page of the guild list, for players without a guild; fetched anew when it is gone.
  struct GuildPage {
    std::vector<Shared<const models::Guild>> guilds;
    int32_t count = 0;  // of all guilds
  };
  std::optional<GuildPage> FirstGuilds;
  // Those above and below the player, for the choice of an enemy.
  std::vector<Shared<const models::Index>> Opponents;

  // The packs on sale for money, by id; each as the server describes it.
  std::map<std::string, json::Value> mNativePacks;
  int savedIntroStep = 0;
  // Whether the story is over; whoever plays it says so.
  bool IsIntroFinished() const override { return intro_finished_; }
  void SetIntroFinished(bool finished) { intro_finished_ = finished; }
  void Quit() override;

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  Task MainLoop();

  // Each frame, and after a loss.
  void UpdateNetwork();
  void HangUp(const std::string& why);  // without callbacks: no error and no retry
  Task DoConnectServer(Step connectOK, Step onError, Step onDisconnected);
  void ReceiveJoinGameResponse(const JoinGameResponse& reply);
  void ShowNetErrorAndRetry();
  void RegisterCommands();
  void HearGame(::NetClient& game);
  void HearChat(::NetClient& chat);
  void RoleLoaded(int coloaFlagIcon);

  void GameHome(GSMachine::StateEvent event);
  Task TellArrival();
  std::shared_ptr<TransitionFade> Fade(float seconds) const;
  void ReleaseHome();
  void LeaveHome(Step enter, std::shared_ptr<SceneLoader> sceneLoader, bool captureHome,
                 Step onStepOut, Step onStepIn);

  std::unique_ptr<GSMachine> states_;
  std::unique_ptr<GameRequestRoad> road_;
  std::shared_ptr<Session> session_;
  std::unique_ptr<NetTCPClient2> net_client_;
  std::unique_ptr<GameChat> chat_;

  Ref<UIController> start_ui_;
  Ref<UIController> home_ui_;

  bool role_loaded_ = false;
  double fade_began_ = 0;  // the one that leads into the game
  bool arrived_ = false;   // in the castle, in this run
  bool intro_finished_ = true;
  bool network_retry_ok_ = false;

  bool should_update_network_ = false;
  bool net_connected_ = false;
  TaskHandle connecting_;
};
