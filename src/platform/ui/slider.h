#pragma once

#include "platform/core/event.h"
#include "platform/ui/selectable.h"

namespace ui {

// A value between two ends, set by a finger or only shown. The objects "fill" and "knob" below it
// follow the value: the fill's right edge, the knob's middle.
class Slider : public Selectable {
 public:
  Event<float> change;
  Event<float> release;  // the finger was lifted

  float Value() const { return value_; }
  void SetValue(float value) { Set(value, true); }
  void SetValueSilently(float value) { Set(value, false); }
  float Min() const { return min_; }
  float Max() const { return max_; }
  void SetRange(float min, float max);  // limits the value, and tells when that changes it
  void SetWhole(bool whole);            // whole numbers only
  float Progress() const;               // 0..1
  // Once it has been seen, its picture runs to a new value.
  void SetRuns(bool runs) { runs_ = runs; }

  unsigned Takes() const override { return Press | Drag; }
  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override { Follow(event); }
  bool DragsAtOnce() const override { return true; }
  // One that nobody can move is a bar, and as bright as any.
  float ContentAlpha() const override { return IsGreyed() ? Selectable::ContentAlpha() : 1; }
  void OnEnabled() override;
  void CopyFrom(const Component& sample, const Copies& copies) override;

 private:
  void Set(float value, bool tell);
  float Fit(float value) const;
  void Follow(const PointerEvent& event);
  void ShowValue();
  void Show(float progress);
  void FindParts();

  // Of the "fill" as it was laid out: how far it stays away from the ends.
  float left_ = 0;
  float right_ = 0;
  bool has_parts_ = false;
  float value_ = 0;
  float min_ = 0;
  float max_ = 1;
  bool whole_ = false;
  bool runs_ = false;
  float shown_ = 0;          // as its picture is
  int64_t enabled_at_ = -1;  // in which frame
};

}  // namespace ui
