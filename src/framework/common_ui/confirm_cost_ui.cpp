/*
 * Puts a question with its price and passes a yes on to the caller. The cash variant first stores
 * whether to ask again for this action and price.
 */
#include "framework/common_ui/confirm_cost_ui.h"

#include "data/player_settings.h"
#include "data/rules/stock.h"
#include "framework/common_ui/message_paper.h"
#include "platform/text/unicode.h"

UI_BIND(ConfirmCostUI, textTitle, textMessage, btnConfirm, objFree, itemCost, Confirm)
UI_BIND(ConfirmCash2UI, toggleNoAskAgain)

void ConfirmCostUI::OnCreated() {
  // Read before a Show overwrites it, so that a later question without its own word gets it back.
  usual_yes_ = btnConfirm->Text();
}

void ConfirmCostUI::Show(const Question& question, std::function<void(Ref<UIController>)> agreed) {
  agreed_ = std::move(agreed);
  textTitle->SetText(text::Upper(question.title));
  textMessage->SetText(question.message);
  btnConfirm->SetText(question.yes.empty() ? usual_yes_ : text::Capitalize(question.yes));
  const int64_t cost = *question.cost;
  if (objFree) objFree->SetActive(cost == 0);
  itemCost->SetShown(cost > 0);
  const int64_t owned = stock::GetResourceAvailable(question.resource);
  if (cost > 0) itemCost->ShowResourceCost(question.resource, cost, owned);
  btnConfirm->SetTooDear(cost > owned);
  FitMessage(*this);
}

void ConfirmCostUI::Confirm() {
  // The copy outlives the dialog's removal, which clears agreed_ while the call may still run.
  const auto agreed = agreed_;
  agreed(this);
}

// Not virtual: called through a ConfirmCostUI, it would leave action_ and price_ unset.
void ConfirmCash2UI::Show(const Question& question, std::function<void(Ref<UIController>)> agreed) {
  action_ = question.actionId;
  price_ = *question.cost;
  ConfirmCostUI::Show(question, std::move(agreed));
}

void ConfirmCash2UI::Confirm() {
  PlayerSettings::SetActionNeedShowConfirmCash(action_, price_, !toggleNoAskAgain->IsOn());
  ConfirmCostUI::Confirm();
}
