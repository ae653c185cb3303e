/*
 * Checks that the guide's scripts name only what exists, and that the guide itself points, waits
 * and stops as the player's state changes. The tests write a state as plain realm structs, copy it
 * into the player's models with Fill, start the guide and let a few frames pass before they look
 * at the overlay or ask whether it still plays. The order matters: the models are filled before
 * each start, and a later change to a struct is followed by another Fill.
 */
#include "app/tutorial/tutorial.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/tutorial/check_scripts.h"
#include "city/home_ui.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "framework/common_ui/game_ui.h"
#include "heroes/tutorial_click_ui.h"
#include "models/activity.h"
#include "models/city.h"
#include "platform/core/clock.h"
#include "realm/models/activity.h"
#include "realm/models/city.h"
#include "realm/models/player.h"
#include "support/answers.h"
#include "support/feature_fixture.h"
#include "texts/launch.h"

// What a template or a sheet has lost would end the guide without a word.
TEST_F(FeatureFixture, TheGuideFindsAllThatItsScriptsName) {
  const std::map<int, TutorialQuestInfo> quests = ReadTutorialQuests();
  EXPECT_THAT(CheckScripts(quests), testing::IsEmpty());
  const struct {
    TutorialQuestStepInfo step;
    const char* problem;
  } slips[] = {
      {{.Type = TutorialStepType::Talk, .Message = 7020}, "there is no text 7020"},
      {{.WaitForUI = "HomUI", .IntParams = {0, 4}}, "there is no screen HomUI"},
      {{.WaitForUI = "HomeUI", .IntParams = {0, 44}}, "HomeUI has no place 44 for the guide"},
      {{.WaitForUI = "HomeUI", .IntParams = {3, 44}}, "HomeUI has no place 44 for the guide"},
      {{.WaitForUI = "HomeUI", .IntParams = {44}}, "the guide can't point at 44"},
  };
  // Each slip becomes the one step of a made-up quest 5 and is also its root, so the checker must
  // give exactly one problem, opening with "quest 5, step 0: ".
  for (const auto& [step, problem] : slips) {
    EXPECT_THAT(CheckScripts({{5, {.Id = 5, .Steps = {step}, .RootSteps = {0}}}}),
                testing::ElementsAre(std::string("quest 5, step 0: ") + problem));
  }
  // A root that names step 1 in a quest without steps is one problem as well.
  EXPECT_THAT(CheckScripts({{5, {.Id = 5, .RootSteps = {1}}}}), testing::SizeIs(1));
}

// From the side that the script names, unless the screen ends there.
TEST_F(ScreensFixture, TheGuidesFingerStandsBesideItsFrame) {
  auto& guide = *ui_->OpenNow<TutorialUI>(Stays{}, OnLayer{GameUI::UI_LAYER_TUTORIAL});
  Object& target = Object::Create("target", guide.GetObject());
  target.Place().SetSize({100, 40});
  // With arrow 0 the right finger shows at x = 0, but at x = 580 the left one takes its place;
  // arrow 1 is the mirror of this at -580. Arrow 3 and the slide show neither.
  struct {
    float x;
    int arrow;
    bool left, right;
  } const cases[] = {{0, 0, false, true},    {0, 1, true, false},
                     {0, 3, false, false},   {580, 0, true, false},
                     {-580, 1, false, true}, {0, TutorialTarget::kSlide, false, false}};
  for (const auto& [x, arrow, left, right] : cases) {
    target.Place().SetPosition({x, 0});
    guide.ShowTouch(target, arrow);
    // The frame is larger than its target by 28 each way: 100 x 40 becomes 128 x 68.
    EXPECT_EQ(guide.touchSpot->Place().Size(), Vec2(128, 68));
    EXPECT_EQ(guide.fingerLeft->IsActive(), left) << x << ' ' << arrow;
    EXPECT_EQ(guide.fingerRight->IsActive(), right) << x << ' ' << arrow;
  }
  // This looks at the last case, the slide, which leaves the touch spot off; keep that case at the
  // end of the table.
  EXPECT_FALSE(guide.touchSpot->IsActive());
}

const realm::Game kRich{.Resource = {.Gold = 100'000, .Food = 100'000}};

// Says why, points at the house, and is silent as soon as the player turns to something else.
TEST_F(FeatureFixture, TheGuideShowsTheWayUntilItIsTakenOrLeft) {
  PlayerModel& player = PlayerModel::Instance();
  realm::Activity activity;
  activity.QuestTutor.ActiveGroups[1] = {.QuestId = 1, .Done = 1, .Need = 2};
  Fill(player.Activity(), activity);
  realm::Castle castle;
  // No house has an end of building set, so nobody is at work and house 2 can still be pointed at.
  for (int32_t id = 1; id <= 18; ++id) castle.Buildings[id] = {.Id = id, .Level = 1};
  Fill(player.Castle(), castle);
  Fill(player.Game(), kRich);
  auto* home = ui_->OpenNow<HomeUI>(Stays{});
  auto& guide = Object::Create("guide", world.Root()).Add<Tutorial>();
  // The overlay is fetched anew after three frames, and the pointer is null if the guide has not
  // loaded it; hence the ASSERT after the first call.
  const auto begin = [&] {
    guide.PlayTutorialQuest();
    Frames(3);
    return static_cast<TutorialUI*>(ui_->GetLoadedUI("UI/TutorialUI"));
  };

  TutorialUI* overlay = begin();
  ASSERT_TRUE(overlay);
  EXPECT_EQ(overlay->TextTalk->Text(), texts::GuideUpgrade());
  bool told = false;
  ui_->SeeAtLeisure([&told] { told = true; });
  overlay->Continue();
  Frames(90);
  EXPECT_TRUE(overlay->objGroupTouch->IsActive());
  EXPECT_FALSE(told) << "news waits until he has led the way";
  // The spot belongs to the guide's overlay and the house to the home screen, so the two are
  // compared by their world positions.
  const Vec2 away = overlay->touchSpot->Place().WorldPosition() -
                    home->GetBuildingObject(2)->Place().WorldPosition();
  EXPECT_LT(away.Length(), 200);
  // Closing the page at which the guide points must end it within three frames.
  ui_->ReleaseUI(home, true);
  Frames(3);
  EXPECT_FALSE(guide.IsPlayingTutorial());

  // He waits for a page that isn't open yet, but news don't wait with him.
  overlay = begin();
  EXPECT_FALSE(overlay->groupContent->IsActive());
  // The first piece of news may have come through once the guide had stopped, so the flag starts
  // again from false for the second.
  told = false;
  ui_->SeeAtLeisure([&told] { told = true; });
  Frames(300);
  EXPECT_TRUE(told);
  ui_->OpenNow<HomeUI>(Stays{});
  Frames(3);
  EXPECT_EQ(overlay->TextTalk->Text(), texts::GuideUpgrade());

  // The builders are at it: there is nothing left to point at.
  castle.Buildings[2].FinishedUpgradeAt = ServerNow() + 60;
  Fill(player.Castle(), castle);
  begin();
  EXPECT_FALSE(guide.IsPlayingTutorial());
}

TEST_F(FeatureFixture, TheGuidesGoalForAHouseIsItsBuildersOrItsLevel) {
  // A goal is a condition, a house and perhaps a level. With goal level 3, a house at level 3
  // meets it only while the builders are at work, and one at level 4 meets it without them. A
  // level of 0 counts like none, and -1 is not met even by builders.
  constexpr int kUpgrading = static_cast<int>(TutorialCondition::BuildingUpgrading), kHouse = 2;
  const struct {
    std::vector<int> goal;
    int32_t level;
    bool builders, met;
  } cases[] = {
      {{kUpgrading, kHouse}, 3, false, false},    {{kUpgrading, kHouse}, 3, true, true},
      {{kUpgrading, kHouse, 0}, 3, false, false}, {{kUpgrading, kHouse, 0}, 3, true, true},
      {{kUpgrading, kHouse, 3}, 3, false, false}, {{kUpgrading, kHouse, 3}, 3, true, true},
      {{kUpgrading, kHouse, 3}, 4, false, true},  {{kUpgrading, kHouse, -1}, 3, true, false}};
  for (const auto& [goal, level, builders, met] : cases) {
    realm::Castle castle;
    // An end 60 seconds ahead of the server's clock means that the builders are busy, one 60
    // seconds behind it that they have finished.
    castle.Buildings[kHouse] = {
        .Id = kHouse, .Level = level, .FinishedUpgradeAt = ServerNow() + (builders ? 60 : -60)};
    Fill(Player().Castle(), castle);
    EXPECT_EQ(IsSubQuestFinished(goal, Player()), met)
        << testing::PrintToString(goal) << " at level " << level << (builders ? ", built" : "");
  }
}

// To the others nobody shows the way.
TEST_F(FeatureFixture, TheGuideKnowsWhereSomeTasksBegin) {
  ui_->OpenNow<HomeUI>(Stays{});
  auto& guide = Object::Create("guide", world.Root()).Add<Tutorial>();
  const struct {
    int32_t quest;
    bool known;
  } cases[] = {{20, true} /* the palace */,
               {3, true} /* people at work */,
               {5, true} /* recruiting */,
               {22, false} /* a hero */,
               {24, false} /* victories */};
  for (const auto& [quest, known] : cases) {
    realm::Activity activity;
    activity.QuestMain.ActiveGroups[3] = {.QuestId = quest, .Need = 20};
    Fill(Player().Activity(), activity);
    // The result of Find is dereferenced unchecked, which holds because group 3 was filled in just
    // above.
    guide.PlayHintMainQuest(*Player().Activity().QuestMain().ActiveGroups().Find(3));
    Frames(3);
    EXPECT_EQ(guide.IsPlayingTutorial(), known) << quest;
    // Without this the guide of a known task would still be playing when the next, unknown one is
    // checked.
    guide.EndTutorial();
  }
}
