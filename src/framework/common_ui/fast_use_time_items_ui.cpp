#include "framework/common_ui/fast_use_time_items_ui.h"

#include <algorithm>
#include <array>

#include "data/player/server_clock.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/view/bind.h"

UI_BIND(FastUseTimeItemsUI, UseStart, UseEnd)

namespace {
constexpr float kBeforeRepeat = 0.5f;
constexpr float kStep = 0.2f;
constexpr int kStepsPerBatchSize = 6;
constexpr std::array ConfigHoldUsedItems = {1, 2, 5, 10, 20, 30, 40, 50};
}  // namespace

void FastUseTimeItemsUI::UseStart(Object& button) {
  if (holding_ || delegate_ == nullptr) return;
  item_ = delegate_->StartUseItem(button);
  if (item_ <= 0) return;
  holding_ = true;
  repeating_ = false;
  held_ = 0;
  steps_ = 0;
  batch_ = 0;
  finished_at_ = delegate_->FinishedAt();
  used_ = Use(1);
}

// Letting go always ends the hold; the owner hears of it also when nothing was used.
void FastUseTimeItemsUI::UseEnd() {
  if (!holding_) return;
  holding_ = false;
  delegate_->EndUseItem(item_, used_);
}

void FastUseTimeItemsUI::OnFrame() {
  if (!holding_) return;
  if (delegate_->GetItemCount(item_) <= 0) return UseEnd();
  held_ += clocks::FrameSeconds();
  if (!repeating_) {
    if (held_ <= kBeforeRepeat) return;
    repeating_ = true;
    held_ = 0;
    return;
  }
  if (held_ <= kStep) return;
  held_ = 0;
  if (++steps_ == kStepsPerBatchSize) {
    steps_ = 0;
    batch_ = std::min(batch_ + 1, ConfigHoldUsedItems.size() - 1);
  }
  used_ += Use(ConfigHoldUsedItems[batch_]);
}

int FastUseTimeItemsUI::Use(int count) {
  count = std::min(count, delegate_->GetItemCount(item_));
  const int seconds = delegate_->TimePerItem(item_);
  const int64_t now = ServerClock::ServerNow();
  if (count <= 0 || seconds <= 0 || now >= finished_at_) return 0;
  finished_at_ -= int64_t{count} * seconds;
  if (finished_at_ < now) count -= static_cast<int>((now - finished_at_) / seconds);
  delegate_->RefreshShowTime(finished_at_);
  delegate_->RefreshUsed(item_, count);
  return count;
}
