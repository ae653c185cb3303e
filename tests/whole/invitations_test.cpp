/*
 * Sends the game to sleep until a later morning, logs in again and looks for the free ticket in
 * the stock.
 */
#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "data/player/server_clock.h"
#include "data/rules/offers.h"
#include "data/rules/stock.h"
#include "platform/view/look.h"

// While the game is away the phone says each morning that one is free, and on weekends a great one.
TEST(Invitations, AreFreeWhenThePhoneSaysSo) {
  constexpr int32_t kTicket = 53, kGreatTicket = 54;
  constexpr int64_t kHour = 3600, kWeek = 7;
  const LocalRealm realm(REALM_PROGRAM, "newcomer");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  ASSERT_EQ(stock::GetItemCount(kTicket), 0);
  // Taken once, so the days given to `finds` all count from the first day, however long the player
  // has slept.
  const int64_t today = DataHelper::findServerDay(ServerNow());
  const auto finds = [&](int64_t days, int32_t ticket) {
    const int64_t morning = DataHelper::secondsOfDay(today + days) + 8 * kHour;
    // Wakes him one minute after eight by the server's clock.
    player.Sleep(static_cast<float>(morning + 60 - ServerNow()));
    return player.Play() == "castle" &&
           player.RunUntil([ticket] { return stock::GetItemCount(ticket) > 0; });
  };
  EXPECT_TRUE(finds(1, kTicket));
  EXPECT_TRUE(finds(1 + kWeek, kGreatTicket));
  // Eight mornings have come, and still there is only one.
  EXPECT_EQ(stock::GetItemCount(kTicket), 1) << "nobody saves them up";
}
