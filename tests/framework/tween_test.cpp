/*
 * Pins down the easing curves at single points, then steps an interval to see where it begins and
 * ends.
 */
#include "framework/tween.h"

#include <gtest/gtest.h>

TEST(Tween, CurvesKeepTheirKnownValues) {
  // Read as four points, the heights are 0, 0, 1, 1, which gives 3 * 0.25 * 0.5 + 0.125 = 0.5 at
  // half time.
  const std::vector<float> bezier = {0, 0, 0, 0, 0, 1, 0, 1};
  const std::vector<float> no_period = {0};
  const struct {
    float time;
    int type;
    std::vector<float> param;
    float value;
  } cases[] = {
      {0.5f, TweenFunc::Linear, {}, 0.5f},
      {1, TweenFunc::Expo_EaseIn, {}, 0.999f},
      {0, TweenFunc::Expo_EaseIn, {}, 0},
      {1, TweenFunc::Expo_EaseOut, {}, 1},
      {0.5f, 3, {}, 0.5f},
      {0.5f, 10000, {}, 0.5f},
      {1, TweenFunc::Bounce_EaseOut, {}, 1},
      {0.5f, TweenFunc::CUSTOM_EASING, bezier, 0.5f},
      {0.75f, TweenFunc::Quart_EaseInOut, {}, 1 - 0.5f * 0.0625f},
      {0.25f, TweenFunc::Cubic_EaseOut, {}, 1 - 0.421875f},
      {1, TweenFunc::Elastic_EaseInOut, no_period, 1},
  };
  for (const auto& c : cases) {
    EXPECT_NEAR(TweenFunc::tweenTo(c.time, static_cast<TweenFunc::TweenType>(c.type), c.param),
                c.value, 1e-5f)
        << "type " << c.type << " at " << c.time;
  }
}

TEST(Tween, AnIntervalBeginsAtItsStartAndEndsAtItsEnd) {
  ActionEaseInverval interval(0.35f, TweenFunc::Linear);
  // The first step returns 0 whatever time it is given; then come 0.1 / 0.35, 0.2 / 0.35 and so
  // on, and 0.4 / 0.35 is held at 1.
  for (float expected : {0.0f, 0.2857f, 0.5714f, 0.8571f, 1.0f}) {
    EXPECT_FALSE(interval.IsFinished());
    EXPECT_NEAR(interval.Step(0.1f), expected, 1e-3f);
  }
  EXPECT_TRUE(interval.IsFinished());
  ActionEaseInverval none(0, TweenFunc::Linear);
  EXPECT_EQ(none.Step(0.1f), 0);
  EXPECT_TRUE(none.IsFinished());
  EXPECT_EQ(none.Step(0.1f), 1);
}
