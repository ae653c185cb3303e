#pragma once

#include "framework/common_ui/hold_to_repeat.h"

class Object;

// Owns the counts, the preview and the request of a long press on an item.
class FastUseItemsDelegate {
 public:
  virtual ~FastUseItemsDelegate() = default;
  virtual int GetItemCount(int itemId) = 0;            // that the preview has left
  virtual int StartUseItem(Object& button) = 0;        // the item; 0 or less when it can't be used
  virtual void EndUseItem(int itemId, int count) = 0;  // the request, unless nothing was used
  virtual void RefreshUsed(int itemId, int count) = 0;
};

// Uses items while a button is held, faster and faster; the request goes out once, at the end.
class FastUseItems : public Component {
 public:
  void UseStart(Object& button);
  void UseEnd();
  bool IsHolding() const { return pace_.IsHolding(); }

  void OnFrame() override;
  void OnDisabled() override { UseEnd(); }

 protected:
  virtual FastUseItemsDelegate* Delegate() const = 0;
  virtual void Begin() = 0;                            // the state that the preview starts from
  virtual int RefreshHold(int itemId, int count) = 0;  // how many of `count` had an effect

 private:
  int UseItemHold(int count);

  HoldPace pace_;
  int used_ = 0;
  int item_ = 0;
};
