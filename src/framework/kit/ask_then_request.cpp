/*
 * Leads a question through the dialog that suits it, or past any dialog, to a single request.
 * AskThenRequest moves the question into shared ownership, because the dialog's callbacks and the
 * server's answer use it after the call has returned. The ways that go on to a request meet in
 * Send, which marks it as awaited, and IsAsking reads that mark.
 */
#include "framework/kit/ask_then_request.h"

#include <memory>

#include "data/player_settings.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "framework/common_ui/confirm_cost_ui.h"
#include "framework/common_ui/game_ui.h"
#include "framework/ui_helper.h"
#include "texts/common.h"

namespace {

// The answer holds it: a request that is dropped with its connection is awaited no longer.
std::weak_ptr<const bool> awaited;

// `asked`: the question's own dialog.
void Send(const std::shared_ptr<Question>& question, Ref<UIController> asked) {
  // Checked again here because nothing is awaited while the dialog is open: a second tap on its
  // button would otherwise send the request twice.
  if (IsAsking()) return;
  const auto answer = std::make_shared<const bool>(true);
  // Set before the request goes out, so that an answer arriving at once can still clear it.
  awaited = answer;
  question->request([question, asked, answer](bool success) {
    // Cleared before anything else, on a refusal too, so that `after` can already ask the next
    // question.
    awaited.reset();
    if (!success || !GameUI::Exists()) return;
    GameUI& ui = GameUI::Instance();
    if (asked) ui.ReleaseUI(asked.Get(), true);
    if (question->closes) {
      auto* dialog = question->closes->GetObject().Get<DialogAnim>();
      if (dialog != nullptr) dialog->Close();
    }
    if (question->after) question->after();
  });
}

int64_t Has(int32_t resource) {
  return stock::GetResourceAvailable(resource);
}

}  // namespace

bool IsAsking() {
  return !awaited.expired();
}

void AskThenRequest(Question asked) {
  if (IsAsking()) return;
  const auto question = std::make_shared<Question>(std::move(asked));
  // Without a message the request goes out at once, and neither the price nor the stock is looked
  // at here.
  if (question->message.empty()) return Send(question, nullptr);
  GameUI& ui = GameUI::Instance();
  if (question->cost <= 0) {
    return ui.ShowMessageAction(
        question->title, question->message,
        [question](MessageActionUI& dialog) {
          dialog.SetNameActions({question->yes.empty() ? texts::Agree() : question->yes});
          dialog.SetNameCancel(texts::Cancel());
        },
        [question](MessageActionUI& dialog, int) { Send(question, &dialog); });
  }
  // The stock is checked before a dialog with a price opens; if it falls short, nothing is asked
  // or sent.
  if (!UIHelper::CheckRequireResources(question->cost, Has(question->resource), question->resource,
                                       true)) {
    return;
  }
  const int32_t action = question->actionId;
  if (question->resource == resource::kCash && action != 0) {
    // The player has chosen not to be asked about this action, so it is sent without a dialog.
    if (!PlayerSettings::ActionNeedShowConfirmCash(action, question->cost))
      return Send(question, nullptr);
    return ui.ShowConfirmCash2(question->title, question->message, question->cost, nullptr,
                               [question, action](ConfirmCash2UI& dialog, bool noAskAgain) {
                                 // The setting says whether to ask, the dialog whether not to,
                                 // hence the negation. It is saved before sending, so it holds
                                 // even if the server refuses.
                                 PlayerSettings::SetActionNeedShowConfirmCash(
                                     action, question->cost, !noAskAgain);
                                 Send(question, &dialog);
                               });
  }
  ui.ShowConfirmCost(
      question->title, question->message, question->resource, question->cost,
      Has(question->resource),
      [question](ConfirmCostUI& dialog) {
        if (!question->yes.empty()) dialog.SetActionName(question->yes);
      },
      [question](ConfirmCostUI& dialog) { Send(question, &dialog); });
}
