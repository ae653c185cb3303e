#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "calls/arena.h"
#include "data/player/server_clock.h"
#include "messages/arena.h"
#include "models/arena.h"
#include "platform/view/look.h"

// Also long after a fight, when others have filled the list of the latest.
TEST(Arena, BringsSomebodyElseEachTime) {
  constexpr int kFights = 5;
  constexpr float kBetween = 180;
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const models::Arena& own = Player().Battle().Arena();
  ASSERT_TRUE(player.Ask([](const auto& told) { NET_ArenaRegister(told); }));
  player.Sleep(static_cast<float>(own.FinishedRegisterAt() - ServerNow()));
  for (int fight = 0; fight < kFights; ++fight) {
    player.Sleep(kBetween);
    ASSERT_EQ(player.Play(), "castle");
    realm.Tell(fmt::format(R"(player {} {{"Battle": {{"Arena": {{"CanChallengeAt": 0}}}}}})",
                           Player().Index().UserId()));
    bool fought = false;
    NET_ArenaChallenge([&fought](const auto& reply) { fought = reply != nullptr; });
    ASSERT_TRUE(player.RunUntil([&fought] { return fought; }));
  }
  std::multiset<std::string> called_out;
  for (const auto& [id, report] : own.ChallengeReports()) {
    if (report.AttackerId() == Player().Index().UserId()) called_out.insert(report.DefenderId());
  }
  EXPECT_EQ(std::ssize(called_out), kFights);
  EXPECT_EQ(std::ranges::adjacent_find(called_out), called_out.end());
}
