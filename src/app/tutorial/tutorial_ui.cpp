/*
 * Draws the guide over a screen in use: words, a finger beside a target, or an arrow sliding
 * between two points. ShowTouch is called each frame and frames the target; for left and right it
 * goes through PointAt, which keeps the chosen finger until there is reason to choose again.
 * ChooseFinger scores candidates by the area of words and buttons their hand would cover, as
 * CoveredBy measures it. For a slide, SetDragSlider has to come first, as ShowArrowSlider draws
 * nothing without both ends.
 */
#include "app/tutorial/tutorial_ui.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "platform/core/clock.h"
#include "platform/text/ink.h"
#include "platform/ui/button.h"
#include "platform/ui/canvas.h"
#include "platform/ui/screen.h"
#include "platform/ui/scroll_view.h"
#include "platform/ui/stage.h"
#include "session/tutorial_targets.h"
#include "texts/launch.h"

UI_BIND(TutorialUI, transArrowSlider, slideArrows, fingerAbove, fingerBelow, fingerWithin,
        fingersOn, around)

namespace {

// What of the target's screen a finger would lie on.
struct Covered {
  float needed = 0;  // words, figures and other buttons
  float names = 0;   // of places on a map, which has many
  // Compares in the order of declaration, so names merely break ties: {0, 500} is less than {1,
  // 0}.
  auto operator<=>(const Covered&) const = default;
};

constexpr float kAnEdge = 40;  // square pixels, which nobody misses

// Adds up the areas in square pixels. A target with no screen above it yields zeros, as if nothing
// were covered.
Covered CoveredBy(const Rect& hidden, const Object& target) {
  Covered covered;
  const auto* screen = target.GetAbove<UIController>();
  if (screen == nullptr) return covered;
  ui::Stage& stage = ui::Stage::Instance();
  const Vec2 aim = stage.ScreenRectOf(target).Center();
  const auto shared = [&hidden](const Rect& other) {
    const Rect both = other.Intersect(hidden);
    // Each side is cut at 0 before multiplying; otherwise rects apart in both directions, with -10
    // and -20, would count as 200.
    return std::max(0.0f, both.w) * std::max(0.0f, both.h);
  };
  const auto is_on_map = [](const Object& object) {
    const auto* around = object.GetAbove<ui::ScrollView>();
    return around != nullptr && around->IsMap();
  };
  for (const ui::Label* label : screen->GetObject().GetAllBelow<ui::Label>()) {
    const Object& object = label->GetObject();
    if (ui::CanvasGroup::AlphaOf(object) == 0) continue;
    float& words = is_on_map(object) ? covered.names : covered.needed;
    // Measures the drawn lines, not the label's box, which may be largely empty.
    for (const text::InkLine& line :
         text::InkOf(label->Text(), label->Style(), object.Place().LocalRect())) {
      words += shared(stage.ScreenRectOf(object, line.ink));
    }
  }
  for (const ui::Button* button : screen->GetObject().GetAllBelow<ui::Button>()) {
    const Object& object = button->GetObject();
    // The target itself and a button that contains it are what the finger is meant for, so they
    // are no obstacle.
    const bool same = &object == &target || target.IsBelow(object);
    if (same || is_on_map(object) || !button->CanBeTapped()) continue;
    const Rect taken = stage.ScreenRectOf(object);
    if (!taken.Contains(aim)) covered.needed += shared(taken);  // not the ground of both
  }
  return covered;
}

// The whole finger must fit; one that touches the edge exactly still counts.
bool IsOnScreen(const Object& finger) {
  const ui::Screen& screen = ui::Screen::Instance();
  const Rect box = ui::Stage::Instance().ScreenRectOf(finger);
  return box.x >= 0 && box.y >= 0 && box.x + box.w <= static_cast<float>(screen.width) &&
         box.y + box.h <= static_cast<float>(screen.height);
}

}  // namespace

bool TutorialUI::OnBackKey() {
  // Unless words are showing, the key is not taken here.
  if (!groupContent->IsActive()) return false;
  Continue();
  return true;
}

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
  // Both are reset on each call, so nothing remains from a call with another direction. PointAt
  // may turn around on again.
  objArrow->SetActive(false);
  around->SetActive(false);
  if (arrowDir == TutorialTarget::kRight || arrowDir == TutorialTarget::kLeft) {
    PointAt(target, arrowDir == TutorialTarget::kLeft);
  }
  touchSpot->SetActive(arrowDir != TutorialTarget::kSlide);
  transArrowSlider->SetActive(arrowDir == TutorialTarget::kSlide);
  if (arrowDir == TutorialTarget::kSlide) ShowArrowSlider();
}

// The finger stays where it is until the target moves, or what one needs appears below it.
void TutorialUI::PointAt(const Object& target, bool left) {
  PointFrom(left);
  const Vec2 at = touchSpot->Place().WorldPosition();
  // Whole seconds limit the costly measuring: 12.3 and 12.9 both give 12 and share one check, and
  // 13.0 allows the next.
  const auto second = static_cast<int64_t>(clocks::GameSeconds());
  const bool moved =
      pointed_.Get() != &target || left != from_left_ || (at - pointed_at_).Length() > 1;
  // With no finger chosen this stays false, so a new choice waits until the target, its side or
  // its place changes.
  const bool is_in_the_way = finger_ && std::exchange(looked_at_, second) != second &&
                             CoveredBy(HandOf(*finger_), target).needed > kAnEdge;
  if (moved || is_in_the_way) {
    pointed_ = &target;
    from_left_ = left;
    pointed_at_ = at;
    ChooseFinger(target);
  }
  const auto show = [this](Object& finger) { finger.SetActive(&finger == finger_.Get()); };
  for (const Ref<Object>& finger :
       {fingerLeft, fingerRight, fingerAbove, fingerBelow, fingerWithin}) {
    show(*finger);
  }
  for (const Ref<Object> finger : fingersOn) show(*finger);
  // Shown exactly when ChooseFinger found no acceptable finger.
  around->SetActive(!finger_);
}

// It is half as wide as its picture.
Rect TutorialUI::HandOf(const Object& finger) const {
  // A quarter is cut from both sides of the narrow direction: an upright finger 80 wide keeps the
  // middle 40. The left and right fingers lie on their side and lose height instead.
  const Rect box = ui::Stage::Instance().ScreenRectOf(finger);
  const bool upright = &finger != fingerLeft.Get() && &finger != fingerRight.Get();
  const Vec2 free = upright ? Vec2{box.w / 4, 0} : Vec2{0, box.h / 4};
  return {box.x + free.x, box.y + free.y, box.w - 2 * free.x, box.h - 2 * free.y};
}

// From the script's side, unless that hides what one needs. Beside something large it would lie on
// its neighbours.
void TutorialUI::ChooseFinger(const Object& target) {
  constexpr float kLarge = 2.2f;  // fingers
  const Vec2 frame = touchSpot->Place().Size(), hand = fingerWithin->Place().Size();
  // With a hand 50 wide, the shorter side of the frame must exceed 110. The inner finger must also
  // cover nothing at all, not even names on a map.
  if (std::min(frame.x, frame.y) > kLarge * hand.x &&
      CoveredBy(HandOf(*fingerWithin), target) == Covered()) {
    finger_ = fingerWithin;
    return;
  }
  // The active flag of fingerLeft tells the script's side here, so this must run before PointAt
  // switches the fingers on and off.
  finger_ = fingerLeft->IsActiveSelf() ? fingerLeft : fingerRight;
  Covered least = CoveredBy(HandOf(*finger_), target);
  for (const Ref<Object>& other : {fingerLeft, fingerRight, fingerAbove, fingerBelow}) {
    // A finger that does not fit on the screen gets the current best score and so drops out in the
    // next line. Ties drop out too, which keeps the script's side unless another is truly better.
    const Covered covered = IsOnScreen(*other) ? CoveredBy(HandOf(*other), target) : least;
    if (covered >= least) continue;
    least = covered;
    finger_ = other;
  }
  // Names on a map alone are no reason to try the corners.
  if (least.needed == 0) return;
  for (const Ref<Object> finger : fingersOn) {
    if (!IsOnScreen(*finger)) continue;
    const Covered on = CoveredBy(HandOf(*finger), target);
    if (on.needed >= least.needed) continue;
    least = on;
    finger_ = finger;
  }
  // A remaining overlap of 30 is tolerated; with 60 there is no finger, and PointAt shows around
  // instead.
  if (least.needed > kAnEdge) finger_ = nullptr;
}

void TutorialUI::SetDragSlider(const Object& from, const Object& to, int direction,
                               float duration) {
  sliderFrom = &from;
  sliderTo = &to;
  slidingDir = direction;
  slidingDuration = duration;
  // Restarts the movement at its beginning.
  sliding_since_ = clocks::GameSeconds();
}

// Along the way, then a rest at its end.
void TutorialUI::ShowArrowSlider() {
  constexpr double kRest = 0.65;
  if (!sliderFrom || !sliderTo) return;
  // With a duration of 1 a round takes 1.65 seconds. part runs from 0 to 1.65; above 1 the
  // position is held at the end and the arrows are hidden.
  const double part =
      std::fmod(clocks::GameSeconds() - sliding_since_, slidingDuration + kRest) / slidingDuration;
  const Vec2 begin = sliderFrom->Place().WorldPosition(), end = sliderTo->Place().WorldPosition();
  transArrowSlider->Place().SetWorldPosition(begin + (end - begin) *
                                                         static_cast<float>(std::min(1.0, part)));
  for (int way = 0; way < slideArrows.Count(); ++way) {
    slideArrows[way]->SetActive(way == slidingDir && part <= 1);
  }
}
