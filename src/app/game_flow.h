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
class SelectCharacterUI;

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

  // --- Connections and session ---
  NetTCPClient2* NetClient() const { return net_client_.get(); }
  GameChat& Chat() const { return *chat_; }
  Session& NetSession() const { return *session_; }
  bool IsRoleLoaded() const override { return role_loaded_; }
  bool TakeNetworkRetryOK();  // once after each retry that rejoined the game

  void SetupNetwork();
  void DropLogin();          // with all that played in it
  void ForceLoginAccount();  // the same, towards the account sign-in
  // For whoever keeps something beside the states' screens: the story, the guide.
  Event<> LoginDropped;
  Event<> Rejoined;  // after a lost connection, which took all unanswered requests with it
  void RequireClientUpdate();

  // --- The account and its characters ---
  struct Account {  // as its server has told in this run
    std::vector<Shared<const models::Character>> characters;
    bool signed_in = false;
    bool ask_who = false;  // the next sign-in is the player's choice
  };
  Account account;
  void PlayNow(const std::string& serverId);  // a new character
  void JoinGame(const std::string& serverId, const std::string& characterId);
  void ChangeAccount();
  void ShowStartUI();  // behind every sign-in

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

  // Login on the game server.
  void GameLogin(GSMachine::StateEvent event);
  void DoLogin();
  void ShowSelectCharacter();
  void FetchWarRooms();
  void ConnectServer(Step connectOK, Step onConnectError, Step onDisconnected);
  Task DoConnectServer(Step connectOK, Step onError, Step onDisconnected);
  struct JoinForm {
    std::string account_token, server_id, email, password, character_id;
  };
  using OnJoined = std::function<void(const std::shared_ptr<JoinGameResponse>& reply)>;
  void Join(const JoinForm& form, OnJoined cb);
  void StartGame(const std::string& serverId, const JoinForm& form, Step onConnectError);
  void ReceiveJoinGameResponse(const JoinGameResponse& reply);
  void HandleJoinGameResponse(const JoinGameResponse& reply);
  void PlayGame();
  void Relogin();
  void ShowUpdateClient(Step onShown = [] {});
  Task EnterAfterPrompt(int introStep);
  void Enter(int introStep);
  void ShowLoginError(Step onConfirm);
  void DisconnectedWhileLoggingIn();
  void CheckRoleLoaded();

  // Each frame, and after a loss.
  void UpdateNetwork();
  void HangUp(const std::string& why);  // without callbacks: no error and no retry
  void ShowNetErrorAndRetry();
  void NetworkRetry();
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
  Ref<SelectCharacterUI> select_character_ui_;
  Ref<UIController> home_ui_;

  bool role_loaded_ = false;
  bool did_show_role_loaded_ = false;
  bool entered_ = false;  // the join reply has been followed to its end
  double role_deadline_ = 0;
  double fade_began_ = 0;  // the one that leads into the game
  bool arrived_ = false;   // in the castle, in this run
  bool need_play_intro_ = false;
  bool intro_finished_ = true;
  bool network_retry_ok_ = false;

  bool should_update_network_ = false;
  bool net_connected_ = false;
  TaskHandle connecting_;
};
