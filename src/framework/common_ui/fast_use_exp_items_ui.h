#pragma once

#include <cstdint>

#include "framework/common_ui/fast_use_items.h"

class FastUseExpItemsDelegate : public FastUseItemsDelegate {
 public:
  virtual int Level() = 0;
  virtual int LevelMax() = 0;
  virtual int64_t ExpSum() = 0;
  virtual int64_t ExpOfLevel(int level) = 0;  // experience in all, to reach `level`
  virtual int ExpPerItem(int itemId) = 0;
  // `exp` and `exp_of_level` are 0 at the highest level.
  virtual void RefreshShowLevelExp(int level, int64_t exp, int64_t exp_of_level) = 0;
};

// Items that add experience: to a hero, to a guild's research.
class FastUseExpItemsUI : public FastUseItems {
 public:
  void SetDelegate(FastUseExpItemsDelegate* useItemDelegate) { delegate_ = useItemDelegate; }

 protected:
  FastUseItemsDelegate* Delegate() const override { return delegate_; }
  void Begin() override;
  int RefreshHold(int itemId, int count) override;

 private:
  FastUseExpItemsDelegate* delegate_ = nullptr;
  int level_ = 0;
  int level_max_ = 0;
  int64_t exp_sum_ = 0;
};
