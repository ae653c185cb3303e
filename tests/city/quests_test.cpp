#include "city/quests/quest_ui.h"

#include <gtest/gtest.h>

#include "app/tutorial/tutorial.h"
#include "city/home_ui.h"
#include "city/quests/daily_reward_bonus_ui.h"
#include "data/client_texts.h"
#include "data/player/player_model.h"
#include "framework/common_ui/finished_quest_noti_group.h"
#include "models/activity.h"
#include "platform/core/clock.h"
#include "realm/models.h"
#include "support/feature_fixture.h"

namespace {

struct Quests : FeatureFixture {
  Quests() { Fill(PlayerModel::Instance().Price(), realm::Price{.Prices = {{2, 20}, {20, 20}}}); }

  static realm::Gift Gold(int32_t quest) {
    return {.Id = quest, .Resources = {{0, {.ResourceType = 4, .Quantity = 100}}}};
  }
  // What a message of the server brings.
  void Show() {
    PlayerModel& player = PlayerModel::Instance();
    player.Activity().Sync(wire::Value(realm::Blob(activity)), &player);
    player.PublishTrackedData();
    Frames(2);
  }
  QuestUI& Open(int tab) {
    Show();
    auto* window = ui_->ShowUIOnTop<QuestUI>("UI/QuestUI", 0);
    window->Show([this, window] { ui_->ReleaseUI(window, true); });
    window->tabStrip->Show(tab);
    Frames(40);
    return *window;
  }
  template <class Tab>
  static Tab& Page(QuestUI& window) {
    return *window.GetObject().GetBelow<Tab>();
  }
  template <class Cell, class Tab>
  static Cell& Row(Tab& tab, int row) {
    return *static_cast<Cell*>(tab.m_tableView->GetCellAtRow(row));
  }
  std::vector<std::string> Announced() const {
    std::vector<std::string> lines;
    const auto* group = ui_->GetObject().GetBelow<FinishedQuestNotiGroup>();
    for (int i = 0; const Object* row = group->GetObject().Child(i); ++i) {
      if (row->IsActiveSelf()) lines.push_back(row->GetBelow<ui::Label>()->Text());
    }
    return lines;
  }

  realm::Activity activity;
};

}  // namespace

TEST_F(Quests, TheGuidesQuestStandsOnTopAndKeepsTheHint) {
  activity.QuestTutor.ActiveGroups[1] = {.QuestId = 4, .Done = 0, .Need = 2};
  activity.QuestMain.ActiveGroups[2] = {.QuestId = 20, .Done = 5, .Need = 5};
  auto& tab = Page<QuestTabMain>(Open(0));
  EXPECT_TRUE(tab.GetQuestCell(0)->objNewbieGuide->IsActiveSelf());
  EXPECT_FALSE(tab.GetQuestCell(0)->objNotFinished->IsActiveSelf());
  EXPECT_TRUE(tab.GetQuestCell(1)->objGetReward->IsActiveSelf());
  EXPECT_FALSE(tab.GetQuestCell(1)->objLine->IsActiveSelf());

  tab.suggestQuest->SetOn(false);
  EXPECT_TRUE(tab.suggestQuest->IsOn());
  EXPECT_TRUE(PlayerSettings::TutorialQuestHint);
}

TEST_F(Quests, ADayCountsDifferentQuestsAndOpensItsChests) {
  realm::QuestLine& daily = activity.QuestDaily;
  daily.ActiveGroups = {{8, {.QuestId = 201, .Done = 1, .Need = 3}},
                        {9, {.QuestId = 202, .Done = 1, .Need = 1}}};
  daily.Rewards = {Gold(201), Gold(202)};
  daily.ListFinishedQuestId = {203, 204, 205, 206, 207, 208, 209, 210, 211, 211, 203};
  auto& tab = Page<QuestTabDaily>(Open(1));
  EXPECT_EQ(tab.progress->Text(), texts::DailyQuestsDone(9, 15));
  EXPECT_FLOAT_EQ(tab.progressBar->Value(), 0.6f);
  EXPECT_TRUE(tab.chests[0]->glow->IsActiveSelf());
  EXPECT_FALSE(tab.chests[1]->glow->IsActiveSelf());
  EXPECT_EQ(Row<DailyQuestCell>(tab, 0).progress->Text(), "1/1");

  tab.ShowBonusRewards(1);
  Frames(2);
  auto* chest = static_cast<DailyRewardBonusUI*>(ui_->GetLoadedUI("UI/DailyRewardBonusUI"));
  ASSERT_TRUE(chest);
  EXPECT_FALSE(chest->btnConfirm->GetObject().Get<ui::Selectable>()->IsInteractable());
  ui_->ReleaseUI(chest, true);
  Frames(2);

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
  EXPECT_EQ(first.timer->Text(), "0:45:00");
  EXPECT_TRUE(first.objDoQuest->IsActiveSelf());

  line.FinishedDelayQuestAt = PlayerModel::ServerNow() + 90;
  Show();
  EXPECT_FALSE(first.objDoQuest->IsActiveSelf());
  clocks::Freeze(1000, 1'800'000'091);
  Frames(2);
  EXPECT_TRUE(first.objDoQuest->IsActiveSelf());
}

// Says why, points at the house, and is silent as soon as the player turns to something else.
TEST_F(Quests, TheGuideShowsTheWayUntilItIsTakenOrLeft) {
  activity.QuestTutor.ActiveGroups[1] = {.QuestId = 1, .Done = 1, .Need = 2};
  Show();
  PlayerModel& player = PlayerModel::Instance();
  realm::Castle castle;
  for (int32_t id = 1; id <= 18; ++id) castle.Buildings[id] = {.Id = id, .Level = 1};
  Fill(player.Castle(), castle);
  auto* home = ui_->ShowUIOnTop<HomeUI>("UI/HomeUI", 0);
  auto& guide = Object::Create("guide", world.Root()).Add<Tutorial>();
  const auto begin = [&] {
    guide.PlayTutorialQuest();
    Frames(3);
    return static_cast<TutorialUI*>(ui_->GetLoadedUI("UI/TutorialUI"));
  };

  TutorialUI* overlay = begin();
  ASSERT_TRUE(overlay);
  EXPECT_EQ(overlay->TextTalk->Text(), texts::GuideUpgrade());
  overlay->Continue();
  Frames(30);
  EXPECT_TRUE(overlay->objGroupTouch->IsActive());
  const Vec2 away = overlay->touchSpot->Place().WorldPosition() -
                    home->GetBuildingObject(2)->Place().WorldPosition();
  EXPECT_LT(away.Length(), 200);
  ui_->ReleaseUI(home, true);
  Frames(3);
  EXPECT_FALSE(guide.IsPlaying());

  // What should come does not, as after a refusal: the hint can soon be taken again.
  begin();
  Frames(60);
  EXPECT_TRUE(guide.IsPlaying());
  Frames(90);
  EXPECT_FALSE(guide.IsPlaying());

  // The builders are at it: there is nothing left to point at.
  castle.Buildings[2].FinishedUpgradeAt = PlayerModel::ServerNow() + 60;
  Fill(player.Castle(), castle);
  ui_->ShowUIOnTop<HomeUI>("UI/HomeUI", 0);
  overlay = begin();
  ASSERT_TRUE(overlay);
  overlay->Continue();
  Frames(3);
  EXPECT_FALSE(guide.IsPlaying());
}

TEST_F(Quests, WhatWasDoneAtTheLoginIsNotAnnouncedAndTheRestOnce) {
  activity.QuestMain.ActiveGroups[2] = {.QuestId = 20, .Done = 5, .Need = 5};
  activity.QuestDaily.ActiveGroups = {{8, {.QuestId = 201, .Done = 1, .Need = 3}},
                                      {9, {.QuestId = 202, .Done = 0, .Need = 1}}};
  Show();
  ui_->PlayerReset();
  Show();
  EXPECT_TRUE(Announced().empty());
  activity.QuestDaily.ActiveGroups[8].Done = 3;
  activity.QuestDaily.ActiveGroups[9].Done = 1;
  Show();
  const auto name = [](int quest) {
    return GameAssets::GetLocalizeText(tables::QuestInfo::mapInfo[quest].Name);
  };
  const std::vector<std::string> both = {texts::DailyQuestDone(name(201)),
                                         texts::DailyQuestDone(name(202))};
  EXPECT_EQ(Announced(), both);
  Frames(4 * 60);
  EXPECT_TRUE(Announced().empty());
  Show();
  EXPECT_TRUE(Announced().empty());
}
