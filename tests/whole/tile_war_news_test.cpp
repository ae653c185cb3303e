#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "data/live/thanh_dam.h"
#include "models/tile_war.h"
#include "platform/view/look.h"
#include "session/requests/events.h"

// Several wars run at once, and their scores only grow: one that falls is another war's.
TEST(TileWarNews, IsOfTheWarOnShow) {
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  for (const int32_t room : {5, 6, 5}) {
    bool told = false;
    NET_ViewTDCMap(room, 0, [&told](bool success) { told = success; }, true);
    ASSERT_TRUE(player.RunUntil([&told] { return told; }));
    const models::TileMap& map = *live::ThanhDam().MapTDC;
    const int32_t opened = map.TeamACongHuan() + map.TeamBCongHuan();
    for (int32_t score = opened, second = 0; second < 30; ++second) {
      player.Run(1);
      const int32_t now = map.TeamACongHuan() + map.TeamBCongHuan();
      ASSERT_GE(now, score) << "room " << room;
      score = now;
    }
    EXPECT_GT(map.TeamACongHuan() + map.TeamBCongHuan(), opened) << "it goes on";
  }
}
