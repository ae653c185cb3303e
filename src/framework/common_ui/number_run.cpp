/*
 * Shows a number that counts up through a row of digit labels, and a timer that alternates between
 * rest and readiness. SetValue and OnEnabled both lead to RefreshNumber, which either jumps to
 * Value or starts Run; each step ends in RefreshText. ShowTimer stores a schedule in server time,
 * and RefreshTimer works out afresh from it which phase is on and how much of it is left, so no
 * countdown is kept between calls.
 */
#include "framework/common_ui/number_run.h"

#include <cctype>

#include "data/player/server_clock.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "platform/core/object.h"
#include "platform/ui/canvas.h"

UI_BIND(NumberRun, Value, elements)
UI_BIND(RunningReadyItemTimer, TimerId, textTimer, cooldownProgress, readyProgress, readyEffect)

// What was hidden meanwhile doesn't run.
void NumberRun::OnEnabled() {
  // current_value_ starts at -1, so the first enabling writes even a Value of 0, for which
  // SetValue returns early.
  RefreshNumber(false);
}

void NumberRun::SetValue(int32_t value, bool run) {
  if (value == Value) return;
  Value = value;
  RefreshNumber(run);
}

void NumberRun::RefreshNumber(bool run) {
  if (Value == current_value_) return;
  // Only growth on a visible number is run; a fall, a hidden number or run == false jumps straight
  // to the end.
  if (run && IsActiveAndEnabled() && current_value_ < Value) {
    StartTask(Run());
    return;
  }
  current_value_ = Value;
  RefreshText();
}

Task NumberRun::Run() {
  const int32_t step = current_value_ > Value ? -1 : 1;
  // Value is read anew at each step, so a jump made during the wait ends the run. From 5 to 8 it
  // shows 6, 7 and 8, a tenth of a second apart.
  while (current_value_ != Value) {
    current_value_ += step;
    RefreshText();
    co_await Seconds(0.1f);
  }
}

void NumberRun::RefreshText() {
  const std::string text = StringHelper::FormatNumberDecimal(current_value_);
  // Measured once, before the loop below writes widths into the same label.
  if (digit_ == 0) digit_ = elements[0]->GetObject().Place().Wish().size.x;
  // Labels are added but not removed; those beyond the text are hidden below and serve again for a
  // longer number.
  while (elements.Count() < std::ssize(text)) {
    Object& first = elements[0]->GetObject();
    elements.Add(*first.Clone(*first.Parent()).Get<ui::Label>());
  }
  for (int i = 0; i < elements.Count(); ++i) {
    const bool shown = i < std::ssize(text);
    elements[i]->SetShown(shown);
    if (!shown) continue;
    // One byte goes to each label, so the text must consist of one-byte signs.
    const std::string_view sign = std::string_view(text).substr(static_cast<size_t>(i), 1);
    elements[i]->SetText(sign);
    Transform& place = elements[i]->GetObject().Place();
    LayoutWish wish = place.Wish();
    wish.size.x = std::isdigit(static_cast<unsigned char>(sign[0])) ? digit_ : digit_ / 2;
    place.SetWish(wish);
  }
}

void RunningReadyItemTimer::ShowTimer(int64_t stopAt, int32_t cooldown_seconds,
                                      int32_t ready_seconds) {
  lock_to_ = stopAt;
  cooldown_time_ = cooldown_seconds;
  ready_time_ = ready_seconds;
  // stopAt is the moment the first rest ends; zero or less means no timer and makes the group
  // transparent.
  if (stopAt > 0) return RefreshTimer();
  running_timer_ = running_ready_ = false;
  GetObject().GetOrAdd<ui::CanvasGroup>().alpha = 0;
}

int64_t RunningReadyItemTimer::StopTime(int64_t now) const {
  const int64_t cycle = int64_t{cooldown_time_} + ready_time_;
  if (lock_to_ == 0 || cycle <= 0) return 0;
  // With a first rest ending at 1000, 60 s of rest and 30 s of readiness, 1200 gives 1000 + 200 /
  // 90 * 90 = 1180.
  return now <= lock_to_ ? lock_to_ : lock_to_ + (now - lock_to_) / cycle * cycle;
}

void RunningReadyItemTimer::RefreshTimer() {
  running_timer_ = running_ready_ = false;
  const int64_t now = ServerNow();
  const int64_t begin = StopTime(now);
  if (begin == 0) return;
  int64_t left = begin - now;  // of the rest
  // From 1180 on, 1200 leaves -20, and 30 - 20 > 0 means ready. At 1220 it is -40: readiness is
  // over, and -40 + 90 = 50 s of rest remain.
  if (left <= 0) {
    running_ready_ = ready_time_ + left > 0;
    left += int64_t{ready_time_} + cooldown_time_;
  }
  running_timer_ = !running_ready_ && left > 0;
  if (running_timer_) textTimer->SetText(UIHelper::RunningTimer3(left));
  if (!running_timer_ && !running_ready_) return;

  GetObject().GetOrAdd<ui::CanvasGroup>().alpha = running_timer_ ? 1 : 0;
  cooldownProgress->SetShown(running_timer_);
  readyEffect->SetActive(running_ready_);
  readyProgress->SetShown(running_ready_);
  const double exact = ServerNow2();
  const auto part = [exact](int64_t end, int32_t length) {
    return length > 0 ? static_cast<float>((static_cast<double>(end) - exact) / length) : 0;
  };
  if (running_timer_) {
    // During the first rest begin is itself the end; later the rest ends a whole cycle after
    // begin, as 1270 for 1180.
    const int64_t end = begin + (now > begin ? int64_t{cooldown_time_} + ready_time_ : 0);
    cooldownProgress->SetFillAmount(part(end, cooldown_time_));
  } else {
    readyProgress->SetValue(part(begin + ready_time_, ready_time_));
  }
}
