/*
 * Takes a player through the castle war on a local realm, from the registration of his guild to
 * the pay at the end. The war's times come from the realm, so the tests sleep up to them and then
 * play on into the castle. What concerns the player himself is read from his own battle data, the
 * cells of the map from the live data, which has to be fetched on arrival.
 */
#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "calls/coloa_war.h"
#include "data/live/coloa.h"
#include "data/player/server_clock.h"
#include "messages/coloa_war.h"
#include "models/coloa_war.h"
#include "models/tile_war.h"
#include "platform/view/look.h"
#include "session/requests/events.h"

namespace {

// Read anew at each call, so the waits below see what the realm has sent meanwhile.
const models::TileBattle& Own() {
  return Player().Battle().Coloa();
}

// Comes to the next war so many seconds after its beginning. He knows no room yet, also when he has
// fought in an earlier war.
bool ComeToWar(LaunchPlayer& player, float seconds) {
  // The times must have arrived before the first of them is used. Room 0 also makes sure that an
  // earlier war has been left behind.
  if (!player.RunUntil([] { return Own().RoomId() == 0 && !Own().Time().empty(); })) return false;
  // Negative seconds come early: with a war 100 seconds away, -3 sleeps 97.
  player.Sleep(static_cast<float>(Own().Time()[0] - ServerNow()) + seconds);
  return player.Play() == "castle" &&
         player.Ask([](const auto& told) { NET_COLOA_GetMap(Own().RoomId(), 0, told, true); });
}

}  // namespace

// Also in a second war, which begins with other riders where those of the first stood last. Whoever
// was there is paid at the end.
TEST(CastleWar, IsFoughtToItsEndEachTime) {
  constexpr float kBefore = 3, kSeen = 4;
  constexpr int32_t kCamp = 18;
  const LocalRealm realm(REALM_PROGRAM, "defender");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  for (const bool first : {true, false}) {
    ASSERT_TRUE(ComeToWar(player, -kBefore));
    // He arrives 3 seconds early and runs for 7, so the map is looked at 4 seconds into the war.
    player.Run(kBefore + kSeen);
    int riders = 0;
    for (const auto& [id, cell] : live::CoLoa().CoLoaBattleData->Cells()) {
      if (cell.OwnerId() == 0) continue;
      ++riders;
      EXPECT_EQ(cell.NumOfWarrior(), 1) << id << first;
      EXPECT_GT(cell.Owner(), 0) << id << first;
      EXPECT_NE(cell.CurWarrior(), "") << id << first;
    }
    // On a map without riders the checks in the loop would pass unseen.
    EXPECT_GT(riders, 0);
    EXPECT_TRUE(
        player.Ask([](const auto& told) { NET_COLOA_XuatChien(kCamp, false, 0, told, false); }));
    // First he has to be on the map at all; otherwise a position that is not yet set would already
    // pass for having moved on.
    EXPECT_TRUE(player.RunUntil([] { return Own().Position() >= 0; }));
    EXPECT_TRUE(player.RunUntil([] { return Own().Position() != kCamp; })) << "he moves on";
    // Noted before the end, so that the pay shows as a difference.
    const int64_t gold = Player().Game().Resource().Gold();
    player.Sleep(static_cast<float>(Own().Time()[1] - ServerNow()) + 1);
    ASSERT_TRUE(player.Play().ends_with("castle"));
    EXPECT_TRUE(player.RunUntil([] { return Own().RoomId() == 0; }));
    EXPECT_GT(Player().Game().Resource().Gold(), gold);
  }
}

// Arrows hit who is on a road; who has fallen meanwhile costs none.
TEST(CastleWar, ArrowsAreSpentOnlyOnWhomTheyHit) {
  constexpr int32_t kArrows = 80, kAttackers = 2, kCamps[] = {18, 37, 56};
  const LocalRealm realm(REALM_PROGRAM, "defender");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  ASSERT_TRUE(ComeToWar(player, 0));
  const int32_t arrows = Own().Items().ValueOr(kArrows, 0);

  // Keeps the last warrior found in any of the three camps; one is enough, and an empty camp
  // changes nothing.
  int32_t waits = 0;
  for (const int32_t camp : kCamps) {
    bool told = false;
    NET_COLOA_FetchDuPhong(camp, [&](const auto& reply) {
      told = true;
      for (const models::CLWarrior& one : *reply->ListWarrior) waits = std::stoi(one.UserId());
    });
    ASSERT_TRUE(player.RunUntil([&told] { return told; }));
  }
  ASSERT_GT(waits, 0);
  // Someone who waits in a camp is on no road: the player gets a message, and his arrows stay as
  // many as they were.
  NET_COLOA_UseItem(kArrows, {waits}, nullptr);
  ASSERT_TRUE(player.RunUntil([] { return LaunchPlayer::Message() != nullptr; }));
  EXPECT_EQ(Own().Items().ValueOr(kArrows, 0), arrows);

  const models::ColoaCell* target = nullptr;
  // Runs until an attacker has a cell of the map, since there may be none at first.
  ASSERT_TRUE(player.RunUntil([&target] {
    for (const auto& [id, cell] : live::CoLoa().CoLoaBattleData->Cells()) {
      if (cell.Owner() == kAttackers && cell.OwnerId() > 0) target = &cell;
    }
    return target != nullptr;
  }));
  NET_COLOA_UseItem(kArrows, {target->OwnerId()}, nullptr);
  // Compared with the number from before the vain shot, so the two shots together cost a single
  // arrow.
  EXPECT_TRUE(player.RunUntil([&] { return Own().Items().ValueOr(kArrows, 0) == arrows - 1; }));
}

// The realm's clock is held while he sets out, so the camp's number has to rise through the
// request itself and not through a later step of the war.
TEST(CastleWar, CountsAtOnceWhoComesIntoACamp) {
  constexpr int32_t kCamp = 18;
  const LocalRealm realm(REALM_PROGRAM, "defender");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  ASSERT_TRUE(ComeToWar(player, 5));
  realm.Tell(fmt::format("clock at {}", ServerNow()));  // no further step
  player.Run(1);
  const auto waiting = [] { return live::CoLoa().CoLoaBattleData->Cells()[kCamp].NumOfWarrior(); };
  const int32_t before = waiting();
  NET_COLOA_XuatChien(kCamp, false, 0, {}, false);
  EXPECT_TRUE(player.RunUntil([&] { return waiting() == before + 1; }));
  EXPECT_LT(Own().LockTo(), ServerNow()) << "counts down to his return";
}

TEST(CastleWar, IsRegisteredForDayByDay) {
  constexpr float kUntilOneIsOver = 600, kHalfADay = 12 * 3600;
  const LocalRealm realm(REALM_PROGRAM, "president");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  player.Sleep(kUntilOneIsOver);
  ASSERT_TRUE(player.Play().ends_with("castle"));
  // Asks the realm again at each call. Used as the condition of a wait, it therefore sends a
  // request with each try.
  const auto enrolled = [&player] {
    player.Ask([](const auto& told) { NET_COLOA_FetchRegisteredData(told, false); });
    return live::CoLoa().CoLoaRegister.Data->MyGuild->NumDailyJoinedColoa();
  };
  EXPECT_EQ(enrolled(), 0);
  NET_COLOA_Register(live::CoLoa().CoLoaRegister.Data->SessionId);
  EXPECT_TRUE(player.RunUntil([&] { return enrolled() == 1; }));
  player.Sleep(kHalfADay);  // past midnight
  ASSERT_TRUE(player.Play().ends_with("castle"));
  // The number belongs to the day: after midnight the guild starts again at 0.
  EXPECT_EQ(enrolled(), 0);
}
