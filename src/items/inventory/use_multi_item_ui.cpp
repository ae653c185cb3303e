#include "items/inventory/use_multi_item_ui.h"

#include "framework/common_ui/dialog_anim.h"
#include "framework/item_texts.h"

UI_BIND(UseMultiItemUI, itemName, giftView, inputCount, ConfirmUse, Close)

void UseMultiItemUI::ShowUseItem(int32_t itemId, int32_t initCount, int32_t count,
                                 std::function<void(int32_t)> onUseItem,
                                 std::function<void()> onClose) {
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onClose));
  _onUseItem = std::move(onUseItem);
  const int32_t reward[] = {2, itemId, 1};
  itemName->SetText(UIHelper::GetRewardName(reward));
  giftView->ShowGift(reward);
  inputCount->SetRange(1, count);
  inputCount->SetValue(initCount);
  FitBoard(*this);
}

void UseMultiItemUI::ConfirmUse() {
  _onUseItem(static_cast<int32_t>(inputCount->Value()));
}
