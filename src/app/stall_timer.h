#pragma once

// Is up after so many seconds without a battle, fade, load or request: what is awaited won't come
// by itself then. Ask it each frame.
class StallTimer {
 public:
  explicit StallTimer(float seconds) : seconds_(seconds) {}
  bool IsUp();

 private:
  float seconds_, rested_ = 0;
};
