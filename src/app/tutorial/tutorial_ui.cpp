#include "app/tutorial/tutorial_ui.h"

#include <algorithm>
#include <cmath>

#include "platform/core/clock.h"
#include "platform/text/ink.h"
#include "platform/ui/canvas.h"
#include "platform/ui/screen.h"
#include "platform/ui/stage.h"
#include "session/tutorial_targets.h"
#include "texts/launch.h"

UI_BIND(TutorialUI, transArrowSlider, slideArrows, fingerBelow)

namespace {

// How much of what is written on the target's screen a finger would hide.
float Covered(const Object& finger, const Object& target) {
  const auto* screen = target.GetAbove<UIController>();
  if (screen == nullptr) return 0;
  ui::Stage& stage = ui::Stage::Instance();
  const Rect hidden = stage.ScreenRectOf(finger);
  float covered = 0;
  for (const ui::Label* label : screen->GetObject().GetAllBelow<ui::Label>()) {
    const Object& object = label->GetObject();
    if (object.IsBelow(target) || ui::CanvasGroup::AlphaOf(object) == 0) continue;
    for (const text::InkLine& line :
         text::InkOf(label->Text(), label->Style(), object.Place().LocalRect())) {
      const Rect read = stage.ScreenRectOf(object, line.ink).Intersect(hidden);
      covered += std::max(0.0f, read.w) * std::max(0.0f, read.h);
    }
  }
  return covered;
}

bool IsOnScreen(const Object& finger) {
  const ui::Screen& screen = ui::Screen::Instance();
  const Rect box = ui::Stage::Instance().ScreenRectOf(finger);
  return box.x >= 0 && box.y >= 0 && box.x + box.w <= static_cast<float>(screen.width) &&
         box.y + box.h <= static_cast<float>(screen.height);
}

}  // namespace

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
  if (arrowDir == TutorialTarget::kRight || arrowDir == TutorialTarget::kLeft) {
    PointAt(target, arrowDir == TutorialTarget::kLeft);
  }
  touchSpot->SetActive(arrowDir != TutorialTarget::kSlide);
  transArrowSlider->SetActive(arrowDir == TutorialTarget::kSlide);
  if (arrowDir == TutorialTarget::kSlide) ShowArrowSlider();
}

// From the script's side, unless that hides a price or another word that one needs.
void TutorialUI::PointAt(const Object& target, bool left) {
  PointFrom(left);
  const Vec2 at = touchSpot->Place().WorldPosition();
  if (pointed_.Get() != &target || left != from_left_ || (at - pointed_at_).Length() > 1) {
    pointed_ = &target;
    from_left_ = left;
    pointed_at_ = at;
    finger_ = fingerLeft->IsActiveSelf() ? fingerLeft : fingerRight;
    float least = Covered(*finger_, target);
    for (const Ref<Object>& other : {fingerLeft, fingerRight, fingerBelow}) {
      const float covered = IsOnScreen(*other) ? Covered(*other, target) : least;
      if (covered >= least) continue;
      least = covered;
      finger_ = other;
    }
  }
  for (const Ref<Object>& finger : {fingerLeft, fingerRight, fingerBelow}) {
    finger->SetActive(finger.Get() == finger_.Get());
  }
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
