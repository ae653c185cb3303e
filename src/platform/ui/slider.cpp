/*
 * Turns the place of a finger into a value, and a value into the places of "fill" and "knob".
 * Changes of the value pass through Set, which fits them to the range and goes on only if
 * something is new. ShowValue then jumps or runs to the new progress, and both ways end in Show.
 * The insets read from the fill serve Show and Follow alike, so that the picture ends under the
 * finger.
 */
#include "platform/ui/slider.h"

#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/ui/movements.h"
#include "platform/view/bind.h"
#include "platform/view/properties.h"
#include "platform/view/theme.h"

namespace ui {

float Slider::Fit(float value) const {
  if (whole_) value = std::round(value);
  // A range may run backwards, as from 10 to 0, but clamp needs the lower end first.
  return std::clamp(value, std::min(min_, max_), std::max(min_, max_));
}

void Slider::Set(float value, bool tell) {
  value = Fit(value);
  // NaN passes through Fit and differs from everything, so it is turned away by name.
  if (value == value_ || std::isnan(value)) return;
  value_ = value;
  ShowValue();
  if (tell) change(value);
}

void Slider::SetRange(float min, float max) {
  min_ = min;
  max_ = max;
  Set(value_, true);
  // Even a value that stays has to move: 5 is at 0.5 in 0..10, but at 0.25 in 0..20.
  Show(Progress());
}

void Slider::SetWhole(bool whole) {
  whole_ = whole;
  Set(value_, true);
}

float Slider::Progress() const {
  // Also right for a range that runs backwards: 7 in 10..0 is -3 / -10 = 0.3. An empty range gives
  // 0 instead of a division by zero.
  return max_ == min_ ? 0 : (value_ - min_) / (max_ - min_);
}

void Slider::FindParts() {
  // Read once only, since Show moves these very offsets afterwards.
  if (has_parts_) return;
  has_parts_ = true;
  if (const Object* fill = GetObject().FindBelow("fill")) {
    left_ = fill->Place().OffsetMin().x;
    right_ = -fill->Place().OffsetMax().x;
  }
}

void Slider::OnEnabled() {
  Selectable::OnEnabled();
  enabled_at_ = clocks::FrameNumber();
  Show(Progress());
}

void Slider::ShowValue() {
  constexpr float kHardlySeen = 0.01f;  // a countdown's steps
  Movements& movements = Movements::Instance();
  const float from = shown_, way = Progress() - from;
  if (!runs_ || !IsActiveAndEnabled() || movements.IsStill() ||
      enabled_at_ == clocks::FrameNumber() || std::abs(way) < kHardlySeen) {
    // A run still under way would draw over the jump with its next step.
    movements.Stop(*this);
    return Show(Progress());
  }
  // Starts from what is shown, so a value that changes in mid-run causes no leap. The run slows
  // down: half its time covers 0.875 of the way.
  movements.Run(*this, view::ThemeTime("number"), [this, from, way](float part) {
    const float left = 1 - part;
    Show(from + way * (1 - left * left * left));
  });
}

void Slider::Show(float progress) {
  shown_ = progress;
  if (!GetObject().IsActive()) return;  // its parts may not be in place yet
  FindParts();
  if (Object* fill = GetObject().FindBelow("fill")) {
    Image* image = fill->Get<Image>();
    if (image != nullptr && image->GetFill() != Image::Fill::All) {
      image->SetFillAmount(progress);
    } else {
      // Its right end runs from one inner end to the other, whatever the slider's width.
      Transform& place = fill->Place();
      const Vec2 low = place.OffsetMin(), high = place.OffsetMax();
      place.SetAnchors({0, place.AnchorMin().y}, {progress, place.AnchorMax().y});
      // With insets of 10 and 6 the right end is 10 after the left edge at 0, and 10 - 16 = -6
      // from the right edge at 1.
      place.SetOffsets({left_, low.y}, {left_ - progress * (left_ + right_), high.y});
    }
  }
  if (Object* knob = GetObject().FindBelow("knob")) {
    Transform& place = knob->Place();
    place.SetAnchors({progress, place.AnchorMin().y}, {progress, place.AnchorMax().y});
    place.SetAnchoredPosition({left_ - progress * (left_ + right_), place.AnchoredPosition().y});
  }
}

void Slider::Follow(const PointerEvent& event) {
  if (!CanBeTapped()) return;
  const Rect rect = GetObject().Place().LocalRect();
  const float length = rect.w - left_ - right_;
  // Insets that use up the whole width leave nothing to divide by.
  if (length <= 0) return;
  const float progress = (event.In(GetObject()).x - rect.x - left_) / length;
  SetValue(min_ + std::clamp(progress, 0.0f, 1.0f) * (max_ - min_));
}

void Slider::OnPointerDown(const PointerEvent& event) {
  Selectable::OnPointerDown(event);
  Follow(event);
}

void Slider::OnPointerUp(const PointerEvent& event) {
  Selectable::OnPointerUp(event);
  // Comes after each press that ends on a usable slider, even if the value is the old one.
  if (CanBeTapped()) release(value_);
}

void Slider::CopyFrom(const Component& sample, const Copies& copies) {
  Selectable::CopyFrom(sample, copies);
  const auto& other = static_cast<const Slider&>(sample);
  value_ = other.value_;
  min_ = other.min_;
  max_ = other.max_;
  whole_ = other.whole_;
  runs_ = other.runs_;
  // The sample's fill may have been moved by Show already, so the copy takes the insets along and
  // doesn't read them from its own fill.
  left_ = other.left_;
  right_ = other.right_;
  has_parts_ = other.has_parts_;
}

namespace {

bool ReadRange(Component& slider, std::string_view value) {
  Vec2 range;
  if (!view::ReadText(value, range)) return false;
  static_cast<Slider&>(slider).SetRange(range.x, range.y);
  return true;
}

}  // namespace

// A value is fitted to the range it meets: 50 set while the range is still 0..1 becomes 1.
static const bool slider_words = view::AddProperties<Slider>({
    {"value", view::SetBy<&Slider::SetValueSilently>},
    {"range", ReadRange},
    {"whole", view::SetBy<&Slider::SetWhole>},
    {"runs", view::SetBy<&Slider::SetRuns>},
});

UI_BIND(Slider, change, release)

}  // namespace ui
