#pragma once

#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "framework/screens_fixture.h"
#include "platform/core/clock.h"
#include "support/answers.h"

// A feature's screens, with the game's content, a new player and a server that answers when the
// test says so. Time passes by frames only.
struct FeatureFixture : ScreensFixture {
  static constexpr int64_t kNow = 1'800'000'000;

  static void SetUpTestSuite() { LoadContent(); }
  FeatureFixture() {
    clocks::Freeze(1000, kNow);
    PlayerModel::Renew();
    server_clock::SetServerTime(0);
    server_clock::TimeZoneShiftSeconds = 0;
  }
  ~FeatureFixture() override { clocks::Unfreeze(); }

  // Answers the oldest request, then runs the frames in which its screen changes.
  void Answer(bool success) {
    ASSERT_FALSE(courier.asked.empty());
    const Courier::Asked asked = std::move(courier.asked.front());
    courier.asked.pop_front();
    asked.reply->NetMsg = Envelope(success ? 0 : 1);
    asked.cb(asked.reply);
    Frames(40);
  }

  Courier courier;
};
