#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "platform/device/sign_in.h"

// What the game asks of the services that vouch for a player. Answers come once; a callback whose
// owner has gone must not run: wrap it in WhileAlive.
class SignInServices {
 public:
  static SignInServices& Instance();
  SignInServices();
  ~SignInServices();

  // Who the service vouched for. What a service does not give is empty.
  struct Vouched {
    std::string user_id, token, email, code;
  };
  using OnVouched = std::function<void(const std::optional<Vouched>& who)>;  // none: it failed

  void FacebookInit();
  // `permission`: one more than the public profile, or none.
  void FacebookLogin(OnVouched loginCallback, const std::string& permission = "");
  void FacebookLogOut();

  void GGInit();
  void GGSignIn(OnVouched loginCallback);  // replaces a sign-in under way
  void GGSignOut();
  void GGDisconnect();

  void AppleSignIn(OnVouched onResult);
  // Signs in anew when the player has taken his consent back.
  void CheckAppleCredentialStatusForUserId(const Vouched& known, OnVouched onResult);
  void AppleSignOut();
  void UpdateApple();  // each frame

  void SignOutOfServices() {
    FacebookLogOut();
    GGSignOut();
    AppleSignOut();
  }

 private:
  void _fbLogin(OnVouched loginCallback, const std::string& permission);
  void SignInWithApple(OnVouched onResult);

  GoogleService::Configuration configuration;
  std::optional<GoogleService::User> signedInUser;
  OnVouched loginGGCallback;
  int google_attempt_ = 0;
  bool apple_ready_ = false;
};
