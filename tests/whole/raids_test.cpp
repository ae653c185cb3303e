/*
 * Plays through raids, spying and truces with a whole client against a realm started beside it. A
 * test logs in until the castle shows, sends NET_ requests and then runs the client, because
 * replies and changed player data are looked for while it runs. What a test needs beforehand it
 * writes into the realm's records with Tell. Results are read from the replies or from Player(),
 * and waits come before the checks that depend on them.
 */
#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "calls/fights.h"
#include "calls/friends.h"
#include "calls/guild.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/forces.h"
#include "messages/fights.h"
#include "messages/friends.h"
#include "models/battle.h"
#include "models/fights.h"
#include "models/guild.h"
#include "models/player.h"
#include "platform/view/look.h"
#include "session/requests/fights.h"
#include "support/formations.h"

namespace {

// Looks at the neighbours, and says whose spies come for that.
std::string Spy(LaunchPlayer& player) {
  // The reply is ignored: the sign of a spy is a scout report among the player's own data.
  NET_FetchOpponentsFocusMe(4, [](const auto&) {});
  // Held by reference, since the wait below has to see reports that come in later.
  const auto& reports = Player().Battle().ScoutReports();
  // A report that is there already also ends the wait, so this tells of a new spy only while the
  // player has no older report. An empty string means that nobody came in time.
  if (!player.RunUntil([&reports] { return reports.begin() != reports.end(); })) return "";
  const auto& [id, report] = *reports.begin();
  return report.EnemyId();
}

}  // namespace

// Lets the same beginnings run twice. The first realm shows who spies and in which guild he is; in
// the second the player joins that guild before he looks at his neighbours, and somebody else has
// to come. The comparison means something only as long as the realm would otherwise send the same
// spy again.
TEST(Raids, SpareTheirOwnGuild) {
  std::string raider;
  int32_t guild = 0;
  {
    // The inner block ends this player and then his realm before the second pair is started.
    const LocalRealm realm(REALM_PROGRAM, "marshal");
    LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
    ASSERT_EQ(player.Play(), "castle");
    raider = Spy(player);
    ASSERT_FALSE(raider.empty());
    // Zero stands for no answer yet, so a spy without a guild fails at the wait below and not
    // later with a meaningless guild to join.
    NET_FetchOpponentInfo(raider, [&](const auto& reply) { guild = reply->UserInfo->GuildId(); });
    ASSERT_TRUE(player.RunUntil([&guild] { return guild > 0; })) << raider;
  }
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  NET_JoinGuild(guild);
  // He must be a member before anybody is chosen to spy on him; asking for neighbours earlier
  // could still bring the first raider.
  ASSERT_TRUE(player.RunUntil([&] { return Player().Communication().GuildId() == guild; }));
  const std::string other = Spy(player);
  // Checked on its own, because an empty name also differs from the raider and would satisfy the
  // next line.
  EXPECT_FALSE(other.empty());
  EXPECT_NE(other, raider);
}

// Who attacks gives up his own.
TEST(Raids, WaitForTheEndOfATruce) {
  constexpr int kNeighbours = 30, kPlayer = 100001, kHour = 3600;
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  // Runs on for a second after the reply, so that a raid set off by the look has time to reach the
  // player's data before the reports are counted.
  const auto look = [&player] {
    bool told = false;
    NET_FetchOpponentsFocusMe(4, [&told](const auto&) { told = true; });
    EXPECT_TRUE(player.RunUntil([&told] { return told; }));
    player.Run(1);
  };
  const auto protect = [&realm](int id, int64_t until) {
    realm.Tell(fmt::format(R"(player {} {{"Index": {{"ProtectTo": {}}}}})", id, until));
  };
  protect(kPlayer, ServerNow() + kHour);
  look();
  EXPECT_TRUE(Player().Battle().CombatReports().empty());

  // Ids 100002 to 100031 get an hour of truce, so a raider among them has one to lose. The
  // player's own truce is lifted last; otherwise he could be raided by somebody not yet protected.
  for (int id = kPlayer + 1; id <= kPlayer + kNeighbours; ++id) protect(id, ServerNow() + kHour);
  protect(kPlayer, 0);
  const std::string raider = Spy(player);
  // Starts at -1 because 0 is the expected answer: a wait for anything from 0 upwards can tell a
  // lifted truce from a missing reply.
  int64_t protected_to = -1;
  NET_FetchOpponentInfo(raider,
                        [&](const auto& reply) { protected_to = reply->UserInfo->ProtectTo(); });
  ASSERT_TRUE(player.RunUntil([&] { return protected_to >= 0; })) << raider;
  EXPECT_EQ(protected_to, 0);
}

// A newcomer's first truce outlasts his own raids; a later one doesn't.
TEST(Raids, LeaveANewcomerHisFirstTruce) {
  constexpr int kEnemy = 100006, kHour = 3600;
  const LocalRealm realm(REALM_PROGRAM, "newcomer");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const std::string& own = Player().Index().UserId();
  bool met = false;
  NET_FetchOpponentsFocusMe(4, [&met](const auto&) { met = true; });
  ASSERT_TRUE(player.RunUntil([&met] { return met; }));
  realm.Tell("player " + own + R"( {"Game": {"Level": 3}})");
  // Raids the same enemy and returns when the player's own truce then ends. It is called twice,
  // for the first truce and for a later one.
  const auto truce_after_a_raid = [&] {
    // Takes away any truce of the enemy before the raid, so that one he may have from the raid
    // before does not stand in the way.
    realm.Tell(fmt::format(R"(player {} {{"Game": {{"Level": 3}}, "Index": {{"ProtectTo": 0}}}})",
                           kEnemy));
    bool fought = false;
    NET_PvP(fmt::to_string(kEnemy), DataHelper::RecordsOf(Player().Battle().PvpAtkForce1()), 0, 0,
            [&fought](const auto&) { fought = true; });
    EXPECT_TRUE(player.RunUntil([&fought] { return fought; }));
    // The player's new truce may arrive after the reply of the fight, so it is read a second
    // later.
    player.Run(1);
    return Player().Index().ProtectTo();
  };
  const int64_t first = Player().Index().ProtectTo();
  EXPECT_GT(first, ServerNow());
  EXPECT_EQ(truce_after_a_raid(), first);
  // An hour more makes the end differ from the first truce, which also lets the wait below
  // recognise that the change has arrived.
  const int64_t later = first + kHour;
  realm.Tell(fmt::format(R"(player {} {{"Index": {{"ProtectTo": {}}}}})", own, later));
  ASSERT_TRUE(player.RunUntil([&] { return Player().Index().ProtectTo() == later; }));
  EXPECT_EQ(truce_after_a_raid(), 0);
}

// Changes the enemy's gold between the scouting and a second reading of the same report. A text
// drawn up anew from his present state could differ, a kept one must be equal.
TEST(Raids, SpiesReportStaysWhatTheyFound) {
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const std::string enemy = "100006";
  int32_t report = 0;
  std::string found, told;
  NET_Scout(enemy, [&](const auto& reply) {
    // Id and text are set in one callback, so the text is there as soon as the wait for the id
    // ends.
    report = reply->ScoutResult->Id();
    found = reply->ScoutResult->Text();
  });
  ASSERT_TRUE(player.RunUntil([&report] { return report > 0; }));
  realm.Tell("player " + enemy + R"( {"Game": {"Resource": {"Gold": 5}}})");
  NET_PullScoutResult(report, enemy, [&](const auto& reply) { told = reply->ScoutResult->Text(); });
  ASSERT_TRUE(player.RunUntil([&told] { return !told.empty(); }));
  EXPECT_EQ(told, found);
}

// Soldiers on watch must not be counted in the camp as well. With 100 peasants in all and 30 on
// watch, no more than 70 may be left among the soldiers at home.
TEST(Raids, MeetAWatchThatHasLeftTheCamp) {
  constexpr int32_t kPeasants = 1;
  const LocalRealm realm(REALM_PROGRAM, "newcomer");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  int64_t on_watch = 0;
  for (const auto& [role, troop] : Player().Battle().DefendForce1()) {
    if (troop.SoldierType() == kPeasants) on_watch += troop.DeployedSoldiers();
  }
  // Without anybody on watch the comparison below would prove nothing.
  ASSERT_GT(on_watch, 0);
  const models::Game& his = Player().Game();
  EXPECT_LE(his.Soldiers().Peasant() + on_watch, his.Resource().Peasant());
}

// A battle counts what the barracks show of them: the season's part, and what their guild studied.
TEST(Raids, CountWhatMakesSoldiersBetter) {
  constexpr int32_t kGuild = 1, kFoot = 2, kSpring = 15, kStudied = 4;
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  // Fights the enemy and returns the health bonus that the report gives the attacker's foot
  // soldiers, or -1 without a reply. That -1 needs no check here, as it fails the comparison with
  // kSpring.
  const auto better_by = [&](const std::string& enemy) {
    int32_t percent = -1;
    NET_PvP(enemy, DataHelper::RecordsOf(Player().Battle().PvpAtkForce1()), 0, 0,
            [&percent](const auto& reply) {
              ExpectOneBlock(reply->Script->DefenderArmy());
              for (const auto& [role, troop] : reply->Script->AttackerArmy()) {
                if (troop.SoldierType() == kFoot) percent = troop.SoldierHp();
              }
            });
    player.RunUntil([&percent] { return percent >= 0; });
    return percent;
  };
  const int32_t alone = better_by("100006");
  EXPECT_GE(alone, kSpring);
  // The larger store for gold is the sign that the guild's studies have reached the player; only
  // then is the second battle worth comparing.
  const int64_t store = Player().Game().MaxResource().Gold();
  NET_JoinGuild(kGuild);
  EXPECT_TRUE(player.RunUntil([&] { return Player().Game().MaxResource().Gold() > store; }));
  EXPECT_EQ(better_by("100004"), alone + kStudied);
}

// All leaders of foot soldiers but one have learnt to command others.
TEST(Raids, CountWhatLeadersHaveLearntToCommand) {
  constexpr int32_t kFoot = 2, kOfFoot = 15, kOfElephants = 31, kAdded = 20;
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const ForceData army = DataHelper::RecordsOf(Player().Battle().PvpAtkForce1());
  int32_t commander = 0;
  // The first leader of foot soldiers found gets kOfFoot, the others kOfElephants. The army has to
  // hold at least two such troops, or there is nobody to compare with.
  for (const auto& [role, troop] : army) {
    if (troop[DataHelper::troop::kSoldierType] != kFoot) continue;
    const int32_t leader = troop[DataHelper::troop::kLeaderId];
    realm.Tell(fmt::format(
        R"(player {} {{"Heroes": {{"Heroes_": {{"{}": {{"Generalissimo": {{"Slot1": {}}}}}}}}}}})",
        Player().Index().UserId(), leader, commander == 0 ? kOfFoot : kOfElephants));
    if (commander == 0) commander = leader;
  }
  // Reaches size 2 only when the report has shown both the commander's troop and another one.
  std::map<bool, int32_t> damage;  // of who commands them
  NET_PvP("100006", army, 0, 0, [&](const auto& reply) {
    for (const auto& [role, troop] : reply->Script->AttackerArmy()) {
      if (troop.SoldierType() != kFoot) continue;
      damage[troop.LeaderId() == commander] = troop.SoldierDmg();
    }
  });
  ASSERT_TRUE(player.RunUntil([&] { return damage.size() == 2; }));
  EXPECT_EQ(damage[true], damage[false] + kAdded);
}

// What one kind deals more to another counts in the fight: the report shows what they bring to all.
TEST(Raids, ShowTheSameTroopsAlikeWhomeverTheyMeet) {
  constexpr int32_t kRiders = 5;  // foot soldiers deal more to them
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const ForceData army = DataHelper::RecordsOf(Player().Battle().PvpAtkForce1());
  std::vector<std::map<int32_t, int32_t>> damage;  // by role
  for (const auto& [enemy, kind] : {std::pair("100004", 1), {"100006", kRiders}}) {
    std::string guards;
    for (int32_t role = 0; role < 7; ++role) {
      // Joins seven places into one object: place 0 is written without a comma, the later ones
      // with one before them.
      guards += fmt::format(R"({}"{}": {{"SoldierType": {}}})", role > 0 ? ", " : "", role, kind);
    }
    realm.Tell(fmt::format(R"(player {} {{"Battle": {{"DefendForce1": {{{}}}}}}})", enemy, guards));
    NET_PvP(enemy, army, 0, 0, [&damage](const auto& reply) {
      // One map for each battle, in the order of the enemies, so that the last check compares the
      // two place by place.
      auto& shown = damage.emplace_back();
      for (const auto& [role, troop] : reply->Script->AttackerArmy()) {
        shown[role] = troop.SoldierDmg();
      }
    });
    // Counted before the client runs again; the wait then ends with the reply of this very battle.
    const size_t fought = damage.size();
    ASSERT_TRUE(player.RunUntil([&] { return damage.size() > fought; }));
  }
  EXPECT_EQ(damage[0], damage[1]);
}
