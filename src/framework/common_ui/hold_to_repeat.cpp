/*
 * Turns a resting finger into repeats: the touch sends the first, then each frame's time goes to
 * the pace, which answers how many more to send.
 */
#include "framework/common_ui/hold_to_repeat.h"

#include <algorithm>
#include <array>

#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/ui/pointers.h"
#include "platform/ui/selectable.h"
#include "platform/view/bind.h"

UI_BIND(HoldToRepeat, repeat, end)

int HoldPace::Step(float seconds) {
  constexpr float kBeforeRepeat = 0.5f, kStep = 0.2f;
  constexpr int kStepsPerBatchSize = 6;
  constexpr std::array ConfigHoldUsedItems = {1, 2, 5, 10, 20, 30, 40, 50};
  if (!holding_) return 0;
  held_ += seconds;
  if (!repeating_) {
    if (held_ <= kBeforeRepeat) return 0;
    repeating_ = true;
    held_ = 0;
    ui::Pointers::Instance().KeepPressed();  // no list may end it
    return 0;
  }
  // One frame brings one batch at most, however long it took.
  if (held_ <= kStep) return 0;
  held_ = 0;
  // The batch grows before it is returned, so five steps bring 1, the next six 2, then 5, up to
  // 50.
  if (++steps_ == kStepsPerBatchSize) {
    steps_ = 0;
    batch_ = std::min(batch_ + 1, ConfigHoldUsedItems.size() - 1);
  }
  return ConfigHoldUsedItems[batch_];
}

void HoldToRepeat::OnPointerDown(const ui::PointerEvent&) {
  const auto* button = GetObject().Get<ui::Selectable>();
  if (button != nullptr && !button->CanBeTapped()) return;
  pace_.Begin();
  repeat(1);
}

void HoldToRepeat::OnFrame() {
  if (const int count = pace_.Step(clocks::FrameSeconds()); count > 0) repeat(count);
}

void HoldToRepeat::End() {
  // Lifting and disabling both come here; the end is told once a hold.
  if (!pace_.IsHolding()) return;
  pace_.End();
  end();
}
