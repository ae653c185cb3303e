/*
 * Signs the player in with Facebook, Google or Apple through the device's services, and answers
 * with a Vouched or, on failure, with nullopt. A service may be missing on a device, and then a
 * sign-in answers nullopt at once. Facebook is initialized when first needed. Google is configured
 * at each sign-in with what GGInit stored, so GGInit has to come first. Apple's user id is kept in
 * the settings, its token and code in the secrets.
 */
#include "session/sign_in_services.h"

#include <algorithm>

#include "data/settings.h"
#include "platform/core/log.h"
#include "platform/device/device.h"

namespace {

constexpr const char* AppleUserIdKey = "AppleUserId";
constexpr const char* AppleTokenKey = "AppleToken";
constexpr const char* AppleAuthCode = "AppleAuthCode";

FacebookService* Facebook() {
  return Device::Instance().facebook.get();
}
GoogleService* Google() {
  return Device::Instance().google.get();
}
AppleService* Apple() {
  // A service that the device doesn't support counts as missing, so callers need just one test for
  // null.
  AppleService* apple = Device::Instance().apple.get();
  return apple != nullptr && apple->IsSupported() ? apple : nullptr;
}

void Forget(const char* key) {
  Device::Instance().settings->Delete(key);
  Device::Instance().settings->Save();
}

void Initialize(FacebookService& facebook, std::function<void()> done) {
  facebook.Initialize(std::move(done),
                      [](bool shown) { logging::Info("SignIn", "Is game showing? {}", shown); });
}

std::optional<SignInServices::Vouched> CurrentFacebookUser() {
  // Expects the service to be there; FacebookLogin has already turned back when it is missing.
  const auto token = Facebook()->CurrentToken();
  if (!token) return std::nullopt;
  return SignInServices::Vouched{.user_id = token->user_id, .token = token->token};
}

SignInServices* services = nullptr;

}  // namespace

SignInServices::SignInServices() {
  services = this;
}
SignInServices::~SignInServices() {
  // Only the registered object clears the pointer. If a second one is built before the first is
  // destroyed, the second stays reachable.
  if (services == this) services = nullptr;
}
SignInServices& SignInServices::Instance() {
  if (services == nullptr) throw std::logic_error("nobody signs in before the launch");
  return *services;
}

void SignInServices::FacebookInit() {
  if (Facebook() == nullptr) return;
  if (Facebook()->IsInitialized()) return Facebook()->ActivateApp();
  Initialize(*Facebook(), [] {
    // The callback carries no result, so asking the service again is what tells success from
    // failure.
    if (Facebook()->IsInitialized()) return Facebook()->ActivateApp();
    logging::Error("SignIn", "Failed to Initialize the Facebook SDK");
  });
}

void SignInServices::FacebookLogin(OnVouched loginCallback, const std::string& permission) {
  FacebookService* facebook = Facebook();
  if (facebook == nullptr) return loginCallback(std::nullopt);
  if (!facebook->IsInitialized()) {
    Initialize(*facebook, [this, loginCallback, permission] {
      // Without this test a failed start would go back into FacebookLogin, which would initialize
      // again, round and round.
      if (!Facebook()->IsInitialized()) return loginCallback(std::nullopt);
      FacebookLogin(loginCallback, permission);
    });
    return;
  }
  // A token at hand spares the player the dialog if it covers the permission; an empty permission
  // accepts any token. A token with only public_profile thus serves an empty request, while one
  // for "email" goes on to _fbLogin.
  if (const auto token = facebook->CurrentToken();
      token && (permission.empty() ||
                std::ranges::find(token->permissions, permission) != token->permissions.end())) {
    return loginCallback(CurrentFacebookUser());
  }
  _fbLogin(std::move(loginCallback), permission);
}

void SignInServices::_fbLogin(OnVouched loginCallback, const std::string& permission) {
  const auto done = [loginCallback = std::move(loginCallback)] {
    // The outcome is read back from the service, as the callback gets none. After a cancelled
    // login without a token, CurrentFacebookUser gives nullopt.
    if (Facebook()->IsLoggedIn()) Facebook()->ActivateApp();
    loginCallback(CurrentFacebookUser());
  };
  // Publishing is asked for alone, through its own call. Any other permission is added to
  // public_profile, so "email" asks for both.
  if (permission == "publish_actions") {
    return Facebook()->LogInWithPublishPermissions({permission}, done);
  }
  std::vector<std::string> permissions = {"public_profile"};
  if (!permission.empty()) permissions.push_back(permission);
  Facebook()->LogInWithReadPermissions(std::move(permissions), done);
}

void SignInServices::FacebookLogOut() {
  FacebookService* facebook = Facebook();
  if (facebook && facebook->IsInitialized() && facebook->IsLoggedIn()) facebook->LogOut();
}

void SignInServices::GGInit() {
  // Only stores the wishes; GGSignIn hands them to the service. The id token has to be requested
  // because it is what callers receive as `token`.
  configuration = {.web_client_id = ClientSettings::Instance().ProductInfo.GoogleWebClientId,
                   .request_email = true,
                   .request_id_token = true,
                   .games_sign_in = false};
}

void SignInServices::GGSignIn(OnVouched loginCallback) {
  // Replaces the callback of a sign-in that is still open, which then gets no answer at all.
  loginGGCallback = std::move(loginCallback);
  if (Google() == nullptr) return std::exchange(loginGGCallback, nullptr)(std::nullopt);
  Google()->Configure(configuration);
  // An earlier attempt may still answer; nobody waits for it any more.
  Google()->SignIn([this, attempt = ++google_attempt_](std::optional<GoogleService::User> user) {
    // If attempt 2 starts while 1 is open, google_attempt_ is 2 and the late answer to 1 is
    // dropped. The second test drops a repeated answer to the same attempt, since the first has
    // emptied the callback.
    if (attempt != google_attempt_ || !loginGGCallback) return;
    // Emptied before it is called, so the callback can start another sign-in without having its
    // new callback wiped afterwards.
    const OnVouched callback = std::exchange(loginGGCallback, nullptr);
    if (!user) return callback(std::nullopt);
    signedInUser = user;
    callback(Vouched{.user_id = user->user_id, .token = user->id_token});
  });
}

void SignInServices::GGSignOut() {
  // A user is stored only after Google has answered, so the service needs no test for null below.
  if (!signedInUser) return;
  signedInUser.reset();
  Google()->SignOut();
}

void SignInServices::GGDisconnect() {
  if (Google()) Google()->Disconnect();
}

void SignInServices::AppleSignIn(OnVouched onResult) {
  if (Apple() == nullptr) return onResult(std::nullopt);
  // The exchange returns the old value and sets the flag, so the handler is registered on the
  // first call only. UpdateApple waits for the same flag.
  if (!std::exchange(apple_ready_, true)) {
    Apple()->OnCredentialsRevoked([](const std::string& text) {
      logging::Info("SignIn", "Received revoked callback {}", text);
      // Only the user id goes here; AppleSignOut deletes the token and the code as well.
      Forget(AppleUserIdKey);
    });
  }
  SignInWithApple(std::move(onResult));
}

void SignInServices::SignInWithApple(OnVouched onResult) {
  Apple()->LogIn(
      [onResult](const AppleService::Credential& credential) {
        // Everything is stored before the caller is told, so its callback can already read it.
        Device::Instance().settings->SetText(AppleUserIdKey, credential.user_id);
        Device::Instance().settings->Save();
        Device::Instance().secrets->Set(AppleTokenKey, credential.identity_token);
        Device::Instance().secrets->Set(AppleAuthCode, credential.authorization_code);
        // Filled by position, so the order has to follow the fields of Vouched: user id, token,
        // email, code.
        onResult(Vouched{credential.user_id, credential.identity_token, credential.email,
                         credential.authorization_code});
      },
      [onResult](const AppleService::Error& error) {
        logging::Warning("SignIn", "LoginApple error: Sign in with Apple failed {} {}", error.code,
                         error.text);
        onResult(std::nullopt);
      });
}

void SignInServices::CheckAppleCredentialStatusForUserId(const Vouched& known, OnVouched onResult) {
  if (Apple() == nullptr) return onResult(std::nullopt);
  Apple()->GetCredentialState(
      known.user_id,
      [this, known, onResult](AppleService::CredentialState state) {
        using State = AppleService::CredentialState;
        if (state == State::Authorized) {
          // The known credentials go back without a new login; the email isn't carried over.
          onResult(Vouched{.user_id = known.user_id, .token = known.token, .code = known.code});
        } else if (state != State::Transferred) {
          // The stored id no longer holds, so it is forgotten and a full login follows, which
          // answers the same callback.
          Forget(AppleUserIdKey);
          SignInWithApple(onResult);
        }
      },
      [onResult](const AppleService::Error& error) {
        logging::Warning("SignIn", "Error while trying to get credential state {} {}", error.code,
                         error.text);
        onResult(std::nullopt);
      });
}

void SignInServices::AppleSignOut() {
  // Signing out happens on the device alone: the stored values are deleted and Apple's service
  // isn't called.
  Forget(AppleUserIdKey);
  Device::Instance().secrets->Delete(AppleTokenKey);
  Device::Instance().secrets->Delete(AppleAuthCode);
}

void SignInServices::UpdateApple() {
  // Does nothing until the first AppleSignIn has set the flag.
  if (apple_ready_ && Apple()) Apple()->Update();
}
