/*
 * Moves labels and bars to a new value over the theme's "number" time, fast at first and slower
 * towards the end. ShowNumber keeps the state of a count in a component on the label's own object,
 * so a later call knows where the last one stood; ShowPart reads its start from the bar itself.
 */
#include "framework/kit/running_number.h"

#include "framework/tween.h"
#include "platform/core/object.h"
#include "platform/ui/movements.h"
#include "platform/view/theme.h"

namespace {

// Beside the label.
class RunningNumber : public Component {
 public:
  void Show(int64_t number, std::string (*words)(int64_t)) {
    const bool first = words_ == nullptr;
    words_ = words;
    // The first call goes on even with 0, which to_ already holds: the label has no text from here
    // yet.
    if (number == to_ && !first) return;
    from_ = std::exchange(to_, number);
    ui::Movements& movements = ui::Movements::Instance();
    if (first || !IsActiveAndEnabled() || movements.IsStill()) {
      movements.Stop(*this);
      return Write(1);
    }
    // A count that is interrupted goes on from the number in view: on its way from 0 to 100 and
    // now at 40, it runs from 40 to a new 200, not from 100.
    if (movements.IsRunning(*this)) from_ = shown_;
    movements.Run(*this, view::ThemeTime("number"), [this](float part) { Write(part); });
  }

 private:
  void Write(float part) {
    const double way = static_cast<double>(TweenFunc::tweenTo(part, TweenFunc::Cubic_EaseOut));
    // The end writes to_ itself, so rounding can't leave the label beside the number.
    shown_ = part < 1 ? from_ + std::llround(static_cast<double>(to_ - from_) * way) : to_;
    GetObject().Get<ui::Label>()->SetText(words_(shown_));
  }

  std::string (*words_)(int64_t) = nullptr;
  int64_t from_ = 0, to_ = 0, shown_ = 0;
};

}  // namespace

void ShowNumber(ui::Label& label, int64_t number, std::string (*words)(int64_t)) {
  label.GetObject().GetOrAdd<RunningNumber>().Show(number, words);
}

void ShowPart(ui::Image& bar, float part) {
  ui::Movements& movements = ui::Movements::Instance();
  // From 0.8 to 0.3 the bar starts at 0 and fills by 0.3.
  const float before = bar.FillAmount(), from = part < before ? 0 : before;
  // A full one may never have been told anything.
  if (before >= 1 || part == before || !bar.IsActiveAndEnabled() || movements.IsStill()) {
    movements.Stop(bar);
    return bar.SetFillAmount(part);
  }
  movements.Run(bar, view::ThemeTime("number"), [&bar, from, way = part - from](float over) {
    bar.SetFillAmount(from + way * TweenFunc::tweenTo(over, TweenFunc::Cubic_EaseOut));
  });
}
