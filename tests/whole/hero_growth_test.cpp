/*
 * Raises a hero's level in the realm, waits until the ability for it is learnt, then puts him back
 * to level 1 and checks that he keeps it.
 */
#include <gtest/gtest.h>

#include "app/launch_player.h"
#include "data/rules/heroes.h"
#include "models/heroes.h"
#include "platform/view/look.h"

// As the help says, and as stands below the closed places.
TEST(HeroGrowth, OpensPlacesForAbilitiesThatStayOpen) {
  const LocalRealm realm(REALM_PROGRAM, "newcomer");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const int32_t hero = (*Player().Heroes().Heroes_().begin()).key;
  const auto learnt = [hero](int32_t place) {
    // Places count from 1 here but from 0 in the data; 0 as the result means nothing learnt there.
    return DataHelper::InPlace(Player().Heroes().Heroes_().Find(hero)->Ability(), place - 1);
  };
  const auto grow = [&](int32_t level) {
    realm.Tell(fmt::format(
        R"(player 100001 {{"Heroes": {{"Heroes_": {{"{}": {{"Level": {}}}}}}}}})", hero, level));
  };
  EXPECT_EQ(learnt(3), 0);
  // Just enough for place 4, so place 5 must stay empty.
  grow(DataHelper::LevelForAbility(4));
  ASSERT_TRUE(player.RunUntil([&] { return learnt(4) > 0; }));
  EXPECT_GT(learnt(3), 0);
  EXPECT_EQ(learnt(5), 0);
  grow(1);
  ASSERT_TRUE(
      player.RunUntil([&] { return Player().Heroes().Heroes_().Find(hero)->Level() == 1; }));
  EXPECT_GT(learnt(4), 0);
}
