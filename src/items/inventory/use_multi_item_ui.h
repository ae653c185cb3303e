#pragma once

#include "framework/common_ui/count_entry.h"
#include "framework/common_ui/gift_view.h"
#include "framework/ui_controller.h"
#include "platform/ui/label.h"

// How many of an item are used at once.
class UseMultiItemUI : public UIController {
 public:
  void ShowUseItem(int32_t itemId, int32_t initCount, int32_t count);
  void ConfirmUse();

  Ref<ui::Label> itemName;
  Ref<GiftView> giftView;
  Ref<CountEntry> inputCount;

 private:
  int32_t item_ = 0;
};
