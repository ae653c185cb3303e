#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "data/player/server_clock.h"
#include "data/rules/vip.h"
#include "models/activity.h"
#include "platform/view/look.h"

// As its levels promise: food by 12 percent and buildings by 3 from the fourth, a second research
// from the first.
TEST(Privileges, BringWhatTheyPromiseWhileTheyRun) {
  constexpr int32_t kFood = 2, kBuilding = 8;
  const LocalRealm realm(REALM_PROGRAM, "newcomer");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto scholars = [] { return Player().Activity().ResearchSlotNum(); };
  EXPECT_EQ(scholars(), 1);
  EXPECT_EQ(vip::GetVIPBonus(kFood), 0);
  realm.Tell(fmt::format(R"(player 100001 {{"Game": {{"Vip": {{"Level": 4, "ExpireAt": {}}}}}}})",
                         ServerNow() + 20));
  ASSERT_TRUE(player.RunUntil([&] { return scholars() == 2; }));
  EXPECT_EQ(vip::GetVIPBonus(kFood), 12);
  EXPECT_EQ(vip::GetVIPBonus(kBuilding), 3);
  // The client's clock and the realm's may be a moment apart.
  EXPECT_TRUE(player.RunUntil([&] { return scholars() == 1 && vip::GetVIPBonus(kFood) == 0; }));
}
