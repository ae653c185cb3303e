/*
 * Keeps the token, user id and e-mail in memory over a persistent store, reading each when first
 * asked for, and derives the initial status from whether a token exists.
 */
#include "protocol/wire/session.h"

#include "platform/core/log.h"

Session::Session(ProtectedStore& store) : store_(store) {
  ResetStatus();
}

const std::string& Session::Value() const {
  // An emptied token still counts as read, so Invalidate holds even when the store kept the old
  // one.
  if (!token_) token_ = store_.Get(KEY_SESSION);
  return *token_;
}

void Session::SetValue(const std::string& token) {
  token_ = token;
  if (!store_.Set({{KEY_SESSION, token}, {KEY_USER_ID, UserId()}, {KEY_EMAIL, Email()}})) {
    logging::Warning("Session", "The session can't be stored; the next start asks to sign in.");
  }
}

void Session::Invalidate() {
  token_ = "";
  if (!store_.Set(KEY_SESSION, "")) {
    logging::Warning("Session", "The store can't be written without the old session.");
  }
  ResetStatus();
}

const std::string& Session::Cached(std::string& value, const char* key) const {
  if (value.empty()) value = store_.Get(key);
  return value;
}
