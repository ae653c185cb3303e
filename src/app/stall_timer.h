#pragma once

// For what the game should bring by itself: it is up when that hasn't come for so many seconds
// although no battle, fade, load or request is under way. Asked each frame.
class StallTimer {
 public:
  explicit StallTimer(float seconds) : seconds_(seconds) {}
  bool IsUp();

 private:
  float seconds_, rested_ = 0;
};
