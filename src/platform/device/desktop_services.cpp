#include "platform/device/desktop_services.h"

#include <SDL.h>
#include <sodium.h>

#include "platform/core/guard.h"
#include "platform/core/log.h"
#include "platform/core/world.h"
#include "platform/device/durable_file.h"

namespace {

constexpr const char* kTag = "Device";

// Calls of the main thread that wait for the next frame.
class NextFrameCalls {
 public:
  NextFrameCalls() {
    World::Instance().AddStep(Phase::HandIn, [this] {
      for (const auto& call : std::exchange(calls_, {})) Guarded("answer of a service", call);
    });
  }
  void Add(std::function<void()> call) { calls_.push_back(std::move(call)); }

 private:
  std::vector<std::function<void()>> calls_;
};

void InNextFrame(std::function<void()> call) {
  World::Instance().Part<NextFrameCalls>().Add(std::move(call));
}

bool HasScreen() {
  const char* driver = SDL_GetCurrentVideoDriver();
  return driver != nullptr && std::string_view(driver) != "offscreen" &&
         std::string_view(driver) != "dummy";
}

// A part of the player's first choice of language and region.
std::string Preferred(const char* SDL_Locale::* part) {
  SDL_Locale* locales = SDL_GetPreferredLocales();
  if (locales == nullptr) return {};
  const char* text = locales->*part;
  std::string copy = text ? text : "";
  SDL_free(locales);
  return copy;
}

}  // namespace

bool DesktopBrowser::Show(const std::string& address) {
  opened_.push_back(address);
  logging::Info(kTag, "browser: {}", address);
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
  text_ = text;
  if (SDL_WasInit(SDL_INIT_VIDEO) != 0) SDL_SetClipboardText(text.c_str());
}

DesktopIdentity::DesktopIdentity(const std::string& path) {
  if (!path.empty()) id_ = durable::Read(path).value_or("");
  if (!id_.empty()) return;
  if (sodium_init() < 0) throw std::runtime_error("no device id can be drawn");
  unsigned char drawn[8];
  randombytes_buf(drawn, sizeof drawn);
  id_ = fmt::format("{:02x}", fmt::join(drawn, ""));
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
  InNextFrame([done = std::move(done), found = problem] { done(found); });
}

void DesktopAnalytics::LogEvent(const std::string& name) {
  events_.push_back(name);
  logging::Info(kTag, "analytics: {}", name);
}

void DesktopAnalytics::SetUserId(const std::string& user_id) {
  user_id_ = user_id;
}

void DesktopFacebook::Initialize(std::function<void()> done, std::function<void(bool)>) {
  InNextFrame([this, done = std::move(done)] {
    initialized_ = true;
    if (done) done();
  });
}

void DesktopFacebook::ActivateApp() {
  LogAppEvent("activate");
}

void DesktopFacebook::LogAppEvent(const std::string& name) {
  app_events_.push_back(name);
}

void DesktopFacebook::LogInWithReadPermissions(std::vector<std::string> permissions,
                                               std::function<void()> done) {
  InNextFrame([this, permissions = std::move(permissions), done = std::move(done)] {
    if (!account.refuses) current_ = AccessToken{account.user_id, account.token, permissions};
    done();
  });
}

void DesktopFacebook::LogInWithPublishPermissions(std::vector<std::string> permissions,
                                                  std::function<void()> done) {
  LogInWithReadPermissions(std::move(permissions), std::move(done));
}

void DesktopGoogle::SignIn(std::function<void(std::optional<User>)> done) {
  InNextFrame([this, done = std::move(done)] {
    if (account.refuses) return done(std::nullopt);
    done(User{account.user_id, configuration_.request_id_token ? account.token : ""});
  });
}

void DesktopApple::OnCredentialsRevoked(std::function<void(const std::string&)> revoked) {
  revoked_ = std::move(revoked);
}

void DesktopApple::LogIn(std::function<void(const Credential&)> done,
                         std::function<void(const Error&)> failed) {
  answers_.push_back([this, done = std::move(done), failed = std::move(failed)] {
    if (account.refuses) return failed({"Canceled", "the player gave up"});
    authorized_ = true;
    done({account.user_id, account.email, account.token, account.token + "-code"});
  });
}

void DesktopApple::GetCredentialState(const std::string& user_id,
                                      std::function<void(CredentialState)> done,
                                      std::function<void(const Error&)>) {
  answers_.push_back([this, user_id, done = std::move(done)] {
    done(user_id != account.user_id ? CredentialState::NotFound
         : authorized_              ? CredentialState::Authorized
                                    : CredentialState::Revoked);
  });
}

void DesktopApple::Revoke() {
  authorized_ = false;
  answers_.push_back([this] {
    if (revoked_) revoked_(account.user_id);
  });
}

void DesktopApple::Update() {
  for (const auto& answer : std::exchange(answers_, {})) Guarded("answer of a service", answer);
}
