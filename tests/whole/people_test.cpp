#include <gtest/gtest.h>

#include <map>

#include "app/launch_player.h"
#include "calls/guild.h"
#include "data/player/player_model.h"
#include "models/guild.h"
#include "models/player.h"
#include "platform/view/look.h"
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
