#pragma once

#include <cstdint>

#include "platform/core/component.h"

class Object;

// Owns the counts, the preview and the request of a long press on a time item.
class FastUseTimeItemsDelegate {
 public:
  virtual ~FastUseTimeItemsDelegate() = default;
  virtual int64_t FinishedAt() = 0;
  virtual int GetItemCount(int itemId) = 0;
  virtual int TimePerItem(int itemId) = 0;
  virtual int StartUseItem(Object& button) = 0;  // the item; 0 or less when it can't be used
  virtual void EndUseItem(int itemId, int count) = 0;
  virtual void RefreshUsed(int itemId, int count) = 0;
  virtual void RefreshShowTime(int64_t finishedAt) = 0;
};

// Uses items while a button is held, faster and faster; the request goes out once, at the end.
class FastUseTimeItemsUI : public Component {
 public:
  void SetDelegate(FastUseTimeItemsDelegate* useItemDelegate) { delegate_ = useItemDelegate; }
  void UseStart(Object& button);
  void UseEnd();
  bool IsHolding() const { return holding_; }

  void OnFrame() override;
  void OnDisabled() override { UseEnd(); }

 private:
  int Use(int count);

  FastUseTimeItemsDelegate* delegate_ = nullptr;
  bool holding_ = false;
  bool repeating_ = false;
  float held_ = 0;  // until the repeat starts, then since the last step
  int steps_ = 0;   // since the batches last grew
  size_t batch_ = 0;
  int used_ = 0;
  int item_ = 0;
  int64_t finished_at_ = 0;
};
