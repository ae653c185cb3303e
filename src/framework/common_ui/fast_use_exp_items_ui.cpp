/*
 * Counts level and experience during a hold: Begin reads them once, and RefreshHold then adds to
 * its own copy.
 */
#include "framework/common_ui/fast_use_exp_items_ui.h"

#include "platform/view/bind.h"

UI_BIND(FastUseExpItemsUI)

void FastUseExpItemsUI::Begin() {
  level_ = delegate_->Level();
  level_max_ = delegate_->LevelMax();
  exp_sum_ = delegate_->ExpSum();
}

int FastUseExpItemsUI::RefreshHold(int itemId, int count) {
  const int64_t exp = delegate_->ExpPerItem(itemId);
  if (exp <= 0 || level_ >= level_max_) return 0;
  exp_sum_ += exp * count;
  while (level_ < level_max_ && exp_sum_ >= delegate_->ExpOfLevel(level_ + 1)) ++level_;
  if (level_ == level_max_) {
    // Items beyond the need aren't used: at 950, with 5 items of 100 and the top at 1200, the sum
    // is 250 over, so 3 are used.
    count -= static_cast<int>((exp_sum_ - delegate_->ExpOfLevel(level_max_)) / exp);
    delegate_->RefreshShowLevelExp(level_, 0, 0);
  } else {
    const int64_t begin = delegate_->ExpOfLevel(level_);
    delegate_->RefreshShowLevelExp(level_, exp_sum_ - begin,
                                   delegate_->ExpOfLevel(level_ + 1) - begin);
  }
  return count;
}
