#pragma once

#include <cstddef>

#include "platform/core/component.h"
#include "platform/core/event.h"
#include "platform/ui/pointer.h"

// The pace of a finger that rests on a button: after half a second one every fifth of a second,
// then more and more at once.
class HoldPace {
 public:
  void Begin() {
    *this = {};
    holding_ = true;
  }
  void End() { holding_ = false; }
  bool IsHolding() const { return holding_; }
  int Step(float seconds);  // how many repeats this frame brings, mostly none

 private:
  bool holding_ = false;
  bool repeating_ = false;
  float held_ = 0;  // seconds until the repeats start, then since the last one
  int steps_ = 0;   // since the batches last grew
  size_t batch_ = 0;
};

// On a button: `+ HoldToRepeat repeat=Add(value) end=Send()`. The touch itself brings the first.
class HoldToRepeat : public Component, public ui::PointerTarget {
 public:
  Event<int> repeat;
  Event<> end;  // the finger was lifted, or the button has gone

  unsigned Takes() const override { return Press; }
  void OnPointerDown(const ui::PointerEvent& event) override;
  void OnPointerUp(const ui::PointerEvent& event) override { End(); }
  void OnFrame() override;
  void OnDisabled() override { End(); }

 private:
  void End();
  HoldPace pace_;
};
