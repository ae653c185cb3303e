#include "framework/common_ui/count_entry.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "framework/string_helper.h"

UI_BIND(CountEntry, change, end, step, roundsUp, slider, field, minus, plus, Minus, Plus)

namespace {

// Both separators are read over; 0 when it is no number, limited to what fits.
int64_t ParseCount(std::string_view text) {
  constexpr int64_t kMost = std::numeric_limits<int64_t>::max();
  const bool negative = text.starts_with('-');
  if (negative) text.remove_prefix(1);
  int64_t value = 0;
  for (const char c : text) {
    if (c == ',' || c == '.') continue;
    if (c < '0' || c > '9') return 0;
    value = value > (kMost - 9) / 10 ? kMost : value * 10 + (c - '0');
  }
  return negative ? -value : value;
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

void CountEntry::SetRange(int64_t least, int64_t most, int64_t slider_from, int64_t slider_to) {
  least_ = least;
  most_ = std::max(least, most);
  from_ = slider_from;
  to_ = slider_to;
  const bool choice = most_ > least_;
  if (slider) slider->SetInteractable(choice);
  if (field) field->SetInteractable(choice);
  ShowClosed();
  SetValue(value_);
}

void CountEntry::SetValue(int64_t value) {
  value_ = std::clamp(value, least_, most_);
  ShowSlider();
  ShowField();
  ShowButtons();
}

void CountEntry::SlideTo(float part) {
  const double exact = static_cast<double>(from_) + double{part} * static_cast<double>(to_ - from_);
  const double whole = std::round(exact);
  double value = roundsUp ? std::ceil(exact) : std::trunc(exact);
  if (std::abs(exact - whole) < 0.001) value = whole;
  const auto wanted = static_cast<int64_t>(value);
  Choose(wanted);
  if (wanted != value_) ShowSlider();  // it stops at the bound
  ShowField();
}

void CountEntry::Type(const std::string& text) {
  Choose(ParseCount(text));
  ShowSlider();
  if (!text.empty() && text != "-") ShowField();  // a number that has only begun
}

void CountEntry::Step(int64_t by) {
  const int64_t before = value_;
  Choose(value_ + by);
  ShowSlider();
  ShowField();
  if (value_ != before) end(value_);
}

void CountEntry::Choose(int64_t value) {
  value = std::clamp(value, least_, most_);
  if (value == value_) return;
  value_ = value;
  ShowButtons();
  change(value_);
}

void CountEntry::ShowSlider() {
  if (!slider) return;
  const double span = static_cast<double>(to_ - from_);
  slider->SetValueSilently(
      span == 0 ? 0 : static_cast<float>(static_cast<double>(value_ - from_) / span));
}

void CountEntry::ShowClosed() {
  Object* closed = slider ? slider->GetObject().FindBelow("closed") : nullptr;
  if (!closed) return;
  closed->SetActive(most_ < to_);
  if (most_ >= to_) return;
  const auto open =
      static_cast<float>(static_cast<double>(most_ - from_) / static_cast<double>(to_ - from_));
  Transform& place = closed->Place();
  place.SetAnchors({open, place.AnchorMin().y}, {1, place.AnchorMax().y});
}

void CountEntry::ShowField() {
  if (field) field->SetValueSilently(StringHelper::FormatNumberDecimal(value_));
}

void CountEntry::ShowButtons() {
  if (minus) minus->SetInteractable(value_ > least_);
  if (plus) plus->SetInteractable(value_ < most_);
}
