/*
 * Checks the tutorial against the real screens. One test walks through the quest scripts, builds
 * the screen that each button step waits for and looks up the region it points at. The other moves
 * a target across the screen and checks on which side the finger appears.
 */
#include "heroes/tutorial_click_ui.h"

#include <gtest/gtest.h>

#include "app/tutorial/tutorial.h"
#include "framework/screens_fixture.h"
#include "platform/core/object.h"

// A place that a template has lost would end the guide without a word.
TEST_F(ScreensFixture, TheGuideFindsEveryPlaceOfItsScripts) {
  int places = 0;
  for (const auto& [id, quest] : ReadTutorialQuests()) {
    for (const TutorialQuestStepInfo& step : quest.Steps) {
      // The size check has to come before the parameters are read: the first is the click type,
      // the second an index into regionRects.
      if (step.Type != TutorialStepType::ClickUIRect || step.IntParams.size() < 2) continue;
      if (step.IntParams[0] != static_cast<int>(TutorialClickType::Button)) continue;
      const std::string path = "UI/" + step.WaitForUI;
      const auto* screen = view::Instantiate<UIController>(path, world.Root());
      ASSERT_NE(screen, nullptr) << path;
      const auto* click = screen->GetObject().Get<TutorialClickUI>();
      ASSERT_NE(click, nullptr) << path;
      EXPECT_TRUE(click->regionRects[step.IntParams[1]]) << "quest " << id << " at " << path;
      ++places;
    }
  }
  // Without this count the test would also pass if no step matched the filters above.
  EXPECT_GT(places, 10);
}

// From the side that the script names, unless the screen ends there.
TEST_F(ScreensFixture, TheGuidesFingerStandsBesideItsFrame) {
  auto& guide = *ui_->ShowUIOnTop<TutorialUI>("UI/TutorialUI", GameUI::UI_LAYER_TUTORIAL);
  Object& target = Object::Create("target", guide.GetObject());
  target.Place().SetSize({100, 40});
  struct {
    float x;
    int arrow;
    bool left, right;
  } const cases[] = {{0, 0, false, true},    {0, 1, true, false},
                     {0, 3, false, false},   {580, 0, true, false},
                     {-580, 1, false, true}, {0, TutorialUI::kSlide, false, false}};
  for (const auto& [x, arrow, left, right] : cases) {
    target.Place().SetPosition({x, 0});
    guide.ShowTouch(target, arrow);
    // The frame is 28 larger than the 100 by 40 target in both directions, and it is sized even
    // for a slide.
    EXPECT_EQ(guide.touchSpot->Place().Size(), Vec2(128, 68));
    EXPECT_EQ(guide.fingerLeft->IsActive(), left) << x << ' ' << arrow;
    EXPECT_EQ(guide.fingerRight->IsActive(), right) << x << ' ' << arrow;
  }
  // This relies on kSlide being the last case, which leaves the touch spot hidden.
  EXPECT_FALSE(guide.touchSpot->IsActive());
}
