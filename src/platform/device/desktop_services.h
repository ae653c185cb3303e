#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/device/device.h"

// What a computer offers in place of a phone's services. All of it is logged and can be read back;
// answers come in a later frame, as a phone's do.

// Opens the system's browser when there is a screen to show it on.
class DesktopBrowser : public Browser {
 public:
  const std::vector<std::string>& Opened() const { return opened_; }

 protected:
  bool Show(const std::string& address) override;

 private:
  std::vector<std::string> opened_;
};

class DesktopClipboard : public Clipboard {
 public:
  std::string GetText() const override;
  void SetText(const std::string& text) override;

 private:
  std::string text_;  // while there is no window
};

class DesktopIdentity : public DeviceIdentity {
 public:
  // Keeps the id of the first start in this file; without one only for the run.
  explicit DesktopIdentity(const std::string& path);

  std::string Language() const override;
  std::string Region() const override;
  std::string Id() const override { return id_; }

 private:
  std::string id_;
};

class DesktopNotifications : public Notifications {
 public:
  struct Scheduled {
    std::string channel_id;
    Notification notification;
  };

  void RegisterChannel(const NotificationChannel& channel) override;
  void Schedule(const std::string& channel_id, const Notification& notification) override;
  void CancelAllScheduled() override;

  const std::vector<Scheduled>& AllScheduled() const { return scheduled_; }

 private:
  std::map<std::string, NotificationChannel> channels_;
  std::vector<Scheduled> scheduled_;
};

class DesktopAnalytics : public Analytics {
 public:
  void CheckDependencies(std::function<void(const std::string& problem)> done) override;
  void LogEvent(const std::string& name) override;
  void SetUserId(const std::string& user_id) override;

  std::string problem;  // what the check is to report
  const std::vector<std::string>& Events() const { return events_; }
  const std::string& UserId() const { return user_id_; }

 private:
  std::vector<std::string> events_;
  std::string user_id_;
};

// The account that a computer's sign-in service vouches for, and how the player fares there.
struct DesktopAccount {
  enum Answer { Accepts, Cancels, Fails };

  std::string user_id;
  std::string token;
  std::string email;
  Answer answer = Accepts;
  double seconds = 0;  // until the answer comes; a frame at least
};
// The account of "facebook", "google" or "apple"; none on a device that has the service itself.
DesktopAccount* FindDesktopAccount(std::string_view service);

// Calls that wait for their time.
class LaterCalls {
 public:
  void Add(double seconds, std::function<void()> call);
  void Run();  // those whose time has come

 private:
  std::vector<std::pair<double, std::function<void()>>> calls_;
};

class DesktopFacebook : public FacebookService {
 public:
  explicit DesktopFacebook(DesktopAccount owner) : account(std::move(owner)) {}

  void Initialize(std::function<void()> done, std::function<void(bool shown)> hidden) override;
  bool IsInitialized() const override { return initialized_; }
  void ActivateApp() override;
  void LogAppEvent(const std::string& name) override;
  void LogInWithReadPermissions(std::vector<std::string> permissions,
                                std::function<void()> done) override;
  void LogInWithPublishPermissions(std::vector<std::string> permissions,
                                   std::function<void()> done) override;
  void LogOut() override { current_.reset(); }
  std::optional<AccessToken> CurrentToken() const override { return current_; }

  DesktopAccount account;

 private:
  bool initialized_ = false;
  std::optional<AccessToken> current_;
};

class DesktopGoogle : public GoogleService {
 public:
  explicit DesktopGoogle(DesktopAccount owner) : account(std::move(owner)) {}

  void Configure(const Configuration& configuration) override { configuration_ = configuration; }
  void SignIn(std::function<void(std::optional<User>)> done) override;
  void SignOut() override {}
  void Disconnect() override {}

  DesktopAccount account;

 private:
  Configuration configuration_;
};

class DesktopApple : public AppleService {
 public:
  explicit DesktopApple(DesktopAccount owner) : account(std::move(owner)) {}

  bool IsSupported() const override { return true; }
  void OnCredentialsRevoked(std::function<void(const std::string& text)>) override {}  // never
  void LogIn(std::function<void(const Credential&)> done,
             std::function<void(const Error&)> failed) override;
  void GetCredentialState(const std::string& user_id, std::function<void(CredentialState)> done,
                          std::function<void(const Error&)> failed) override;
  void Update() override;

  DesktopAccount account;

 private:
  bool authorized_ = false;
  LaterCalls answers_;
};
