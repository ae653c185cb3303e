/*
 * Sends the account requests that need work around them, such as clearing settings, signing in
 * with a service or trying again. The two reward functions ask at once when the player's game
 * already has the link. Otherwise they sign in through SignInServices, whose answer either
 * supplies the token for the request or ends in a logout and a notice. The last flag of those
 * requests tells the two ways apart: true without a fresh token, false with one.
 */
#include "session/requests/account.h"

#include "data/player/player.h"
#include "data/player_settings.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "messages/account.h"
#include "messages/common.h"
#include "models/player.h"
#include "session/sign_in_services.h"
#include "texts/common.h"
#include "texts/launch.h"

namespace {

void TellOfFailedSignIn(const std::string& text) {
  GameUI::Instance().HideLoading();
  ShowMessage(texts::Notice(), text);
}

// Tries again from its own reply, so two tries never overlap. `attempts` counts the sends still
// allowed, this one included: 3 gives at most three sends, and a refusal at 1 ends it without a
// word to the player.
void Listen(LiveScreen uiType, bool isListen, int attempts) {
  Ask(ListenUiRequest::Create(isListen, static_cast<int32_t>(uiType)),
      [=](bool success) {
        if (!success && attempts > 1) Listen(uiType, isListen, attempts - 1);
      },
      {.showLoading = false});
}

}  // namespace

void NET_CreateRole(int32_t kingdomId, OnSuccess onResponse) {
  // Cleared before the request leaves, so the settings are gone even when the server refuses the
  // role.
  PlayerSettings::ClearSettings();
  Ask(RoleCreateRequest::Create(kingdomId), std::move(onResponse));
}

void NET_GetFacebookReward(OnReply<GiftResponse> onResponse) {
  if (Player().Game().HasFacebook()) {
    return Ask(GetFacebookRegisterRewardRequest::Create("", "", true), std::move(onResponse));
  }
  GameUI::Instance().ShowLoading(texts::SigningInFacebook(), GameUI::Loading::Fading);
  SignInServices::Instance().FacebookLogin([onResponse = std::move(onResponse)](const auto& who) {
    if (who) {
      return Ask(GetFacebookRegisterRewardRequest::Create(who->user_id, who->token, false),
                 onResponse);
    }
    SignInServices::Instance().FacebookLogOut();
    TellOfFailedSignIn(texts::FacebookFailed());
  });
}

void NET_GetGoogleReward(OnReply<GiftResponse> onResponse) {
  if (Player().Game().HasEmail()) {
    return Ask(GetGoogleRegisterRewardRequest::Create("", true), std::move(onResponse));
  }
  GameUI::Instance().ShowLoading(texts::SigningInGoogle(), GameUI::Loading::Fading);
  SignInServices::Instance().GGSignIn([onResponse = std::move(onResponse)](const auto& who) {
    if (who) return Ask(GetGoogleRegisterRewardRequest::Create(who->token, false), onResponse);
    // A failed sign-in stores no user, so this drops only one kept from an earlier success.
    SignInServices::Instance().GGSignOut();
    TellOfFailedSignIn(texts::GoogleFailed());
  });
}

void NET_ListenUISync(LiveScreen uiType, bool isListen) {
  constexpr int kAttempts = 3;  // a server that refuses for good must not hold the player up
  Listen(uiType, isListen, kAttempts);
}
