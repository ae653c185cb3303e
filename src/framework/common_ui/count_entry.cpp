/*
 * Keeps one whole number within bounds and shows it in a slider, a field and two buttons. What the
 * player does with them ends in Choose, which clamps the number and reports a change; slider and
 * field are then redrawn silently, so that they don't report in turn. SetRange and SetValue redraw
 * without an event.
 */
#include "framework/common_ui/count_entry.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "framework/string_helper.h"

UI_BIND(CountEntry, change, end, step, roundsUp, slider, field, minus, plus, way, zero, Minus, Plus)

namespace {

// Blanks and both separators are read over; 0 when it is no number, limited to what fits.
int64_t ParseCount(std::string_view text) {
  constexpr int64_t kMost = std::numeric_limits<int64_t>::max();
  const bool negative = text.starts_with('-');
  if (negative) text.remove_prefix(1);
  int64_t value = 0;
  for (const char c : text) {
    if (c == ' ' || c == ',' || c == '.' || c == '+') continue;
    if (c < '0' || c > '9') return 0;
    // Stops at the largest value before value * 10 + 9 could overflow; further digits leave it
    // there.
    value = value > (kMost - 9) / 10 ? kMost : value * 10 + (c - '0');
  }
  return negative ? -value : value;
}

bool HasOnlyBegun(std::string_view text) {
  return text.empty() || text == "-" || text == "+";
}

}  // namespace

void CountEntry::OnCreated() {
  if (slider) {
    slider->change.Add(this, [this](float part) { SlideTo(part); });
    slider->release.Add(this, [this](float) { end(value_); });
  }
  if (field) {
    field->change.Add(this, [this](const std::string& text) { Type(text); });
    field->end.Add(this, [this](const std::string&) {
      ShowField();
      end(value_);
    });
  }
}

void CountEntry::SetRange(int64_t least, int64_t most) {
  least_ = least;
  // std::clamp needs its bounds in order.
  most_ = std::max(least, most);
  if (field) field->SetInteractable(most_ > least_);
  if (slider) slider->SetInteractable(most_ > least_);
  SetValue(value_);
}

void CountEntry::SetValue(int64_t value) {
  value_ = std::clamp(value, least_, most_);
  ShowSlider();
  // An empty field or a lone sign stays while the player is typing; a number written there would
  // get in the way of the next digit.
  const bool is_typing = field && field->IsFocused() && HasOnlyBegun(field->Value());
  if (!is_typing) ShowField();
  ShowButtons();
}

void CountEntry::SlideTo(float part) {
  const double exact =
      static_cast<double>(least_) + double{part} * static_cast<double>(most_ - least_);
  const double whole = std::round(exact);
  double value = roundsUp ? std::ceil(exact) : std::trunc(exact);
  // The float part is inexact: 0.3 of 0 to 10 gives about 3.0000001, which roundsUp would turn
  // into 4 without this. A real 3.7 gives 4 with roundsUp, else 3.
  if (std::abs(exact - whole) < 0.001) value = whole;
  Choose(static_cast<int64_t>(value));
  ShowField();
}

void CountEntry::Type(const std::string& text) {
  Choose(ParseCount(text));
  ShowSlider();
  if (!HasOnlyBegun(text)) ShowField();
}

void CountEntry::Step(int64_t by) {
  const int64_t before = value_;
  Choose(value_ + by);
  ShowSlider();
  ShowField();
  // At a bound the press changes nothing, so nothing ends either.
  if (value_ != before) end(value_);
}

void CountEntry::Choose(int64_t value) {
  value = std::clamp(value, least_, most_);
  if (value == value_) return;
  // Set before the event, so that a listener reads the new Value().
  value_ = value;
  ShowButtons();
  change(value_);
}

float CountEntry::PartOf(int64_t value) const {
  const auto span = static_cast<double>(most_ - least_);
  return span == 0 ? 0 : static_cast<float>(static_cast<double>(value - least_) / span);
}

void CountEntry::ShowSlider() {
  if (slider) slider->SetValueSilently(PartOf(value_));
}

void CountEntry::ShowField() {
  if (!field) return;
  const char* sign = zero && value_ > 0 ? "+" : "";
  field->SetValueSilently(sign + StringHelper::FormatNumberDecimal(value_));
}

void CountEntry::ShowButtons() {
  if (minus) minus->SetInteractable(value_ > least_);
  if (plus) plus->SetInteractable(value_ < most_);
  ShowWay();
}

void CountEntry::ShowWay() {
  if (!way || !zero) return;
  // From -50 to 150 the mark stands at 0.25; 50 fills 0.25 to 0.5, and -50 fills 0 to 0.25. When
  // zero is out of range the mark goes to the nearer end.
  const float start = PartOf(std::clamp<int64_t>(0, least_, most_)), now = PartOf(value_);
  const auto place = [](Object& object, float from, float to) {
    Transform& at = object.Place();
    at.SetAnchors({from, at.AnchorMin().y}, {to, at.AnchorMax().y});
  };
  place(*zero, start, start);
  place(*way, std::min(start, now), std::max(start, now));
}
