#pragma once

#include <algorithm>

#include "platform/core/clock.h"

// How long to wait for something from outside. Ask it each frame. The long frame after a pause
// counts as a short one: what has arrived while the device slept is taken before anything is given
// up.
class TimeLimit {
 public:
  explicit TimeLimit(float seconds) : left_(seconds) {}

  bool IsUp() {
    constexpr float kLongestFrame = 1;
    left_ -= std::min(clocks::FrameSeconds(), kLongestFrame);
    return left_ < 0;
  }

 private:
  float left_;
};
