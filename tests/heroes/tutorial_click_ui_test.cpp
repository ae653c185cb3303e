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
  EXPECT_GT(places, 10);
}
