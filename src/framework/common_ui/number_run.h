#pragma once

#include <cstdint>

#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/slider.h"
#include "platform/view/bind.h"

// A number with a label for each digit, which counts up when it grows.
class NumberRun : public Component {
 public:
  void SetValue(int32_t value, bool run);
  int32_t Shown() const { return current_value_; }

  int32_t Value = 0;
  Refs<ui::Label> elements;  // the first is the model for more

  void OnEnabled() override;

 private:
  void RefreshNumber(bool run);
  void RefreshText();
  Task Run();

  int32_t current_value_ = -1;
  float digit_ = 0;  // width of a digit; a point has half of it
};

// Over the button of something that can be used now and then: a while of readiness, then a while of
// rest, by the server's clock.
class RunningReadyItemTimer : public Component {
 public:
  void ShowTimer(int64_t stopAt, int32_t cooldown_seconds, int32_t ready_seconds);
  void RefreshTimer();  // each frame while it is shown
  bool RunningTimer() const { return running_timer_; }

  int32_t TimerId = 0;  // for the screen: which thing the button is for
  Ref<ui::Label> textTimer;
  Ref<ui::Image> cooldownProgress;
  Ref<ui::Slider> readyProgress;
  Ref<Object> readyEffect;

 private:
  int64_t StopTime(int64_t now) const;  // where the running cycle began; 0 for none

  int64_t lock_to_ = 0;
  int32_t cooldown_time_ = 0;
  int32_t ready_time_ = 0;
  bool running_timer_ = false;
  bool running_ready_ = false;
};
