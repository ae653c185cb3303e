// The connections of a playing client: made for the chosen server, pumped each frame, and joined
// again after a loss.
#include "app/game_flow.h"
#include "app/game_login.h"
#include "app/game_request_road.h"
#include "app/identity.h"
#include "app/sound/scene_sound.h"
#include "data/client_texts.h"
#include "framework/common_ui/game_ui.h"
#include "messages/account.h"
#include "platform/core/clock.h"
#include "platform/device/device.h"

// Makes everything that belongs to one login anew, but opens no connection; ConnectServer does
// that. The check for a server comes before any change, so a throw leaves the former state whole.
// The session is made before the chat is set up, because both connections share it.
void GameFlow::SetupNetwork() {
  constexpr int kHeartBeat = 180;
  if (!PlayerSettings::SelectedServerConfigInfo) {
    throw std::logic_error("no server has been chosen to connect to");
  }
  const auto& server = *PlayerSettings::SelectedServerConfigInfo;
  role_loaded_ = false;
  PlayerModel::Renew();
  session_ = std::make_shared<Session>(*Device::Instance().secrets);
  net_client_ = std::make_unique<NetTCPClient2>(server.GameIP, server.GamePort);
  net_client_->SetHeartBeatRate(kHeartBeat);
  chat_->Setup(server, session_);
  RegisterCommands();
}

void GameFlow::UpdateNetwork() {
  // Off before the first attempt and after a loss or a failed attempt, so a dead connection is not
  // pumped.
  if (!should_update_network_) return;
  net_client_->ProcessMessages();
  chat_->NetChatClient()->ProcessMessages();
  // While a connection is still being made, messages are pumped but a failure is left to
  // DoConnectServer, which watches for it itself.
  if (!net_connected_) return;
  if (net_client_->Disconnected()) {
    // Both flags fall together, so the loss is handled once and not again in the next frame.
    should_update_network_ = net_connected_ = false;
    net_client_->Disconnect();
  } else if (role_loaded_) {
    chat_->KeepConnected();
  }
}

// The delegates are taken off before the disconnect, so that a wanted end is not treated as a loss
// and answered with the retry dialog. Either client may be missing, as before the first
// SetupNetwork.
void GameFlow::HangUp(const std::string& why) {
  for (::NetClient* client :
       std::initializer_list<::NetClient*>{net_client_.get(), chat_->NetChatClient()}) {
    if (client == nullptr) continue;
    client->SetDisconnectedDelegate(nullptr);
    client->Disconnect(why);
  }
}

void GameFlow::ConnectServer(Step connectOK, Step onConnectError, Step onDisconnected) {
  network_retry_ok_ = false;
  // Ends an attempt still under way, so two never wait on the same client.
  connecting_.Stop();
  connecting_ = StartTask(
      DoConnectServer(std::move(connectOK), std::move(onConnectError), std::move(onDisconnected)));
}

// Opens the connection if there is none and looks each frame whether it stands, for ten seconds of
// real time. On an open connection it goes straight to connectOK, and onError is not used. On
// success the loading screen stays; connectOK has to take it down.
Task GameFlow::DoConnectServer(Step connectOK, Step onError, Step onDisconnected) {
  constexpr double kConnectTime = 10;
  GameUI& screens = GameUI::Instance();
  const double deadline = clocks::RealSeconds() + kConnectTime;
  if (!net_client_->Connected()) {
    // Has to be set before the wait, as UpdateNetwork pumps the client only under this flag.
    should_update_network_ = true;
    net_connected_ = false;
    screens.ShowLoading(texts::Connecting(), GameUI::Loading::AtOnce);
    net_client_->Connect(std::move(onError));
  }
  while (!net_client_->Connected()) {
    const bool late = clocks::RealSeconds() > deadline;
    if (late || net_client_->Disconnected()) {
      screens.HideLoading();
      should_update_network_ = false;
      if (late) {
        // Running out of time is not an error the client knows of, so it gets a message; in the
        // other case it has already ended by itself.
        net_client_->Disconnect(texts::ConnectionFailedMessage());
      } else {
        net_client_->Disconnect();
      }
      co_return;
    }
    co_await NextFrame();
  }
  should_update_network_ = net_connected_ = true;
  // Set only now: failing to connect and losing an open connection are told to different
  // callbacks.
  net_client_->SetDisconnectedDelegate(std::move(onDisconnected));
  connectOK();
}

// Asks for entry with a longer time for the answer than in play; ReceiveJoinGameResponse shortens
// it from 30 to 20 once the server agrees.
void GameFlow::Join(const JoinForm& form, OnJoined cb) {
  constexpr float kReplyTime = 30;
  net_client_->SetSendTimeout(kReplyTime);
  const auto answered = [this, cb = std::move(cb)](const RequestRoad::Response& reply) {
    // The cast holds because the handler below creates this very type for the reply.
    const auto joined = std::static_pointer_cast<JoinGameResponse>(reply);
    // Before the callback, which thus finds the session and the player's model already up to date.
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
  // A refusal ends the session and changes nothing else. NetworkRetry relies on that: without a
  // session value it goes back to the login and does not try to join again.
  if (!reply.Success()) return session_->Invalidate();
  PlayerSettings::EnableDeleteAccount = reply.EnableDeleteAccount;
  PlayerSettings::EnableUpdateAccount = reply.EnableUpdateAccount;
  if (GameUI::Instance().ageSign) GameUI::Instance().ageSign->SetActive(reply.ShowAgeRating);
  net_client_->SetSendTimeout(kPlayReplyTime);
  chat_->Follow(reply);
  session_->SetUserId(reply.UserId);
  session_->SetValue(reply.Token);
  session_->SetStatus(Session::STATUS_VALID);
  // The shift is kept in hours and the model wants seconds: 7 becomes 25200.
  PlayerModel::Instance().Reset(reply,
                                PlayerSettings::SelectedServerConfigInfo->TimeZoneShift * kHour);
}

void GameFlow::ShowNetErrorAndRetry() {
  chat_->NetChatClient()->Disconnect("TCP ERROR!");  // also one that is still connecting
  GameUI::Instance().ShowNetError(texts::ConnectionLostTitle(), net_client_->NetErrorCode(),
                                  net_client_->NetError(), [this] { NetworkRetry(); });
}

// With a session it connects and joins again as the same character, and any failure on the way
// brings back the dialog whose button leads here. Without one it fades out and starts the login
// over.
void GameFlow::NetworkRetry() {
  GameUI& screens = GameUI::Instance();
  if (!session_->Value().empty()) {
    return ConnectServer(
        [this, &screens] {
          screens.ShowLoading(texts::CheckingSession(), GameUI::Loading::AtOnce);
          session_->ResetStatus();
          Join({.character_id = session_->UserId()}, [this, &screens](const auto& reply) {
            screens.HideLoading();
            if (!reply->Success()) {
              // Now without a session. Where the server hung up, the message about that leads on.
              if (!reply->NetMsg->IsDisconnected) NetworkRetry();
              return;
            }
            network_retry_ok_ = true;
            Rejoined();
            if (reply->NewVersionIsReleased) ShowUpdateClient();
          });
        },
        [this] { ShowNetErrorAndRetry(); }, [this] { ShowNetErrorAndRetry(); });
  }
  net_client_->SetDisconnectedDelegate(nullptr);  // nobody retries what is being left
  SceneSound::Instance().FadeOutSound();
  const auto fade = Fade(2);
  // The login is dropped only when the screen has gone dark, so nobody sees the screens vanish.
  fade->onStepOutDidFinish = [this] {
    DropLogin();
    // Already in the login state, the login is ended and begun again in place; from any other
    // state the way leads through Init.
    if (CurrentState() == Login) {
      GameLogin::Of(*this).End();
      GameLogin::Of(*this).Begin();
    } else {
      states_->ChangeState(Init);
    }
  };
  SceneDirector::Instance().Transtion(fade);
}

void GameFlow::Relogin() {
  role_loaded_ = false;
  SignOutOfServices();
  // Before SetupNetwork, which replaces the client: the old one must be closed and without its
  // delegate by then.
  HangUp("User relogin!");
  // There is no session before the first SetupNetwork.
  if (session_) session_->Invalidate();
  SetupNetwork();
}

// The order matters: the states and screens of the old player go first, then Relogin puts a new
// PlayerModel and connection in place, and the common screens are reset last, when the new model
// is there.
void GameFlow::DropLogin() {
  states_->ForgetStack();
  LoginDropped();
  for (const int layer : {UIManager::UI_LAYER_NORMAL, GameUI::UI_LAYER_TUTORIAL}) {
    GameUI::Instance().ReleaseAllUIInstances(layer);
  }
  Relogin();
  GameUI::Instance().PlayerReset();
}

void GameFlow::ForceLoginAccount() {
  if (account.characters.size() <= 1) account.ask_who = true;
  DropLogin();
}

// An update the player may skip. onShown runs while the dialog is being prepared, not after an
// answer.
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

// Unlike ShowUpdateClient this offers no way past: the button opens the store and the same message
// is put up again.
void GameFlow::RequireClientUpdate() {
  GameUI::Instance().ShowNetError(
      "UPDATE CLIENT!!", wire::NET_ERROR_CLIENT, "Please update to new version!!", [this] {
        Device::Instance().browser->Open(ClientSettings::Instance().StoreURL());
        RequireClientUpdate();  // who comes back without it finds nothing else to do here
      });
}
