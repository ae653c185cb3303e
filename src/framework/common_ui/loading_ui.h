#pragma once

#include "framework/tween.h"
#include "framework/ui_controller.h"
#include "platform/ui/label.h"

// Covers the screen while something is under way. It comes only when the wait is worth it, and then
// stays long enough to be seen.
class LoadingUI : public UIController {
 public:
  enum class State { VisibleDelay, Visible, Invisible, InvisibleDelay, FadingIn, FadingOut };
  static constexpr float DELAY_SHOW_TIME = 0.2f;
  static constexpr float SHOW_TIME = 0.5f;

  void Show(const std::string& message, bool delayShow = true, bool fadeIn = true);
  void Hide(bool fadeOut = false);
  void Touched();  // whoever is impatient sees at once that something is under way
  // Stands at the side and leaves the screen behind in full view. No touch gets through even then.
  void StandAside(bool yes);
  bool IsInvisile() const { return state_ == State::Invisible; }
  State GetState() const { return state_; }
  // Keeps the back key, too, from a screen that still waits for its answer.
  bool OnBackKey() override { return !IsInvisile(); }

  Ref<ui::CanvasGroup> AlphaGroup;
  Ref<ui::CanvasGroup> veil;  // over the screen behind
  Ref<ui::Label> Message, messageAside;
  Ref<Object> middle, aside;

 protected:
  void OnUIRefresh() override;

 private:
  void Appear(bool fade);
  void BecomeVisible();
  void Disappear(bool fade);
  void BecomeInvisible();
  float StepFade();
  void DrawVeil();

  State state_ = State::Invisible;
  float delay_time_ = 0;
  float visible_time_ = 0;
  bool need_fade_in_ = false;
  bool need_fade_out_ = false;
  ActionEaseInverval fade_{0.15f, TweenFunc::Cubic_EaseOut};
};
