/*
 * Asks how many of an item to use, then hands the item and that number to item_use::OpenChests.
 */
#include "items/inventory/use_multi_item_ui.h"

#include "data/rules/rewards.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/item_texts.h"
#include "items/inventory/item_use.h"

UI_BIND(UseMultiItemUI, itemName, giftView, inputCount, ConfirmUse)

void UseMultiItemUI::ShowUseItem(int32_t itemId, int32_t initCount, int32_t count) {
  item_ = itemId;
  const int32_t reward[] = {reward::kItem, itemId, 1};
  itemName->SetText(UIHelper::GetRewardName(reward));
  giftView->ShowGift(reward);
  // The range comes first, so that the start value is set under this item's limits.
  inputCount->SetRange(1, count);
  inputCount->SetValue(initCount);
  FitBoard(*this);
}

void UseMultiItemUI::ConfirmUse() {
  item_use::OpenChests(item_, static_cast<int32_t>(inputCount->Value()), this);
}
