// How the player comes back: after a lost line as who he was, after a lost or ended login as
// nobody.
#include "app/game_flow.h"
#include "app/game_login.h"
#include "app/startup.h"
#include "data/player_settings.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/loading_ui.h"
#include "framework/system_messages.h"
#include "framework/whereabouts.h"
#include "messages/account.h"
#include "platform/core/time_limit.h"
#include "session/client_update.h"
#include "session/sound/scene_sound.h"
#include "texts/common.h"
#include "texts/launch.h"

void GameFlow::SetupNetwork() {
  connection_->SetupNetwork();
  RegisterCommands();
}

void GameFlow::LineFailed() {
  if (++line_failures_ >= 2) GetObject().GetOrAdd<Startup>().FindServersAnew();
}

void GameFlow::ShowNetErrorAndRetry() {
  LineFailed();
  const ::NetClient& client = *connection_->NetClient();
  connection_->Chat().NetChatClient()->Disconnect("TCP ERROR!");  // also one still connecting
  GameUI::Instance().ShowNetError(texts::ConnectionLostTitle(), client.NetErrorCode(),
                                  client.NetError(), [this] { NetworkRetry(); });
}

// Until then all that is shown is old: nobody shall press what has been done already.
Task GameFlow::AwaitRoleAnew() {
  constexpr float kPatience = 10;
  GameUI& screens = GameUI::Instance();
  role_is_new_ = false;
  screens.ShowUI(*screens.returningUI, false, GameUI::UI_LAYER_POPUP);
  screens.returningUI->Show("");
  co_await Until([this, patience = TimeLimit(kPatience)]() mutable {
    return role_is_new_ || patience.IsUp();
  });
  screens.returningUI->Hide();
}

void GameFlow::NetworkRetry() {
  GameUI& screens = GameUI::Instance();
  role_awaited_.Stop();
  screens.returningUI->Hide();
  if (!connection_->NetSession().Value().empty()) {
    return connection_->ConnectServer(
        [this, &screens] {
          screens.ShowLoading(texts::CheckingSession(), GameUI::Loading::AtOnce);
          connection_->NET_CheckSession([this, &screens](const auto& reply) {
            screens.HideLoading();
            if (reply->Success()) {
              if (IsIntroFinished() && !IsInBattle()) role_awaited_ = StartTask(AwaitRoleAnew());
              if (reply->NewVersionIsReleased) ShowUpdateClient();
            } else if (!reply->NetMsg->IsDisconnected) {
              NetworkRetry();  // now without a session; where the server hung up, that message
                               // leads on
            }
          });
        },
        [this] { ShowNetErrorAndRetry(); }, [this] { ShowNetErrorAndRetry(); });
  }
  connection_->NetClient()->SetDisconnectedDelegate(nullptr);  // nobody retries what is being left
  SceneSound::Instance().FadeOutSound();
  const auto fade = Fade(2);
  fade->onStepOutDidFinish = [this] {
    DropLogin();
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
  SignOutOfServices();
  connection_->Forget();
  SetupNetwork();
}

void GameFlow::DropLogin() {
  states_->ForgetStack();
  login_dropped();
  for (const int layer : {UIManager::UI_LAYER_NORMAL, GameUI::UI_LAYER_TUTORIAL}) {
    GameUI::Instance().ReleaseAllUIInstances(layer);
  }
  Relogin();
  GameUI::Instance().ForgetNext();
  SystemMessages::Instance().EndAll();
  PlayerSettings::AskAgainForCash();
}

void GameFlow::ForceLoginAccount() {
  if (account.characters.size() <= 1) account._forceShowAccountLogin = true;
  DropLogin();
}
