/*
 * Opens the windows of the festivals over activity data given as the server would send it, and
 * checks what they show and ask for. A test fills activity, Open() brings it into the model and
 * opens the window, and later changes go through Show() or through the clock. The gathering has a
 * session of its own besides, which StartGathering() sets before its window opens.
 */
#include <gtest/gtest.h>

#include "data/live/chieu_hien.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/rules/indexes.h"
#include "events/anhhunghoitu/anh_hung_hoi_tu_event_ui.h"
#include "events/apricot/apricot_blossom_event_ui.h"
#include "events/chieuhien/chieu_hien_card_calendar_ui.h"
#include "events/chieuhien/chieu_hien_event_ui.h"
#include "events/chieuhien/chieu_hien_tab_event.h"
#include "events/chieuhien/chieu_hien_tabs.h"
#include "events/seal/event_seal_enhance_ui.h"
#include "framework/common_ui/game_ui.h"
#include "framework/ui_helper.h"
#include "models/activity.h"
#include "models/boss.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/ui/stage.h"
#include "realm/models/activity.h"
#include "realm/models/boss.h"
#include "realm/models/mail.h"
#include "support/feature_fixture.h"
#include "tables/events.h"
#include "tables/heroes.h"
#include "texts/common.h"
#include "texts/events.h"

namespace {

struct Festivals : FeatureFixture {
  // What a message of the server brings.
  void Show() {
    PlayerModel& player = PlayerModel::Instance();
    ::Fill(player.Activity(), shown, activity);
    // Fill is given the state shown last and the new one, so the copy is made after the call; made
    // before, the two would be equal.
    shown = activity;
    player.PublishTrackedData();
    Frames(2);
  }
  template <class Window>
  Window& Open() {
    Show();
    auto* window = ui_->OpenNow<Window>();
    Frames(40);
    return *window;
  }
  template <class Cell>
  static Cell& Row(TableView& list, int row) {
    return *static_cast<Cell*>(list.GetCellAtRow(row));
  }

  realm::Activity activity, shown;
};

void StartGathering(const realm::ChieuHienSession& data) {
  PlayerModel& player = PlayerModel::Instance();
  // A fresh session comes first, so that nothing of an earlier one remains under the merged data.
  live::ChieuHienSession(player) = Shared<models::ChieuHienSession>::Make();
  player.Merge(*live::ChieuHienSession(), wire::Value(realm::Blob(data)));
}

}  // namespace

TEST_F(Festivals, TheCalendarGoesRoundAndKnowsTheDay) {
  constexpr int32_t kTranHungDao = 1;  // of the table's persons; the first of the round
  constexpr int64_t kElevenInTheEvening = 1'800'028'800;  // on the 15th, in Vietnam
  server_clock::TimeZoneShiftSeconds = 7 * 3600;
  // Index 7 holds the end of the current turn, the 15th at 23:00 with the shift of seven hours.
  // Turns follow each other every two days, so this one is shown from the 14th, the one before
  // from the 12th and the next from the 16th.
  activity.Events[14] = {14, 0, 0, 0, 0, 0, 0, static_cast<int32_t>(kElevenInTheEvening)};
  Show();
  const auto& first = *tables::ChieuHienInfo::mapInfo.begin();
  const int32_t hero = DataHelper::GetHeroesBySubId(first.KingDom, first.SubID).at(0);
  ASSERT_EQ(first.id, kTranHungDao);
  auto* calendar = ui_->OpenNow<ChieuHienCardCalendarUI>(hero);
  Frames(2);
  const auto at = [&](int row) {
    return Row<ChieuHienHeroCardCalendarRow>(*calendar->m_tableView, row).dateText->Text();
  };
  EXPECT_EQ(at(0), "<color=stone>12/1\n(Thứ Ba)</color>");
  EXPECT_EQ(at(1), "<color=lacquer-light>14/1\n(Thứ Năm)</color>");
  EXPECT_EQ(at(2), "<color=gold-dark>16/1\n(Thứ Bảy)</color>");
  const auto& now = Row<ChieuHienHeroCardCalendarRow>(*calendar->m_tableView, 1);
  EXPECT_TRUE(now.cardViews[0]->GetObject().IsActiveSelf());
  EXPECT_FALSE(now.cardViews[1]->GetObject().IsActiveSelf());
  const auto name = [&](int row) {
    return Row<ChieuHienHeroCardCalendarRow>(*calendar->m_tableView, row).heroName->Text();
  };
  // Kept as text before scrolling. The rows count from 0, so the row numbered like the size of the
  // table begins the second round and must bear the name of row 0.
  const std::string before = name(0);
  const int last = static_cast<int>(tables::ChieuHienInfo::mapInfo.size());
  calendar->m_tableView->ScrollToRow(last);
  Frames(2);
  EXPECT_EQ(name(last), before);
}

TEST_F(Festivals, TheChestFillsAgainAndAgainUntilItIsOpened) {
  // Index 8 counts towards the goals and index 11 towards the chest.
  activity.Events[14] = {14, 0, 0, 0, 0, 0, 0, kNow + 3600, 30, 1, 9, 25};
  StartGathering({.GoalRewards = std::vector<realm::Gift>(3), .ChestMilestone = 10});
  auto& window = Open<ChieuHienEventUI>();
  EXPECT_TRUE(window.objNotifyChest->IsActiveSelf());
  window.tabs->Show(ChieuHienEventUI::IDX_REWARD);
  Frames(2);
  auto& tab = *window.GetObject().GetBelow<ChieuHienTabReward>();
  EXPECT_EQ(tab.milestoneText->Text(), "25/10");
  // 25 has filled the chest of 10 twice, and the 5 left over fill half of the bar.
  EXPECT_FLOAT_EQ(tab.milestoneChestBar->Value(), 0.5f);
  const auto goal = [&](int row) -> auto& {
    return Row<ChieuHienRewardCell>(*tab.m_tableViewGoal, row);
  };
  EXPECT_EQ(goal(1).InfoText->Text(), texts::GoalReached(30, 30));
  EXPECT_EQ(goal(2).InfoText->Text(), texts::GoalProgress(30, 50));
  EXPECT_TRUE(goal(1).CheckDone->IsActiveSelf());
  EXPECT_FALSE(goal(2).CheckDone->IsActiveSelf());
}

// Some servers end the event's row before the calls that count for the chest.
TEST_F(Festivals, AShortRowLeavesTheWindowItsNews) {
  activity.Events[14] = {14, 0, 0, 0, 0, 0, 0, kNow + 3600, 30, 1};
  StartGathering({.ChestMilestone = 10});
  auto& window = Open<ChieuHienEventUI>();
  const auto& tab = *window.GetObject().GetBelow<ChieuHienTabEvent>();
  // Index 8 is there even in a short row, so its change must still show, while the missing index
  // 11 counts as 0 in the chest's 0/10.
  activity.Events[14][8] = 31;
  Show();
  EXPECT_EQ(tab.myInfo->winCount->Text(), "31");
  window.tabs->Show(ChieuHienEventUI::IDX_REWARD);
  Frames(2);
  EXPECT_EQ(window.GetObject().GetBelow<ChieuHienTabReward>()->milestoneText->Text(), "0/10");
}

TEST_F(Festivals, AFingerThatRestsOnATreasureIsToldItsName) {
  activity.Events[14] = {14, 0, 0, 0, 0, 0, 0, kNow + 3600, 0, 1, 9, 0};
  StartGathering({.Rewards = {{.Resources = {{0, {.ResourceType = 4, .Quantity = 10}}}},
                              {.Cards = {{0, {.HeroId = 1, .Quantity = 1}}}}}});
  auto& treasures = *Open<ChieuHienEventUI>().GetObject().GetBelow<Treasures>();
  GiftItemTipController& tip = *GameUI::Instance().tipController;
  const auto touch = [&](int place, int frames) {
    treasures.places[place]->GetObject().Get<ui::EventTrigger>()->down({});
    Frames(frames);
    return tip.IsShowing() ? tip.HoldingEquipName->Text() : "";
  };
  EXPECT_EQ(touch(0, 10), "");
  // Ends the press that was too short, so that the next one counts its frames from the start.
  tip.OnHoldEnd();
  EXPECT_EQ(touch(0, 30), UIHelper::ResourceName(4));
  tip.OnHoldEnd();
  EXPECT_EQ(touch(1, 30),
            texts::HeroCard(GameAssets::GetLocalizeText(tables::HeroInfo::mapInfo[1].Name)));
  EXPECT_EQ(treasures.places.Count(), 2);
}

TEST_F(Festivals, TenHeroesCostLessWhileTheOfferLastsAndNobodyPassesTheLimit) {
  // 95 of 100 are used: ten more would make 105, so that call must send nothing, while a single
  // one still fits.
  activity.EventAnhHungHoiTu = {.Id = 38,
                                .PriceChieuX10 = 180,
                                .ExpiredAt = kNow + 3600,
                                .NumDidChieuHien = 95,
                                .MaxChieuHien = 100,
                                .Chieu10SaleoffCash = 90,
                                .Chieu10SaleoffRemain = 1};
  auto& window = Open<AnhHungHoiTuEventUI>();
  EXPECT_EQ(window.costx10->Quanlity->Text(), "<color=short>90</color>");
  EXPECT_TRUE(window.objSaleOffChieu10->IsActiveSelf());
  EXPECT_TRUE(window.saleOffChieu10Inc->GetObject().IsActive());
  window.Chieux10();
  EXPECT_TRUE(courier.asked.empty());
  window.Chieux1();
  EXPECT_EQ(courier.asked.size(), 1U);

  // With no cheap call left the price goes back from 90 to 180, though the time of the event has
  // not run out.
  activity.EventAnhHungHoiTu.Chieu10SaleoffRemain = 0;
  Show();
  EXPECT_EQ(window.costx10->Quanlity->Text(), "<color=short>180</color>");
  EXPECT_FALSE(window.objSaleOffChieu10->IsActiveSelf());
}

TEST_F(Festivals, TheNamedHeroStandsAboveHisName) {
  // GoalCard 13 takes the first place both times. In the first list it is then passed over at its
  // own place; the second lacks it, and 15 finds no place behind 16 and 14.
  for (const std::vector<int32_t>& promoted : {std::vector{16, 14, 13}, {16, 14, 15}}) {
    activity.EventAnhHungHoiTu = {
        .Id = 38, .GoalCard = 13, .PromotionSubIds = promoted, .ExpiredAt = kNow + 3600};
    auto& window = Open<AnhHungHoiTuEventUI>();
    const auto shown = [&](int i) { return window.promotionHeroImages[i]->GetSprite(); };
    EXPECT_EQ(shown(0), GameAssets::GetHeroImage(13));
    EXPECT_EQ(shown(1), GameAssets::GetHeroImage(16));
    EXPECT_EQ(shown(2), GameAssets::GetHeroImage(14));
  }
}

TEST_F(Festivals, EveryPrizeHasItsPlace) {
  const realm::Gift rice{.Resources = {{0, {.ResourceType = 4, .Quantity = 10}}}};
  activity.EventAnhHungHoiTu = {
      .Id = 38, .Rewards = std::vector<realm::Gift>(14, rice), .ExpiredAt = kNow + 3600};
  const Treasures& prizes = *Open<AnhHungHoiTuEventUI>().gifts;
  ASSERT_EQ(prizes.places.Count(), 14);
  const Rect room = ui::Stage::Instance().ScreenRectOf(*prizes.room);
  for (const Ref<GiftView> place : prizes.places) {
    const Rect rect = ui::Stage::Instance().ScreenRectOf(place->GetObject());
    // One unit of slack allows for rounding in the layout; only the left and right edges are
    // compared.
    EXPECT_GE(rect.x, room.x - 1);
    EXPECT_LE(rect.x + rect.w, room.x + room.w + 1);
  }
}

TEST_F(Festivals, FinishedErrandsComeFirstAndEndWithTheFestival) {
  activity.EventApricotBlossom = {.EventExpiredAt = kNow + 10,
                                  .ExchangeExpiredAt = kNow + 100,
                                  .Quests = {{1, 0}, {3, 3}, {5, 9}}};  // the first was rewarded
  auto& window = Open<ApricotBlossomEventUI>();
  const auto done = [&](int row) {
    const ui::Label& label = *Row<ApricotBlossomQuestRow>(*window.m_tableView, row).questDone;
    return label.GetObject().IsActive() ? label.Text() : "";
  };
  EXPECT_EQ(window.m_tableView->VisibleCount(), 4);
  EXPECT_EQ(done(0), "3/3");
  // Progress past the goal is cut down to it: 9 shows as 5/5.
  EXPECT_EQ(done(1), "5/5");
  EXPECT_EQ(done(2), "0/10");
  EXPECT_EQ(window.timer->Left(), 10);

  // One second past the end of the errands only the exchange goes on: its end lies 100 seconds
  // after kNow, of which 89 remain. No Show() is needed for the change.
  clocks::Freeze(1000, kNow + 11);
  Frames(1);
  EXPECT_EQ(window.tabs->Current(), ApricotBlossomEventUI::kExchange);
  EXPECT_FALSE(window.toggleQuest->IsActiveSelf());
  EXPECT_EQ(window.timer->Left(), 89);
}

TEST_F(Festivals, EngraversCountWhatIsLeftAndCloseWhenTheyLeave) {
  // Pack 1 has no price and is the free one; of pack 2 one of three is bought, which leaves 2.
  // From 300 down to 200 is a third off, cut to -33%.
  activity.EventEnhanceSeal = {
      .ExpiredAt = kNow + 3600,
      .BoughtPacks = {{2, 1}},
      .InfoPacks = {{1, {.Max = 1}}, {2, {.Max = 3, .OriginalCash = 300, .RealCash = 200}}},
      .DailyShopReward = true};
  auto& window = Open<EventSealEnhanceUI>();
  EXPECT_EQ(window.tabShop->m_tableView->VisibleCount(), 2) << "the others have no price";
  EXPECT_EQ(window.tabShop->m_tableView->ScrollableLength(), 0);
  const auto row = [&](int at) -> auto& {
    return Row<EventSealShopRow>(*window.tabShop->m_tableView, at);
  };
  EXPECT_TRUE(row(0).objFreeAvailable->IsActiveSelf());
  EXPECT_EQ(row(1).shopCount->Text(), texts::RemainingOf("<color=gain>2</color>", 3));
  EXPECT_EQ(row(1).costSaleOff->Text(), "-33%");

  // False stands for a gift already received, and the free row stays in the list.
  activity.EventEnhanceSeal.DailyShopReward = false;
  activity.EventEnhanceSeal.BoughtPacks[2] = 3;
  Show();
  EXPECT_TRUE(row(0).objFreeReceived->IsActiveSelf());
  EXPECT_EQ(row(1).shopCount->Text(), texts::RemainingOf("0", 3));

  activity.EventEnhanceSeal.Hide = true;
  Show();
  // The window needs frames to close before it is gone from the loaded ones.
  Frames(60);
  EXPECT_FALSE(ui_->GetLoadedUI("UI/EventSealEnhanceUI"));
}
