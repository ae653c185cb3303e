// How the player comes back: after a lost line as who he was, after a lost or ended login as
// nobody.
#include "app/game_flow.h"
#include "app/game_login.h"
#include "app/intro/intro.h"
#include "app/startup.h"
#include "data/player/player_model.h"
#include "data/player_settings.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/loading_ui.h"
#include "framework/lost_answers.h"
#include "framework/system_messages.h"
#include "framework/whereabouts.h"
#include "messages/account.h"
#include "models/player.h"
#include "platform/core/time_limit.h"
#include "session/client_update.h"
#include "session/sound/scene_sound.h"
#include "texts/common.h"
#include "texts/launch.h"

void GameFlow::SetupNetwork() {
  connection_->SetupNetwork();
  kingdom_before_ = 0;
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

// A server may tell the role anew to who comes back, or leave it at what he has. Where an answer
// was lost, that is old: nobody shall press what has been done already.
Task GameFlow::AwaitRoleAnew() {
  constexpr float kPatience = 10;
  GameUI& screens = GameUI::Instance();
  role_is_new_ = false;
  if (lost_answers::Any() && IsIntroFinished() && !IsInBattle()) {
    screens.ShowUI(*screens.returningUI, false, GameUI::UI_LAYER_POPUP);
    screens.returningUI->Show("");
  }
  const auto holds = [this] { return connection_->NetClient()->Connected(); };
  co_await Until([this, holds, patience = TimeLimit(kPatience)]() mutable {
    return role_is_new_ || !holds() || patience.IsUp();
  });
  screens.returningUI->Hide();
  if (role_is_new_ || !holds()) co_return;
  lost_answers::CloseAll();
  if (IsRoleLoaded()) PlayerModel::Instance().RoleLoadDidFinish();
}

void GameFlow::NetworkRetry() {
  if (connection_->NetSession().Value().empty()) return BeginAnew();
  GameUI& screens = GameUI::Instance();
  connection_->ConnectServer(
      [this, &screens] {
        screens.ShowLoading(texts::CheckingSession(), GameUI::Loading::AtOnce);
        connection_->NET_CheckSession([this, &screens](const auto& reply) {
          screens.HideLoading();
          if (reply->Success()) return ComeBack(*reply);
          // Now without a session; where the server hung up, that message leads on.
          if (!reply->NetMsg->IsDisconnected) NetworkRetry();
        });
      },
      [this] { ShowNetErrorAndRetry(); }, [this] { ShowNetErrorAndRetry(); });
}

void GameFlow::ComeBack(const JoinGameResponse& reply) {
  const bool ended_elsewhere = Intro::Find() != nullptr && reply.IntroStep >= INTRO_STEP_END;
  if (ended_elsewhere || lost_answers::MayEndLogin()) return BeginAnew();
  // Kept where the line breaks again within the role.
  if (kingdom_before_ == 0) kingdom_before_ = Player().Index().KingdomId();
  StartTask(AwaitRoleAnew());
  if (reply.NewVersionIsReleased) ShowUpdateClient();
}

// As at the next start: with the session, if there still is one.
void GameFlow::BeginAnew() {
  connection_->HangUp("Begins anew!");  // what is being left asks for nothing any more
  SceneSound::Instance().FadeOutSound();
  const auto fade = Fade(2);
  fade->onStepOutDidFinish = [this] {
    EndPlay();
    if (connection_->NetSession().Value().empty()) {
      Relogin();
    } else {
      account = {};
      SetupNetwork();
    }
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
  EndPlay();
  Relogin();
}

void GameFlow::EndPlay() {
  GameUI& screens = GameUI::Instance();
  states_->ForgetStack();
  login_dropped();
  for (const int layer : {UIManager::UI_LAYER_NORMAL, GameUI::UI_LAYER_TUTORIAL}) {
    screens.ReleaseAllUIInstances(layer);
  }
  screens.ReleaseUI(screens.netErrorUI.Get(), false);  // it tells of the old line
  screens.ForgetNext();
  SystemMessages::Instance().EndAll();
  PlayerSettings::AskAgainForCash();
}

void GameFlow::ForceLoginAccount() {
  if (account.characters.size() <= 1) account._forceShowAccountLogin = true;
  DropLogin();
}
