/*
 * Shortens a locally kept wait while an item is held.
 */
#include "framework/common_ui/fast_use_time_items_ui.h"

#include "data/player/server_clock.h"
#include "platform/view/bind.h"

UI_BIND(FastUseTimeItemsUI)

int FastUseTimeItemsUI::RefreshHold(int itemId, int count) {
  const int seconds = delegate_->TimePerItem(itemId);
  const int64_t now = ServerNow();
  if (seconds <= 0 || now >= finished_at_) return 0;
  finished_at_ -= int64_t{count} * seconds;
  // Takes off whole items of overshoot: with 100 seconds left, three items of 60 overshoot by 80,
  // so two count.
  if (finished_at_ < now) count -= static_cast<int>((now - finished_at_) / seconds);
  delegate_->RefreshShowTime(finished_at_);
  return count;
}
