#include "app/tutorial/tutorial_ui.h"

#include <cmath>

#include "platform/core/clock.h"
#include "session/tutorial_targets.h"
#include "texts/launch.h"

UI_BIND(TutorialUI, transArrowSlider, slideArrows)

// The elder of the opening story goes on giving advice.
void TutorialUI::ShowTextTalk(const std::string& message) {
  objGroupTouch->SetActive(false);
  IntroUI::ShowTextTalk(message);
  StartTask(PlayAnimTextTalk(false));
  ShowHero(StoryPicture("NPC/elder"), texts::GuideName(), false);
}

void TutorialUI::ShowTouch(const Object& target, int arrowDir) {
  // What has its name outside of where it is touched says how far it reaches.
  const Object* whole = target.FindBelow("whole");
  Surround(whole != nullptr ? *whole : target, {28, 28});
  objArrow->SetActive(false);
  if (arrowDir == TutorialTarget::kRight || arrowDir == TutorialTarget::kLeft)
    PointFrom(arrowDir == TutorialTarget::kLeft);
  touchSpot->SetActive(arrowDir != TutorialTarget::kSlide);
  transArrowSlider->SetActive(arrowDir == TutorialTarget::kSlide);
  if (arrowDir == TutorialTarget::kSlide) ShowArrowSlider();
}

void TutorialUI::SetDragSlider(const Object& from, const Object& to, int direction,
                               float duration) {
  sliderFrom = &from;
  sliderTo = &to;
  slidingDir = direction;
  slidingDuration = duration;
  sliding_since_ = clocks::GameSeconds();
}

// Along the way, then a rest at its end.
void TutorialUI::ShowArrowSlider() {
  constexpr double kRest = 0.65;
  if (!sliderFrom || !sliderTo) return;
  const double part =
      std::fmod(clocks::GameSeconds() - sliding_since_, slidingDuration + kRest) / slidingDuration;
  const Vec2 begin = sliderFrom->Place().WorldPosition(), end = sliderTo->Place().WorldPosition();
  transArrowSlider->Place().SetWorldPosition(begin + (end - begin) *
                                                         static_cast<float>(std::min(1.0, part)));
  for (int way = 0; way < slideArrows.Count(); ++way) {
    slideArrows[way]->SetActive(way == slidingDir && part <= 1);
  }
}
