/*
 * Maps the elapsed part of a movement, from 0 to 1, to how far it has come along a curve.
 * ActionEaseInverval::Step adds up frame times, turns them into that part and asks tweenTo, which
 * picks the formula by type. The curves keep no state; only the stepping does.
 */
#include "framework/tween.h"

namespace {

constexpr float kPi = 3.1415927f;

// The in-out form of a power curve: `in` below the middle, its mirror above.
float PowerInOut(float t, int power) {
  const float s = t * 2;
  if (s < 1) return 0.5f * std::pow(s, static_cast<float>(power));
  const float rest = std::pow(s - 2, static_cast<float>(power));
  return power % 2 == 1 ? 0.5f * (rest + 2) : -0.5f * (rest - 2);
}

float PowerOut(float t, int power) {
  const float rest = std::pow(t - 1, static_cast<float>(power));
  return power % 2 == 1 ? rest + 1 : -(rest - 1);
}

}  // namespace

// A cubic Bézier curve of which only the odd entries, the heights of its four points, are used; t
// itself serves as the curve's parameter. With fewer than eight numbers the movement is linear.
float TweenFunc::customEase(float t, std::span<const float> e) {
  if (e.size() < 8) return t;
  const float u = 1 - t;
  return e[1] * u * u * u + 3 * e[3] * t * u * u + 3 * e[5] * t * t * u + e[7] * t * t * t;
}

float TweenFunc::elasticEaseIn(float t, float period) {
  // Both ends are returned exactly, as the formula would miss 0 by up to 2^-10, about 0.001. The
  // period divides below and must not be zero.
  if (t == 0 || t == 1) return t;
  const float u = t - 1;
  return -std::pow(2.0f, 10 * u) * std::sin((u - period / 4) * 2 * kPi / period);
}

float TweenFunc::elasticEaseOut(float t, float period) {
  if (t == 0 || t == 1) return t;
  return std::pow(2.0f, -10 * t) * std::sin((t - period / 4) * 2 * kPi / period) + 1;
}

float TweenFunc::elasticEaseInOut(float t, float period) {
  if (t == 0 || t == 1) return t;
  // Without parameters tweenTo passes 0.3, so 0.45 applies just when a zero was given.
  if (period == 0) period = 0.3f * 1.5f;
  const float r = t * 2 - 1;
  const float swing = std::sin((r - period / 4) * 2 * kPi / period);
  if (r < 0) return -0.5f * std::pow(2.0f, 10 * r) * swing;
  return 0.5f * std::pow(2.0f, -10 * r) * swing + 1;
}

// Four parabolas of the same steepness that meet at height 1, each with a higher bottom than the
// one before: 0, 0.75, 0.9375, 0.984375. At t = 0.5 the second one gives about 0.766.
float TweenFunc::bounceTime(float t) {
  const double at = static_cast<double>(t);
  const auto arc = [t](float middle, float height) {
    return 7.5625f * (t - middle) * (t - middle) + height;
  };
  if (at < 1 / 2.75) return arc(0, 0);
  if (at < 2 / 2.75) return arc(0.54545456f, 0.75f);
  if (at < 2.5 / 2.75) return arc(0.8181818f, 0.9375f);
  return arc(0.95454544f, 0.984375f);
}

float TweenFunc::tweenTo(float t, TweenType type, std::span<const float> param) {
  const float s = t * 2;
  // The first parameter is the period of the elastic curves; a custom curve reads the whole list
  // instead.
  const float period = param.empty() ? 0.3f : param[0];
  switch (type) {
    case CUSTOM_EASING:
      return customEase(t, param);
    case Linear:
      return t;
    case Sine_EaseIn:
      return 1 - std::cos(t * kPi / 2);
    case Sine_EaseOut:
      return std::sin(t * kPi / 2);
    case Quad_EaseIn:
      return t * t;
    case Quad_EaseOut:
      return -t * (t - 2);
    case Quad_EaseInOut:
      return s < 1 ? 0.5f * s * s : -0.5f * ((s - 1) * (s - 3) - 1);
    case Cubic_EaseIn:
      return t * t * t;
    case Cubic_EaseOut:
      return PowerOut(t, 3);
    case Cubic_EaseInOut:
      return PowerInOut(t, 3);
    case Quart_EaseIn:
      return t * t * t * t;
    case Quart_EaseOut:
      return PowerOut(t, 4);
    case Quart_EaseInOut:
      return PowerInOut(t, 4);
    case Quint_EaseIn:
      return t * t * t * t * t;
    case Quint_EaseOut:
      return PowerOut(t, 5);
    case Quint_EaseInOut:
      return PowerInOut(t, 5);
    case Expo_EaseIn:
      return t == 0 ? 0 : std::pow(2.0f, 10 * (t - 1)) - 0.001f;
    case Expo_EaseOut:
      return t == 1 ? 1 : 1 - std::pow(2.0f, -10 * t);
    case Expo_EaseInOut:
      return s < 1 ? 0.5f * std::pow(2.0f, 10 * (s - 1))
                   : 0.5f * (2 - std::pow(2.0f, -10 * (s - 1)));
    case Circ_EaseIn:
      return -(std::sqrt(1 - t * t) - 1);
    case Circ_EaseOut:
      return std::sqrt(1 - (t - 1) * (t - 1));
    case Circ_EaseInOut:
      return s < 1 ? -0.5f * (std::sqrt(1 - s * s) - 1)
                   : 0.5f * (std::sqrt(1 - (s - 2) * (s - 2)) + 1);
    case Elastic_EaseIn:
      return elasticEaseIn(t, period);
    case Elastic_EaseOut:
      return elasticEaseOut(t, period);
    case Elastic_EaseInOut:
      return elasticEaseInOut(t, period);
    case Back_EaseIn:
      // Backs away before it sets off: t = 0.5 gives about -0.088. Callers must expect values
      // outside 0 to 1 from the back and elastic curves.
      return t * t * (2.70158f * t - 1.70158f);
    case Back_EaseOut:
      return (t - 1) * (t - 1) * (2.70158f * (t - 1) + 1.70158f) + 1;
    case Back_EaseInOut:
      return s < 1 ? 0.5f * s * s * (3.5949094f * s - 2.5949094f)
                   : 0.5f * (s - 2) * (s - 2) * (3.5949094f * (s - 2) + 2.5949094f) + 1;
    case Bounce_EaseIn:
      return 1 - bounceTime(1 - t);
    case Bounce_EaseOut:
      return bounceTime(t);
    case Bounce_EaseInOut:
      return t < 0.5f ? 0.5f * (1 - bounceTime(1 - s)) : 0.5f * bounceTime(s - 1) + 0.5f;
    default:
      // A sine in-out for every type without a case above.
      return -0.5f * (std::cos(kPi * t) - 1);
  }
}

float ActionEaseInverval::Step(float dt) {
  // The first call ignores dt, so a long frame before the start skips nothing: steps of 0.25 over
  // a duration of 1 give parts 0, 0.25, 0.5.
  if (first_tick_) {
    first_tick_ = false;
    elapsed_ = 0;
  } else {
    elapsed_ += dt;
  }
  // The smallest positive float stands in for a duration of zero or less, so nothing is divided by
  // zero and the second step, given a positive dt, lands at the end.
  const float part = elapsed_ / std::max(duration, std::numeric_limits<float>::min());
  return TweenFunc::tweenTo(std::clamp(part, 0.0f, 1.0f), tweenType, easingParam);
}
