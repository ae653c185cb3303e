/*
 * Previews a shortened wait during a hold: Begin copies the finish time, and RefreshHold lowers
 * that copy and shows it through the delegate.
 */
#pragma once

#include <cstdint>

#include "framework/common_ui/fast_use_items.h"

class FastUseTimeItemsDelegate : public FastUseItemsDelegate {
 public:
  virtual int64_t FinishedAt() = 0;
  virtual int TimePerItem(int itemId) = 0;
  virtual void RefreshShowTime(int64_t finishedAt) = 0;
};

// Items that shorten a wait.
class FastUseTimeItemsUI : public FastUseItems {
 public:
  // Not owned; it has to be set before a hold, as Begin uses it unchecked.
  void SetDelegate(FastUseTimeItemsDelegate* useItemDelegate) { delegate_ = useItemDelegate; }

 protected:
  FastUseItemsDelegate* Delegate() const override { return delegate_; }
  void Begin() override { finished_at_ = delegate_->FinishedAt(); }
  int RefreshHold(int itemId, int count) override;

 private:
  FastUseTimeItemsDelegate* delegate_ = nullptr;
  int64_t finished_at_ = 0;
};
