/*
 * Leads the player from the login state into the story or the castle. DoLogin resumes a stored
 * session, sends the player to sign in, enters a lone server directly or shows the characters to
 * choose from. The reply to a join goes through HandleJoinGameResponse to Enter, which starts an
 * unfinished story at once or leaves CheckRoleLoaded to wait for the role. `login_` stands for the
 * current attempt; ForgetLogin replaces it, so that what hangs on the old one ends.
 */
#include "app/game_login.h"
#include "session/client_update.h"

#include "app/screens/developer_console.h"
#include "app/screens/select_character_ui.h"
#include "app/startup.h"
#include "data/player/player.h"
#include "data/player_settings.h"
#include "data/rules/features.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "messages/account.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
#include "platform/device/device.h"
#include "session/game_analytics.h"
#include "session/identity.h"
#include "session/requests/account.h"
#include "session/requests/events.h"
#include "session/sound/scene_sound.h"
#include "texts/common.h"
#include "texts/launch.h"

void GameLogin::OnState(GameFlow& game, GSMachine::StateEvent event) {
  GameLogin& login = Of(game);
  if (event == GSMachine::StateEvent::Enter) login.Begin();
  if (event == GSMachine::StateEvent::Execute) login.CheckRoleLoaded();
  if (event == GSMachine::StateEvent::Exit) login.End();
}

GameLogin& GameLogin::Of(GameFlow& game) {
  // The component stays on the game's object between logins, so its fields outlive the state; that
  // is why both Begin and End forget the last attempt.
  return game.GetObject().GetOrAdd<GameLogin>();
}

void GameLogin::Begin() {
  ForgetLogin();
  SceneSound::Instance().StopAllSound();
  DeveloperConsole::Open();
  DoLogin();
}

// What a login began ends with it.
void GameLogin::ForgetLogin() {
  awaits_role_ = false;
  // Destroying the old object empties each Ref to it, by which a late callback can tell that its
  // attempt is over.
  login_ = std::make_unique<Login>();
}

void GameLogin::End() {
  ForgetLogin();
  GameUI::Instance().ReleaseUI(select_character_ui_.Get(), true);
  game_.CloseStartUI();
}

void GameLogin::CheckRoleLoaded() {
  if (!awaits_role_ || !game_.IsRoleLoaded()) return;
  // Cleared before the game starts, so that a later frame in this state doesn't start it a second
  // time.
  awaits_role_ = false;
  GameUI::Instance().HideLoading();
  game_.PlayGame();
  FetchWarRooms();
}

// The castle shows when the next war begins. The rooms' news come under the war's own number, not
// under the lobby's.
void GameLogin::FetchWarRooms() {
  if (feature::IsGameFeatureLocked(feature::kThanhDamWar)) return;
  // The news are ended in the reply's callback, so that the request to stop follows the fetch.
  NET_TDCFetchRooms([](const auto&) { NET_ListenUISync(LiveScreen::ThanhDamWar, false); }, false);
}

void GameLogin::DoLogin() {
  game_.ShowStartUI();
  const Session stored(*Device::Instance().secrets);
  // A stored session needs a chosen server to go to; with either missing the sign-in of this run
  // decides.
  if (PlayerSettings::SelectedServerConfigInfo && !stored.Value().empty()) {
    // A client that is already there is used again; only StartGame insists on new connections.
    if (game_.Net().NetClient() == nullptr) game_.SetupNetwork();
    return game_.Net().ConnectServer(
        [this] {
          GameUI::Instance().ShowLoading(texts::CheckingSession(), GameUI::Loading::AtOnce);
          game_.Net().NetSession().ResetStatus();
          game_.Net().Join({.character_id = game_.Net().NetSession().UserId()},
                           [this](const auto& reply) { HandleJoinGameResponse(*reply); });
        },
        [this] { ShowLoginError([this] { DoLogin(); }); },
        [this] { DisconnectedWhileLoggingIn(); });
  }
  // Without a sign-in of this run nobody knows whether there are characters.
  if (!game_.account.signed_in) return game_.States().ChangeState(GameFlow::AccountLogin);
  const auto& servers = PlayerSettings::RemoteServerInfoList();
  // One server with no character starts a new one, and one server with one character joins it. Two
  // servers, or two characters on one server, leave the choice to the player.
  if (servers.size() == 1 && game_.account.characters.empty()) return PlayNow(servers[0].ServerId);
  if (servers.size() == 1 && game_.account.characters.size() == 1) {
    return JoinGame(servers[0].ServerId, game_.account.characters[0]->CharacterId());
  }
  GameUI::Instance().HideLoading();
  ShowSelectCharacter();
}

void GameLogin::ShowSelectCharacter() {
  // A page that is still open stays as it is, with the choice the player has made on it.
  if (select_character_ui_) return;
  const auto& servers = PlayerSettings::RemoteServerInfoList();
  if (servers.empty()) return game_.States().ChangeState(GameFlow::Init);  // it asks again
  select_character_ui_ = GameUI::Instance().OpenNow<SelectCharacterUI>(Stays{});
  const auto saved = std::ranges::find(servers, PlayerSettings::SelectedRemoteServerId.Get(),
                                       &PlayerSettings::ServerConfig::ServerId);
  // The position of the last used server in the list: the third gives 2, and one that is no longer
  // listed gives -1.
  const auto place = saved == servers.end() ? -1 : static_cast<int>(saved - servers.begin());
  select_character_ui_->SetServerList(place, servers);
  select_character_ui_->SetCharacters(game_.account.characters);
  select_character_ui_->OnSelectCharacter = [this](const std::string& serverId, int index) {
    StartTask(SelectCharacter(serverId, index));
  };
  select_character_ui_->OnChangeAccount = [this] { ChangeAccount(); };
}

// The id is taken by value, because the coroutine goes on after its caller has returned.
Task GameLogin::SelectCharacter(std::string serverId, int index) {
  const auto* server = PlayerSettings::FindRemoteServer(serverId);
  if (server == nullptr || server->Status != 0) {  // it may have opened since
    const Ref<SelectCharacterUI> page = select_character_ui_;
    GameUI::Instance().ShowLoading(texts::FetchingServers());
    co_await game_.GetObject().GetOrAdd<Startup>().ReadServerList();
    // The page may have been closed during the wait, by a change of state for instance; then the
    // choice no longer counts.
    if (!page) co_return;
    GameUI::Instance().HideLoading();
  }
  // A negative index stands for no existing character, so the join goes out without a character
  // id.
  if (index < 0) {
    PlayNow(serverId);
    co_return;
  }
  for (const auto& character : game_.account.characters) {
    // The index counts only characters of this server, since the first test skips the others
    // before the countdown. With characters on A, B, A, server A and index 1 join the third. An
    // index beyond them joins nothing.
    if (character->ServerId() != serverId || index-- != 0) continue;
    JoinGame(serverId, character->CharacterId());
    co_return;
  }
}

void GameLogin::ChangeAccount() {
  game_.account._forceShowAccountLogin = true;
  game_.States().ChangeState(GameFlow::AccountLogin);
}

void GameLogin::PlayNow(const std::string& serverId) {
  const ClientSettings& settings = ClientSettings::Instance();
  // Both must be set; one alone is not sent.
  const bool test = !settings.Email.empty() && !settings.Password.empty();
  StartGame(serverId,
            {.account_token = identity::AccountSession(),
             .server_id = serverId,
             .email = test ? settings.Email : "",
             .password = test ? settings.Password : ""},
            [this, serverId] { PlayNow(serverId); });
}

void GameLogin::JoinGame(const std::string& serverId, const std::string& characterId) {
  // After a failed connection DoLogin chooses the way anew, while PlayNow tries the same server
  // again.
  StartGame(serverId,
            {.account_token = identity::AccountSession(),
             .server_id = serverId,
             .character_id = characterId},
            [this] { DoLogin(); });
}

void GameLogin::StartGame(const std::string& serverId, const Connection::JoinForm& form,
                          Step onConnectError) {
  // Looked up again here, as SelectCharacter may have had the list read anew and the other callers
  // haven't checked the server's status.
  const auto* server = PlayerSettings::FindRemoteServer(serverId);
  if (server == nullptr || server->Status != 0) {
    GameUI::Instance().HideLoading();
    // With no list of characters to return to, the player would sit before an empty start screen.
    const std::string& message = server ? server->Message : texts::NoServersMessage();
    ShowMessage(texts::Notice(), message, [this] {
      if (!select_character_ui_) game_.States().ChangeState(GameFlow::Init);
    });
    return;
  }
  // The server must be chosen before Relogin, which makes the new connections to the chosen one.
  PlayerSettings::SelectRemoteServer(serverId);
  ForgetLogin();
  game_.Relogin();
  game_.Net().ConnectServer(
      [this, form] {
        GameUI::Instance().ShowLoading(texts::CheckingSession());
        game_.Net().NetSession().Initializing();
        // The form is copied into both callbacks, since they run after StartGame has returned.
        game_.Net().Join(form, [this, form](const auto& reply) {
          if (reply->Success() && !form.email.empty())
            game_.Net().NetSession().SetEmail(form.email);
          HandleJoinGameResponse(*reply);
        });
      },
      [this, onConnectError] { ShowLoginError(onConnectError); },
      [this] { DisconnectedWhileLoggingIn(); });
}

void GameLogin::HandleJoinGameResponse(const JoinGameResponse& reply) {
  GameUI& screens = GameUI::Instance();
  if (!reply.Success()) {
    // Without characters there is nothing to select, so a refused join leads back to the sign-in;
    // otherwise the player may pick another.
    if (game_.account.characters.empty()) return ChangeAccount();
    screens.HideLoading();
    return ShowSelectCharacter();
  }
  GameAnalytics::SetUserId(reply.UserId);
  PlayerSettings::ServerVersion = reply.ServerVersion;
  if (reply.NewVersionIsReleased) {
    GameUI::Instance().HideLoading();
    // The notice can stand for long. If another attempt has begun meanwhile, the Ref is empty and
    // the old reply's step is dropped.
    ShowUpdateClient(login_.get(),
                     [this, step = reply.IntroStep, login = Ref<const Login>(login_.get())] {
                       if (login) Enter(step);
                     });
  } else {
    Enter(reply.IntroStep);
  }
}

void GameLogin::Enter(int intro_step) {
  game_.savedIntroStep = intro_step;
  // Step 999 still plays the story; 1000, INTRO_STEP_END, counts as finished.
  game_.SetIntroFinished(intro_step >= GameFlow::INTRO_STEP_END);
  if (!game_.IsIntroFinished()) {
    GameUI::Instance().HideLoading();
    return game_.PlayGame();
  }
  // From here CheckRoleLoaded looks in each update of the state, and the loading screen stays
  // until the role has come.
  awaits_role_ = true;
  GameUI::Instance().ShowLoading(texts::LoadingRole(), GameUI::Loading::AtOnce);
}

void GameLogin::ShowLoginError(Step onConfirm) {
  // Each failure is counted, so that a second in a row has the server list read anew.
  game_.LineFailed();
  GameUI::Instance().ShowNetError(texts::Notice(), game_.Net().NetClient()->NetErrorCode(),
                                  game_.Net().NetClient()->NetError(), std::move(onConfirm));
}

void GameLogin::DisconnectedWhileLoggingIn() {
  // Stops the wait for a role that this line can no longer bring.
  ForgetLogin();
  ShowLoginError([this] {
    GameUI::Instance().HideLoading();
    // The state is read when the player confirms, not when the line broke. Login starts over and
    // later states reconnect; in Init or AccountLogin nothing is done. The comparison relies on
    // the order of the states.
    if (game_.CurrentState() == GameFlow::Login) DoLogin();
    if (game_.CurrentState() > GameFlow::Login) game_.NetworkRetry();  // the story has begun
  });
}
