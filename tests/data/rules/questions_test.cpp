/*
 * Asks the rules on events, research, stock, turns and VIP about players whose data is short,
 * unknown to the tables, or at the edge of its time. Each test describes the state in realm
 * structs, copies it into a PlayerModel with Fill and then checks the answers. Rows added to the
 * tables and the frozen clock are global: the clock is released at the end of a test, while the
 * rows stay.
 */
#include <gmock/gmock.h>

#include "data/player/player_model.h"
#include "data/rules/events.h"
#include "data/rules/offers.h"
#include "data/rules/research.h"
#include "data/rules/stock.h"
#include "data/rules/turns.h"
#include "data/rules/vip.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/events.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/log.h"
#include "realm/models/activity.h"
#include "realm/models/inventory.h"
#include "realm/models/player.h"
#include "tables/events.h"

namespace {

size_t LinesAbout(std::string_view tag) {
  const std::vector<logging::Line> lines = logging::TakeRecent();
  return static_cast<size_t>(std::count_if(
      lines.begin(), lines.end(), [&](const logging::Line& line) { return line.tag == tag; }));
}

}  // namespace

TEST(Questions, ShortEventRowsHoldNothingAndAreToldOfOnce) {
  // Ids 1 to 39 are asked one by one. 50 also stands in the thirty-day list, and 60 has a chest
  // row that points to it, so these two can take other paths.
  constexpr int32_t kLast = 39, kListed = 50, kMilestones = 60;
  tables::EventInfo::mapInfo.Add({.id = 1});
  tables::ChestEventInfo::mapInfo.Add({.id = 900, .EventId = kMilestones});
  // Throws away what was logged before, so that only this test's lines are counted.
  logging::TakeRecent();
  PlayerModel player;
  for (size_t length = 0; length <= 12; ++length) {
    std::vector<int32_t> row(length, 1);
    // With length 7 the row is 0 0 0 0 0 1 1; up to length 5 it is all zeros.
    std::fill_n(row.begin(), std::min<size_t>(length, 5), 0);  // not hidden
    realm::Activity activity{.Event30DaysList = {kListed}};
    for (int32_t id = 1; id <= kLast; ++id) activity.Events[id] = row;
    activity.Events[kListed] = activity.Events[kMilestones] = row;
    Fill(player.Activity(), activity);
    for (const auto& [id, same] : activity.Events) {
      for (int again = 0; again < 3; ++again) {
        EXPECT_GE(events::EventExpiredTime(id, player), 0);
        // Either answer will do; the call only has to cope with the short row.
        events::IsEventDeactived(id, player);
        const bool claim = events::IsNotifyGetReward(id, player);
        if (length == 0) EXPECT_FALSE(claim) << id;
      }
    }
    const bool any = events::IsNotifyGetRewards(player);
    if (length == 0) EXPECT_FALSE(any);
  }
  const size_t lines = LinesAbout("Events");
  EXPECT_GT(lines, 0u);
  // 39 ids and the two extra ones make 41. Each is asked three times at each of 13 lengths, so a
  // line for every question would go far beyond that.
  EXPECT_LE(lines, kLast + 2u);
}

TEST(Questions, WhatNoTableKnowsCountsForNothing) {
  constexpr int32_t kUnknown = 987654;
  PlayerModel player;
  realm::Activity activity;
  // Milestone, quest, research and item all name an id that has no row, so each lookup has to cope
  // with a miss.
  activity.EventUpgradeTuongphu = {.Id = 4, .Status = 1, .StatusMileStones = {{kUnknown, 0}}};
  activity.EventApricotBlossom.Quests = {{kUnknown, 9}};
  activity.Researching = {{kUnknown, 1}};
  Fill(player.Activity(), activity);
  Fill(player.Inventory(), realm::Inventory{.Items = {{kUnknown, 3}}});
  EXPECT_FALSE(events::IsNotifyGetReward(35, player));
  EXPECT_FALSE(events::IsNotifyGetReward(17, player));
  EXPECT_EQ(stock::NumItemSlots(player), 0);
  EXPECT_EQ(research::ResearchLevel(kUnknown, player), -1);
  EXPECT_EQ(research::ResearchingId(kUnknown, player), 0);
  EXPECT_FALSE(research::IsResearching(kUnknown, player));
}

// Ends of 32 bits on the wire, read in the year 2040.
TEST(Questions, WhatRunsGoesOnWhenTheDateChanges) {
  constexpr int64_t k2040 = 2'208'988'800;
  PlayerModel player;
  // The sum, 2'208'988'900, is beyond the signed 32-bit range and turns into -2'085'978'396. The
  // rules have to read that as a time in 2040, not as one long past.
  const auto end = static_cast<int32_t>(static_cast<uint32_t>(k2040 + 100));
  Fill(player.Activity(), realm::Activity{.Researching = {{7, end}}, .ResearchSlotNum = 1});
  realm::Game game{.Turn = 10, .LastUpdateTurn = k2040 - 360, .VipBonus = {{1, 20}}};
  game.Vip = {.Level = 1, .ExpireAt = end};
  Fill(player.Game(), game);
  const struct {
    int64_t device;
    int64_t turns;
    bool running;
  } cases[] = {{k2040, 12, true},
               {k2040 + 100, 12, true},                // its last second
               {k2040 + 101, 12, false},               // over
               {k2040 - 40 * 365 * 86400LL, 0, true},  // a phone set back by forty years
               {k2040 + 40 * 365 * 86400LL, 600, false}};
  for (const auto& c : cases) {
    clocks::Freeze(0, static_cast<double>(c.device));
    EXPECT_EQ(turns::RealTurns(player), c.turns) << c.device;
    EXPECT_EQ(research::IsResearching(7, player), c.running) << c.device;
    // VIP ends one second earlier than research: at k2040 + 100 research still runs while the
    // bonus is already gone.
    EXPECT_EQ(vip::GetVIPBonus(1, player), c.device < k2040 + 100 ? 20 : 0) << c.device;
  }
  clocks::Unfreeze();
}

TEST(Questions, AFestivalThatIsOverHasNothingToClaimAndNoTime) {
  constexpr int64_t kEnd = 1'800'000'000;
  tables::EventApricotBlossomQuestInfo::mapInfo.Add({.id = 3, .NEED = 3});
  PlayerModel player;
  realm::Activity activity;
  activity.EventApricotBlossom = {.EventExpiredAt = kEnd, .Quests = {{3, 3}}};
  activity.Events[8] = {8, 0, 0, 0, 0, -1, 1};
  Fill(player.Activity(), activity);
  // The quest needs 3 and has 3, so there is something to claim in the last second, and nothing
  // one second later.
  for (const int late : {0, 1}) {
    clocks::Freeze(0, static_cast<double>(kEnd + late));
    EXPECT_EQ(events::IsNotifyGetReward(17, player), late == 0);
  }
  EXPECT_LT(events::EventExpiredTime(8, player), 0);
  clocks::Unfreeze();
}
