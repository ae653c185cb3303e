#include "items/inventory/inventory_delete_multi_ui.h"

#include "framework/common_ui/dialog_anim.h"
#include "framework/string_helper.h"

UI_BIND(InventoryDeleteMultiUI, title, message, warning, maxCount, inputCount, Confirm, Close)

void InventoryDeleteMultiUI::Show(const std::string& strTitle, const std::string& strMsg,
                                  const std::string& warningMsg, int32_t count,
                                  std::function<void(int32_t)> onConfirm,
                                  std::function<void()> onClose) {
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onClose));
  _onConfirm = std::move(onConfirm);
  title->SetText(strTitle);
  message->SetText(strMsg);
  warning->SetText(warningMsg);
  maxCount->SetText(StringHelper::FormatNumberDecimal(count));
  inputCount->SetRange(0, count);
  inputCount->SetValue(0);
}

void InventoryDeleteMultiUI::Confirm() {
  _onConfirm(static_cast<int32_t>(inputCount->Value()));
}
