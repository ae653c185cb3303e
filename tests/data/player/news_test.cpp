/*
 * Feeds a PlayerModel with states as the server would send them and records which news it
 * announces. A test changes game or activity and calls Told, which fills the model, publishes and
 * hands over what was heard. Calls of RoleLoadWillBegin and RoleLoadDidFinish enclose a login,
 * during which changes must stay silent.
 */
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

namespace {

struct News : testing::Test, Watched {
  News() {
    // Makes a listener that notes its kind and the number it is given, such as "level 6".
    const auto hear = [this](const char* what) {
      return
          [this, what](int32_t subject) { heard.push_back(fmt::format("{} {}", what, subject)); };
    };
    news::level_reached.Add(this, hear("level"));
    news::questDone.Add(this, hear("quest"));
    news::great_prize_won.Add(this, hear("prize"));
  }
  // Both parts are filled before publishing. The exchange empties the list, so each call gives
  // only the news since the last one.
  std::vector<std::string> Told() {
    Fill(player.Game(), game, &player);
    Fill(player.Activity(), activity, &player);
    player.PublishTrackedData();
    return std::exchange(heard, {});
  }

  std::vector<std::string> heard;
  PlayerModel player;
  realm::Game game{.Level = 5};
  realm::Activity activity;
};

}  // namespace

// A lost connection has the whole state told again, with what has happened meanwhile.
TEST_F(News, IsWhatHappensToAPlayerWhoIsThere) {
  activity.Jackpot.CurCashReward = 900;
  // The first quest is already done when it is loaded and must never be news.
  activity.QuestMain.ActiveGroups = {{1, {.QuestId = 20, .Done = 5, .Need = 5}},
                                     {2, {.QuestId = 30, .Done = 0, .Need = 5}}};
  // Level 5 becomes 6, which also lifts quest 30 over its need of 5. The jackpot falls from 900 to
  // 800, and the news tells the amount before the fall.
  const auto go_on = [&] {
    ++game.Level;
    activity.QuestMain.ActiveGroups[2].Done = game.Level;
    activity.Jackpot.CurCashReward -= 100;
  };
  EXPECT_THAT(Told(), IsEmpty()) << "the state is loaded";
  player.RoleLoadDidFinish();
  EXPECT_THAT(Told(), IsEmpty());
  go_on();
  EXPECT_THAT(Told(), UnorderedElementsAre("level 6", "quest 30", "prize 900"));
  player.RoleLoadWillBegin();
  go_on();
  EXPECT_THAT(Told(), IsEmpty()) << "it is told again after a lost connection";
  player.RoleLoadDidFinish();
  EXPECT_THAT(Told(), IsEmpty());
  // Falling back to 6 is no news, but reaching 7 again is, although 7 was first reached silently
  // during the reload.
  --game.Level;
  EXPECT_THAT(Told(), IsEmpty());
  ++game.Level;
  EXPECT_THAT(Told(), ElementsAre("level 7"));
}

TEST_F(News, TellsOfADailyQuestOnceForEachLogin) {
  constexpr int kGroup = 8;
  activity.QuestDaily.ActiveGroups[kGroup] = {.QuestId = 204, .Done = 0, .Need = 1};
  const auto told_after = [&](int32_t done) {
    activity.QuestDaily.ActiveGroups[kGroup].Done = done;
    return Told();
  };
  // A login with the quest in the given state, which must not be announced, even if it is done.
  const auto join = [&](int32_t done) {
    player.RoleLoadWillBegin();
    EXPECT_THAT(told_after(done), IsEmpty());
    player.RoleLoadDidFinish();
  };
  join(0);
  EXPECT_THAT(told_after(1), ElementsAre("quest 204"));
  // The count returns to 0 as on a new day. Without a new login, the same quest isn't told again.
  told_after(0);
  EXPECT_THAT(told_after(1), IsEmpty()) << "the next day of the same login";
  join(0);
  EXPECT_THAT(told_after(1), ElementsAre("quest 204"));
  told_after(0);
  join(1);
  // A quest that first appears already done, after the login, is news; 204 was done before it and
  // stays silent.
  activity.QuestDaily.ActiveGroups[kGroup + 1] = {.QuestId = 205, .Done = 1, .Need = 1};
  EXPECT_THAT(Told(), ElementsAre("quest 205")) << "the other was done without him";
}
