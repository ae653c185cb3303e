#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "calls/coloa_war.h"
#include "data/live/coloa.h"
#include "data/player/chat_store.h"
#include "data/player/server_clock.h"
#include "data/rules/forces.h"
#include "messages/coloa_war.h"
#include "models/coloa_war.h"
#include "models/heroes.h"
#include "models/mail.h"
#include "models/tile_war.h"
#include "platform/view/look.h"
#include "session/requests/account.h"
#include "session/requests/events.h"
#include "whole/weak_army.h"

namespace {

bool OpenMap(LaunchPlayer& player) {
  const int32_t room = Player().Battle().Coloa().RoomId();
  return player.Ask([room](const auto& told) { NET_COLOA_GetMap(room, 0, told, true); });
}

// Comes to the next war so many seconds after its beginning.
bool ComeToWar(LaunchPlayer& player, float seconds = 0) {
  const models::TileBattle& own = Player().Battle().Coloa();
  if (!player.RunUntil([&own] { return own.RoomId() == 0 && !own.Time().empty(); })) return false;
  player.Sleep(static_cast<float>(own.Time()[0] - ServerNow()) + seconds);
  return player.Play() == "castle" && OpenMap(player);
}

// Of the attackers' camps, and how far into a war defenders stand there.
constexpr int32_t kGates[] = {1, 20, 39};
constexpr float kUntilTheyBesiege = 120;
int32_t BesiegerOf(int32_t gate) {
  constexpr int32_t kDefenders = 1;
  const models::ColoaCell* cell = live::CoLoa().CoLoaBattleData->Cells().Find(gate);
  return cell && cell->Owner() == kDefenders ? cell->OwnerId() : 0;
}

}  // namespace

// Whoever comes from his castle knows no room yet, also when he has fought in an earlier war. What
// he bought there and didn't use is still his, besides what everybody is given; his merit is not.
TEST(CastleWar, IsEnteredFromTheCastleEachTime) {
  constexpr int32_t kArrows = 80, kOffer = 5, kEvery = 20 * 60;
  const LocalRealm realm(REALM_PROGRAM, "defender");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const models::TileBattle& own = Player().Battle().Coloa();
  for (const int32_t arrows : {6, 7}) {
    ASSERT_TRUE(player.RunUntil([&] { return own.RoomId() == 0 && !own.Time().empty(); }));
    const auto to_start = static_cast<float>(own.Time()[0] - ServerNow());
    if (to_start > 0) player.Sleep(to_start + 5);
    ASSERT_EQ(player.Play(), "castle");
    realm.Tell(fmt::format(R"(player {} {{"Battle": {{"Coloa": {{"PeakCongHuan": 55}}}}}})",
                           Player().Index().UserId()));
    EXPECT_TRUE(player.RunUntil([&own] { return own.PeakCongHuan() == 55; }));
    bool enters = false;
    NET_COLOA_GetMap(own.RoomId(), 0, [&enters](bool success) { enters = success; }, true);
    ASSERT_TRUE(player.RunUntil([&enters] { return enters || LaunchPlayer::Message(); }));
    ASSERT_TRUE(enters) << LaunchPlayer::Message()->textMessage->Text();
    EXPECT_EQ(own.PeakCongHuan(), 0);
    NET_COLOA_BuyItem(kOffer, 1, 0);
    EXPECT_TRUE(player.RunUntil([&] { return own.Items().ValueOr(kArrows, 0) == arrows; }));
    // He uses all that he was given.
    realm.Tell(fmt::format(R"(player {} {{"Battle": {{"Coloa": {{"Items": {{"{}": 1}}}}}}}})",
                           Player().Index().UserId(), kArrows));
    EXPECT_TRUE(player.RunUntil([&] { return own.Items().ValueOr(kArrows, 0) == 1; }));

    // His heroes go on learning meanwhile.
    const auto& [id, hero] = *own.Heroes().begin();
    const int32_t level = 60 + arrows;
    realm.Tell(fmt::format(
        R"(player {} {{"Heroes": {{"Heroes_": {{"{}": {{"Level": {}, "Attributes": {{"Soldiers": {}}}}}}}}}}})",
        Player().Index().UserId(), id, level, 1000 * level));
    EXPECT_TRUE(player.RunUntil([&] { return hero.Level() == level; }));
    EXPECT_TRUE(player.RunUntil([&] {
      return !DataHelper::HasRoomForSoldiers(DataHelper::RecordsOf(own.ForceInCombat()), Player());
    })) << "and get the soldiers that they can lead";
    player.Sleep(kEvery / 2);
    ASSERT_EQ(player.Play(), "castle");
  }
}

// Also in a second war, which begins with other riders where those of the first stood last.
TEST(CastleWar, EveryRiderHasHisNameAndSide) {
  constexpr float kBefore = 3, kSeen = 4;
  const LocalRealm realm(REALM_PROGRAM, "defender");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const models::TileBattle& own = Player().Battle().Coloa();
  for (const bool first : {true, false}) {
    ASSERT_TRUE(ComeToWar(player, -kBefore));
    player.Run(kBefore + kSeen);
    int riders = 0;
    for (const auto& [id, cell] : live::CoLoa().CoLoaBattleData->Cells()) {
      if (cell.OwnerId() == 0) continue;
      ++riders;
      EXPECT_EQ(cell.NumOfWarrior(), 1) << id << first;
      EXPECT_GT(cell.Owner(), 0) << id << first;
      EXPECT_NE(cell.CurWarrior(), "") << id << first;
    }
    EXPECT_GT(riders, 0);
    player.Sleep(static_cast<float>(own.Time()[1] - ServerNow()) + 1);
    ASSERT_EQ(player.Play(), "castle");
  }
}

// As the help says of a siege: half a minute, then he goes where he is needed.
TEST(CastleWar, NobodyBesiegesACampForLong) {
  constexpr int64_t kSiege = 30, kSteps = 6;
  const LocalRealm realm(REALM_PROGRAM, "defender");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  ASSERT_TRUE(ComeToWar(player, kUntilTheyBesiege));
  std::map<int32_t, std::pair<int32_t, int64_t>> besiegers;  // who is at a gate, and since when
  int64_t longest = 0;
  bool one_is_over = false;
  const int64_t ends = Player().Battle().Coloa().Time()[1];
  for (; !one_is_over && ServerNow() < ends; player.Run(1)) {
    for (const int32_t gate : kGates) {
      const int32_t who = BesiegerOf(gate);
      auto& [known, since] = besiegers[gate];
      if (known != who) {
        one_is_over |= known > 0;
        known = who;
        since = ServerNow();
      }
      if (who > 0) longest = std::max(longest, ServerNow() - since);
    }
  }
  EXPECT_TRUE(one_is_over);
  EXPECT_LE(longest, kSiege + kSteps);
}

// Arrows hit who is on a road, and tell whom and how hard; who has fallen meanwhile costs none.
TEST(CastleWar, ArrowsAreSpentOnlyOnWhomTheyHit) {
  constexpr int32_t kArrows = 80, kAttackers = 2, kCamps[] = {18, 37, 56};
  const LocalRealm realm(REALM_PROGRAM, "defender");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const models::TileBattle& own = Player().Battle().Coloa();
  ASSERT_TRUE(ComeToWar(player));
  const int32_t arrows = own.Items().ValueOr(kArrows, 0);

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
  NET_COLOA_UseItem(kArrows, {waits}, nullptr);
  ASSERT_TRUE(player.RunUntil([] { return LaunchPlayer::Message() != nullptr; }));
  EXPECT_EQ(own.Items().ValueOr(kArrows, 0), arrows);

  const models::ColoaCell* target = nullptr;
  const auto is_seen = [&target] {
    target = nullptr;
    for (const auto& [id, cell] : live::CoLoa().CoLoaBattleData->Cells()) {
      if (cell.Owner() == kAttackers && cell.OwnerId() > 0) target = &cell;
    }
    return target != nullptr;
  };
  ASSERT_TRUE(player.RunUntil(is_seen));
  const std::string name = target->CurWarrior();
  NET_COLOA_UseItem(kArrows, {target->OwnerId()}, nullptr);
  EXPECT_TRUE(player.RunUntil([&] { return own.Items().ValueOr(kArrows, 0) == arrows - 1; }));
  EXPECT_TRUE(player.RunUntil([&name] {
    return std::ranges::any_of(live::CoLoa().CoLoaBattleNofityMsgs, [&name](const auto& news) {
      return news.find(name + ": mất 300 sinh lực, còn 700") != std::string::npos;
    });
  }));

  // Some that have come back are used again, and rest as long as the first.
  constexpr double kMostOfTheirRest = 20;
  realm.Tell(fmt::format(R"(player {} {{"Battle": {{"Coloa": {{"UseItemsDelay": {{"{}": 0}}}}}}}})",
                         Player().Index().UserId(), kArrows));
  player.Run(kMostOfTheirRest);
  ASSERT_TRUE(player.RunUntil(is_seen));
  NET_COLOA_UseItem(kArrows, {target->OwnerId()}, nullptr);
  ASSERT_TRUE(player.RunUntil([&] { return own.Items().ValueOr(kArrows, 0) == arrows - 2; }));
  player.Run(kMostOfTheirRest);
  EXPECT_GT(own.UseItemsDelay().ValueOr(kArrows, 0), ServerNow());
}

// The realm ends with the client that plays in it: who comes back still has what he had earned.
TEST(CastleWar, MeritOutlivesTheRealm) {
  constexpr int32_t kLeft = 40, kEarned = 55;
  LocalRealm realm(REALM_PROGRAM, "defender");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  ASSERT_TRUE(OpenMap(player));
  realm.Restart();
  ClientSettings::Instance().ServerListAPI = realm.ServerList();
  player.Start();
  ASSERT_EQ(player.Play(), "castle");
  realm.Tell(
      fmt::format(R"(player {} {{"Battle": {{"Coloa": {{"CongHuan": {}, "PeakCongHuan": {}}}}}}})",
                  Player().Index().UserId(), kLeft, kEarned));
  ASSERT_TRUE(OpenMap(player));
  player.Run(5);
  EXPECT_EQ(Player().Battle().Coloa().CongHuan(), kLeft);
  EXPECT_EQ(Player().Battle().Coloa().PeakCongHuan(), kEarned);
}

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
  EXPECT_LT(Player().Battle().Coloa().LockTo(), ServerNow()) << "counts down to his return";
}

// A defeat outdates what was said before it of his army, so what that has earned is told after it.
TEST(CastleWar, TellsWhoComesBackOfDefeatAndThenOfMerit) {
  constexpr int32_t kCamp = 18;
  constexpr float kAway = 40, kTold = 4;
  const LocalRealm realm(REALM_PROGRAM, "defender");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const models::TileBattle& own = Player().Battle().Coloa();
  ASSERT_TRUE(player.RunUntil([&own] { return !own.Time().empty(); }));
  player.Sleep(static_cast<float>(own.Time()[0] - ServerNow()));
  ASSERT_EQ(player.Play(), "castle");
  auto& news = live::CoLoa().CoLoaBattleNofityMsgs;
  const auto come_back = [&] {
    news.clear();
    return OpenMap(player);
  };
  const auto find = [&news](const char* words) {
    return std::ranges::find_if(
        news, [words](const std::string& one) { return one.find(words) != one.npos; });
  };
  ASSERT_TRUE(come_back());
  ASSERT_TRUE(
      player.Ask([&own](const auto& told) { NET_COLOA_SetupCombatForces(WeakArmy(own), told); }));
  NET_COLOA_XuatChien(kCamp, false, 0, {}, false);
  auto defeat = news.end();
  while (defeat == news.end() && ServerNow() < own.Time()[1]) {
    player.Run(1);
    NET_ListenUISync(LiveScreen::CoLoaWar, false);
    player.Run(kAway);
    ASSERT_TRUE(come_back());
    player.Run(kTold);
    defeat = find("đánh tan quân ngài");
  }
  ASSERT_NE(defeat, news.end());
  const auto merit = find("Lúc ngài vắng");
  ASSERT_NE(merit, news.end());
  EXPECT_LT(defeat - news.begin(), merit - news.begin());
  EXPECT_NE(merit->find("đánh tan quân ngài"), merit->npos) << *merit;
}

// A letter with his prize waits for him, however much later the realm begins again.
TEST(CastleWar, IsPaidThoughTheRealmWasClosedAtItsEnd) {
  for (const float later : {1000.0f, 200'000.0f}) {
    LocalRealm realm(REALM_PROGRAM, "defender");
    LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
    ASSERT_EQ(player.Play(), "castle");
    ASSERT_TRUE(OpenMap(player));
    realm.Tell(fmt::format(R"(player {} {{"Battle": {{"Coloa": {{"PeakCongHuan": 55}}}}}})",
                           Player().Index().UserId()));
    realm.Restart();
    ClientSettings::Instance().ServerListAPI = realm.ServerList();
    player.Sleep(later);
    player.Start();
    ASSERT_EQ(player.Play(), "castle");
    const auto told = [] {
      int letters = 0;
      for (const auto& [id, letter] : Player().Inbox().Inbox_()) {
        const std::string& text = letter.Description();
        const bool paid = text.find("Đã vào kho") != std::string::npos;
        if (paid && text.find("55 chiến công") != std::string::npos) ++letters;
      }
      return letters;
    };
    EXPECT_TRUE(player.RunUntil([&] { return told() == 1; })) << later;
    EXPECT_EQ(Player().Battle().Coloa().RoomId(), 0);
    // Who takes part in the next one is still registered.
    ASSERT_TRUE(player.Ask([](const auto& told) { NET_COLOA_FetchRegisteredData(told, false); }));
    for (const models::Guild& guild : *live::CoLoa().CoLoaRegister.Data->RegisterGuilds) {
      EXPECT_GT(guild.NumDailyJoinedColoa(), 0) << guild.Name();
    }
  }
}

// Whoever had the map open when he lost the game, and is in his castle now, is called as well.
TEST(CastleWar, CallsWhoLostHisWayBack) {
  const LocalRealm realm(REALM_PROGRAM, "defender");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  ASSERT_TRUE(OpenMap(player));
  player.Start();
  ASSERT_EQ(player.Play(), "castle");
  const int64_t start = Player().Battle().Coloa().Time()[0];
  player.Sleep(static_cast<float>(start - ServerNow()) + 10);
  EXPECT_TRUE(player.RunUntil(
      [] { return LaunchPlayer::News().find("đã khai chiến") != std::string::npos; }));
}

// Who shelters a besieger whom nobody attacks any more before he goes home has his item back.
TEST(CastleWar, ShelterThatComesTooLateIsGivenBack) {
  constexpr int32_t kShelter = 81, kHad = 9;
  constexpr int64_t kNearlyOver = 20;  // of a siege
  const LocalRealm realm(REALM_PROGRAM, "defender");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  ASSERT_TRUE(ComeToWar(player, kUntilTheyBesiege));
  const models::TileBattle& own = Player().Battle().Coloa();
  const auto is_told = [] {
    return std::ranges::any_of(live::CoLoa().CoLoaBattleNofityMsgs, [](const auto& each) {
      return each.find("Bảo hộ đã trả lại") != std::string::npos;
    });
  };
  std::map<int32_t, std::pair<int32_t, int64_t>> besiegers;  // who is at a gate, and since when
  for (const int64_t ends = own.Time()[1]; !is_told() && ServerNow() < ends; player.Run(1)) {
    for (const int32_t gate : kGates) {
      const int32_t who = BesiegerOf(gate);
      auto& [known, since] = besiegers[gate];
      if (std::exchange(known, who) != who) since = ServerNow();
      if (who == 0 || ServerNow() < since + kNearlyOver) continue;
      realm.Tell(fmt::format(
          R"(player {} {{"Battle": {{"Coloa": {{"Items": {{"{}": {}}}, "UseItemsDelay": {{"{}": 0}}}}}}}})",
          Player().Index().UserId(), kShelter, kHad, kShelter));
      NET_COLOA_UseItem(kShelter, {who}, nullptr);
    }
  }
  EXPECT_TRUE(is_told());
  EXPECT_TRUE(player.RunUntil([&] { return own.Items().ValueOr(kShelter, 0) >= kHad; }));
}

// But not when they have helped him to the castle, nor when who shot at an enemy has beaten him.
TEST(CastleWar, ItemsThatHaveServedAreSpent) {
  constexpr int32_t kArrows = 80, kShelter = 81, kDefenders = 1, kAttackers = 2, kLane = 19;
  constexpr int kEnough = 2;
  const LocalRealm realm(REALM_PROGRAM, "president");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto fetch = [](const auto& told) { NET_COLOA_FetchRegisteredData(told, false); };
  const auto sleep_until = [&player](int part) {  // the next war begins or is over
    const int64_t then = (*live::CoLoa().CoLoaRegister.Data->StartTime)[part];
    player.Sleep(static_cast<float>(then - ServerNow()) + 1);
    return player.Play();
  };
  ASSERT_TRUE(player.Ask(fetch));
  ASSERT_EQ(sleep_until(1), "castle");  // it was too late to register for that one
  ASSERT_TRUE(player.Ask(fetch));
  ASSERT_TRUE(player.Ask([](const auto& told) {
    NET_COLOA_Register(live::CoLoa().CoLoaRegister.Data->SessionId, told);
  }));
  ASSERT_EQ(sleep_until(0), "castle");
  ASSERT_TRUE(OpenMap(player));

  const models::TileBattle& own = Player().Battle().Coloa();
  const auto& news = live::CoLoa().CoLoaBattleNofityMsgs;
  int storms = 0, victories = 0, sheltered = 0;
  size_t heard = 0;
  while ((storms < kEnough || victories < kEnough) && ServerNow() < own.Time()[1]) {
    realm.Tell(fmt::format(
        R"(player {0} {{"Battle": {{"Coloa": {{"Items": {{"{1}": 9, "{2}": 9}}, "UseItemsDelay": {{"{1}": 0, "{2}": 0}}}}}}}})",
        Player().Index().UserId(), kArrows, kShelter));
    if (own.Position() < 0) NET_COLOA_XuatChien(0, true, 0, {}, false);
    for (const auto& [id, cell] : live::CoLoa().CoLoaBattleData->Cells()) {
      if (cell.OwnerId() == 0) continue;
      const bool arrives = cell.Owner() == kAttackers && id % kLane == kLane - 3;
      if (arrives) NET_COLOA_UseItem(kShelter, {cell.OwnerId()}, nullptr);
      const bool is_next = cell.Owner() == kDefenders && id == own.Position() + 1;
      if (!is_next) continue;
      NET_COLOA_UseItem(kArrows, {cell.OwnerId()}, nullptr);
      NET_COLOA_UseItem(kShelter, {std::stoi(Player().Index().UserId())}, nullptr);
    }
    player.Run(1);
    const models::CoLoaSession& war = *live::CoLoa().CoLoaBattleData;
    for (const auto& [who, until] : war.BuffBaoHo()) {
      const bool is_out = std::ranges::any_of(
          war.Cells().Values(), [who](const auto& cell) { return cell->OwnerId() == who; });
      EXPECT_TRUE(is_out || until <= ServerNow()) << who << " is sheltered at home";
    }
    for (; heard < news.size(); ++heard) {
      const bool storm = news[heard].find("đánh vào thành") != std::string::npos;
      const bool victory = news[heard].find("thắng") != std::string::npos;
      storms += storm;
      victories += victory;
      sheltered += news[heard].find("được che chở, thắng") != std::string::npos;
      EXPECT_EQ(news[heard].find("cổ vũ"), std::string::npos) << "no drums: " << news[heard];
      if (heard == 0 || (!storm && !victory)) continue;
      EXPECT_EQ(news[heard - 1].find("đã trả lại"), std::string::npos) << news[heard - 1] << "\n"
                                                                       << news[heard];
    }
  }
  EXPECT_GE(storms, kEnough);
  EXPECT_GE(victories, kEnough);
  EXPECT_GT(sheltered, 0);
}

// Else he stands behind his own, or on a road where nobody comes, for half the war.
TEST(CastleWar, ComradesLeaveAPlayerHisFights) {
  constexpr int32_t kCamps[] = {18, 37, 56};
  constexpr float kInTheMiddle = 120;
  constexpr int64_t kPatience = 180;
  const LocalRealm realm(REALM_PROGRAM, "defender");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const models::TileBattle& own = Player().Battle().Coloa();
  for (const int32_t camp : kCamps) {
    ASSERT_TRUE(ComeToWar(player, kInTheMiddle));
    const int32_t merit = own.PeakCongHuan();
    NET_COLOA_XuatChien(camp, true, 0, {}, false);
    const int64_t out = ServerNow();
    while (own.PeakCongHuan() == merit && ServerNow() < own.Time()[1]) player.Run(1);
    EXPECT_LE(ServerNow() - out, kPatience) << camp;
    player.Sleep(static_cast<float>(own.Time()[1] - ServerNow()) + 1);
    ASSERT_EQ(player.Play(), "castle");
  }
}

// Also on the day when the numbers of the wars begin anew.
TEST(CastleWar, IsCountedAndRememberedDayByDay) {
  constexpr double kNumbersBeginAnew = 1'800'000'000, kBetweenWars = 1800, kHour = 3600;
  const LocalRealm realm(REALM_PROGRAM, "president");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  clocks::SetDeviceUtc(kNumbersBeginAnew - kBetweenWars);
  ASSERT_EQ(player.Play(), "castle");
  const auto enrolled = [&player] {
    player.Ask([](const auto& told) { NET_COLOA_FetchRegisteredData(told, false); });
    return live::CoLoa().CoLoaRegister.Data->MyGuild->NumDailyJoinedColoa();
  };
  const auto last_merits = [&player] {
    std::vector<int32_t> merits;
    NET_COLOA_PullLastTop(10, [&merits](const auto& reply) {
      for (const models::TopRecord& guild : *reply->TopArray) merits.push_back(guild.Power());
    });
    player.RunUntil([&merits] { return !merits.empty(); });
    return merits;
  };
  EXPECT_EQ(enrolled(), 0);
  const std::vector<int32_t> before = last_merits();
  NET_COLOA_Register(live::CoLoa().CoLoaRegister.Data->SessionId);
  EXPECT_TRUE(player.RunUntil([&] { return enrolled() == 1; }));
  player.Sleep(12 * kHour);
  ASSERT_EQ(player.Play(), "castle");
  EXPECT_EQ(enrolled(), 0);
  EXPECT_NE(last_merits(), before);
}
