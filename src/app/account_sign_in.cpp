/*
 * Signs the player in on the account server with a component that is created when the login state
 * is entered and destroyed when it is left. DoAccountLogin or a button picks the way; each way
 * connects, waits in a task for the line, and then sends the same kind of request. The reply is
 * stored in the game's account data before the state changes or the choice of accounts opens.
 * `connected_` tells OnFrame when the client may be pumped, and `attempt_` tells which service
 * answer still counts.
 */
#include "app/account_sign_in.h"

#include "app/screens/login_master_account_ui.h"
#include "data/player_settings.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "messages/account.h"
#include "models/player.h"
#include "platform/core/time_limit.h"
#include "platform/core/while_alive.h"
#include "platform/core/world.h"
#include "platform/device/device.h"
#include "session/game_request_sender.h"
#include "session/identity.h"
#include "texts/common.h"
#include "texts/launch.h"

namespace {

// Seconds that WaitForAccountServer gives a connection to come up.
constexpr float kConnectTime = 5;
// Goes to SetSendTimeout before the login request is sent.
constexpr float kSignInTime = 30;

}  // namespace

// Handles just Enter and Exit; what has to happen per frame is done by OnFrame of the component.
void AccountSignIn::GameAccountLogin(GameFlow& game, GSMachine::StateEvent event) {
  if (event == GSMachine::StateEvent::Enter) {
    game.ShowStartUI();
    Object::Create("AccountSignIn", game.GetObject()).Add<AccountSignIn>();
  }
  // Find may come back empty, hence the check before the object is destroyed. OnDestroyed then
  // does the rest of the clearing up.
  AccountSignIn* ended = event == GSMachine::StateEvent::Exit ? Find() : nullptr;
  if (ended) ended->GetObject().Destroy();
}

AccountSignIn* AccountSignIn::Find() {
  return World::Instance().Find<AccountSignIn>();
}

// The client is made first because DoAccountLogin may connect through it at once.
void AccountSignIn::OnCreated() {
  client_ = std::make_unique<NetTCPClient2>(PlayerSettings::AccountServerIP,
                                            PlayerSettings::AccountServerPort);
  DoAccountLogin();
}

void AccountSignIn::OnFrame() {
  if (!connected_) return;
  client_->ProcessMessages();
  // `connected_` is read again since ProcessMessages may have handled the reply, which closes the
  // connection and clears the flag. What remains is a line that broke by itself.
  if (!connected_ || !client_->Disconnected()) return;
  connected_ = false;
  client_->Disconnect();
}

void AccountSignIn::OnDestroyed() {
  // Taken off before the disconnect, so that closing the line cannot open an error window for a
  // component that is going away.
  client_->SetDisconnectedDelegate(nullptr);
  if (client_->Connected()) client_->Disconnect("Exit game!");
  // The screens may already be gone when the whole game ends.
  if (GameUI::Exists()) GameUI::Instance().ReleaseUI(screen_.Get(), true);
}

// The order matters: a forced choice comes before the check for an empty session, which would
// otherwise sign the guest in again right after a refusal.
void AccountSignIn::DoAccountLogin() {
  // The flag lies in the game's account data and so outlives this component: a refusal can still
  // force the choice on the next entry. Reading it clears it.
  if (std::exchange(game_.account._forceShowAccountLogin, false)) {
    identity::SetAccountSession("");
    return ShowAccountLogin();
  }
  if (identity::AccountSession().empty()) return GuestLogin(true);
  ConnectAccountServer(
      [this] {
        GameUI::Instance().ShowLoading(texts::CheckingSession(), GameUI::Loading::AtOnce);
        // The master account id names the account, and the session that SendAccountLogin adds
        // proves it; no email or password is needed.
        SendAccountLogin(identity::MasterAccountId(), "", "", false, {});
      },
      [this] { ShowAccountNetError(texts::Notice(), [this] { DoAccountLogin(); }); });
}

void AccountSignIn::ShowAccountLogin() {
  GameUI::Instance().HideLoading();
  // One screen at a time: a second call leaves the open one as it is and has merely hidden the
  // loading view.
  if (screen_) return;
  screen_ = GameUI::Instance().OpenNow<LoginMasterAccountUI>(Stays{});
  screen_->Init([this] { Account_LoginDevice(); }, [this] { Account_LoginFB(); },
                [this] { Account_LoginGoogle(); }, [this] { Account_LoginApple(); });
}

// Called with true when no session is stored, and with false from the device button, which thus
// signs in without registering.
void AccountSignIn::GuestLogin(bool createAcc) {
  // Outdates a service's pending answer, which might otherwise begin another login during this
  // one.
  ++attempt_;
  game_.SignOutOfServices();
  ConnectAccountServer(
      [this, createAcc] {
        GameUI::Instance().ShowLoading(texts::CheckingSession());
        const ClientSettings& settings = ClientSettings::Instance();
        // A half-filled pair counts as none: an email without a password sends two empty strings
        // and leaves `createAcc` in force. A full pair is sent as it is, and nothing is
        // registered.
        const bool test = !settings.AccEmail.empty() && !settings.AccPassword.empty();
        SendAccountLogin("", test ? settings.AccEmail : "", test ? settings.AccPassword : "",
                         createAcc && !test, {});
      },
      [this, createAcc] {
        ShowAccountNetError(texts::Notice(), [this, createAcc] { GuestLogin(createAcc); });
      });
}

// A service's button: what the player reads meanwhile, and when it did not work.
struct AccountSignIn::ServiceButton {
  // Texts that are called for their words when shown, not when the button is set up.
  ClientText<0> waiting, failed;
  void (*sign_in)(SignInServices& services, SignInServices::OnVouched done);
  void (*sign_out)(SignInServices& services);
  // Turns the service's answer into the fields that the login request has for that service.
  SocialLogin (*form)(const SignInServices::Vouched& who);
};

void AccountSignIn::Account_LoginFB() {
  LoginWith({texts::SigningInFacebook, texts::FacebookFailed,
             [](SignInServices& services, SignInServices::OnVouched done) {
               services.FacebookLogin(std::move(done));
             },
             [](SignInServices& services) { services.FacebookLogOut(); },
             [](const SignInServices::Vouched& who) {
               return SocialLogin{.facebook_id = who.user_id, .facebook_token = who.token};
             }});
}

void AccountSignIn::Account_LoginGoogle() {
  LoginWith(
      {texts::SigningInGoogle, texts::GoogleFailed,
       [](SignInServices& services, SignInServices::OnVouched done) {
         services.GGSignIn(std::move(done));
       },
       [](SignInServices& services) { services.GGSignOut(); },
       [](const SignInServices::Vouched& who) { return SocialLogin{.google_token = who.token}; }});
}

void AccountSignIn::Account_LoginApple() {
  LoginWith({texts::SigningIn, texts::ConnectionLostTitle,
             [](SignInServices& services, SignInServices::OnVouched done) {
               services.AppleSignIn(std::move(done));
             },
             [](SignInServices& services) { services.AppleSignOut(); },
             [](const SignInServices::Vouched& who) {
               return SocialLogin{.apple_id = who.user_id,
                                  .apple_token = who.token,
                                  .apple_email = who.email,
                                  .apple_auth_code = who.code};
             }});
}

// The service's own sign-in comes first; the account server is not contacted until somebody has
// been vouched for.
void AccountSignIn::LoginWith(const ServiceButton& service) {
  GameUI::Instance().ShowLoading(service.waiting(), GameUI::Loading::Fading);
  game_.SignOutOfServices();  // so that the service asks again whom to sign in
  // Counting starts at 0. If the guest login took 1, Facebook 2 and Google 3, a late Facebook
  // answer still holds 2, differs from 3 and is dropped.
  const int attempt = ++attempt_;
  const auto answered = [=, this](const std::optional<SignInServices::Vouched>& who) {
    if (attempt != attempt_) return;  // the player has found another way since
    if (who) return LoginSocial(service.form(*who));
    // The message waits for the loading view to go, and by then the component may have been
    // destroyed, so this step is guarded as well.
    GameUI::Instance().HideLoading(WhileAlive(this, [this, service] {
      service.sign_out(game_);
      ShowMessage(texts::Notice(), service.failed());
    }));
  };
  // The service may answer after the login state was left; the guard keeps `answered` from
  // touching a destroyed component.
  service.sign_in(game_, WhileAlive(this, answered));
}

// On a failed connection the retry repeats just this step, with the same tokens, so the player
// need not go through the service again.
void AccountSignIn::LoginSocial(const SocialLogin& with) {
  GameUI::Instance().ShowLoading(texts::CreatingGuest(), GameUI::Loading::Fading);
  ConnectAccountServer(
      [this, with] {
        GameUI::Instance().ShowLoading(texts::SigningIn());
        SendAccountLogin("", "", "", false, with);
      },
      [this, with] {
        GameUI::Instance().HideLoading(WhileAlive(this, [this, with] {
          ShowAccountNetError(texts::ConnectionLostTitle(), [this, with] { LoginSocial(with); });
        }));
      });
}

// Each way to sign in passes through here before it sends. It returns before the line stands; what
// should follow belongs in `connectOK`.
void AccountSignIn::ConnectAccountServer(Step connectOK, Step onError) {
  GameUI::Instance().ShowLoading(texts::Connecting(), GameUI::Loading::AtOnce);
  // Stops OnFrame from pumping the client while the old line is replaced.
  connected_ = false;
  // Set anew for each try, so a change of the address in PlayerSettings takes effect without a new
  // client.
  client_->SetAddress(PlayerSettings::AccountServerIP, PlayerSettings::AccountServerPort);
  client_->Connect(std::move(onError));
  // Without this, a wait from an earlier try could notice the new line and run its own `connectOK`
  // on it.
  connecting_.Stop();
  connecting_ = StartTask(WaitForAccountServer(std::move(connectOK)));
}

// Checks the client once per frame and ends in one of two ways: time is up and the client is told
// to disconnect, or the line stands and `connectOK` runs.
Task AccountSignIn::WaitForAccountServer(Step connectOK) {
  TimeLimit patience(kConnectTime);
  while (!client_->Connected()) {
    // One that fails early is shown at the end of the time, too: the player reads calm waits.
    if (patience.IsUp()) {
      GameUI::Instance().HideLoading();
      client_->Disconnect(texts::ConnectionFailedMessage());
      co_return;
    }
    co_await NextFrame();
  }
  // Must be set before `connectOK` sends, since OnFrame does not fetch the reply while it is
  // false.
  connected_ = true;
  // Replaces the handling of a failed connect: a line lost from here on leads back to
  // DoAccountLogin, which chooses the way afresh.
  client_->SetDisconnectedDelegate([this] {
    ShowAccountNetError(texts::Notice(), [this] {
      GameUI::Instance().HideLoading();
      // With the choice of accounts open, the player says who signs in.
      if (!screen_) DoAccountLogin();
    });
  });
  connectOK();
}

// The one place where a login request is built. `with` is empty for the session and the guest; the
// stored session goes along in each case.
void AccountSignIn::SendAccountLogin(const std::string& userId, const std::string& email,
                                     const std::string& password, bool isRegister,
                                     const SocialLogin& with) {
  client_->SetSendTimeout(kSignInTime);
  // Stores the reply first and acts on it second, because acting may leave the state and end this
  // component.
  const auto answered = WhileAlive(this, [this](const RequestSender::Response& reply) {
    ReceiveAccountLoginResponse(static_cast<const LoginResponse&>(*reply));
    HandleAccountLoginResponse(static_cast<const LoginResponse&>(*reply));
  });
  client_->SendRequest(
      LoginRequest::Create(userId, email, password, with.facebook_id, with.facebook_token,
                           with.google_token, isRegister, ClientSettings::Platform,
                           identity::Version(), ClientSettings::Instance().DeviceID(), "",
                           PlayerSettings::GetSelectedLanguageLogin(), with.apple_id,
                           with.apple_token, with.apple_email, with.apple_auth_code),
      identity::AccountSession(),
      GameRequestSender::Handler(
          []() -> RequestSender::Response { return std::make_shared<LoginResponse>(); }, false,
          [this, answered](const RequestSender::Response& reply) {
            // The sender looks at the reply before `answered` gets it.
            game_.Net().Sender().ShowResposne(client_.get(), reply, answered);
          }));
}

void AccountSignIn::ReceiveAccountLoginResponse(const LoginResponse& reply) {
  // Told for refusals too: a reply of either kind shows that the line works. ShowAccountNetError
  // reports the opposite.
  game_.LineHolds();
  if (reply.Success()) {
    identity::SetAccountSession(reply.Token);
    identity::SetMasterAccountId(reply.MasterAccountId);
    // Somebody has said who he is: the character played last may be another's.
    if (screen_) Session(*Device::Instance().secrets).Invalidate();
    // Emptied first, so that a reply without characters does not leave those of the previous
    // account.
    game_.account.characters.clear();
    if (reply.Characters) game_.account.characters = reply.Characters->CopyValues();
  } else {
    // Remembered for the next DoAccountLogin; for the present refusal HandleAccountLoginResponse
    // opens the choice itself.
    game_.account._forceShowAccountLogin = true;
    identity::SetAccountSession("");
  }
  // The reply is all that was wanted from this server. With the delegate gone, closing the line is
  // not reported to the player as an error.
  client_->SetDisconnectedDelegate(nullptr);
  client_->Disconnect();
  connected_ = false;
}

void AccountSignIn::HandleAccountLoginResponse(const LoginResponse& reply) {
  if (!reply.Success()) return ShowAccountLogin();
  game_.account.signed_in = true;
  // The last step, as leaving the login state destroys this component.
  game_.States().ChangeState(GameFlow::Login);
}

// Reports the failure to the game, then shows the client's code and text. The guard on `onConfirm`
// matters because the player may confirm after the component is gone.
void AccountSignIn::ShowAccountNetError(const std::string& title, Step onConfirm) {
  game_.LineFailed();
  GameUI::Instance().ShowNetError(title, client_->NetErrorCode(), client_->NetError(),
                                  WhileAlive(this, std::move(onConfirm)));
}
