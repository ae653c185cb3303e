/*
 * Stands in for a phone's services on a computer: it logs or records what the game asks and makes
 * up the answers. Analytics, Facebook and Google answer through InLaterFrame, which queues calls
 * in FrameCalls for the HandIn step; Apple has a queue of its own that moves only when Update is
 * called. Either way no callback runs inside the call that asked for it. How a sign-in ends is
 * read from a DesktopAccount, which FindDesktopAccount hands out so that it can be changed.
 */
#include "platform/device/desktop_services.h"

#include <SDL.h>

#include <algorithm>

#include "platform/core/clock.h"
#include "platform/core/guard.h"
#include "platform/core/log.h"
#include "platform/core/world.h"
#include "platform/device/durable_file.h"
#include "platform/device/md5.h"

namespace {

constexpr const char* kTag = "Device";

// Run at the start of each frame.
struct FrameCalls : LaterCalls {
  // The step keeps a pointer to this object, so it must not move once it is built.
  FrameCalls() {
    World::Instance().AddStep(Phase::HandIn, [this] { Run(); });
  }
};

void InLaterFrame(std::function<void()> call, double seconds = 0) {
  World::Instance().Part<FrameCalls>().Add(seconds, std::move(call));
}

// SDL gives no driver name until its video is started; offscreen and dummy are drivers that show
// nothing to a player.
bool HasScreen() {
  const char* driver = SDL_GetCurrentVideoDriver();
  return driver != nullptr && std::string_view(driver) != "offscreen" &&
         std::string_view(driver) != "dummy";
}

// A part of the player's first choice of language and region.
std::string Preferred(const char* SDL_Locale::* part) {
  // SDL lists the locales best first and closes the list with an entry whose language is null. The
  // texts belong to the list, so one is copied out before SDL_free releases everything; region may
  // be null even where language is set.
  SDL_Locale* locales = SDL_GetPreferredLocales();
  if (locales == nullptr) return {};
  const char* text = locales->*part;
  std::string copy = text ? text : "";
  SDL_free(locales);
  return copy;
}

}  // namespace

void LaterCalls::Add(double seconds, std::function<void()> call) {
  calls_.emplace_back(clocks::RealSeconds() + seconds, std::move(call));
}

void LaterCalls::Run() {
  std::vector<std::function<void()>> due;
  // Due calls are moved out before the first one runs, because a call may Add another and so
  // reallocate calls_. One added with 0 seconds meanwhile waits for the next Run. Calls due
  // together run in the order they were added, not by their times.
  std::erase_if(calls_, [&due, now = clocks::RealSeconds()](auto& call) {
    const bool is_due = call.first <= now;
    if (is_due) due.push_back(std::move(call.second));
    return is_due;
  });
  for (const auto& call : due) Guarded("answer of a service", call);
}

DesktopAccount* FindDesktopAccount(std::string_view service) {
  // The pointer leads into the service itself, so a change through it reaches sign-ins that still
  // wait. It is good only as long as that service lives.
  const auto account = [](auto* own) { return own == nullptr ? nullptr : &own->account; };
  const Device& device = Device::Instance();
  if (service == "facebook") return account(dynamic_cast<DesktopFacebook*>(device.facebook.get()));
  if (service == "google") return account(dynamic_cast<DesktopGoogle*>(device.google.get()));
  if (service == "apple") return account(dynamic_cast<DesktopApple*>(device.apple.get()));
  return nullptr;
}

bool DesktopBrowser::Show(const std::string& address) {
  opened_.push_back(address);
  logging::Info(kTag, "browser: {}", address);
  // Without a screen the recorded address counts as opened, so Open reports success there.
  return !HasScreen() || SDL_OpenURL(address.c_str()) == 0;
}

std::string DesktopClipboard::GetText() const {
  if (SDL_WasInit(SDL_INIT_VIDEO) == 0) return text_;
  char* text = SDL_GetClipboardText();
  std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

void DesktopClipboard::SetText(const std::string& text) {
  // Kept with a window too, though GetText then asks SDL and reads text_ only while video is not
  // started.
  text_ = text;
  if (SDL_WasInit(SDL_INIT_VIDEO) != 0) SDL_SetClipboardText(text.c_str());
}

DesktopIdentity::DesktopIdentity(const std::string& path) {
  if (!path.empty()) id_ = durable::Read(path).value_or("");
  if (!id_.empty()) return;
  // On a full disk nothing can be kept, and the next start must find the same player.
  const std::string machine = path.empty() ? "" : durable::Read("/etc/machine-id").value_or("");
  // The path is hashed along with the machine's id, so two folders on one computer are two
  // players, while the same folder gives the same id again.
  id_ = machine.empty() ? MadeUpId() : Md5(machine + path);
  if (!path.empty()) durable::Write(path, id_);
}

std::string DesktopIdentity::Language() const {
  return Preferred(&SDL_Locale::language);
}

std::string DesktopIdentity::Region() const {
  return Preferred(&SDL_Locale::country);
}

void DesktopNotifications::RegisterChannel(const NotificationChannel& channel) {
  channels_[channel.id] = channel;
}

void DesktopNotifications::Schedule(const std::string& channel_id,
                                    const Notification& notification) {
  // A channel must be registered before anything is scheduled on it; a second registration under
  // the same id replaces the first.
  if (!channels_.contains(channel_id)) {
    logging::Warning(kTag, "no notification channel {}: \"{}\" is lost", channel_id,
                     notification.text);
    return;
  }
  scheduled_.push_back({channel_id, notification});
  logging::Info(kTag, "notification at {}: {}: {}", notification.fire_at, notification.title,
                notification.text);
}

void DesktopNotifications::CancelAllScheduled() {
  scheduled_.clear();
}

void DesktopAnalytics::CheckDependencies(std::function<void(const std::string&)> done) {
  // Copies problem at the time of asking; setting it afterwards changes only later checks.
  InLaterFrame([done = std::move(done), found = problem] { done(found); });
}

void DesktopAnalytics::LogEvent(const std::string& name) {
  events_.push_back(name);
  logging::Info(kTag, "analytics: {}", name);
}

void DesktopAnalytics::SetUserId(const std::string& user_id) {
  user_id_ = user_id;
}

void DesktopFacebook::Initialize(std::function<void()> done, std::function<void(bool)>) {
  InLaterFrame([this, done = std::move(done)] {
    initialized_ = true;
    if (done) done();
  });
}

void DesktopFacebook::ActivateApp() {
  LogAppEvent("activate");
}

void DesktopFacebook::LogAppEvent(const std::string& name) {
  logging::Info(kTag, "facebook: {}", name);
}

// Done carries no result: the caller looks at CurrentToken. After a refusal the token of an
// earlier login stays as it was, and after a success it names only the permissions asked for last.
// The account's seconds are read now, its answer when the time has come.
void DesktopFacebook::LogInWithReadPermissions(std::vector<std::string> permissions,
                                               std::function<void()> done) {
  const auto answer = [this, permissions = std::move(permissions), done = std::move(done)] {
    if (account.answer == DesktopAccount::Accepts) {
      current_ = AccessToken{account.user_id, account.token, permissions};
    }
    done();
  };
  InLaterFrame(answer, account.seconds);
}

void DesktopFacebook::LogInWithPublishPermissions(std::vector<std::string> permissions,
                                                  std::function<void()> done) {
  LogInWithReadPermissions(std::move(permissions), std::move(done));
}

void DesktopGoogle::SignIn(std::function<void(std::optional<User>)> done) {
  // Cancels and Fails both come out as no user. The id token is filled in only if Configure asked
  // for it by the time the answer is given.
  const auto answer = [this, done = std::move(done)] {
    if (account.answer != DesktopAccount::Accepts) return done(std::nullopt);
    done(User{account.user_id, configuration_.request_id_token ? account.token : ""});
  };
  InLaterFrame(answer, account.seconds);
}

void DesktopApple::LogIn(std::function<void(const Credential&)> done,
                         std::function<void(const Error&)> failed) {
  // Here the two refusals stay apart, by the code in Error. Waiting calls lie in answers_, so they
  // go when this object does.
  answers_.Add(account.seconds, [this, done = std::move(done), failed = std::move(failed)] {
    if (account.answer == DesktopAccount::Cancels)
      return failed({"Canceled", "the player gave up"});
    if (account.answer == DesktopAccount::Fails) return failed({"Failed", "no answer"});
    authorized_ = true;
    done({account.user_id, account.email, account.token, account.token + "-code"});
  });
}

void DesktopApple::GetCredentialState(const std::string& user_id,
                                      std::function<void(CredentialState)> done,
                                      std::function<void(const Error&)>) {
  answers_.Add(0, [this, user_id, done = std::move(done)] {
    // The user is compared first: a stranger's id is NotFound even after a login. The account's
    // own id is Revoked until a LogIn on this object has been accepted.
    done(user_id != account.user_id ? CredentialState::NotFound
         : authorized_              ? CredentialState::Authorized
                                    : CredentialState::Revoked);
  });
}

void DesktopApple::Update() {
  answers_.Run();
}
