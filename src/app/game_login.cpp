// From the account to the game: a stored session, a known character or a new one joins its server,
// and the castle's gate opens when the server has loaded the role.
#include "app/game_analytics.h"
#include "app/game_flow.h"
#include "app/game_request_road.h"
#include "app/identity.h"
#include "app/requests/account.h"
#include "app/requests/events.h"
#include "app/requests/guild.h"
#include "app/screens/developer_console.h"
#include "app/screens/select_character_ui.h"
#include "app/sound/scene_sound.h"
#include "data/client_texts.h"
#include "framework/common_ui/game_ui.h"
#include "messages/account.h"
#include "models/guild.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/device/device.h"

void GameFlow::ShowStartUI() {
  if (!start_ui_) start_ui_ = GameUI::Instance().ShowUIOnTop<UIController>("UI/StartUI", 0);
}

void GameFlow::GameLogin(GSMachine::StateEvent event) {
  switch (event) {
    case GSMachine::StateEvent::Enter:
      role_loaded_ = did_show_role_loaded_ = entered_ = false;
      SceneSound::Instance().StopAllSound();
      DeveloperConsole::Open();
      DoLogin();
      break;
    case GSMachine::StateEvent::Execute:
      if (entered_ && !need_play_intro_ && !did_show_role_loaded_) CheckRoleLoaded();
      break;
    case GSMachine::StateEvent::Exit:
      GameUI::Instance().ReleaseUI(select_character_ui_.Get(), true);
      GameUI::Instance().ReleaseUI(start_ui_.Get(), true);
      break;
    default:
      break;
  }
}

// The castle opens once the server has loaded the role; a server that never does is as good as
// lost.
void GameFlow::CheckRoleLoaded() {
  if (!role_loaded_) {
    if (clocks::RealSeconds() < role_deadline_) return;
    entered_ = false;
    net_client_->Disconnect(texts::ConnectionFailedMessage());
    return;
  }
  GameUI::Instance().HideLoading();
  did_show_role_loaded_ = true;
  PlayGame();
  FetchWarRooms();
}

// The castle shows when the next war begins.
void GameFlow::FetchWarRooms() {
  constexpr int kThanhDamWar = 256;
  if (PlayerModel::Instance().IsGameFeatureLocked(kThanhDamWar)) return;
  NET_TDCFetchRooms([](const auto&) { NET_ListenUISync(LiveScreen::ThanhDamWar, false); }, false);
}

void GameFlow::DoLogin() {
  ShowStartUI();
  const Session stored(*Device::Instance().secrets);
  if (PlayerSettings::SelectedServerConfigInfo && !stored.Value().empty()) {
    if (!net_client_) SetupNetwork();
    return ConnectServer(
        [this] {
          GameUI::Instance().ShowLoading(texts::CheckingSession(), false, false);
          session_->ResetStatus();
          Join({.character_id = session_->UserId()},
               [this](const auto& reply) { HandleJoinGameResponse(*reply); });
        },
        [this] { ShowLoginError([this] { DoLogin(); }); },
        [this] { DisconnectedWhileLoggingIn(); });
  }
  // Without a sign-in of this run nobody knows whether there are characters.
  if (!account.signed_in) return states_->ChangeState(AccountLogin);
  const auto& servers = PlayerSettings::RemoteServerInfoList();
  if (servers.size() == 1 && account.characters.empty()) return PlayNow(servers[0].ServerId);
  if (servers.size() == 1 && account.characters.size() == 1) {
    return JoinGame(servers[0].ServerId, account.characters[0]->CharacterId());
  }
  GameUI::Instance().HideLoading();
  ShowSelectCharacter();
}

void GameFlow::ShowSelectCharacter() {
  if (select_character_ui_) return;
  select_character_ui_ =
      GameUI::Instance().ShowUIOnTop<SelectCharacterUI>("UI/SelectCharacterUI", 0);
  const auto& servers = PlayerSettings::RemoteServerInfoList();
  const auto saved = std::ranges::find(servers, PlayerSettings::SelectedRemoteServerId.Get(),
                                       &PlayerSettings::ServerConfig::ServerId);
  const auto place = saved == servers.end() ? -1 : static_cast<int>(saved - servers.begin());
  select_character_ui_->Show();
  select_character_ui_->SetServerList(place, servers);
  select_character_ui_->SetCharacters(account.characters);
  select_character_ui_->OnSelectCharacter = [this](const std::string& serverId, int index) {
    if (index < 0) return PlayNow(serverId);
    for (const auto& character : account.characters) {
      if (character->ServerId() == serverId && index-- == 0) {
        return JoinGame(serverId, character->CharacterId());
      }
    }
  };
  select_character_ui_->OnChangeAccount = [this] { ChangeAccount(); };
}

void GameFlow::ChangeAccount() {
  account.ask_who = true;
  states_->ChangeState(AccountLogin);
}

void GameFlow::PlayNow(const std::string& serverId) {
  const ClientSettings& settings = ClientSettings::Instance();
  const bool test = !settings.Email.empty() && !settings.Password.empty();
  StartGame(serverId,
            {.account_token = identity::AccountSession(),
             .server_id = serverId,
             .email = test ? settings.Email : "",
             .password = test ? settings.Password : ""},
            [this, serverId] { PlayNow(serverId); });
}

void GameFlow::JoinGame(const std::string& serverId, const std::string& characterId) {
  StartGame(serverId,
            {.account_token = identity::AccountSession(),
             .server_id = serverId,
             .character_id = characterId},
            [this] { DoLogin(); });
}

void GameFlow::StartGame(const std::string& serverId, const JoinForm& form, Step onConnectError) {
  const auto* server = PlayerSettings::FindRemoteServer(serverId);
  if (server == nullptr || server->Status != 0) {
    GameUI::Instance().HideLoading();
    // With no list of characters to return to, the player would sit before an empty start screen.
    GameUI::Instance().ShowMessage(texts::Notice(),
                                   server ? server->Message : texts::NoServersMessage(),
                                   [this](MessageUI& message) {
                                     GameUI::Instance().ReleaseUI(&message, true);
                                     if (!select_character_ui_) states_->ChangeState(Init);
                                   });
    return;
  }
  PlayerSettings::SelectRemoteServer(serverId);
  did_show_role_loaded_ = entered_ = false;
  Relogin();
  ConnectServer(
      [this, form] {
        GameUI::Instance().ShowLoading(texts::CheckingSession());
        session_->Initializing();
        Join(form, [this, form](const auto& reply) {
          if (reply->Success() && !form.email.empty()) session_->SetEmail(form.email);
          HandleJoinGameResponse(*reply);
        });
      },
      [this, onConnectError] { ShowLoginError(onConnectError); },
      [this] { DisconnectedWhileLoggingIn(); });
}

void GameFlow::Join(const JoinForm& form, OnJoined cb) {
  constexpr float kReplyTime = 30;
  net_client_->SetSendTimeout(kReplyTime);
  const auto answered = [this, cb = std::move(cb)](const RequestRoad::Response& reply) {
    const auto joined = std::static_pointer_cast<JoinGameResponse>(reply);
    ReceiveJoinGameResponse(*joined);
    cb(joined);
  };
  net_client_->SendRequest(
      JoinGameRequest::Create(identity::MasterAccountId(), form.account_token, form.server_id,
                              ClientSettings::Platform, ClientSettings::Instance().DeviceID(),
                              PlayerSettings::GetSelectedLanguageLogin(), identity::Version(),
                              form.email, form.password, form.character_id),
      session_->Value(),
      GameRequestRoad::Handler(
          []() -> RequestRoad::Response { return std::make_shared<JoinGameResponse>(); }, false,
          [this, answered](const RequestRoad::Response& reply) {
            road_->CheckReply(net_client_.get(), reply, answered);
          }));
}

void GameFlow::ReceiveJoinGameResponse(const JoinGameResponse& reply) {
  constexpr float kPlayReplyTime = 20;
  constexpr int kHour = 3600;
  if (!reply.Success()) return session_->Invalidate();
  PlayerSettings::EnableDeleteAccount = reply.EnableDeleteAccount;
  PlayerSettings::EnableUpdateAccount = reply.EnableUpdateAccount;
  if (GameUI::Instance().ageSign) GameUI::Instance().ageSign->SetActive(reply.ShowAgeRating);
  net_client_->SetSendTimeout(kPlayReplyTime);
  chat_->Follow(reply);
  session_->SetUserId(reply.UserId);
  session_->SetValue(reply.Token);
  session_->SetStatus(Session::STATUS_VALID);
  PlayerModel::Instance().Reset(reply,
                                PlayerSettings::SelectedServerConfigInfo->TimeZoneShift * kHour);
}

void GameFlow::HandleJoinGameResponse(const JoinGameResponse& reply) {
  GameUI& screens = GameUI::Instance();
  if (!reply.Success()) {
    if (account.characters.empty()) return ChangeAccount();
    screens.HideLoading();
    return ShowSelectCharacter();
  }
  const PlayerModel& player = PlayerModel::Instance();
  if (const int32_t guild = player.Communication().GuildId();
      guild > 0 && player.GuildData().Id() != guild) {
    NET_FetchGuildData();
  }
  GameAnalytics::SetUserId(reply.UserId);
  PlayerSettings::ServerVersion = reply.ServerVersion;
  if (reply.NewVersionIsReleased) {
    StartTask(EnterAfterPrompt(reply.IntroStep));
  } else {
    Enter(reply.IntroStep);
  }
}

Task GameFlow::EnterAfterPrompt(int introStep) {
  // Told by the dialog, as a quick finger closes it before anybody looks.
  const auto shown = std::make_shared<bool>(false);
  GameUI::Instance().HideLoading();
  ShowUpdateClient([shown] { *shown = true; });
  co_await Until([shown] { return *shown; });
  co_await Until([] {
    const UIController* prompt = GameUI::Instance().GetLoadedUI("UI/MessageActionUI");
    return prompt == nullptr || !GameUI::Instance().IsShown(*prompt);
  });
  Enter(introStep);
}

void GameFlow::Enter(int introStep) {
  constexpr double kRoleTime = 30;
  entered_ = true;
  role_deadline_ = clocks::RealSeconds() + kRoleTime;
  savedIntroStep = introStep;
  need_play_intro_ = introStep < INTRO_STEP_END;
  intro_finished_ = !need_play_intro_;
  if (!need_play_intro_) {
    return GameUI::Instance().ShowLoading(texts::LoadingRole(), false, false);
  }
  GameUI::Instance().HideLoading();
  PlayGame();
}

void GameFlow::PlayGame() {
  fade_began_ = clocks::RealSeconds();
  const auto fade = Fade(2);
  fade->answersAtOnce = intro_finished_;
  fade->onStepOutDidFinish = [this] { states_->ChangeState(Intro); };
  SceneDirector::Instance().Transtion(fade);
}

void GameFlow::Relogin() {
  role_loaded_ = false;
  SignOutOfServices();
  HangUp("User relogin!");
  if (session_) session_->Invalidate();
  SetupNetwork();
}

// So that no later "close" leads back into it.
void GameFlow::DropLogin() {
  states_->ForgetStack();
  LoginDropped();
  for (const int layer : {UIManager::UI_LAYER_NORMAL, GameUI::UI_LAYER_TUTORIAL}) {
    GameUI::Instance().ReleaseAllUIInstances(layer);
  }
  Relogin();
}

void GameFlow::ForceLoginAccount() {
  if (account.characters.size() <= 1) account.ask_who = true;
  DropLogin();
}

void GameFlow::ShowUpdateClient(Step onShown) {
  GameUI::Instance().ShowMessageAction(
      "NEW VERSION!!", "Please update to new version!!!",
      [onShown = std::move(onShown)](MessageActionUI& dialog) {
        dialog.SetNameActions({"UPDATE NOW"});
        dialog.SetNameCancel("SKIP");
        onShown();
      },
      [](MessageActionUI& dialog, int) {
        Device::Instance().browser->Open(ClientSettings::Instance().StoreURL());
        dialog.Cancel();
      });
}

void GameFlow::RequireClientUpdate() {
  GameUI::Instance().ShowNetError(
      "UPDATE CLIENT!!", wire::NET_ERROR_CLIENT, "Please update to new version!!", [this] {
        Device::Instance().browser->Open(ClientSettings::Instance().StoreURL());
        RequireClientUpdate();  // who comes back without it finds nothing else to do here
      });
}

void GameFlow::ShowLoginError(Step onConfirm) {
  GameUI::Instance().ShowNetError(texts::Notice(), net_client_->NetErrorCode(),
                                  net_client_->NetError(), std::move(onConfirm));
}

void GameFlow::DisconnectedWhileLoggingIn() {
  entered_ = false;  // nobody waits for the role any more
  ShowLoginError([this] {
    GameUI::Instance().HideLoading();
    if (CurrentState() == Login) DoLogin();
    if (CurrentState() == Intro) NetworkRetry();
  });
}
