#include "data/player/news.h"

#include <gmock/gmock.h>

#include "data/player/player_model.h"
#include "models/activity.h"
#include "models/player.h"
#include "realm/models/activity.h"
#include "realm/models/player.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// A lost connection has the whole state told again, with what has happened meanwhile.
TEST(News, IsWhatHappensToAPlayerWhoIsThere) {
  struct : Watched {
  } screen;
  std::vector<std::string> heard;
  const auto hear = [&](const char* what) {
    return
        [&heard, what](int32_t subject) { heard.push_back(fmt::format("{} {}", what, subject)); };
  };
  news::level_reached.Add(&screen, hear("level"));
  news::questDone.Add(&screen, hear("quest"));
  news::great_prize_won.Add(&screen, hear("prize"));

  PlayerModel player;
  realm::Game game{.Level = 5};
  realm::Activity activity{.Jackpot = {.CurCashReward = 900}};
  activity.QuestMain.ActiveGroups = {{1, {.QuestId = 20, .Done = 5, .Need = 5}},
                                     {2, {.QuestId = 30, .Done = 0, .Need = 5}}};
  const auto told = [&] {
    Fill(player.Game(), game, &player);
    Fill(player.Activity(), activity, &player);
    player.PublishTrackedData();
    return std::exchange(heard, {});
  };
  const auto go_on = [&] {
    ++game.Level;
    activity.QuestMain.ActiveGroups[2].Done = game.Level;
    activity.Jackpot.CurCashReward -= 100;
  };
  EXPECT_THAT(told(), IsEmpty()) << "the state is loaded";
  player.RoleLoadDidFinish();
  EXPECT_THAT(told(), IsEmpty());
  go_on();
  EXPECT_THAT(told(), UnorderedElementsAre("level 6", "quest 30", "prize 900"));
  player.RoleLoadWillBegin();
  go_on();
  EXPECT_THAT(told(), IsEmpty()) << "it is told again after a lost connection";
  player.RoleLoadDidFinish();
  EXPECT_THAT(told(), IsEmpty());
  --game.Level;
  EXPECT_THAT(told(), IsEmpty());
  ++game.Level;
  EXPECT_THAT(told(), ElementsAre("level 7"));
}
