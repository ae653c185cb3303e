/*
 * Uses up items while a button is held. UseStart uses the first at once, OnFrame more at the given
 * pace, and UseEnd reports the sum.
 */
#include "framework/common_ui/fast_use_items.h"

#include <algorithm>

#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/view/bind.h"

UI_BIND(FastUseItems, UseStart, UseEnd)

void FastUseItems::UseStart(Object& button) {
  if (IsHolding() || Delegate() == nullptr) return;
  item_ = Delegate()->StartUseItem(button);
  if (item_ <= 0) return;
  pace_.Begin();
  // Comes before the first use, since RefreshHold may count from what Begin reads.
  Begin();
  used_ = UseItemHold(1);
}

// Letting go always ends the hold; the owner hears of it also when nothing was used.
void FastUseItems::UseEnd() {
  if (!IsHolding()) return;
  pace_.End();
  Delegate()->EndUseItem(item_, used_);
}

void FastUseItems::OnFrame() {
  if (!IsHolding()) return;
  // GetItemCount has to fall with what RefreshUsed reports, or the hold outruns the stock.
  if (Delegate()->GetItemCount(item_) <= 0) return UseEnd();
  if (const int count = pace_.Step(clocks::FrameSeconds()); count > 0) used_ += UseItemHold(count);
}

int FastUseItems::UseItemHold(int count) {
  count = std::min(count, Delegate()->GetItemCount(item_));
  if (count <= 0) return 0;
  count = RefreshHold(item_, count);
  Delegate()->RefreshUsed(item_, count);
  return count;
}
