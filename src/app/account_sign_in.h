#pragma once

#include <functional>
#include <memory>
#include <string>

#include "app/game_flow.h"

class LoginMasterAccountUI;
class LoginResponse;

// The sign-in on the account server: by a stored session, as this device's guest, or by one of the
// services. It lives as long as the state AccountLogin, and its connection with it. What it learns
// of the account goes to GameFlow::Account, and then the game server is next.
class AccountSignIn : public Component {
 public:
  static void GameAccountLogin(GameFlow& game, GSMachine::StateEvent event);
  static AccountSignIn* Find();  // none in other states

  void DoAccountLogin();

  // The ways that the player can choose.
  void Account_LoginDevice() { GuestLogin(false); }
  void Account_LoginFB();
  void Account_LoginGoogle();
  void Account_LoginApple();

  void OnCreated() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  using Step = std::function<void()>;
  // What one of the services vouched for; the others stay empty.
  struct SocialLogin {
    std::string facebook_id, facebook_token, google_token;
    std::string apple_id, apple_token, apple_email, apple_auth_code;
  };
  struct ServiceButton;

  void ShowAccountLogin();
  void GuestLogin(bool createAcc);
  void LoginWith(const ServiceButton& service);
  void LoginSocial(const SocialLogin& with);

  void ConnectAccountServer(Step connectOK, Step onError);
  Task WaitForAccountServer(Step connectOK);
  void SendAccountLogin(const std::string& userId, const std::string& email,
                        const std::string& password, bool isRegister, const SocialLogin& with);
  void ReceiveAccountLoginResponse(const LoginResponse& reply);
  void HandleAccountLoginResponse(const LoginResponse& reply);
  void ShowAccountNetError(const std::string& title, Step onConfirm);

  GameFlow& game_ = GameFlow::Instance();
  std::unique_ptr<NetTCPClient2> client_;
  bool connected_ = false;
  TaskHandle connecting_;
  Ref<LoginMasterAccountUI> screen_;
  int attempt_ = 0;  // the latest; a service that answers an earlier one is not heard
};
