// The sign-in on the account server: by a stored session, as this device's guest, or by one of the
// services. It ends with the account's characters and leads to the game server.
#include "app/game_flow.h"
#include "app/game_request_road.h"
#include "app/identity.h"
#include "app/screens/login_master_account_ui.h"
#include "data/client_texts.h"
#include "framework/common_ui/game_ui.h"
#include "messages/account.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/while_alive.h"

namespace {

// Seconds that WaitForAccountServer polls for a connection before it gives up.
constexpr double kConnectTime = 5;
constexpr float kReplyTime = 30;

}  // namespace

// Enter makes the client and picks a way to sign in, Execute handles messages once a connection
// stands, and Exit makes late answers of the services stale.
void GameFlow::GameAccountLogin(GSMachine::StateEvent event) {
  switch (event) {
    case GSMachine::StateEvent::Enter:
      ShowStartUI();
      // It must exist before DoAccountLogin, which may connect through it at once.
      account_client_ = std::make_unique<NetTCPClient2>(PlayerSettings::AccountServerIP,
                                                        PlayerSettings::AccountServerPort);
      account_connected_ = false;
      DoAccountLogin();
      break;
    case GSMachine::StateEvent::Execute:
      // False while WaitForAccountServer still waits and again once a reply was taken, so the
      // client is not pumped then.
      if (!account_connected_) break;
      account_client_->ProcessMessages();
      // The flag is read a second time because a reply handled in ProcessMessages may have cleared
      // it and closed the connection already.
      if (account_connected_ && account_client_->Disconnected()) {
        account_connected_ = false;
        account_client_->Disconnect();
      }
      break;
    case GSMachine::StateEvent::Exit:
      // An answer that a service still owes holds an older number, and LoginWith drops it.
      ++sign_in_attempt_;
      GameUI::Instance().ReleaseUI(login_account_ui_.Get(), true);
      break;
    default:
      break;
  }
}

// Tries in order: the choice of accounts if a refused login asked for it, the guest if no session
// is stored, else the stored session.
void GameFlow::DoAccountLogin() {
  // Reading the flag also clears it, so one refusal forces the choice once. The session is emptied
  // because SendAccountLogin puts it into whatever request comes next.
  if (std::exchange(force_show_account_login_, false)) {
    identity::SetAccountSession("");
    return ShowAccountLogin();
  }
  if (identity::AccountSession().empty()) return GuestLogin(true);
  ConnectAccountServer(
      [this] {
        GameUI::Instance().ShowLoading(texts::CheckingSession(), false, false);
        // Email and password stay empty: the stored session, which SendAccountLogin adds to the
        // request, stands for them.
        SendAccountLogin(identity::MasterAccountId(), "", "", false, {});
      },
      [this] { ShowAccountNetError(9, [this] { DoAccountLogin(); }); });
}

void GameFlow::ShowAccountLogin() {
  GameUI::Instance().HideLoading();
  // An open screen is kept with its buttons; after a refused login, hiding the loading view is
  // enough to uncover it.
  if (login_account_ui_) return;
  login_account_ui_ =
      GameUI::Instance().ShowUIOnTop<LoginMasterAccountUI>("UI/LoginMasterAccountUI", 0);
  login_account_ui_->Init([this] { Account_LoginDevice(); }, [this] { Account_LoginFB(); },
                          [this] { Account_LoginGoogle(); }, [this] { Account_LoginApple(); });
}

// `createAcc` asks the server to register an account. It is true when DoAccountLogin finds no
// session, and a retry passes it on unchanged.
void GameFlow::GuestLogin(bool createAcc) {
  // A service answer still under way becomes stale, or it could start a second login over this
  // one.
  ++sign_in_attempt_;
  SignOutOfServices();
  ConnectAccountServer(
      [this, createAcc] {
        GameUI::Instance().ShowLoading(texts::CheckingSession());
        const ClientSettings& settings = ClientSettings::Instance();
        // Both settings must be filled to count. With an email but no password, both go out empty
        // and `createAcc` decides about registering; with both filled, they are sent and
        // registering is off.
        const bool test = !settings.AccEmail.empty() && !settings.AccPassword.empty();
        SendAccountLogin("", test ? settings.AccEmail : "", test ? settings.AccPassword : "",
                         createAcc && !test, {});
      },
      [this, createAcc] { ShowAccountNetError(9, [this, createAcc] { GuestLogin(createAcc); }); });
}

// A service's button: what the player reads meanwhile, and when it did not work.
struct GameFlow::ServiceButton {
  // Ids for GetClientText, looked up when the text is shown.
  int waiting, failed;
  void (*sign_in)(SignInServices& services, SignInServices::OnVouched done);
  void (*sign_out)(SignInServices& services);
  // Puts what the service vouched for into its own fields of SocialLogin; the others keep their
  // defaults, so a single request form serves each service.
  SocialLogin (*form)(const Vouched& who);
};

void GameFlow::Account_LoginFB() {
  LoginWith(
      {509, 510,
       [](SignInServices& services, OnVouched done) { services.FacebookLogin(std::move(done)); },
       [](SignInServices& services) { services.FacebookLogOut(); },
       [](const Vouched& who) {
         return SocialLogin{.facebook_id = who.user_id, .facebook_token = who.token};
       }});
}

void GameFlow::Account_LoginGoogle() {
  LoginWith({513, 514,
             [](SignInServices& services, OnVouched done) { services.GGSignIn(std::move(done)); },
             [](SignInServices& services) { services.GGSignOut(); },
             [](const Vouched& who) { return SocialLogin{.google_token = who.token}; }});
}

void GameFlow::Account_LoginApple() {
  LoginWith(
      {512, 58,
       [](SignInServices& services, OnVouched done) { services.AppleSignIn(std::move(done)); },
       [](SignInServices& services) { services.AppleSignOut(); },
       [](const Vouched& who) {
         return SocialLogin{.apple_id = who.user_id,
                            .apple_token = who.token,
                            .apple_email = who.email,
                            .apple_auth_code = who.code};
       }});
}

// Asks the service first and connects to the account server only when it has vouched for somebody,
// through LoginSocial.
void GameFlow::LoginWith(const ServiceButton& service) {
  GameUI::Instance().ShowLoading(GameAssets::GetClientText(service.waiting), false, true);
  SignOutOfServices();  // so that the service asks again whom to sign in
  // The callback keeps this number by value. If Facebook was asked as attempt 2 and Google as
  // attempt 3, a late Facebook answer compares 2 with 3 and ends there.
  const int attempt = ++sign_in_attempt_;
  service.sign_in(*this, WhileAlive(this, [=, this](const std::optional<Vouched>& who) {
    if (attempt != sign_in_attempt_) return;  // the player has found another way since
    if (who) return LoginSocial(service.form(*who));
    // An empty answer means that nobody was vouched for. The sign-out and the message are handed
    // to HideLoading, so that the message does not open under the loading view.
    GameUI::Instance().HideLoading([this, service] {
      service.sign_out(*this);
      GameUI::Instance().ShowMessage(texts::Notice(), GameAssets::GetClientText(service.failed));
    });
  }));
}

// Sends what a service vouched for, with user id, email and password empty and no registering. A
// retry uses the same `with` and does not ask the service again.
void GameFlow::LoginSocial(const SocialLogin& with) {
  constexpr int kConnectionLost = 58;
  GameUI::Instance().ShowLoading(texts::CreatingGuest(), false, true);
  ConnectAccountServer(
      [this, with] {
        GameUI::Instance().ShowLoading(texts::SigningIn());
        SendAccountLogin("", "", "", false, with);
      },
      [this, with] {
        GameUI::Instance().HideLoading([this, with] {
          ShowAccountNetError(kConnectionLost, [this, with] { LoginSocial(with); });
        });
      });
}

// Starts a connection and returns at once. `onError` goes to the client, `connectOK` to the task
// that waits; a new call replaces the wait of an earlier one.
void GameFlow::ConnectAccountServer(Step connectOK, Step onError) {
  GameUI::Instance().ShowLoading(texts::Connecting(), false, false);
  // Keeps Execute away from the client until the new connection stands.
  account_connected_ = false;
  account_client_->Connect(std::move(onError));
  // An earlier wait left running would see the new connection too and send its own login over it.
  connecting_.Stop();
  connecting_ = StartTask(WaitForAccountServer(std::move(connectOK)));
}

// Looks once per frame whether the client has connected, then lets messages through, sets what
// happens on a lost line and runs `connectOK`.
Task GameFlow::WaitForAccountServer(Step connectOK) {
  const double deadline = clocks::RealSeconds() + kConnectTime;
  while (!account_client_->Connected()) {
    // One that fails early is shown at the end of the time, too: the player reads calm waits.
    if (clocks::RealSeconds() > deadline) {
      GameUI::Instance().HideLoading();
      // The task ends here without `connectOK`, so no request goes out on a connection that never
      // stood.
      account_client_->Disconnect(texts::ConnectionFailedMessage());
      co_return;
    }
    co_await NextFrame();
  }
  account_connected_ = true;
  // From now on a lost line offers the whole sign-in again, instead of the single step that was
  // given to Connect.
  account_client_->SetDisconnectedDelegate([this] {
    ShowAccountNetError(9, [this] {
      GameUI::Instance().HideLoading();
      // With the choice of accounts open, the player says who signs in.
      if (!login_account_ui_) DoAccountLogin();
    });
  });
  // Comes last, so that the flag and the delegate are in place before the request leaves.
  connectOK();
}

// All ways to sign in end here with the same request; the fields that a way does not use are
// empty.
void GameFlow::SendAccountLogin(const std::string& userId, const std::string& email,
                                const std::string& password, bool isRegister,
                                const SocialLogin& with) {
  account_client_->SetSendTimeout(kReplyTime);
  // Storing comes before acting: the session and the characters must be in place when the next
  // state starts.
  const auto answered = [this](const RequestRoad::Response& reply) {
    ReceiveAccountLoginResponse(static_cast<const LoginResponse&>(*reply));
    HandleAccountLoginResponse(static_cast<const LoginResponse&>(*reply));
  };
  account_client_->SendRequest(
      LoginRequest::Create(userId, email, password, with.facebook_id, with.facebook_token,
                           with.google_token, isRegister, ClientSettings::Platform,
                           identity::Version(), ClientSettings::Instance().DeviceID(), "",
                           PlayerSettings::GetSelectedLanguageLogin(), with.apple_id,
                           with.apple_token, with.apple_email, with.apple_auth_code),
      identity::AccountSession(),
      GameRequestRoad::Handler(
          []() -> RequestRoad::Response { return std::make_shared<LoginResponse>(); }, false,
          [this, answered](const RequestRoad::Response& reply) {
            // CheckReply gets the reply first, and `answered` as the step that takes it further.
            road_->CheckReply(account_client_.get(), reply, answered);
          }));
}

void GameFlow::ReceiveAccountLoginResponse(const LoginResponse& reply) {
  if (reply.Success()) {
    identity::SetAccountSession(reply.Token);
    identity::SetMasterAccountId(reply.MasterAccountId);
    // Cleared even if the reply brings no list, or the characters of an earlier account would
    // stay.
    account_characters_.clear();
    if (reply.Characters) account_characters_ = reply.Characters->CopyValues();
  } else {
    // Makes the next DoAccountLogin open the choice of accounts instead of falling back to the
    // guest, which the empty session would lead to.
    force_show_account_login_ = true;
    identity::SetAccountSession("");
  }
  // The delegate goes first, so that closing on purpose is not shown as a lost connection.
  account_client_->SetDisconnectedDelegate(nullptr);
  account_client_->Disconnect();
  account_connected_ = false;
}

// Runs after ReceiveAccountLoginResponse has closed the connection; a login from the choice of
// accounts therefore connects anew.
void GameFlow::HandleAccountLoginResponse(const LoginResponse& reply) {
  if (!reply.Success()) return ShowAccountLogin();
  signed_in_ = true;
  states_->ChangeState(Login);
}

// `title` is the id of a client text; `onConfirm` is what the player's confirmation sets off,
// mostly another try.
void GameFlow::ShowAccountNetError(int title, Step onConfirm) {
  GameUI::Instance().ShowNetError(GameAssets::GetClientText(title), account_client_->NetErrorCode(),
                                  account_client_->NetError(), std::move(onConfirm));
}
