#include "framework/common_ui/confirm_cost_ui.h"

#include "framework/common_ui/dialog_anim.h"
#include "platform/text/unicode.h"

UI_BIND(ConfirmCostUI, textTitle, textMessage, btnConfirm, objFree, itemCost, Confirm, Close)

void ConfirmCostUI::Show(const std::string& title, const std::string& message, int64_t cost,
                         Callback onConfirm, Callback onClose) {
  on_confirm_ = std::move(onConfirm);
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onClose));
  textTitle->SetText(text::Upper(title));
  textMessage->SetText(message);
  if (objFree) objFree->SetActive(cost == 0);
  itemCost->GetObject().SetActive(cost > 0);
}

void ConfirmCostUI::ShowResourceCost(const std::string& title, const std::string& message,
                                     int32_t resource, int64_t cost, int64_t available,
                                     Callback onConfirm, Callback onClose) {
  Show(title, message, cost, std::move(onConfirm), std::move(onClose));
  if (cost > 0) itemCost->ShowResourceCost(resource, cost, available);
}

void ConfirmCostUI::ShowItemCost(const std::string& title, const std::string& message, int32_t item,
                                 int64_t cost, int64_t available, Callback onConfirm,
                                 Callback onClose) {
  Show(title, message, cost, std::move(onConfirm), std::move(onClose));
  if (cost > 0) itemCost->ShowItemCost(item, cost, available);
}

void ConfirmCostUI::SetActionName(const std::string& name) {
  btnConfirm->SetText(text::Capitalize(name));
}

void ConfirmCostUI::Confirm() {
  const Callback confirm = on_confirm_;
  if (confirm) confirm();
}

void ConfirmCostUI::Close() {
  DialogAnim::Of(*this).Close();
}
