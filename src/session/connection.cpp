/*
 * Runs the player's line from the choice of a server to the loaded role. SetupNetwork must come
 * first, since it makes the session and the clients that the later steps use; then ConnectServer
 * opens the line, Join logs in over it and RoleLoaded brings in the chat. UpdateNetwork pumps both
 * clients and notices a loss, after which NET_CheckSession can join again as the same character.
 * `joined_` decides whether the steps given to WhenJoined run or wait.
 */
#include "session/connection.h"

#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/player_settings.h"
#include "framework/common_ui/game_ui.h"
#include "messages/account.h"
#include "platform/core/time_limit.h"
#include "platform/device/device.h"
#include "session/game_request_sender.h"
#include "session/identity.h"
#include "texts/common.h"
#include "texts/launch.h"

namespace {
Connection* instance = nullptr;
}

Connection& Connection::Instance() {
  if (instance == nullptr) throw std::logic_error("the game has not been launched");
  return *instance;
}
Connection* Connection::Find() {
  return instance;
}

void Connection::OnCreated() {
  instance = this;
  sender_ = std::make_unique<GameRequestSender>(*this);
  // RequestSender gets a raw pointer to an object owned here, so OnDestroyed takes it back before
  // `sender_` goes.
  RequestSender::Set(sender_.get());
  chat_ = std::make_unique<GameChat>(*this);
}

void Connection::OnDestroyed() {
  HangUp("Exit game!");
  RequestSender::Set(nullptr);
  instance = nullptr;
}

void Connection::SetupNetwork() {
  constexpr int kHeartBeat = 180;
  if (!PlayerSettings::SelectedServerConfigInfo) {
    throw std::logic_error("no server has been chosen to connect to");
  }
  const auto& server = *PlayerSettings::SelectedServerConfigInfo;
  // The flags and waiting steps belong to the former login; steps left in the queue would run
  // after the next join, perhaps for another player.
  role_loaded_ = joined_ = false;
  until_joined_.clear();
  PlayerModel::Renew();
  session_ = std::make_shared<Session>(*Device::Instance().secrets);
  net_client_ = std::make_unique<NetTCPClient2>(server.GameIP, server.GamePort);
  net_client_->SetHeartBeatRate(kHeartBeat);
  chat_->Setup(server, session_);
}

void Connection::UpdateNetwork() {
  // Only DoConnectServer turns this on, so the clients exist by the time they are pumped.
  if (!should_update_network_) return;
  net_client_->ProcessMessages();
  chat_->NetChatClient()->ProcessMessages();
  // During an attempt the messages are pumped, but a failure is left to DoConnectServer, whose
  // loop watches for it.
  if (!net_connected_) return;
  if (net_client_->Disconnected()) {
    should_update_network_ = net_connected_ = false;
    net_client_->Disconnect();
  } else if (role_loaded_) {
    chat_->KeepConnected();
  }
}

void Connection::HangUp(const std::string& why) {
  joined_ = false;
  for (::NetClient* client :
       std::initializer_list<::NetClient*>{net_client_.get(), chat_->NetChatClient()}) {
    if (client == nullptr) continue;
    // The delegate has to go before the call to Disconnect, which would otherwise still find it.
    client->SetDisconnectedDelegate(nullptr);
    client->Disconnect(why);
  }
}

void Connection::Forget() {
  role_loaded_ = false;
  HangUp("User relogin!");
  if (session_) session_->Invalidate();
}

void Connection::ConnectServer(Step connectOK, Step onConnectError, Step onDisconnected) {
  network_retry_ok_ = joined_ = false;
  const auto& server = *PlayerSettings::SelectedServerConfigInfo;
  net_client_->SetAddress(server.GameIP, server.GamePort);
  chat_->NetChatClient()->SetAddress(server.ChatIP, server.ChatPort);
  // An attempt that is still waiting is given up, so that two loops never wait on the same client.
  connecting_.Stop();
  connecting_ = StartTask(
      DoConnectServer(std::move(connectOK), std::move(onConnectError), std::move(onDisconnected)));
}

Task Connection::DoConnectServer(Step connectOK, Step onError, Step onDisconnected) {
  constexpr float kConnectTime = 10;
  GameUI& screens = GameUI::Instance();
  TimeLimit patience(kConnectTime);
  // A line that is already open skips this part and the loop, and goes straight on to `connectOK`.
  if (!net_client_->Connected()) {
    should_update_network_ = true;
    net_connected_ = false;
    screens.ShowLoading(texts::Connecting(), GameUI::Loading::AtOnce);
    net_client_->Connect(std::move(onError));
  }
  while (!net_client_->Connected()) {
    // The wait ends ten seconds after the task began. A client that ran out of time is given a
    // message to disconnect with; one that broke off by itself is closed without.
    const bool late = patience.IsUp();
    if (late || net_client_->Disconnected()) {
      screens.HideLoading();
      should_update_network_ = false;
      if (late) {
        net_client_->Disconnect(texts::ConnectionFailedMessage());
      } else {
        net_client_->Disconnect();
      }
      co_return;
    }
    co_await NextFrame();
  }
  should_update_network_ = net_connected_ = true;
  net_client_->SetDisconnectedDelegate(std::move(onDisconnected));
  connectOK();
}

void Connection::Join(const JoinForm& form, OnJoined cb) {
  constexpr float kReplyTime = 30;
  // The login may take 30 seconds to be answered; a successful reply sets the limit for later
  // requests to 20.
  net_client_->SetSendTimeout(kReplyTime);
  const auto answered = [this, cb = std::move(cb)](const RequestSender::Response& reply) {
    const auto joined = std::static_pointer_cast<JoinGameResponse>(reply);
    ReceiveJoinGameResponse(*joined);
    // The caller hears of the reply before the waiting steps run. Should it hang up here,
    // `joined_` is false again and the steps stay queued for a later join.
    cb(joined);
    if (!joined_) return;
    // The exchange empties the member first, so a step that calls WhenJoined can't change the list
    // while it is being walked.
    for (const Step& act : std::exchange(until_joined_, {})) act();
  };
  net_client_->SendRequest(
      JoinGameRequest::Create(identity::MasterAccountId(), form.account_token, form.server_id,
                              ClientSettings::Platform, ClientSettings::Instance().DeviceID(),
                              PlayerSettings::GetSelectedLanguageLogin(), identity::Version(),
                              form.email, form.password, form.character_id),
      session_->Value(),
      GameRequestSender::Handler(
          []() -> RequestSender::Response { return std::make_shared<JoinGameResponse>(); }, false,
          [this, answered](const RequestSender::Response& reply) {
            sender_->ShowResposne(net_client_.get(), reply, answered);
          }));
}

void Connection::NET_CheckSession(OnJoined cb) {
  session_->ResetStatus();
  // Only the character id is filled in, and the account fields stay empty; Join sends the
  // session's value along with it.
  Join({.character_id = session_->UserId()}, [this, cb = std::move(cb)](const auto& reply) {
    cb(reply);
    if (!joined_) return;
    // Set before the event is raised, so a listener can already take it.
    network_retry_ok_ = true;
    rejoined();
  });
}

void Connection::ReceiveJoinGameResponse(const JoinGameResponse& reply) {
  constexpr float kPlayReplyTime = 20;
  constexpr int kHour = 3600;
  // A refusal ends here: neither the account switches nor the user id and token are touched.
  if (!reply.Success()) return session_->Invalidate();
  PlayerSettings::EnableDeleteAccount = reply.EnableDeleteAccount;
  PlayerSettings::EnableUpdateAccount = reply.EnableUpdateAccount;
  if (GameUI::Instance().ageSign) GameUI::Instance().ageSign->SetActive(reply.ShowAgeRating);
  net_client_->SetSendTimeout(kPlayReplyTime);
  chat_->Follow(reply);
  session_->SetUserId(reply.UserId);
  session_->SetValue(reply.Token);
  session_->SetStatus(Session::STATUS_VALID);
  joined_ = true;
  PlayerModel::Instance().RoleLoadWillBegin();
  // The shift is in hours and the clock is given seconds: a shift of 7 becomes 7 * 3600 = 25200.
  server_clock::Reset(reply, PlayerSettings::SelectedServerConfigInfo->TimeZoneShift * kHour);
}

void Connection::RoleLoaded(Step onDisconnected) {
  // From now on UpdateNetwork also keeps the chat connected.
  role_loaded_ = true;
  net_client_->SetDisconnectedDelegate(std::move(onDisconnected));
  chat_->ConnectChatServer();
}

void Connection::WhenJoined(Step act) {
  // `joined_` stays true when UpdateNetwork finds the line lost, hence the second test on the
  // client itself.
  if (joined_ && net_client_->Connected()) return act();
  until_joined_.push_back(std::move(act));
}

bool Connection::TakeNetworkRetryOK() {
  return std::exchange(network_retry_ok_, false);
}
