// The connections of a playing client: made for the chosen server, pumped each frame, and joined
// again after a loss.
#include "app/game_flow.h"
#include "app/game_request_road.h"
#include "app/sound/scene_sound.h"
#include "data/client_texts.h"
#include "framework/common_ui/game_ui.h"
#include "messages/account.h"
#include "platform/core/clock.h"
#include "platform/device/device.h"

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
  if (!should_update_network_) return;
  net_client_->ProcessMessages();
  chat_->NetChatClient()->ProcessMessages();
  if (!net_connected_) return;
  if (net_client_->Disconnected()) {
    should_update_network_ = net_connected_ = false;
    net_client_->Disconnect();
  } else if (role_loaded_) {
    chat_->KeepConnected();
  }
}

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
  connecting_.Stop();
  connecting_ = StartTask(
      DoConnectServer(std::move(connectOK), std::move(onConnectError), std::move(onDisconnected)));
}

Task GameFlow::DoConnectServer(Step connectOK, Step onError, Step onDisconnected) {
  constexpr double kConnectTime = 10;
  GameUI& screens = GameUI::Instance();
  const double deadline = clocks::RealSeconds() + kConnectTime;
  if (!net_client_->Connected()) {
    should_update_network_ = true;
    net_connected_ = false;
    screens.ShowLoading(texts::Connecting(), false, false);
    net_client_->Connect(std::move(onError));
  }
  while (!net_client_->Connected()) {
    const bool late = clocks::RealSeconds() > deadline;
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

void GameFlow::ShowNetErrorAndRetry() {
  chat_->NetChatClient()->Disconnect("TCP ERROR!");  // also one that is still connecting
  GameUI::Instance().ShowNetError(texts::ConnectionLostTitle(), net_client_->NetErrorCode(),
                                  net_client_->NetError(), [this] { NetworkRetry(); });
}

void GameFlow::NetworkRetry() {
  GameUI& screens = GameUI::Instance();
  if (!session_->Value().empty()) {
    return ConnectServer(
        [this, &screens] {
          screens.ShowLoading(texts::CheckingSession(), false, false);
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
  fade->onStepOutDidFinish = [this] {
    DropLogin();
    if (CurrentState() == Login) {
      GameLogin(GSMachine::StateEvent::Exit);
      GameLogin(GSMachine::StateEvent::Enter);
    } else {
      states_->ChangeState(Init);
    }
  };
  SceneDirector::Instance().Transtion(fade);
}
