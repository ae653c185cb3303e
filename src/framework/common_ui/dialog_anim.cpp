/*
 * Moves a dialog's content in when it opens and out before its controller leaves. PlayShow slides
 * it in if the settings ask for that; else the content grows a little in place or, where there is
 * no RootAnim, the body shifts in sideways. Close may slide it out first, and then Leave ends the
 * screen. Both slides are held in slide_, which is stopped before another begins, so that two
 * never run at once.
 */
#include "framework/common_ui/dialog_anim.h"

#include "data/settings.h"
#include "framework/tween.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/ui/layout.h"
#include "platform/ui/movements.h"
#include "platform/ui/pointers.h"
#include "platform/ui/screen.h"
#include "platform/view/bind.h"
#include "platform/view/theme.h"

UI_BIND(DialogAnim, instant, Close)

DialogAnim& DialogAnim::Of(const UIController& dialog) {
  return dialog.GetObject().GetOrAdd<DialogAnim>();
}

void DialogAnim::OnCreated() {
  for (Object* at = GetObject().Child(0); at != nullptr && !root_anim_; at = at->Child(0)) {
    if (at->Name() == "RootAnim") root_anim_ = at;
  }
  // A picture of the view may stand before the content.
  if (!root_anim_) root_anim_ = GetObject().FindBelow("RootAnim");
  if (!root_anim_) window_body_ = GetObject().FindBelow("body");
}

float DialogAnim::ViewHeight() const {
  return ui::Screen::Instance().units.y;
}

void DialogAnim::PutAt(float y) {
  // Without a RootAnim a slide still takes its time but moves nothing.
  if (!root_anim_) return;
  ui::Movements::Instance().End(*this);  // it may have been growing
  Transform& place = root_anim_->Place();
  place.SetAnchoredPosition({place.AnchoredPosition().x, y});
}

void DialogAnim::PlayShow() {
  can_close_ = true;
  close_locked_ = closing_ = false;
  slide_.Stop();
  ui::Pointers::Instance().Deafen(&GetObject());
  const bool seen = GetObject().IsActive();
  if (seen && !instant && GameSettings::Instance().ShowDialogAnim) {
    slide_ = StartTask(SlideIn());
    return;
  }
  // Must come before Grow: PutAt ends running movements and would stop it at once.
  PutAt(0);
  if (seen && root_anim_) Grow();
  if (seen && window_body_) MoveIn();
}

void DialogAnim::Close() {
  if (close_locked_ || !can_close_ || closing_) return;
  slide_.Stop();
  if (GetObject().IsActive() && !instant && GameSettings::Instance().HideDialogAnim) {
    closing_ = true;
    slide_ = StartTask(SlideOut());
    return;
  }
  Leave();
}

void DialogAnim::Leave() {
  if (auto* screen = GetObject().Get<UIController>()) screen->Leave();
}

// It stands at once where it will stay, and can be touched.
void DialogAnim::Grow() {
  constexpr float kSmall = 0.92f;
  ui::Movements::Instance().Run(*this, view::ThemeTime("dialog-open"), [this](float part) {
    // Back_EaseOut passes 1 before it settles, so the content is briefly larger than its full
    // size.
    const float grown = TweenFunc::tweenTo(part, TweenFunc::Back_EaseOut);
    root_anim_->Place().SetScale(kSmall + (1 - kSmall) * grown);
  });
}

// A window's frame never moves, only what it holds.
void DialogAnim::MoveIn() {
  constexpr float kWay = 48;
  ui::Movements::Instance().Run(*this, view::ThemeTime("window-open"), [this](float part) {
    ShiftBody(kWay * (1 - TweenFunc::tweenTo(part, TweenFunc::Cubic_EaseOut)));
  });
}

void DialogAnim::ShiftBody(float x) {
  Transform& place = window_body_->Place();
  const Vec2 at = place.AnchoredPosition();
  // Only the difference to the last shift is added, so the body's own place is kept: from 48 to 30
  // it moves by -18, and at 0 nothing is left over.
  place.SetAnchoredPosition({at.x + x - std::exchange(body_shift_, x), at.y});
}

Task DialogAnim::SlideIn() {
  const float height = ViewHeight();
  PutAt(height);
  // These two frames pass with the content moved away, and their time doesn't count for the slide.
  co_await NextFrame();
  co_await NextFrame();
  ActionEaseInverval slide(0.35f, TweenFunc::Back_EaseOut);
  for (;;) {
    // Time runs 1.35 times as fast here, so the 0.35 seconds take about 0.26.
    PutAt(height - height * slide.Step(clocks::FrameSeconds() * 1.35f));
    if (slide.IsFinished()) break;
    co_await NextFrame();
  }
  PutAt(0);
}

Task DialogAnim::SlideOut() {
  const float height = ViewHeight();
  ActionEaseInverval slide(0.35f, TweenFunc::Back_EaseIn);
  for (;;) {
    PutAt(height * slide.Step(clocks::FrameSeconds() * 1.5f));
    if (slide.IsFinished()) break;
    co_await NextFrame();
  }
  PutAt(height);
  co_await NextFrame();
  closing_ = false;
  Leave();
}

void FitBoard(const UIController& dialog) {
  Object* frame = dialog.GetObject().FindBelow("frame");
  const Object* body = frame ? frame->FindBelow("body") : nullptr;
  const auto* content = body ? body->Get<ui::LayoutGroup>() : nullptr;
  if (content == nullptr) return;
  const Vec2 paper = body->Place().Size(), board = frame->Place().Size();
  // The edges keep their height: a board of 600 with paper of 400 and content of 250 becomes 450.
  frame->Place().SetSize({board.x, board.y - paper.y + content->Preferred(paper.x).y});
}
