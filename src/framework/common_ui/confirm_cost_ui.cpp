#include "framework/common_ui/confirm_cost_ui.h"

#include "data/player/player_model.h"
#include "data/rules/resources.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/message_paper.h"
#include "models/player.h"
#include "platform/text/unicode.h"

UI_BIND(ConfirmCostUI, textTitle, textMessage, btnConfirm, objFree, itemCost, Confirm)
UI_BIND(ConfirmCash2UI, textTitle, textMessage, costCash, toggleNoAskAgain, Confirm)

void ConfirmCostUI::Show(const std::string& title, const std::string& message, int64_t cost,
                         Callback onConfirm, Callback onClose) {
  on_confirm_ = std::move(onConfirm);
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onClose));
  textTitle->SetText(title);
  textMessage->SetText(message);
  if (objFree) objFree->SetActive(cost == 0);
  itemCost->GetObject().SetActive(cost > 0);
  FitMessage(*this);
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

void ConfirmCash2UI::Show(const std::string& title, const std::string& message, int64_t cash,
                          OnConfirm onConfirm, std::function<void()> onClose, bool useCash) {
  on_confirm_ = std::move(onConfirm);
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onClose));
  textTitle->SetText(title);
  textMessage->SetText(message);
  const models::Game& game = Player().Game();
  costCash->ShowResourceCost(useCash ? resource::kCash : resource::kHungBao, cash,
                             useCash ? game.Cash() : game.HungBao());
  FitMessage(*this);
}

void ConfirmCash2UI::Confirm() {
  const OnConfirm confirm = on_confirm_;
  if (confirm) confirm(toggleNoAskAgain->IsOn());
}
