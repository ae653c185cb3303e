/*
 * Drives the quest window, the daily chest dialog and the finished-quest lines through feature
 * tests that play the server's part. A test edits the fixture's activity record, pushes it into
 * the player model with Show(), lets frames run and then reads the widgets. Open() pushes before
 * it creates the window, so the record has to be filled in first. Later edits reach the screen
 * only through another Show(), while timers move on with the clock and frames alone.
 */
#include "city/quests/quest_ui.h"

#include <gtest/gtest.h>

#include "city/home_ui.h"
#include "city/quests/daily_reward_bonus_ui.h"
#include "city/quests/finished_quest_noti_group.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/player_settings.h"
#include "framework/opening.h"
#include "models/activity.h"
#include "platform/core/clock.h"
#include "platform/ui/stage.h"
#include "realm/models/activity.h"
#include "realm/models/city.h"
#include "realm/models/mail.h"
#include "realm/models/quests.h"
#include "support/feature_fixture.h"
#include "texts/city.h"
#include "texts/common.h"
#include "texts/launch.h"

namespace {

struct Quests : FeatureFixture {
  Quests() {
    Fill(Player().Price(), realm::Price{.Prices = {{2, 20}, {20, 20}}});
    // Announced() dereferences the group it finds, so the group has to exist before a test pushes
    // any state.
    view::Instantiate("UI/FinishedQuestNotiGroup", *ui_->gameRect);
  }

  static realm::Gift Gold(int32_t quest) {
    return {.Id = quest, .Resources = {{0, {.ResourceType = 4, .Quantity = 100}}}};
  }
  // What a message of the server brings.
  void Show() {
    // The whole record goes through its wire form, not just the fields that changed, so values set
    // earlier in a test are sent again with the later ones.
    PlayerModel& player = PlayerModel::Instance();
    player.Activity().Sync(wire::Value(realm::Blob(activity)), &player);
    player.PublishTrackedData();
    Frames(2);
  }
  QuestUI& Open(int tab) {
    Show();
    auto* window = ui_->OpenNow<QuestUI>();
    window->tabStrip->Show(tab);
    Frames(40);
    return *window;
  }
  template <class Tab>
  static Tab& Page(QuestUI& window) {
    return *window.GetObject().GetBelow<Tab>();
  }
  // The cast is unchecked: Cell must be the type this table really builds, and the row must
  // currently have a cell.
  template <class Cell, class Tab>
  static Cell& Row(Tab& tab, int row) {
    return *static_cast<Cell*>(tab.m_tableView->GetCellAtRow(row));
  }
  // Returns the visible lines in child order. Child(i) gives null past the last row, which ends
  // the loop, and inactive rows are skipped because a hidden row may still hold a label.
  std::vector<std::string> Announced() const {
    std::vector<std::string> lines;
    const auto* group = world.Find<FinishedQuestNotiGroup>();
    for (int i = 0; const Object* row = group->GetObject().Child(i); ++i) {
      if (row->IsActiveSelf()) lines.push_back(row->GetBelow<ui::Label>()->Text());
    }
    return lines;
  }

  realm::Activity activity;
};

}  // namespace

TEST_F(Quests, TheGuidesQuestStandsOnTopAndKeepsTheHint) {
  // The guide's quest is at 0 of 2 and the main one is complete at 5 of 5, so row 0 shows that the
  // guide's place does not depend on progress.
  activity.QuestTutor.ActiveGroups[1] = {.QuestId = 4, .Done = 0, .Need = 2};
  activity.QuestMain.ActiveGroups[2] = {.QuestId = 20, .Done = 5, .Need = 5};
  auto& tab = Page<QuestTabMain>(Open(0));
  EXPECT_TRUE(tab.GetQuestCell(0)->objNewbieGuide->IsActiveSelf());
  EXPECT_FALSE(tab.GetQuestCell(0)->objNotFinished->IsActiveSelf());
  EXPECT_TRUE(tab.GetQuestCell(1)->objGetReward->IsActiveSelf());
  EXPECT_FALSE(tab.GetQuestCell(1)->objLine->IsActiveSelf());

  // Switching the hint off must not stick while the guide's quest is active: both the toggle and
  // the stored setting stay on.
  tab.suggestQuest->SetOn(false);
  EXPECT_TRUE(tab.suggestQuest->IsOn());
  EXPECT_TRUE(PlayerSettings::IsShowTutorialQuestHint);
}

TEST_F(Quests, ADayCountsDifferentQuestsAndOpensItsChests) {
  realm::QuestLine& daily = activity.QuestDaily;
  daily.ActiveGroups = {{8, {.QuestId = 201, .Done = 1, .Need = 3}},
                        {9, {.QuestId = 202, .Done = 1, .Need = 1}}};
  daily.Rewards = {Gold(201), Gold(202)};
  // Eleven ids, but 211 and 203 appear twice, leaving nine different quests. Quest 202 is complete
  // at 1 of 1 yet still active, and is not counted. The bar therefore stands at 9 / 15 = 0.6.
  daily.ListFinishedQuestId = {203, 204, 205, 206, 207, 208, 209, 210, 211, 211, 203};
  auto& tab = Page<QuestTabDaily>(Open(1));
  EXPECT_EQ(tab.progress->Text(), texts::DailyQuestsDone(9, 15));
  EXPECT_FLOAT_EQ(tab.progressBar->Value(), 0.6f);
  EXPECT_TRUE(tab.chests[0]->glow->IsActiveSelf());
  EXPECT_FALSE(tab.chests[1]->glow->IsActiveSelf());
  // Row 0 reads 1/1, so finished quest 202 comes ahead of 201, which is at 1 of 3.
  EXPECT_EQ(Row<DailyQuestCell>(tab, 0).progress->Text(), "1/1");

  tab.ShowBonusRewards(1);
  Frames(2);
  auto* chest = static_cast<DailyRewardBonusUI*>(ui_->GetLoadedUI("UI/DailyRewardBonusUI"));
  ASSERT_TRUE(chest);
  EXPECT_FALSE(chest->btnConfirm->GetObject().Get<ui::Selectable>()->IsInteractable());
  // The dialog has to be gone before the last check, which expects that asking for an opened chest
  // loads none.
  ui_->ReleaseUI(chest, true);
  Frames(2);

  // Chest ids count from one and the array from zero: id 1 marks chests[0] as open.
  daily.ListOpenedChestId = {1};
  Show();
  EXPECT_TRUE(tab.chests[0]->objOpen->IsActiveSelf());
  tab.ShowBonusRewards(0);
  Frames(2);
  EXPECT_FALSE(ui_->GetLoadedUI("UI/DailyRewardBonusUI"));
}

TEST_F(Quests, BetterErrandsComeFirstAndAllRestTogether) {
  realm::QuestLine& line = activity.QuestDelay;
  line.ActiveGroups = {{21, {.QuestId = 301, .DelayType = 3, .DelaySecond = 900}},
                       {22, {.QuestId = 302, .DelayType = 5, .DelaySecond = 2700}},
                       {7, {.QuestId = 303, .DelayType = 5}}};
  line.Rewards = {Gold(301), Gold(302)};  // none for the third
  auto& tab = *Open(3).tabTimeLimit;
  EXPECT_EQ(tab.m_tableView->VisibleCount(), 2);
  auto& first = Row<TimeLimitQuestCell>(tab, 0);
  // 2700 seconds is 45 minutes, so row 0 holds quest 302 with DelayType 5, ahead of 301 with
  // DelayType 3, although 301 was listed first.
  EXPECT_EQ(first.timer->Text(), "0:45:00");
  EXPECT_TRUE(first.objDoQuest->IsActiveSelf());

  // The rest time belongs to the line, not to a single quest, so it also hides the button of an
  // errand that was never started.
  line.FinishedDelayQuestAt = ServerNow() + 90;
  Show();
  EXPECT_FALSE(first.objDoQuest->IsActiveSelf());
  // Moves the clock past the end of the 90-second rest. No Show() follows, so the button has to
  // return through the frames alone.
  clocks::Freeze(1000, 1'800'000'091);
  Frames(2);
  EXPECT_TRUE(first.objDoQuest->IsActiveSelf());
}

TEST_F(Quests, WhatWasDoneAtTheLoginIsNotAnnouncedAndTheRestOnce) {
  activity.QuestMain.ActiveGroups[2] = {.QuestId = 20, .Done = 5, .Need = 5};
  activity.QuestDaily.ActiveGroups = {{8, {.QuestId = 201, .Done = 1, .Need = 3}},
                                      {9, {.QuestId = 202, .Done = 0, .Need = 1}}};
  Show();
  // Quest 20 was complete before this call, so it counts as old news, and the repeated Show() must
  // stay silent too.
  PlayerModel::Instance().RoleLoadDidFinish();
  Show();
  EXPECT_TRUE(Announced().empty());
  // Both quests cross their goal in one message, 201 from 1 to 3 of 3 and 202 from 0 to 1 of 1,
  // and two lines are expected in that order.
  activity.QuestDaily.ActiveGroups[8].Done = 3;
  activity.QuestDaily.ActiveGroups[9].Done = 1;
  Show();
  const auto name = [](int quest) {
    return GameAssets::GetLocalizeText(tables::QuestInfo::mapInfo.OrUnknown(quest).Name);
  };
  const std::vector<std::string> both = {texts::DailyQuestDone(name(201)),
                                         texts::DailyQuestDone(name(202))};
  EXPECT_EQ(Announced(), both);
  // After 300 frames the lines have gone, and sending the same finished state again must not bring
  // them back.
  Frames(5 * 60);
  EXPECT_TRUE(Announced().empty());
  Show();
  EXPECT_TRUE(Announced().empty());
}

TEST_F(Quests, WhatWasDoneIsSaidBesideTheTitleOfWindowsAndDialogs) {
  activity.QuestDaily.ActiveGroups[8] = {.QuestId = 201, .Done = 1, .Need = 3};
  Show();
  PlayerModel::Instance().RoleLoadDidFinish();
  const auto* window = &Open(0);
  activity.QuestDaily.ActiveGroups[8].Done = 3;
  Show();
  // Takes the parent of the first label below the group, the row itself, so the whole line is
  // measured and not just its text.
  const Object& row = *world.Find<FinishedQuestNotiGroup>()
                           ->GetObject()
                           .GetBelow<ui::Label>()
                           ->GetObject()
                           .Parent();
  const auto beside_title_of = [&](const UIController& screen) {
    const Rect title = ui::Stage::Instance().ScreenRectOf(*screen.GetObject().FindBelow("title"));
    const Rect both = title.Intersect(ui::Stage::Instance().ScreenRectOf(row));
    // An overlap without width or without height has zero area, so rectangles that merely touch
    // still pass. Both are measured at the call, which lets the same row be checked again after
    // the dialog opens.
    return both.w * both.h == 0;
  };
  EXPECT_TRUE(beside_title_of(*window));
  OpenScreen(Template{"TileBattleHelpUI"});
  Frames(40);
  EXPECT_TRUE(beside_title_of(*ui_->GetLoadedUI("UI/TileBattleHelpUI")));
}
