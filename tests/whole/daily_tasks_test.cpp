/*
 * Checks how the day's tasks and the blossom festival follow what a player does and owns. Most
 * tests change his record on the realm by a line of JSON, wait until the change has reached the
 * client, send one request and compare the outcome. The wait matters, because the client answers
 * from its own copy of the player. The test of morale instead compares the turns spent with the
 * cost that the client's rules give.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <set>

#include "app/launch_player.h"
#include "calls/city.h"
#include "calls/fights.h"
#include "data/rules/buildings.h"
#include "data/rules/costs.h"
#include "data/rules/heroes.h"
#include "data/rules/turns.h"
#include "messages/fights.h"
#include "models/activity.h"
#include "models/city.h"
#include "models/events.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/player.h"
#include "platform/view/look.h"
#include "tables/city.h"
#include "tables/equipment.h"

namespace {

// Drops the groups, so that the tasks can be compared whatever group they are in.
std::set<int32_t> TasksOfTheDay() {
  std::set<int32_t> tasks;
  for (const auto& [group, quest] : Player().Activity().QuestDaily().ActiveGroups()) {
    tasks.insert(quest.QuestId());
  }
  return tasks;
}

// Gives -1 for a task that is not among today's, as distinct from 0 for one not yet begun.
int32_t DoneOf(int32_t task) {
  for (const auto& [group, quest] : Player().Activity().QuestDaily().ActiveGroups()) {
    if (quest.QuestId() == task) return quest.Done();
  }
  return -1;
}

}  // namespace

TEST(DailyTasks, AskForNothingThatIsStillLocked) {
  using Tasks = std::set<int32_t>;
  // Whole sets are compared, so a task too many fails like one too few. The lord has 203, 205,
  // 206, 212 and 213 beyond the newcomer's, the marshal also 209, 216 and 217.
  const std::pair<const char*, Tasks> people[] = {
      {"newcomer", {201, 202, 204, 208, 211, 214, 215, 218, 219, 220, 221, 222}},
      {"lord",
       {201, 202, 203, 204, 205, 206, 208, 211, 212, 213, 214, 215, 218, 219, 220, 221, 222}},
      {"marshal", {201, 202, 203, 204, 205, 206, 208, 209, 211, 212,
                   213, 214, 215, 216, 217, 218, 219, 220, 221, 222}}};
  for (const auto& [who, tasks] : people) {
    SCOPED_TRACE(who);
    // Each of them gets a realm of his own. It is declared before the player and so outlives him,
    // as he is destroyed first.
    const LocalRealm realm(REALM_PROGRAM, who);
    LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
    ASSERT_EQ(player.Play(), "castle");
    EXPECT_EQ(TasksOfTheDay(), tasks);
    for (const auto& [group, quest] : Player().Activity().QuestDaily().ActiveGroups()) {
      constexpr int32_t kPatrols = 203;  // one may be on the way
      const bool patrols = quest.QuestId() == kPatrols;
      EXPECT_EQ(quest.Done(), patrols ? Player().Activity().Summon().PatrolDailyCount() : 0)
          << quest.QuestId();
    }
  }
}

// The task must be absent first; then one building raised to level 1 on the realm has to bring it
// to the client during the same day, without a new start.
TEST(DailyTasks, JoinTheOthersOnceTheyArePossible) {
  constexpr int32_t kRecruiting = 205;
  const LocalRealm realm(REALM_PROGRAM);
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  ASSERT_FALSE(TasksOfTheDay().contains(kRecruiting));
  realm.Tell("player " + Player().Index().UserId() +
             R"( {"Castle": {"Buildings": {"7": {"Level": 1}}}})");
  EXPECT_TRUE(player.RunUntil([&] { return TasksOfTheDay().contains(kRecruiting); }));
}

TEST(DailyTasks, AskForEnchantingOnceTheCampaignHasBroughtASeal) {
  constexpr int32_t kEnchanting = 216, kCastle = 4, kChest = 3;
  const LocalRealm realm(REALM_PROGRAM, "newcomer-2");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  realm.Tell("player " + Player().Index().UserId() +
             R"( {"Game": {"Level": 8}, "Castle": {"Campaign": {"4": {"Chest3": 1}}}})");
  // The chest is asked for once the client knows the new level, which came in the same line as the
  // chest itself.
  ASSERT_TRUE(player.RunUntil([] { return Player().Game().Level() == 8; }));
  NET_OpenPvEChest(kCastle, kChest, true);
  ASSERT_TRUE(player.RunUntil([&] { return TasksOfTheDay().contains(kEnchanting); }));
  // Takes the first piece of equipment for the seal, so this needs a player who has nothing that
  // comes before it.
  const auto [id, seal] = *Player().Inventory().Equips().begin();
  EXPECT_EQ(seal.SealKingdom(), Player().Index().KingdomId());
  EXPECT_EQ(seal.BreakThroughExp(), tables::SealExpTreeInfo::mapInfo[10].Exp);
}

TEST(DailyTasks, CountTheTurnsThatHaveComeBackSinceTheLastWereSpent) {
  constexpr int32_t kTurns = 215, kToSpy = 3;
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  // Moves the last update back by the time of four turns, so that four are due when he spies.
  const int64_t before = Player().Game().LastUpdateTurn() - 4 * turns::kSecondsForOne;
  realm.Tell(fmt::format(R"(player {} {{"Game": {{"LastUpdateTurn": {}}}}})",
                         Player().Index().UserId(), before));
  ASSERT_TRUE(player.RunUntil([&] { return Player().Game().LastUpdateTurn() == before; }));
  NET_Scout("100012");
  // Three are spent while four come back. Counted by how far the stored number falls, the task
  // would see no spending at all.
  EXPECT_TRUE(player.RunUntil([] { return DoneOf(kTurns) == kToSpy; }));
}

TEST(Morale, CostsTheTurnsThatItsScreenNames) {
  constexpr int32_t kMore = 18;
  const LocalRealm realm(REALM_PROGRAM, "lord");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  // The row for the present level of the player's academy; its profit enters into how much morale
  // can be gained in one go.
  const auto* academy = tables::MilitaryAcademyInfo::mapInfo.Find(
      Player().Castle().Buildings().Find(DataHelper::building::kMilitaryAcademy)->Level());
  const models::Hero* hero = nullptr;
  for (const auto& [id, one] : Player().Heroes().Heroes_()) {
    // Any hero who is free will do; the last one found is kept.
    if (!DataHelper::IsHeroBusy(&one)) hero = &one;
  }
  ASSERT_NE(hero, nullptr);
  const int64_t most = DataHelper::MoraleInOneGo(hero, academy->NhietHuyetProfit, Player());
  // Both are taken before the request, since it changes the turns and the hero's morale on which
  // the cost rests.
  const int64_t before = turns::RealTurns(), cost = DataHelper::TurnToIncreaseMorale(kMore, most);
  ASSERT_TRUE(
      player.Ask([&](const auto& told) { NET_EncourageSoldierMorale(kMore, hero->Id(), told); }));
  EXPECT_EQ(turns::RealTurns(), before - cost);
}

// Who builds while blossoms are only exchanged has done nothing yet for the next festival.
TEST(Blossoms, AreOfWhatIsDoneInTheirFestival) {
  constexpr int32_t kFarm = 2, kToBuild = 3;
  const LocalRealm realm(REALM_PROGRAM, "marshal");
  LaunchPlayer player(realm, BUILT_CONTENT, view::LoadLook);
  ASSERT_EQ(player.Play(), "castle");
  const auto& festival = Player().Activity().EventApricotBlossom();
  // Sets one of the festival's times to 1, long past, so that this part of it is over at once.
  const auto ends = [&](const char* what) {
    realm.Tell(fmt::format(R"(player {} {{"Activity": {{"EventApricotBlossom": {{"{}": 1}}}}}})",
                           Player().Index().UserId(), what));
  };
  // Ends the festival but not the exchange: what is built now falls between the two.
  ends("EventExpiredAt");
  ASSERT_TRUE(player.RunUntil([&] { return festival.EventExpiredAt() == 1; }));
  const int32_t level = Player().Castle().Buildings()[kFarm].Level();
  ASSERT_TRUE(
      player.Ask([level](const auto& told) { NET_UpgradeBuilding(kFarm, level + 1, told); }));
  // Gives a wrongly counted building the time to arrive before the next festival begins.
  player.Run(2);
  ends("ExchangeExpiredAt");
  // An end later than 1 shows that the next festival has replaced the old one; before that, the
  // quests would still be the old ones.
  ASSERT_TRUE(player.RunUntil([&] { return festival.EventExpiredAt() > 1; }));
  player.Run(2);
  // A quest that is not in the map counts as 0, so both an absent and an untouched one pass.
  EXPECT_EQ(festival.Quests().ValueOr(kToBuild, 0), 0);
}
