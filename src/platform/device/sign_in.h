/*
 * Abstract faces of three sign-in services, so that callers depend on plain strings and callbacks
 * alone. Requests return nothing and answer through the functions handed in, each service in its
 * own shape. Facebook's `done` carries no result, so the outcome is read from `CurrentToken`
 * afterwards; Google hands over a user or none; Apple has separate functions for success and
 * failure, and its answers wait for `Update`.
 */
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

// The account services that vouch for a player. All answers come on the main thread, possibly
// inside the call.

class FacebookService {
 public:
  struct AccessToken {
    std::string user_id;
    std::string token;
    std::vector<std::string> permissions;
  };

  virtual ~FacebookService() = default;
  virtual void Initialize(std::function<void()> done, std::function<void(bool shown)> hidden) = 0;
  virtual bool IsInitialized() const = 0;
  virtual void ActivateApp() = 0;
  virtual void LogAppEvent(const std::string& name) = 0;

  // Since `done` takes no argument, it cannot tell a granted login from one given up. Look at
  // `CurrentToken` inside it, and at the token's `permissions` for what was granted.
  virtual void LogInWithReadPermissions(std::vector<std::string> permissions,
                                        std::function<void()> done) = 0;
  virtual void LogInWithPublishPermissions(std::vector<std::string> permissions,
                                           std::function<void()> done) = 0;
  virtual void LogOut() = 0;
  // Asks for the token anew each time, so it cannot disagree with `CurrentToken`, and an
  // implementation has only that one to provide.
  bool IsLoggedIn() const { return CurrentToken().has_value(); }
  virtual std::optional<AccessToken> CurrentToken() const = 0;
};

class GoogleService {
 public:
  struct Configuration {
    std::string web_client_id;
    bool request_email = false;
    bool request_id_token = false;
    bool games_sign_in = false;
  };
  struct User {
    std::string user_id;
    std::string id_token;
  };

  virtual ~GoogleService() = default;
  virtual void Configure(const Configuration& configuration) = 0;
  // None when it failed or the player gave up.
  virtual void SignIn(std::function<void(std::optional<User>)> done) = 0;
  virtual void SignOut() = 0;
  virtual void Disconnect() = 0;
};

class AppleService {
 public:
  struct Credential {
    std::string user_id;
    std::string email;  // empty after the first time
    std::string identity_token;
    std::string authorization_code;
  };
  struct Error {
    std::string code;
    std::string text;
  };
  enum class CredentialState { Revoked, Authorized, NotFound, Transferred };

  virtual ~AppleService() = default;
  virtual bool IsSupported() const = 0;
  virtual void OnCredentialsRevoked(std::function<void(const std::string& text)> revoked) = 0;
  virtual void LogIn(std::function<void(const Credential&)> done,
                     std::function<void(const Error&)> failed) = 0;
  virtual void GetCredentialState(const std::string& user_id,
                                  std::function<void(CredentialState)> done,
                                  std::function<void(const Error&)> failed) = 0;
  // Delivers the answers; once a frame.
  virtual void Update() = 0;
};
