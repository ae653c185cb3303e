/*
 * Sends the requests about the role and its linked accounts, and tells the server which live
 * screen is being watched. Both sign-in rewards take the same path: a player already linked asks
 * at once, another signs in first and the token goes into the request. Where the sign-in fails, it
 * is signed out again and a message is shown, but `onResponse` isn't called.
 */
#include "app/requests/account.h"

#include "app/game_flow.h"
#include "data/client_texts.h"
#include "framework/common_ui/game_ui.h"
#include "messages/account.h"
#include "messages/common.h"
#include "models/player.h"

namespace {

// Takes down the loading put up before the sign-in, since no request follows a failure.
void TellOfFailedSignIn(const std::string& text) {
  GameUI::Instance().HideLoading();
  GameUI::Instance().ShowMessage(texts::Notice(), text);
}

void Listen(LiveScreen uiType, bool isListen, int attempts) {
  Ask(ListenUiRequest::Create(isListen, static_cast<int32_t>(uiType)),
      [=](bool success) {
        // Starting with 3 attempts, a refusal sends again with 2, then with 1; the third refusal
        // is let go without a message.
        if (!success && attempts > 1) Listen(uiType, isListen, attempts - 1);
      },
      {.showLoading = false});
}

}  // namespace

void NET_CreateRole(int32_t kingdomId, OnSuccess onResponse) {
  // Happens before the request is sent, so the settings are gone even if the creation is refused.
  PlayerSettings::ClearSettings();
  Ask(RoleCreateRequest::Create(kingdomId), std::move(onResponse));
}

void NET_GetFacebookReward(OnReply<GiftResponse> onResponse) {
  if (PlayerModel::Instance().Game().HasFacebook()) {
    return Ask(GetFacebookRegisterRewardRequest::Create("", "", true), std::move(onResponse));
  }
  GameUI::Instance().ShowLoading(texts::SigningInFacebook(), GameUI::Loading::Fading);
  GameFlow::Instance().FacebookLogin([onResponse = std::move(onResponse)](const auto& who) {
    if (who) {
      return Ask(GetFacebookRegisterRewardRequest::Create(who->user_id, who->token, false),
                 onResponse);
    }
    GameFlow::Instance().FacebookLogOut();
    TellOfFailedSignIn(texts::FacebookFailed());
  });
}

void NET_GetGoogleReward(OnReply<GiftResponse> onResponse) {
  if (PlayerModel::Instance().Game().HasEmail()) {
    return Ask(GetGoogleRegisterRewardRequest::Create("", true), std::move(onResponse));
  }
  GameUI::Instance().ShowLoading(texts::SigningInGoogle(), GameUI::Loading::Fading);
  GameFlow::Instance().GGSignIn([onResponse = std::move(onResponse)](const auto& who) {
    if (who) return Ask(GetGoogleRegisterRewardRequest::Create(who->token, false), onResponse);
    GameFlow::Instance().GGSignOut();
    TellOfFailedSignIn(texts::GoogleFailed());
  });
}

void NET_ListenUISync(LiveScreen uiType, bool isListen) {
  constexpr int kAttempts = 3;  // a server that refuses for good must not hold the player up
  Listen(uiType, isListen, kAttempts);
}
