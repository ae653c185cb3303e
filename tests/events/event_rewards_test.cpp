/*
 * Feeds rows of numbers to the player model as the server's messages would, and checks what the
 * event window, its tabs and the hub show and which requests reach the courier. A test edits
 * activity, calls Show() to bring it into the model and lets frames pass for the views to follow.
 * Open() does the same before it opens the window, so rows set beforehand are there when the
 * window is built.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/player/player_model.h"
#include "events/activity_ui.h"
#include "events/rewards/event_reward_ui.h"
#include "events/rewards/growth_tabs.h"
#include "events/rewards/login_tabs.h"
#include "events/rewards/pack_tabs.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/message_ui.h"
#include "models/activity.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "realm/models/activity.h"
#include "realm/models/player.h"
#include "support/feature_fixture.h"
#include "tables/events.h"
#include "texts/events.h"

namespace {

constexpr int64_t kDay = 86400;

struct EventRewards : FeatureFixture {
  EventRewards() { Fill(Player().Game(), game); }

  // What a message of the server brings.
  void Show() {
    PlayerModel& player = PlayerModel::Instance();
    player.Activity().Sync(wire::Value(realm::Blob(activity)), &player);
    player.PublishTrackedData();
    Frames(2);
  }
  EventRewardUI& Open(int32_t event) {
    Show();
    auto* window = ui_->OpenNow<EventRewardUI>(event);
    Frames(30);
    return *window;
  }
  // From the list: everything before its own numbers is 0.
  static std::vector<int32_t> Row(int32_t id, std::vector<int32_t> numbers) {
    // The event's own numbers begin at index 5: Row(3, {0, 1}) becomes {3, 0, 0, 0, 0, 0, 1}.
    // Tests that write to Events[id][n] later count in this full row.
    numbers.insert(numbers.begin(), {id, 0, 0, 0, 0});
    return numbers;
  }
  template <class Tab>
  static Tab& Page(EventRewardUI& window) {
    return *window.GetObject().GetBelow<Tab>();
  }
  static std::vector<std::string> Listed(EventRewardUI& window) {
    std::vector<std::string> names;
    for (int i = 0; i < window.m_tableView->VisibleCount(); ++i) {
      names.push_back(
          static_cast<EventRewardCell*>(window.m_tableView->GetCellAtRow(i))->eventName->Text());
    }
    return names;
  }
  static std::string Name(int32_t event) {
    return GameAssets::GetLocalizeText(tables::EventInfo::mapInfo.OrUnknown(event).Name);
  }

  realm::Game game{.Cash = 900, .HungBao = 500};
  realm::Activity activity;
};

}  // namespace

TEST_F(EventRewards, TheListFollowsWhatRunsAndKeepsTheChosenEvent) {
  // 3 and 4 belong to one group and 8 and 9 to another; the list shows the group of the event
  // asked for, here 9.
  activity.Events = {{3, Row(3, {0, 1})},
                     {4, Row(4, {0})},
                     {8, Row(8, {kNow + 90, 1})},
                     {9, Row(9, {kNow + 90, 1})}};
  EventRewardUI& window = Open(9);
  EXPECT_EQ(Listed(window), (std::vector{Name(8), Name(9)}));
  EXPECT_EQ(window.EventName->Text(), Name(9));
  auto& pack = Page<EventRewardTabLevel>(window);
  EXPECT_EQ(pack.Timer->Left(), 90);

  // One page serves all level packs.
  window.SelectEventCell(*static_cast<EventRewardCell*>(window.m_tableView->GetCellAtRow(0)));
  EXPECT_EQ(pack.ThisEvent, 8);

  // Its end is the end of its group: the gifts come to the front.
  activity.Events[8][4] = activity.Events[9][4] = 1;
  Show();
  EXPECT_EQ(Listed(window), (std::vector{Name(3), Name(4)}));
  EXPECT_FALSE(window.groups->tabs[1]->GetObject().IsActive());
  // Turning the first of event 4's own numbers from 0 to 1 lights the dot of its group.
  activity.Events[4][5] = 1;
  Show();
  EXPECT_TRUE(window.groupDots[0]->IsActive()) << "also while its list is open";
}

TEST_F(EventRewards, EachTabTellsOfItsOwnGifts) {
  activity.Event30DaysList = {7};
  EventRewardUI& window = Open(-1);
  // The order is that of groupDots. An event is added at each turn and none is removed, so after
  // the second the dots must read on, on, off, off.
  const std::pair<int32_t, std::vector<int32_t>> waiting[] = {
      {3, {0, 0}}, {5, {kNow + 90, 1}}, {15, {kNow + 90, 2, 1}}, {7, {0, 9, 1}}};
  std::vector<bool> expected(4);
  for (size_t group = 0; group < expected.size(); ++group) {
    const auto& [event, numbers] = waiting[group];
    activity.Events[event] = Row(event, numbers);
    Show();
    expected[group] = true;
    std::vector<bool> dots;
    for (const Ref<Object> dot : window.groupDots) dots.push_back(dot->IsActiveSelf());
    EXPECT_EQ(dots, expected) << event;
  }
}

TEST_F(EventRewards, AnEventWithoutAPageIsNotListed) {
  activity.Event30DaysList = {7};
  // Both rows carry the same numbers, so it is not these that keep 21 out.
  activity.Events = {{7, Row(7, {1, 3})}, {21, Row(21, {1, 3})}};
  EXPECT_EQ(Listed(Open(7)), std::vector{Name(7)});
}

// The page of another event would stay there, with its buttons.
TEST_F(EventRewards, APageIsHiddenWhileTheServerTellsTooLittleForIt) {
  // The row of 9 stops after index 4, before the end time that the page needs at index 5.
  activity.Events = {{8, Row(8, {kNow + 90, 1})}, {9, {9, 0, 0, 0, 0}}};
  EventRewardUI& window = Open(8);
  const Object& page = Page<EventRewardTabLevel>(window).GetObject();
  window.SelectEventCell(*static_cast<EventRewardCell*>(window.m_tableView->GetCellAtRow(1)));
  EXPECT_FALSE(page.IsActive());
  activity.Events[9] = Row(9, {kNow + 90, 1});
  // Nothing is selected again: the fuller row alone must bring the page back.
  Show();
  EXPECT_TRUE(page.IsActive());
}

TEST_F(EventRewards, ANewcomersNextGiftOpensByItself) {
  // One gift is taken, and the next opens two seconds from now; the one after it shows no
  // countdown.
  activity.Events[1] = Row(1, {1, kNow + 2});
  auto& page = Page<EventRewardTabNewbie>(Open(1));
  const auto cell = [&](int at) {
    return static_cast<RewardNewbieRow*>(page.m_tableView->GetCellAtRow(0))->Cells[at];
  };
  EXPECT_TRUE(cell(0)->TakenOverlay->IsActive());
  EXPECT_FALSE(cell(1)->CanTake());
  EXPECT_EQ(cell(1)->opens->Left(), 2);
  EXPECT_FALSE(cell(2)->opens->GetObject().IsActive());
  // Called directly, past the button, GetReward has to refuse by itself and send nothing.
  page.GetReward(*cell(1));
  EXPECT_TRUE(courier.asked.empty());

  // No Show() follows: the passing of time alone must open the gift.
  clocks::Freeze(1002, static_cast<double>(kNow + 2));
  Frames(2);
  EXPECT_TRUE(cell(1)->CanTake());
  EXPECT_FALSE(cell(1)->opens->GetObject().IsActive());
  page.GetReward(*cell(1));
  ASSERT_EQ(courier.asked.size(), 1u);
  EXPECT_EQ(courier.asked[0].command, 129);
}

TEST_F(EventRewards, DaysAreClaimedOnTheirOwn) {
  // After the end time come the 2 for the days reached and then the marks of the days, of which
  // the first is set: day one is taken and day two is open.
  activity.Events[2] = Row(2, {kNow + 100, 2, 1, 0, 0, 0, 0, 0});
  // The 4 counts from 0, so the 1 after it marks the fifth day as taken.
  activity.Events[3] = Row(3, {4, 1});
  EventRewardUI& window = Open(2);
  const auto states = [](const Refs<RewardNewbieCell>& days) {
    std::string text;
    for (const Ref<RewardNewbieCell> day : days) {
      text += day->CanTake() ? '!' : day->TakenOverlay->IsActiveSelf() ? 'x' : '.';
    }
    return text;
  };
  EXPECT_EQ(states(Page<EventRewardTab7Days>(window).Rewards), "x!.....");
  window.SelectEventCell(*static_cast<EventRewardCell*>(window.m_tableView->GetCellAtRow(1)));
  EXPECT_EQ(states(Page<EventRewardTabWeek>(window).Rewards), "....x..");
}

TEST_F(EventRewards, ASpecialPackNamesWhatItAsksForAndRoundsItsDiscountDown) {
  auto& pack = const_cast<tables::EventInfo&>(tables::EventInfo::mapInfo[23]);
  auto& special =
      const_cast<tables::LevelEventSpecialInfo&>(tables::LevelEventSpecialInfo::mapInfo[2]);
  // The rows are shared by the whole process, so copies are kept and put back at the end. Use
  // EXPECT and not ASSERT in between: a failed ASSERT leaves the test at once, with the changed
  // rows still in the tables.
  const auto row = pack;
  const auto special_row = special;
  pack.BeforeSaleoff = 100;
  special.DefaultSaleOffCash = 99;
  special.NeedSaleOffLevelEventId = 22;
  activity.Events[23] = Row(23, {kNow + 90, 0, 0, 0, 2, 0, 0, 1});
  auto& page = Page<EventRewardTabLevelSpecial>(Open(23));
  EXPECT_EQ(page.RequireMsg->Text(), texts::NeedsPack(Name(special.RequireShopEventId)));
  EXPECT_FALSE(page.BtnBuy->GetObject().IsActive());
  EXPECT_EQ(page.SalePercent->Text(), texts::SalePercent(0));
  EXPECT_TRUE(page.SaleOffMsg->GetObject().IsActive());

  // These two numbers were 0: with both set, the pack is for sale and the percentage comes from
  // its own row of the table.
  activity.Events[23][6] = activity.Events[23][11] = 1;
  Show();
  EXPECT_TRUE(page.BtnBuy->GetObject().IsActive());
  EXPECT_EQ(page.SalePercent->Text(), texts::SalePercent(pack.SaleoffPercent));
  pack = row;
  special = special_row;
}

TEST_F(EventRewards, AFingerThatRestsOnARewardIsToldItsName) {
  activity.Events[8] = Row(8, {kNow + 90, 1});
  auto& pack = Page<EventRewardTabLevel>(Open(8));
  auto* held = pack.Rewards->GetObject().GetBelow<GiftItemTipView>();
  const GiftItemTipController* tip = GameUI::Instance().tipController.Get();
  held->OnHoldBegin();
  // The tip waits for the finger to rest: 20 frames are too few, 25 are enough.
  Frames(20);
  EXPECT_FALSE(tip->IsShowing());
  Frames(5);
  EXPECT_TRUE(tip->IsShowing());
  EXPECT_FALSE(tip->HoldingEquipName->Text().empty());
  held->OnHoldEnd();
  EXPECT_FALSE(tip->Tip->IsActive());
}

TEST_F(EventRewards, PacksForNewLordsAreBoughtInTurnOnTheirDays) {
  // Index 5 is the start. Two days after it is day three, so the pack for day four still waits.
  activity.Events[37] = {37, 0, kNow + kDay, 0, 0, kNow - 2 * kDay, 2, 2};
  auto& page = Page<EventTabTheLucMoi>(Open(37));
  const auto cell = [&](int at) {
    return static_cast<EventTheLucMoiCell*>(page.m_tableView->CellAt(at));
  };
  EXPECT_EQ(cell(0)->StatusText->Text(), texts::Bought());
  EXPECT_EQ(cell(2)->StatusText->Text(), texts::OpensOnDay(4));
  EXPECT_EQ(cell(2)->CostCash->Quanlity->Text(), "140") << "the second tier";
  EXPECT_EQ(cell(2)->SaleOffPercent->Text(), texts::Worth(200));

  // With the start one day earlier, today is day four.
  activity.Events[37][5] -= kDay;
  Show();
  EXPECT_TRUE(cell(2)->BtnBuy->GetObject().IsActive());
}

TEST_F(EventRewards, TheHubAsksTheServerOnlyForWhatIsUnlocked) {
  auto* hub = ui_->OpenNow<ActivityUI>();
  Frames(2);
  EXPECT_FALSE(hub->locks[0]->IsActiveSelf());
  EXPECT_TRUE(hub->locks[3]->IsActiveSelf());
  hub->BinhLoan();
  Frames(2);
  EXPECT_TRUE(courier.asked.empty()) << "neither to show itself nor for what is locked";
  EXPECT_TRUE(ui_->GetLoadedUI("UI/MessageUI"));
  // Nothing had been asked before, so the one request counted below is that of Arena().
  hub->Arena();
  ASSERT_EQ(courier.asked.size(), 1u);
  EXPECT_EQ(courier.asked[0].command, 131);
}
