#pragma once

#include <cstdint>

#include "platform/core/event.h"
#include "platform/ui/button.h"
#include "platform/ui/input_field.h"
#include "platform/ui/slider.h"
#include "platform/view/bind.h"

// How many: a slider, a field, minus and plus, whichever of them a template has.
class CountEntry : public Component {
 public:
  Event<int64_t> change;  // the player has chosen another number
  Event<int64_t> end;     // the player has let go of the slider or button

  // What can be chosen, from one end of the slider to the other; a value outside moves to the next
  // bound, silently. Without any choice it is locked.
  void SetRange(int64_t least, int64_t most);
  void SetValue(int64_t value);  // silently
  int64_t Value() const { return value_; }

  void Minus() { Step(-step); }
  void Plus() { Step(step); }

  int step = 1;
  bool roundsUp =
      false;  // a slider between two numbers means the upper one; else the one nearer to 0
  Maybe<ui::Slider> slider;
  Maybe<ui::InputField> field;
  Maybe<ui::Button> minus, plus;
  // For what goes both ways: the slider's bar runs from the mark at zero, and more has a plus.
  Maybe<Object> way, zero;

  void OnCreated() override;

 private:
  void SlideTo(float part);
  void Type(const std::string& text);
  void Step(int64_t by);
  void Choose(int64_t value);
  float PartOf(int64_t value) const;  // how far along the slider
  void ShowSlider();
  void ShowField();
  void ShowButtons();
  void ShowWay();

  int64_t value_ = 0;
  int64_t least_ = 0, most_ = 0;
};
