/*
 * Opens the client's message, reward and question dialogs. Plain messages go straight to a screen,
 * while most questions pass through Put, which decides whether to ask at all, which dialog fits
 * and whether the player can pay. Ask runs its callback once Put reports agreement; AskThenRequest
 * goes on to Send, which leaves the dialog open until the server has answered. Two file-wide
 * values link these calls: the awaited answer, which holds back further requests, and the price
 * already named, which spares the player a second question.
 */
#include "framework/dialogs.h"

#include "data/player_settings.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "framework/awaited_answer.h"
#include "framework/common_ui/confirm_cost_ui.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/message_ui.h"
#include "framework/common_ui/receive_reward_ui.h"
#include "framework/common_ui/system_font_message_ui.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "models/mail.h"
#include "texts/common.h"

// --- Messages ---

void ShowMessage(const std::string& title, const std::string& message,
                 std::function<void()> closed) {
  OpenScreen<MessageUI>(WhenClosed{std::move(closed)}, title, message);
}
void ShowMessage(const std::string& title, const std::string& message, text::Side side,
                 float width) {
  OpenScreen<MessageUI>(title, message, side, width);
}

void ShowInfo(const std::string& title, const std::string& message, text::Side side, float width) {
  OpenScreen<MessageUI>(Template{"InfoUI"}, title, message, side, width);
}

void ShowMessageTimer(const std::string& title, const std::string& message, int64_t stopAt) {
  OpenScreen<MessageUI>(Template{"MessageTimerUI"}, &MessageUI::ShowTimer, title, message, stopAt);
}

void ShowSystemFontMessage(const std::string& title, const std::string& message,
                           std::function<void()> closed) {
  GameUI& ui = GameUI::Instance();
  ui.ShowUI(*ui.systemFontMessageUI, true, GameUI::UI_LAYER_POPUP);
  // Added only when there is one, since calling an empty std::function throws.
  if (closed) ui.systemFontMessageUI->closed.Add(nullptr, std::move(closed));
  ui.systemFontMessageUI->Show(title, message);
}

void ShowRewards(const Shared<const models::Gift>& gift, const std::string& title,
                 std::optional<bool> plays, const RewardMark& besides) {
  GameUI& ui = GameUI::Instance();
  // The lambda may run after this call has returned, so it holds its own copies of the gift, title
  // and mark; only `ui` is kept by reference.
  ui.SeeNext([=, &ui]() -> UIController* {
    ui.ShowUI(*ui.rewardsUI, true, GameUI::UI_LAYER_TUTORIAL);
    ui.rewardsUI->Show(gift.Get(), title, plays, besides);
    return ui.rewardsUI.Get();
  });
}

// --- Questions ---

namespace {

// 0 means that no price is named. It is one slot and not a stack: the end of any NamedPrice clears
// it.
int64_t named_price = 0;

AwaitedAnswer answer;  // to the last request that followed a question

// `asked`: the question's own dialog.
void Send(const Question& question, const Ref<UIController>& asked) {
  // Checked again here, because another request can go out while the question is open.
  if (IsAsking()) return;
  // Lives until `request` returns, so a cash question put during that call at no more than this
  // price can be skipped. Other resources name 0, which skips nothing.
  const NamedPrice named(question.resource == resource::kCash ? question.cost.value_or(0) : 0);
  // Takes copies of what it needs, as the answer can come after `question` is gone.
  question.request([asked, held = answer.Await(), asks = lost_answers::Await(asked.Get()),
                    closes = question.closes, goes = lost_answers::Await(question.closes.Get()),
                    after = question.after](bool success) {
    // Comes first, so that `after` can already send a request of its own.
    answer.Forget();
    if (!success || !GameUI::Exists()) return;
    if (asked) asked->Close();
    if (closes) closes->Close();
    if (after) after();
  });
}

// Hands `agreed` the question that is still open; none when it need not be asked.
using OnAgreed = std::function<void(Ref<UIController> asked)>;

void Put(const Question& question, OnAgreed agreed) {
  // Returns before the price is looked at: a cost without a message isn't checked here.
  if (question.message.empty()) return agreed(nullptr);
  const WhenClosed closed{question.closed};
  if (!question.cost) {
    const bool two = !question.other.empty();
    const Template from{two ? "MessageActionMultiUI" : "MessageActionUI"};
    if (question.asker) {
      return OpenScreen<MessageActionUI>(from, ClosesWith(question.asker), closed, question,
                                         std::move(agreed));
    }
    return OpenScreen<MessageActionUI>(from, closed, question, std::move(agreed));
  }
  const int32_t resource = question.resource, action = question.actionId;
  const auto has_enough = [resource, cost = *question.cost] {
    return UIHelper::CheckRequireResources(cost, stock::GetResourceAvailable(resource), resource,
                                           true);
  };
  if (action == 0) {  // whoever has too little may still read what it would be for
    return OpenScreen<ConfirmCostUI>(closed, question,
                                     [has_enough, agreed = std::move(agreed)](const auto& asked) {
                                       // With too little, `agreed` isn't called and nothing here
                                       // closes the question.
                                       if (has_enough()) agreed(asked);
                                     });
  }
  if (!has_enough()) return;
  // With 50 named, a cost of 50 passes unasked, while 60 is left to the player's settings.
  const bool named = named_price > 0 && *question.cost <= named_price;
  if (named || !PlayerSettings::ActionNeedShowConfirmCash(action, *question.cost)) {
    return agreed(nullptr);
  }
  OpenScreen<ConfirmCash2UI>(closed, question, std::move(agreed));
}

}  // namespace

NamedPrice::NamedPrice(int64_t price) {
  named_price = price;
}
NamedPrice::~NamedPrice() {
  named_price = 0;
}

void Ask(Question question, std::function<void()> agreed) {
  // `asked` is null when Put had nothing to ask.
  Put(question, [agreed = std::move(agreed)](const Ref<UIController>& asked) {
    if (asked) asked->Close();
    agreed();
  });
}

void ShowSystemFontMessageAction(const Question& question, std::function<void()> agreed) {
  GameUI& ui = GameUI::Instance();
  ui.ShowUI(*ui.systemFontMessageActionUI, true, GameUI::UI_LAYER_POPUP);
  ui.systemFontMessageActionUI->Show(question, [agreed = std::move(agreed)](const auto& asked) {
    asked->Close();
    agreed();
  });
}

void AskThenRequest(Question question) {
  if (IsAsking()) return;
  // Unlike Ask, this doesn't close the question on agreement; Send does so on success. The lambda
  // copies `question` because the player may agree after this function has returned.
  Put(question, [question](const Ref<UIController>& asked) { Send(question, asked); });
}

bool IsAsking() {
  return answer.IsAwaited();
}

void ShowBuyMoreCurrency(bool isCash) {
  Ask({.title = texts::Notice(),
       .message = isCash ? texts::MoreCashMessage() : texts::MoreEnvelopesMessage(),
       .has_no = false},
      [] { OpenScreen(Template{"PaymentUI"}); });
}
