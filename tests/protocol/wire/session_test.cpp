/*
 * Opens one session after another on the same store: a user id is written only once a token comes,
 * both are there for the next session, and invalidating removes the token but keeps the user.
 */
#include "protocol/wire/session.h"

#include <gtest/gtest.h>

namespace {

TEST(SessionTest, ATokenOutlivesTheRunWithItsUserUntilItIsRefused) {
  MemoryProtectedStore store;
  Session first(store);
  EXPECT_EQ(first.Value(), "");
  EXPECT_EQ(first.Status(), Session::STATUS_INVALID);
  first.SetUserId("7");
  EXPECT_EQ(store.Get("UserId"), "");
  first.SetValue("token");

  Session second(store);
  EXPECT_EQ(second.Value(), "token");
  EXPECT_EQ(second.UserId(), "7");
  EXPECT_EQ(second.Status(), Session::STATUS_UNIDENTIFIED);
  second.Invalidate();
  EXPECT_EQ(second.Status(), Session::STATUS_INVALID);
  EXPECT_EQ(Session(store).Value(), "");
  EXPECT_EQ(Session(store).UserId(), "7");
}

}  // namespace
