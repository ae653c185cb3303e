#pragma once

#include <cmath>
#include <limits>
#include <span>
#include <vector>

// Eased progress: a curve's value for a time from 0 to 1. The curves are those that every animation
// of the game was timed with, also where they miss their ends by a little. The set is kept whole;
// the screens need a third of it.
class TweenFunc {
 public:
  enum TweenType {
    CUSTOM_EASING = -1,
    Linear,
    Sine_EaseIn,
    Sine_EaseOut,
    Sine_EaseInOut,
    Quad_EaseIn,
    Quad_EaseOut,
    Quad_EaseInOut,
    Cubic_EaseIn,
    Cubic_EaseOut,
    Cubic_EaseInOut,
    Quart_EaseIn,
    Quart_EaseOut,
    Quart_EaseInOut,
    Quint_EaseIn,
    Quint_EaseOut,
    Quint_EaseInOut,
    Expo_EaseIn,
    Expo_EaseOut,
    Expo_EaseInOut,
    Circ_EaseIn,
    Circ_EaseOut,
    Circ_EaseInOut,
    Elastic_EaseIn,
    Elastic_EaseOut,
    Elastic_EaseInOut,
    Back_EaseIn,
    Back_EaseOut,
    Back_EaseInOut,
    Bounce_EaseIn,
    Bounce_EaseOut,
    Bounce_EaseInOut,
    TWEEN_EASING_MAX = 10000
  };

  // `easingParam`: the period of an elastic curve, or the eight figures of a custom one.
  static float tweenTo(float time, TweenType type, std::span<const float> easingParam = {});

  static float customEase(float t, std::span<const float> easingParam);
  static float elasticEaseIn(float t, float period);
  static float elasticEaseOut(float t, float period);
  static float elasticEaseInOut(float t, float period);
  static float bounceTime(float t);
};

// Turns frame times into eased progress over a fixed duration. The first step counts no time, so
// every animation begins with the start of its curve and ends with its end.
class ActionEaseInverval {
 public:
  ActionEaseInverval() = default;
  ActionEaseInverval(float seconds, TweenFunc::TweenType type)
      : duration(seconds), tweenType(type) {}

  float duration = 0;
  TweenFunc::TweenType tweenType = TweenFunc::Linear;
  std::vector<float> easingParam;

  float Step(float dt);
  bool IsFinished() const { return elapsed_ >= duration; }
  void Reset() {
    first_tick_ = true;
    elapsed_ = 0;
  }

 private:
  float elapsed_ = 0;
  bool first_tick_ = true;
};
