#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "calls/arena.h"
#include "data/live/arena.h"
#include "data/player/server_clock.h"
#include "data/rules/forces.h"
#include "messages/arena.h"
#include "messages/fights.h"
#include "models/arena.h"
#include "models/battle.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/view/look.h"
#include "session/requests/fights.h"
#include "support/formations.h"

// Also long after a fight, when others have filled the list of the latest, and when the realm has
// ended meanwhile: no later fight takes the place of an earlier one.
TEST(Arena, BringsSomebodyElseEachTime) {
  constexpr int kFights = 5;
  constexpr float kBetween = 180;
  LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto own = []() -> const models::Arena& { return Player().Battle().Arena(); };
  ASSERT_TRUE(player.Ask([](const auto& told) { NET_ArenaRegister(told); }));
  player.Sleep(static_cast<float>(own().FinishedRegisterAt() - ServerNow()));
  for (int fight = 0; fight < kFights; ++fight) {
    player.Sleep(kBetween);
    if (fight == kFights / 2) {
      realm.Restart();
      ClientSettings::Instance().ServerListAPI = realm.ServerList();
      player.Start();
    }
    ASSERT_EQ(player.Play(), "castle");
    realm.Tell(fmt::format(R"(player {} {{"Battle": {{"Arena": {{"CanChallengeAt": 0}}}}}})",
                           Player().Index().UserId()));
    bool fought = false;
    NET_ArenaChallenge([&fought](const auto& reply) { fought = reply != nullptr; });
    ASSERT_TRUE(player.RunUntil([&fought] { return fought; }));
  }
  std::multiset<std::string> called_out;
  for (const auto& [id, report] : own().ChallengeReports()) {
    bool remembered = false;
    NET_ArenaLoadDuelScript(0, 0, report.AttackerId(), id, [&remembered](const auto& reply) {
      remembered = reply != nullptr && reply->Success();
      if (!remembered) return;
      const models::FightingScript& script = *reply->Script;
      const bool attacked = script.Attacker().UserId() == Player().Index().UserId();
      if (attacked)
        return ExpectNoMoreThanPlayersLead(script.DefenderArmy(), script.DefenderHeroes());
      ExpectNoMoreThanPlayersLead(script.AttackerArmy(), script.AttackerHeroes());
    });
    EXPECT_TRUE(player.RunUntil([&remembered] { return remembered; }));
    if (report.AttackerId() == Player().Index().UserId()) called_out.insert(report.DefenderId());
  }
  EXPECT_EQ(std::ssize(called_out), kFights);
  EXPECT_EQ(std::ranges::adjacent_find(called_out), called_out.end());
}

// Whoever didn't see it finds one letter for all who called him out, and what it did to his points.
TEST(Arena, TellsWhoeverIsCalledOut) {
  constexpr float kNearlyAll = 900;
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto own = []() -> const models::Arena& { return Player().Battle().Arena(); };
  ASSERT_TRUE(player.Ask([](const auto& told) { NET_ArenaRegister(told); }));
  player.Sleep(static_cast<float>(own().FinishedRegisterAt() - ServerNow()) + kNearlyAll);
  ASSERT_TRUE(player.Play().ends_with("castle"));
  ASSERT_TRUE(player.RunUntil([&] { return !own().ChallengeReports().empty(); }));
  std::string told;
  for (const auto& [id, letter] : Player().Inbox().Inbox_()) {
    if (letter.Title() != "Có người thách đấu ngài") continue;
    EXPECT_EQ(told, "");
    told = letter.Description();
  }
  int32_t points = 0;
  for (const auto& [id, report] : own().ChallengeReports()) {
    const int32_t won = report.IsWin() ? 1 : 3;
    points += won;
    EXPECT_NE(told.find(fmt::format("{} thách đấu và {} quân ngài, ngài thêm {} điểm",
                                    report.AttackerName(), report.IsWin() ? "thắng" : "thua", won)),
              std::string::npos)
        << told;
  }
  EXPECT_EQ(own().Strong(), points);
}

// Whom one has met there leads the same people when he is raided at home.
TEST(Arena, ItsGuestsAreTheSameAtHome) {
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const models::Arena& own = Player().Battle().Arena();
  ASSERT_TRUE(player.Ask([](const auto& told) { NET_ArenaRegister(told); }));
  player.Sleep(static_cast<float>(own.FinishedRegisterAt() - ServerNow()) + 180);
  ASSERT_EQ(player.Play(), "castle");
  using Led = std::map<int32_t, std::array<int32_t, 4>>;  // leader, his level, soldiers, theirs
  const auto led = [](const models::FightingScript& script) {
    Led all;
    for (const auto& [role, troop] : script.DefenderArmy()) {
      for (const auto& hero : script.DefenderHeroes()) {
        if (hero.Id() != troop.LeaderId()) continue;
        all[role] = {hero.Id(), hero.Level(), troop.SoldierType(), troop.SoldierLevel()};
      }
    }
    return all;
  };
  std::string guest;
  Led there, at_home;
  NET_ArenaChallenge([](const auto&) {});
  const auto& reports = own.ChallengeReports();
  ASSERT_TRUE(player.RunUntil([&] { return reports.begin() != reports.end(); }));
  for (const auto& [id, report] : reports) {
    if (report.AttackerId() != Player().Index().UserId()) continue;
    guest = report.DefenderId();
    NET_ArenaLoadDuelScript(0, 0, report.AttackerId(), id,
                            [&](const auto& reply) { there = led(*reply->Script); });
  }
  ASSERT_TRUE(player.RunUntil([&] { return !there.empty(); }));
  NET_PvP(guest, DataHelper::RecordsOf(Player().Battle().PvpAtkForce1()), 0, 0,
          [&](const auto& reply) { at_home = led(*reply->Script); });
  ASSERT_TRUE(player.RunUntil([&] { return !at_home.empty(); })) << guest;
  EXPECT_EQ(at_home, there) << guest;
}

// His heroes learn to lead more: nobody fights there short of men but who left room himself.
TEST(Arena, ItsArmyGrowsWithItsLeaders) {
  LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const models::Arena& own = Player().Battle().Arena();
  ASSERT_TRUE(player.Ask([](const auto& told) { NET_ArenaRegister(told); }));
  const auto is_listed = [&own] {  // as strong as he reads it himself
    const auto& arena = live::ArenaSession();
    return arena && std::ranges::any_of(arena->ListWarrior(), [&own](const auto& warrior) {
             return warrior.UserId() == Player().Index().UserId() && warrior.Power() == own.Power();
           });
  };
  int32_t level = 60;
  for (const bool leaves_room : {false, true}) {
    ForceData army = DataHelper::RecordsOf(own.Force());
    ASSERT_FALSE(army.empty());
    auto& first = army.begin()->second;
    if (leaves_room) first[DataHelper::troop::kDeployedSoldiers] = 1;
    ASSERT_TRUE(player.Ask([&army](const auto& told) { NET_ArenaSetupForce(army, told); }));
    EXPECT_TRUE(player.RunUntil(is_listed));
    const int32_t leader = first[DataHelper::troop::kLeaderId];
    const int32_t power = own.Power();
    realm.Tell(fmt::format(R"(player {} {{"Heroes": {{"Heroes_": {{"{}": {{"Level": {}}}}}}}}})",
                           Player().Index().UserId(), leader, level += 10));
    ASSERT_TRUE(player.RunUntil([&] { return own.Power() > power; }));
    EXPECT_TRUE(player.RunUntil(is_listed));
    EXPECT_EQ(DataHelper::HasRoomForSoldiers(DataHelper::RecordsOf(own.Force()), Player()),
              leaves_room);
  }
}
