#include <gtest/gtest.h>

#include <map>
#include <regex>
#include <set>

#include "app/launch_player.h"
#include "calls/account.h"
#include "calls/arena.h"
#include "calls/chat.h"
#include "calls/city.h"
#include "calls/coloa_war.h"
#include "calls/events.h"
#include "calls/friends.h"
#include "calls/guild.h"
#include "calls/inventory.h"
#include "city/speed_up.h"
#include "data/live/arena.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/stock.h"
#include "messages/coloa_war.h"
#include "messages/friends.h"
#include "messages/guild.h"
#include "models/activity.h"
#include "models/arena.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/guild.h"
#include "models/heroes.h"
#include "models/player.h"
#include "models/tile_war.h"
#include "platform/view/look.h"
#include "session/requests/events.h"
#include "session/requests/fights.h"
#include "session/requests/guild.h"

// Who looks a neighbour up in several places reads the same of him.
TEST(People, AreTheSameWhereverTheyAreTold) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  constexpr int32_t kGuild = 6;
  NET_JoinGuild(kGuild);
  ASSERT_TRUE(player.RunUntil([] { return Player().Communication().GuildId() == kGuild; }));
  bool told = false;
  NET_FetchGuildData([&told](bool success) { told = success; });
  ASSERT_TRUE(player.RunUntil([&told] { return told; }));

  const models::Guild& guild = Player().GuildData();
  int64_t fame = 0;
  std::map<std::string, int64_t> members;
  for (const auto& [id, member] : guild.Members()) {
    fame += member.Glory();
    members[member.UserId()] = member.Glory();
  }
  EXPECT_EQ(guild.Glory(), fame);
  EXPECT_EQ(guild.NumOfMember(), std::ssize(members));

  int met = 0;
  told = false;
  NET_FetchOpponentsFocusMe(40, [&](const auto& opponents) {
    told = true;
    for (const auto& opponent : opponents) {
      const models::Index& who = *opponent;
      if (who.GuildId() != kGuild) continue;
      ++met;
      ASSERT_TRUE(members.contains(who.UserId())) << who.UserName();
      EXPECT_EQ(members[who.UserId()], who.Glory()) << who.UserName();
    }
  });
  ASSERT_TRUE(player.RunUntil([&told] { return told; }));
  EXPECT_GT(met, 1) << "himself and a neighbour";
}

// Also whoever nobody has turned to yet.
TEST(People, CanBeLookedUpWhereverTheyAreNamed) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto strengths = [&player] {
    bool told = false;
    NET_FetchArena(0, [&told](bool success) { told = success; }, true);
    EXPECT_TRUE(player.RunUntil([&told] { return told; }));
    std::map<std::string, int32_t> of_all;
    for (const models::Warrior& warrior : live::ArenaSession()->ListWarrior()) {
      of_all[warrior.UserId()] = warrior.Power();
    }
    return of_all;
  };
  const auto before = strengths();
  ASSERT_FALSE(live::ArenaSession()->TopChampion().empty());
  for (const models::TopRecord& champion : live::ArenaSession()->TopChampion()) {
    Shared<models::Index> found;
    NET_FetchOpponentInfo(champion.UserId(),
                          [&found](const auto& reply) { found = reply->UserInfo; });
    ASSERT_TRUE(player.RunUntil([&found] { return bool(found); })) << champion.UserName();
    EXPECT_EQ(found->UserName(), champion.UserName());
    EXPECT_EQ(found->Warlord(), champion.WarlordId());
  }
  player.Run(2);
  const auto after = strengths();
  for (const auto& [id, power] : before) {
    EXPECT_EQ(after.at(id), power) << "who is looked at keeps his army: " << id;
  }
}

TEST(People, AreBlockedAndMarkedAlsoByTheirNames) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto& friends = Player().Communication().Friends();
  ASSERT_NE(friends.size(), 0u);
  const models::GMember& somebody = (*friends.begin()).value;
  const auto& blocked = Player().Activity().BlackList();
  const auto& marked = Player().Activity().BookmarkedOpponents();
  for (const auto& [ask, names] :
       {std::pair(&NET_UpdateBlacklist, &blocked), {&NET_UpdateBookmarkedOpponents, &marked}}) {
    ask(somebody.UserName(), true, {});
    ASSERT_TRUE(player.RunUntil([list = names] { return list->size() == 2; }));
    EXPECT_EQ((*names)[0].Value(), somebody.UserId());
    EXPECT_EQ((*names)[1].Value(), somebody.UserName());
  }
}

TEST(People, CanBeLookedUpWhoAskToJoinTheGuild) {
  const LocalRealm realm(REALM_PROGRAM, "president");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto look = [&player](const std::string& id) {
    Shared<models::Index> found;
    NET_FetchOpponentInfo(id, [&found](const auto& reply) { found = reply->UserInfo; });
    EXPECT_TRUE(player.RunUntil([&found] { return bool(found); })) << id;
    return found;
  };
  NET_FetchGuildData();
  const auto& requests = Player().GuildData().JoinRequests();
  ASSERT_TRUE(player.RunUntil([&requests] { return requests.size() > 1; }));
  std::vector<std::string> ids;
  for (const auto& [number, member] : requests) {
    ids.push_back(member.UserId());
    EXPECT_EQ(look(ids.back())->UserName(), member.UserName());
    EXPECT_EQ(look(member.UserName())->UserId(), ids.back());
    EXPECT_EQ(look(ids.back())->GuildId(), 0);
  }
  NET_GuildApproveRequest(ids.front(), true);
  NET_GuildApproveRequest(ids.back(), false);
  ASSERT_TRUE(player.RunUntil([&] { return requests.size() + 2 == ids.size(); }));
  EXPECT_EQ(look(ids.front())->GuildId(), Player().Communication().GuildId());
  EXPECT_EQ(look(ids.back())->GuildId(), 0);
}

// What its president still wants to do with them is refused.
TEST(People, AreBeyondTheReachOfAGuildThatTheyLeft) {
  constexpr int32_t kNoMember = 0, kPresident = 3;
  const std::string other = "100006";
  const LocalRealm realm(REALM_PROGRAM, "president");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto guild_of_other = [&] {
    int32_t guild = -1;
    NET_FetchOpponentInfo(other, [&](const auto& reply) { guild = reply->UserInfo->GuildId(); });
    EXPECT_TRUE(player.RunUntil([&guild] { return guild >= 0; }));
    return guild;
  };
  const int32_t guild = guild_of_other();
  ASSERT_GT(guild, 0);
  for (const int32_t office : {kNoMember, kPresident}) NET_GuildSetFuncMember(other, office);
  EXPECT_EQ(guild_of_other(), guild);
  ASSERT_TRUE(player.Ask([](const auto& told) { NET_FetchGuildData(told); }));
  EXPECT_EQ(Player().GuildData().President(), Player().Index().UserId());
}

TEST(People, HaveHeroesOfTheirOwn) {
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  constexpr int kPlayer = 100001, kNeighbours = 30;
  std::set<std::set<std::string>> armies;
  for (int id = kPlayer; id <= kPlayer + kNeighbours; ++id) {
    const std::string told = realm.Tell(fmt::format("player {}", id));
    const std::regex leader(R"re("LeaderId": (\d+))re");
    std::set<std::string> leaders;
    for (auto at = std::sregex_iterator(told.begin(), told.end(), leader);
         at != std::sregex_iterator(); ++at) {
      leaders.insert((*at)[1]);
    }
    EXPECT_GT(leaders.size(), 3u) << id;
    EXPECT_TRUE(armies.insert(leaders).second) << id << " has the army of another";
  }
}

// The last minutes cost nothing, also for whoever holds the button down until all is done.
TEST(People, KeepWhatWouldHurryAFreeRest) {
  constexpr int32_t kSpies = 201, kMinute = 60;
  constexpr int32_t kIncense = 11;  // five minutes each
  const LocalRealm realm(REALM_PROGRAM, "newcomer");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  realm.Tell(fmt::format(
      R"(player {} {{"Inventory": {{"Items": {{"{}": 5}}}}, "Activity": {{"Researching": {{"{}": {}}}}}}})",
      Player().Index().UserId(), kIncense, kSpies, ServerNow() + 14 * kMinute));
  const auto has = [](int32_t count) { return stock::GetItemCount(kIncense) == count; };
  ASSERT_TRUE(player.RunUntil([&] { return has(5); }));
  NET_BuyReduceCooldown(0, 0, kSpies, 0, kIncense, 3);
  EXPECT_TRUE(player.RunUntil([&] { return has(3); }));
  EXPECT_TRUE(player.RunUntil([] { return !SpeedUpTarget{.research_id = kSpies}.IsRunning(); }));
}

// His guild and its war go on without him, and what he had done counts for nobody.
TEST(People, BeginAnewWithoutTheirPast) {
  constexpr int32_t kRecruited = 4, kDefenders = 12;
  const LocalRealm realm(REALM_PROGRAM, "defender");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const int32_t guild = Player().Communication().GuildId();
  const std::string id = Player().Index().UserId();
  ASSERT_GT(guild, 0);
  ASSERT_TRUE(player.Ask([](const auto& told) { NET_ArenaRegister(told); }));
  ASSERT_TRUE(player.Ask([](const auto& told) { NET_COLOA_GetMap(0, 0, told, true); }));
  const int64_t war = Player().Battle().Coloa().Time()[0];
  ASSERT_TRUE(player.Ask([](const auto& told) { NET_ResetAccount("DONG Y", 0, told); }));
  player.Start();
  ASSERT_TRUE(player.Play().ends_with("castle"));
  ASSERT_EQ(Player().Index().UserId(), id);
  EXPECT_EQ(Player().Activity().Achievement().ValueOr(kRecruited, 0), 0);
  EXPECT_EQ(Player().Communication().GuildId(), 0);
  std::set<std::string> members;
  NET_FetchGuildList(0, 50, [&](const auto& reply) {
    for (const models::Guild& one : *reply->ListGuild) {
      if (one.Id() != guild) continue;
      members.insert(one.President());
      for (const auto& [place, member] : one.Members()) members.insert(member.UserId());
    }
  });
  EXPECT_TRUE(player.RunUntil([&members] { return !members.empty(); }));
  EXPECT_FALSE(members.contains(id));

  ASSERT_TRUE(player.Ask([](const auto& told) { NET_FetchArena(0, told, true); }));
  EXPECT_FALSE(std::ranges::any_of(live::ArenaSession()->ListWarrior(),
                                   [&id](const auto& warrior) { return warrior.UserId() == id; }));
  player.Run(std::max<double>(0, static_cast<double>(war - ServerNow())) + 5);
  std::set<std::string> defenders;
  NET_COLOA_PullTop(0, kDefenders, 0, [&defenders](const auto& reply) {
    for (const models::TopRecord& one : *reply->TopArray) defenders.insert(one.UserId());
  });
  EXPECT_TRUE(player.RunUntil([&defenders] { return !defenders.empty(); }));
  EXPECT_FALSE(defenders.contains(id));
}

// What a guild has studied is known as soon as the realm begins again: the members' stores fill as
// far as before.
TEST(People, KeepWhatTheirGuildHasStudied) {
  constexpr int32_t kGuild = 6;
  constexpr float kLong = 5'000'000;
  LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  NET_JoinGuild(kGuild);
  ASSERT_TRUE(player.RunUntil([] { return Player().Communication().GuildId() == kGuild; }));
  const int64_t most = Player().Game().MaxResource().Gold();
  realm.Restart();
  ClientSettings::Instance().ServerListAPI = realm.ServerList();
  player.Sleep(kLong);
  player.Start();
  ASSERT_EQ(player.Play(), "castle");
  EXPECT_GE(Player().Game().Resource().Gold(), most);
}

TEST(People, AreAnsweredByGuildsAlsoAfterTheEndOfTheRealm) {
  constexpr int32_t kGuild = 6;
  LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  ASSERT_TRUE(player.Ask([](const auto& told) { NET_JoinGuild(kGuild, told); }));
  EXPECT_EQ(Player().Communication().GuildId(), 0);
  realm.Restart();
  ClientSettings::Instance().ServerListAPI = realm.ServerList();
  player.Start();
  ASSERT_EQ(player.Play(), "castle");
  EXPECT_TRUE(player.RunUntil([] { return Player().Communication().GuildId() == kGuild; }));
}
