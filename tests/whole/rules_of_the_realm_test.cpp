/*
 * Checks rules that the realm itself must keep: rounds that end, gifts that outlast their events,
 * and requests it has to refuse. The client logs in, sleeps to the moment that matters where time
 * plays a part, and logs in again. Then a request is sent, and the answer is awaited as changed
 * player data or as a message on the screen.
 */
#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "calls/events.h"
#include "data/player/server_clock.h"
#include "data/rules/contests.h"
#include "data/rules/events.h"
#include "events/chieuhien/gathering.h"
#include "messages/equipment.h"
#include "messages/events.h"
#include "models/events.h"
#include "platform/view/look.h"
#include "session/requests/equipment.h"
#include "session/requests/events.h"

// A round of the gathering ends while he looks at whose cards are on offer.
TEST(Gathering, TellsOfItsNextHeroAtOnce) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const int64_t end = gathering::Event().ExpiredAt();
  // Wakes a minute before the round ends, so that the change falls into the time he is looking on.
  player.Sleep(static_cast<float>(end - 60 - ServerNow()));
  ASSERT_EQ(player.Play(), "castle");
  ASSERT_TRUE(player.Ask([](const OnSuccess& told) { NET_FetchChieuHien(0, told, true); }));
  NET_ChieuHien(10);
  // The chest has to be full in the old round already, or the last check could not show that it
  // stays so in the new one.
  ASSERT_TRUE(player.RunUntil([] { return gathering::CanOpenChest(); }));
  const int32_t before = gathering::HeroOnOffer();
  // No request is sent here: a later end shows that the realm has told of the new round by itself.
  ASSERT_TRUE(player.RunUntil([end] { return gathering::Event().ExpiredAt() > end; }));
  EXPECT_NE(gathering::HeroOnOffer(), before);
  EXPECT_TRUE(gathering::CanOpenChest()) << "it was filled before";
}

TEST(Gifts, ThatWereEarnedOutlastTheirEvents) {
  constexpr float kDay = 86400;
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  player.Sleep(4 * kDay);
  ASSERT_EQ(player.Play(), "castle");
  // Shows that the sleep was long enough for events to be over before the gifts are asked for.
  EXPECT_TRUE(player.RunUntil([] { return events::IsEventDeactived(events::kGoldEquip); }));
  for (const int32_t event : {events::kFirstPurchase, events::kGoldenTime}) {
    EXPECT_TRUE(events::IsNotifyGetReward(event)) << event;
    NET_ReceiveEventReward(event, {});
    // Once its reward is taken, nothing keeps the event open any longer.
    EXPECT_TRUE(player.RunUntil([event] { return events::IsEventDeactived(event); })) << event;
  }
}

TEST(Gifts, OfWhichThereAreNoneAreRefused) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto open = [] { NET_ReceiveEventReward(events::kGoldenTime, {}); };
  const auto call_ten = [] { NET_AHHT_ChieuHien(10, 90, {}, false); };
  // Pairs a list that is emptied in the player's records with the request that would draw on it.
  const std::pair<const char*, std::function<void()>> kinds[] = {
      {R"("GoldenTimeSaleOffGift": [])", open},
      {R"("EventAnhHungHoiTu": {"GoalRewards": []})", call_ten},
      {R"("EventAnhHungHoiTu": {"Rewards": []})", call_ten}};
  for (const auto& [none, take] : kinds) {
    // The three braces give a literal one around the row's text: {"Activity":
    // {"GoldenTimeSaleOffGift": []}}.
    realm.Tell(fmt::format(R"(player 100001 {{"Activity": {{{}}}}})", none));
    take();
    EXPECT_TRUE(player.RunUntil([] { return LaunchPlayer::Message() != nullptr; })) << none;
    // Goes on from the message, since one still showing would satisfy the wait of the next row at
    // once.
    player.Play();
  }
}

// Raises the player's level while the chief may still be called, and expects that this alone ends
// it.
TEST(RebelsChief, IsCalledOutByThoseWhoMayFightHim) {
  constexpr float kToTheNext = 2480;
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  player.Sleep(kToTheNext);
  ASSERT_EQ(player.Play(), "castle");
  const auto callable = [] { return DataHelper::BossMayBeCalledUntil(Player().Battle()); };
  ASSERT_TRUE(player.RunUntil([&] { return callable() > 0; }));
  const int64_t end = callable();
  realm.Tell(R"(player 100001 {"Game": {"Level": 4}})");
  ASSERT_TRUE(player.RunUntil([&] { return callable() == 0; }));
  // The time had not run out yet, so it was the level that closed the call.
  EXPECT_LT(ServerNow(), end);
}

TEST(Refining, NeedsAHeroForWhomItIsDone) {
  constexpr int32_t kMaterial = 67, kPiece = 15;
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  std::string gone;
  for (const auto& [id, hero] : Player().Heroes().Heroes_()) {
    // A null removes the entry; heroes 3 and 7 would give "3": null, "7": null.
    gone += fmt::format(R"({}"{}": null)", gone.empty() ? "" : ", ", id);
  }
  realm.Tell(fmt::format(
      R"(player 100001 {{"Heroes": {{"Heroes_": {{{}}}}}, "Inventory": {{"Items": {{"{}": 19}}}}}})",
      gone, kMaterial));
  // Without this wait the client might still hold heroes when it asks for the refining.
  ASSERT_TRUE(player.RunUntil([] { return Player().Heroes().Heroes_().empty(); }));
  NET_PerEquipUpgrade(kPiece, 0, {.materialCount = 19, ._100PercentSuccess = true}, 0, {});
  ASSERT_TRUE(player.RunUntil([] { return LaunchPlayer::Message() != nullptr; }));
  // A refused refining must not use up material: all 19 pieces are still there.
  EXPECT_EQ(Player().Inventory().Items()[kMaterial], 19);
  EXPECT_NE(realm.Tell("people"), "gone");
}
