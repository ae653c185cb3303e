/*
 * Runs the loading cover as a state machine. Show and Hide mostly just choose the next state,
 * while OnUIRefresh counts the time and carries out delays and fades. The full way is
 * VisibleDelay, FadingIn, Visible, InvisibleDelay, FadingOut, Invisible, and steps are left out
 * when no delay or fade is wanted.
 */
#include "framework/common_ui/loading_ui.h"

#include "framework/common_ui/game_ui.h"
#include "platform/core/clock.h"
#include "platform/view/bind.h"

UI_BIND(LoadingUI, AlphaGroup, veil, Message, messageAside, middle, aside, Touched)

void LoadingUI::BecomeVisible() {
  state_ = State::Visible;
  AlphaGroup->alpha = 1;
  need_fade_in_ = need_fade_out_ = false;
  delay_time_ = 0;
}

void LoadingUI::BecomeInvisible() {
  state_ = State::Invisible;
  // The visible time starts again only here, so a cover that is called back while leaving goes on
  // counting.
  delay_time_ = visible_time_ = 0;
  need_fade_in_ = need_fade_out_ = false;
  GameUI::Instance().ReleaseUI(this, false);
}

// Where it covers nothing, nothing has to be covered gently.
void LoadingUI::Appear(bool fade) {
  if (!fade || aside->IsActiveSelf()) return BecomeVisible();
  state_ = State::FadingIn;
  fade_.Reset();
  AlphaGroup->alpha = 0;
}

void LoadingUI::Disappear(bool fade) {
  if (!fade) return BecomeInvisible();
  state_ = State::FadingOut;
  fade_.Reset();
  AlphaGroup->alpha = 1;
}

void LoadingUI::StandAside(bool yes) {
  middle->SetActive(!yes);
  aside->SetActive(yes);
}

void LoadingUI::Show(const std::string& message, bool delayShow, bool fadeIn) {
  Message->SetText(message);
  messageAside->SetText(message);
  switch (state_) {
    case State::Invisible:
    case State::VisibleDelay:
      if (!delayShow) return Appear(fadeIn);
      need_fade_in_ = fadeIn;
      // A further call during the delay doesn't restart it, or frequent calls could put the cover
      // off again and again.
      if (state_ == State::Invisible) {
        AlphaGroup->alpha = 0;
        state_ = State::VisibleDelay;
        delay_time_ = 0;
      }
      break;
    case State::InvisibleDelay:
    case State::FadingOut:
      // The cover is still in view here, so it returns to full strength without another fade.
      BecomeVisible();
      break;
    case State::Visible:
    case State::FadingIn:
      break;
  }
}

void LoadingUI::Hide(bool fadeOut) {
  // The wait ended within the delay, so the cover never comes into view.
  if (state_ == State::VisibleDelay) return BecomeInvisible();
  if (state_ != State::Visible && state_ != State::FadingIn) return;
  if (visible_time_ >= SHOW_TIME) return Disappear(fadeOut);
  // Seen for 0.3 seconds, it stays another 0.2 to reach SHOW_TIME; OnUIRefresh then lets it go.
  state_ = State::InvisibleDelay;
  need_fade_out_ = fadeOut;
}

void LoadingUI::Touched() {
  if (state_ == State::VisibleDelay) Appear(false);
}

float LoadingUI::StepFade() {
  return std::clamp(fade_.Step(clocks::FrameSeconds()), 0.0f, 1.0f);
}

// What is answered soon leaves the screen in view; only who waits longer sees it darken.
void LoadingUI::DrawVeil() {
  constexpr float kLong = 1, kDarkens = 0.5f;
  const bool at_once = !Message->Text().empty();  // which has to be read
  // Without a message the veil is clear for the first second, half dark at 1.25 and full at 1.5.
  veil->alpha = at_once ? 1 : std::clamp((visible_time_ - kLong) / kDarkens, 0.0f, 1.0f);
}

void LoadingUI::OnUIRefresh() {
  DrawVeil();
  const float dt = clocks::FrameSeconds();
  switch (state_) {
    case State::VisibleDelay:
      delay_time_ += dt;
      if (delay_time_ >= DELAY_SHOW_TIME) Appear(need_fade_in_);
      break;
    case State::Visible:
      visible_time_ += dt;
      break;
    case State::Invisible:
      break;
    case State::InvisibleDelay:
      visible_time_ += dt;
      if (visible_time_ >= SHOW_TIME) Disappear(need_fade_out_);
      break;
    case State::FadingIn:
      visible_time_ += dt;
      // The fade runs between a quarter and full strength: halfway through the eased value it is
      // 0.625. Its time counts as visible time, too.
      AlphaGroup->alpha = 0.25f + 0.75f * StepFade();
      if (fade_.IsFinished()) BecomeVisible();
      break;
    case State::FadingOut:
      AlphaGroup->alpha = 1 - 0.75f * StepFade();
      if (fade_.IsFinished()) BecomeInvisible();
      break;
  }
}
