/*
 * Plays whole tile wars against a local realm and checks what the player's models hold afterwards.
 * Each test starts a realm, puts a player on it and waits for the castle before it asks for
 * anything. Replies arrive only while the player runs, so callbacks set a flag and RunUntil waits
 * for it before the test reads on. Tests that need the end of a war open its map first, since the
 * time it stops comes from there.
 */
#include <gtest/gtest.h>

#include <map>

#include "app/launch_player.h"
#include "calls/tile_war.h"
#include "data/live/thanh_dam.h"
#include "data/player/server_clock.h"
#include "messages/tile_war.h"
#include "models/mail.h"
#include "models/tile_war.h"
#include "platform/view/look.h"
#include "session/requests/events.h"
#include "wars/thanhdam/tile_grid.h"

// Several wars run at once, and their scores only grow: one that falls is another war's.
TEST(TileWar, IsOfTheWarOnShow) {
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  // Going back to 5 after 6 shows that the first war takes its place again. The starting score is
  // read anew for each room, so a lower score in the next room is no failure.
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
    // The loop would also pass with a score that stands still.
    EXPECT_GT(map.TeamACongHuan() + map.TeamBCongHuan(), opened) << "it goes on";
  }
}

// A tile that was looked at before is shown with those who stand there now, also when nobody does.
TEST(TileWar, ForgetsWhoHasLeftATile) {
  constexpr int32_t kRoom = 5;
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  std::map<int32_t, Shared<models::Tile>> seen;
  int32_t left = 0;
  // The first round fills the tiles in seen, the second syncs the same objects again a minute
  // later.
  for (const float later : {0, 60}) {
    player.Run(later);
    for (int32_t tile = 0; tile < 91; ++tile) {
      bool told = false;
      NET_TileBattleGetTile(kRoom, tile, 0, [&](const auto& reply) {
        told = true;
        const bool first = !seen.contains(tile);
        if (first) seen[tile] = Shared<models::Tile>::Make();
        models::Tile& known = *seen[tile];
        const int32_t before = known.NumOfWarrior();
        known.Sync(reply->TileData, nullptr);
        // A new tile has nothing to forget, so it is the measure: if known held 3 warriors and the
        // reply has none, both must say 0.
        models::Tile now;
        now.Sync(reply->TileData, nullptr);
        EXPECT_EQ(known.NumOfWarrior(), now.NumOfWarrior()) << tile;
        EXPECT_GE(now.CurNpcStrong(), 0) << "a boss who was beaten, on " << tile;
        EXPECT_EQ(known.ListWarriorName().size(), now.ListWarriorName().size()) << tile;
        left += before > 0 && now.NumOfWarrior() == 0 ? 1 : 0;
      });
      ASSERT_TRUE(player.RunUntil([&told] { return told; }));
    }
  }
  // Unless some tile emptied between the rounds, the case this test is for never came up.
  EXPECT_GT(left, 0);
}

// Its room still names it for a moment, until everybody has heard.
TEST(TileWar, IsOfNoWarThatIsOver) {
  constexpr int32_t kRoom = 5, kTold = 4;
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  // A refusal may show as a message instead of a callback, so either ends the wait. Only told
  // decides the result, which stays false if neither comes.
  const auto opens = [&player] {
    bool told = false;
    NET_ViewTDCMap(kRoom, 0, [&told](bool success) { told = success; }, true);
    player.RunUntil([&told] { return told || LaunchPlayer::Message() != nullptr; });
    return told;
  };
  ASSERT_TRUE(opens());
  // Read while the war is still open, for the map cannot be opened afterwards.
  const int64_t end = live::ThanhDam().MapTDC->StopAt();
  player.Sleep(static_cast<float>(end - ServerNow()));
  ASSERT_TRUE(player.RunUntil([end] { return ServerNow() >= end + kTold; }));
  EXPECT_FALSE(opens());
}

// Whoever was there is paid.
TEST(TileWar, PaysAtItsEnd) {
  constexpr int32_t kRoom = 5;
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  // A reference, so that the waits below see each change to the battle.
  const models::TileBattle& own = Player().Battle().Tdc();
  NET_TDCRegister(kRoom);
  ASSERT_TRUE(player.RunUntil([&own] { return own.RoomId() == kRoom; }));
  // The map has to be there before the camp's side can be compared with TeamAId.
  ASSERT_TRUE(player.Ask([](const auto& told) { NET_Get_TDCMap(kRoom, 0, told, true); }));
  const int32_t camp = own.Position();
  const int32_t way = own.Team() == live::ThanhDam().MapTDC->TeamAId() ? 1 : -1;
  const int32_t beside = TileGrid::Beside(camp, way, 0);
  bool moved = false;
  NET_TileBattleMoveTile(kRoom, beside, false, 0,
                         [&moved](const auto& reply) { moved = reply->Success(); });
  ASSERT_TRUE(player.RunUntil([&moved] { return moved; }));
  EXPECT_GT(own.PeakCongHuan(), 0);
  // Counted after the move and before the end, so that what is added comes from the end of the
  // war.
  const size_t letters = Player().Inbox().Inbox_().size();
  const int64_t gold = Player().Game().Resource().Gold();
  player.Sleep(static_cast<float>(live::ThanhDam().MapTDC->StopAt() - ServerNow()));
  ASSERT_TRUE(player.Play().ends_with("castle"));
  // The room goes back to 0 once the war has let him go; gold and letters are compared only after
  // that wait.
  EXPECT_TRUE(player.RunUntil([&own] { return own.RoomId() == 0; }));
  EXPECT_GT(Player().Game().Resource().Gold(), gold);
  EXPECT_EQ(Player().Inbox().Inbox_().size(), letters + 1) << "it says what he was paid for";
}
