#pragma once

#include <optional>
#include <string>

#include "platform/device/protected_store.h"

// The game server's token for the signed-in character, with the character's user id and e-mail. All
// three outlive the run in the protected store, written together when a new token comes.
class Session {
 public:
  static constexpr const char* KEY_SESSION = "Session";
  static constexpr const char* KEY_USER_ID = "UserId";
  static constexpr const char* KEY_EMAIL = "Email";
  static constexpr int STATUS_VALID = 0;
  static constexpr int STATUS_INVALID = 1;
  static constexpr int STATUS_UNIDENTIFIED = 2;  // there is a token; what the server says is open

  explicit Session(ProtectedStore& store);  // which must outlive the session

  // Empty when there is none.
  const std::string& Value() const;
  void SetValue(const std::string& token);

  // Kept in memory until the next token is set.
  const std::string& UserId() const { return Cached(user_id_, KEY_USER_ID); }
  void SetUserId(std::string user_id) { user_id_ = std::move(user_id); }
  const std::string& Email() const { return Cached(email_, KEY_EMAIL); }
  void SetEmail(std::string email) { email_ = std::move(email); }

  // Forgets the token; user id and e-mail stay.
  void Invalidate();

  int Status() const { return status_; }
  void SetStatus(int status) { status_ = status; }
  void ResetStatus() { status_ = Value().empty() ? STATUS_INVALID : STATUS_UNIDENTIFIED; }
  void Initializing() { status_ = STATUS_UNIDENTIFIED; }

 private:
  const std::string& Cached(std::string& value, const char* key) const;

  ProtectedStore& store_;
  mutable std::optional<std::string> token_;
  mutable std::string user_id_;
  mutable std::string email_;
  int status_ = STATUS_INVALID;
};
