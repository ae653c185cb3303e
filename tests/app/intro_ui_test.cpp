/*
 * Opens both story screens in turn and counts how often a simulated tap calls the handler given to
 * Init. The count is never reset within a screen, so the expected numbers build on each other.
 */
#include "app/intro/intro_ui.h"

#include "framework/common_ui/game_ui.h"
#include "framework/screens_fixture.h"
#include "platform/ui/screen.h"

// Wherever the finger comes down, on the words too. What asks for the drum waits for the drum.
TEST_F(ScreensFixture, AnyTapGoesOnWithTheStory) {
  for (const char* name : {"IntroUI", "TutorialUI"}) {
    SCOPED_TRACE(name);
    auto& story = *ui_->OpenNow<IntroUI>(Template{name}, Stays{.alone = true},
                                         OnLayer{GameUI::UI_LAYER_TUTORIAL});
    int heard = 0;
    story.Init([&heard] { ++heard; });
    const auto tap = [this](const Transform& place) {
      Frames(2);
      const auto corners = place.WorldCorners();
      // The centre lies halfway between two opposite corners, turned into the pixels that the
      // input works with.
      const Vec2 middle = ui::Screen::Instance().ToPixels((corners[0] + corners[2]) / 2);
      ui::Input::Instance().PointerDown(0, middle);
      ui::Input::Instance().PointerUp(0, middle);
      Frames(1);
    };
    story.ShowTextTalk("Sông này chưa từng hỏi ai làm vua.");
    tap(story.TextTalk->GetObject().Place());
    EXPECT_EQ(heard, 1);
    story.StartTask(story.PlayAnimTextTalk(true));
    story.HideHero();
    tap(story.TextTalk->GetObject().Place());
    EXPECT_EQ(heard, 2) << "also where the speaker can't be shown";
    story.ShowTextTalkClick("Khách ơi, tay người có run không?");
    tap(story.TextTalkClick->GetObject().Place());
    // Still 2: the words that ask for the drum take no tap, and the drum itself then makes it 3.
    EXPECT_EQ(heard, 2);
    tap(story.GetObject().FindBelow("drum")->Place());
    EXPECT_EQ(heard, 3);
    ui_->ReleaseUI(&story, true);
  }
}
