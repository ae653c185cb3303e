/*
 * Checks when announcements come, when they give way to each other and when they leave. Each test
 * announces something through a static call, runs frames to let it appear, and looks at the window
 * or label that results. Whereabouts is shared by all of them: while it says Battle, news of the
 * rebels and of a new level is held back, and it comes once the player is elsewhere. Touches and
 * keys are fed to the shared ui::Input, with a frame after each so that it is noticed.
 */
#include <gtest/gtest.h>

#include "city/level_up_ui.h"
#include "data/player/news.h"
#include "data/player/server_clock.h"
#include "framework/whereabouts.h"
#include "platform/ui/canvas.h"
#include "platform/ui/input.h"
#include "platform/view/templates.h"
#include "support/feature_fixture.h"
#include "wars/binhloan/binh_loan_inform_boss_ui.h"

namespace {

using Announcements = FeatureFixture;

}  // namespace

TEST_F(Announcements, NewsOfTheRebelsIsToldOnceAndDrawsBack) {
  const int64_t until = ServerNow() + 600;
  // The time until which the news holds also tells one piece of news from another: the same time
  // is not told twice, while one second more counts as new.
  BinhLoanInformBossUI::Announce(until);
  const BinhLoanInformBossUI& notice = *world.Find<BinhLoanInformBossUI>();
  const auto is_told = [&] {
    EXPECT_FALSE(notice.seal->IsActive()) << "there is no castle";
    return notice.news->GetObject().IsActive();
  };
  Frames(60);
  EXPECT_TRUE(is_told());
  ui::Input::Instance().PointerDown(0, {5, 5});
  Frames(1);
  EXPECT_FALSE(is_told()) << "the player goes on with something else";
  BinhLoanInformBossUI::Announce(until);
  Frames(1);
  EXPECT_FALSE(is_told()) << "he knows";
  BinhLoanInformBossUI::Announce(until + 1);
  Frames(60);
  EXPECT_TRUE(is_told());
  // Nobody touches anything here: the news has to draw back by itself.
  Frames(10 * 60);
  EXPECT_FALSE(is_told());
  Whereabouts::Instance().Enter(Whereabouts::Battle);
  BinhLoanInformBossUI::Announce(until + 2);
  Frames(60);
  EXPECT_FALSE(is_told()) << "it waits for the end of a battle";
  Whereabouts::Instance().Enter(Whereabouts::Lands);
  Frames(1);
  EXPECT_TRUE(is_told());
  // The first press puts the news away. The second finds nothing to put away and must neither
  // bring it back nor close the notice.
  for (int i = 0; i < 2; ++i) {
    ui::Input::Instance().PressKey(ui::Key::Back);
    Frames(1);
    EXPECT_FALSE(is_told());
  }
  EXPECT_TRUE(notice.GetObject().IsActive()) << "the back key is for the windows below";
}

TEST_F(Announcements, FinishedQuestsLeaveTheRebelsNewsItsButton) {
  const Transform& quests = view::Instantiate("UI/FinishedQuestNotiGroup", *ui_->gameRect)->Place();
  Frames(2);
  const float alone = quests.AnchoredPosition().y;
  BinhLoanInformBossUI::Announce(ServerNow() + 600);
  Frames(2);
  const Transform& news = world.Find<BinhLoanInformBossUI>()->news->GetObject().Place();
  // Smaller y lies lower. The quests have to begin beneath the lower edge of the news, which is
  // its y less its height, and return to exactly their old place later.
  EXPECT_LT(quests.AnchoredPosition().y, news.AnchoredPosition().y - news.Height());
  Frames(10 * 60);
  EXPECT_EQ(quests.AnchoredPosition().y, alone);
}

// They lay over its picture, and were gone before he had looked at it.
TEST_F(Announcements, FinishedQuestsWaitUntilTheNewLevelWasSeen) {
  const Object& group = *view::Instantiate("UI/FinishedQuestNotiGroup", *ui_->gameRect);
  Frames(1);
  constexpr int32_t kFirst = 1;
  news::questDone(kFirst);
  LevelUpUI::Announce();
  // This is long enough for a row to come and go, yet it must still be there unseen: its time may
  // not run while the new level covers it.
  Frames(10 * 60);
  const auto* row = group.GetBelow<ui::Label>();
  ASSERT_NE(row, nullptr);
  EXPECT_EQ(ui::CanvasGroup::AlphaOf(row->GetObject()), 0);
  world.Find<LevelUpUI>()->Close();
  Frames(60);
  EXPECT_EQ(ui::CanvasGroup::AlphaOf(row->GetObject()), 1);
  Frames(5 * 60);
  EXPECT_EQ(group.GetBelow<ui::Label>(), nullptr);
}

TEST_F(Announcements, ANewLevelIsLookedAtAndWaitsForABattle) {
  const auto shown = [&] { return world.Find<LevelUpUI>(); };
  // Down and up each get a frame of their own, so that they arrive as one whole touch.
  const auto touch_the_middle = [&] {
    ui::Input::Instance().PointerDown(0, {640, 360});
    Frames(1);
    ui::Input::Instance().PointerUp(0, {640, 360});
    Frames(1);
  };
  LevelUpUI::Announce();
  ASSERT_NE(shown(), nullptr);
  touch_the_middle();
  EXPECT_NE(shown(), nullptr) << "it has not been seen yet";
  Frames(70);
  touch_the_middle();
  EXPECT_EQ(shown(), nullptr);
  Whereabouts::Instance().Enter(Whereabouts::Battle);
  LevelUpUI::Announce();
  Frames(1);
  EXPECT_EQ(shown(), nullptr) << "the battle is seen first";
  Whereabouts::Instance().Enter(Whereabouts::Lands);
  Frames(1);
  EXPECT_NE(shown(), nullptr);
}
