#include "framework/common_ui/message_ui.h"

#include "data/player/server_clock.h"
#include "framework/common_ui/message_paper.h"
#include "framework/ui_helper.h"
#include "platform/core/clock.h"
#include "platform/text/unicode.h"

UI_BIND(MessageUI, background, textTitle, textMessage, textTimer, Confirm, Cancel)
UI_BIND(MessageActionUI, textTitle, textMessage, btnActions, btnCancel, OnAction, Cancel)
UI_BIND(InputDialogUI, title, message, inputField, Confirm)

namespace {

void Align(ui::Label& label, text::Side side) {
  text::Style style = label.Style();
  style.across = side;
  label.SetStyle(style);
}

void Dress(ui::Button& button, GameAssets::ButtonType type) {
  const GameAssets::ButtonSprites sprites = GameAssets::GetButtonSprites(type);
  button.SetSprites({sprites.highlighted, sprites.pressed, sprites.disabled});
}

// In the upper right corner, where there is an ornament otherwise.
void ShowCloseButton(const UIController& dialog, bool shown) {
  if (Object* close = dialog.GetObject().FindBelow("close")) close->SetActive(shown);
  if (Object* corner = dialog.GetObject().FindBelow("corner")) corner->SetActive(!shown);
}

}  // namespace

void MessageUI::Show(const std::string& title, const std::string& message, Callback onConfirm,
                     Callback onCancel) {
  Show(title, message, text::Side::Middle, kWidth, std::move(onConfirm), std::move(onCancel));
}

void MessageUI::Show(const std::string& title, const std::string& message, text::Side alignment,
                     float width, Callback onConfirm, Callback onCancel) {
  if (background) background->Place().SetWidth(width);
  textTitle->SetText(title);
  textMessage->SetText(message);
  Align(*textMessage, alignment);
  on_confirm_ = onConfirm;
  on_cancel_ = onCancel;
  running_ = false;
  FitMessage(*this);
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(onCancel ? onCancel : onConfirm);
}

void MessageUI::ShowTimer(const std::string& title, const std::string& message, int64_t stopAt,
                          Callback onConfirm, Callback onCancel) {
  Show(title, message, std::move(onConfirm), std::move(onCancel));
  stop_at_ = stopAt;
  if (textTimer) textTimer->GetObject().SetActive(true);
  FitMessage(*this);
  DrawTimer();
}

void MessageUI::DrawTimer() {
  second_ = static_cast<int64_t>(clocks::GameSeconds());
  const int64_t left = stop_at_ - ServerNow();
  running_ = left >= 0;
  if (!running_) return Confirm();
  if (textTimer) textTimer->SetText(UIHelper::RunningTimer(left));
}

void MessageUI::OnUIRefresh() {
  if (running_ && static_cast<int64_t>(clocks::GameSeconds()) != second_) DrawTimer();
}

void MessageUI::SetTimerColor(Color color) {
  if (textTimer) textTimer->SetColor(color);
}

void MessageUI::Confirm() {
  if (!on_cancel_) return DialogAnim::Of(*this).Close();
  const Callback confirm = on_confirm_;
  if (confirm) confirm();
}

void MessageUI::Cancel() {
  if (on_cancel_) DialogAnim::Of(*this).Close();
}

void MessageActionUI::Ask(const std::string& title, const std::string& message,
                          OnActionCallback onAction) {
  textTitle->SetText(title);
  textMessage->SetText(message);
  on_action_ = std::move(onAction);
  FitMessage(*this);
}

void MessageActionUI::Show(const std::string& title, const std::string& message,
                           OnActionCallback onAction, std::function<void()> onCancel) {
  Ask(title, message, std::move(onAction));
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onCancel));
}

void MessageActionUI::SetNameActions(const std::vector<std::string>& names) {
  for (size_t i = 0; i < names.size(); ++i) {
    if (const Ref<ui::Button> button = btnActions[static_cast<int>(i)]) {
      button->SetText(text::Capitalize(names[i]));
    }
  }
}

void MessageActionUI::SetNameCancel(const std::string& name) {
  btnCancel->GetObject().SetActive(!name.empty());
  if (!name.empty()) btnCancel->SetText(text::Capitalize(name));
  ShowCloseButton(*this, name.empty());  // who doesn't agree needs a way out
}

void MessageActionUI::SetTypeActions(const std::vector<GameAssets::ButtonType>& types) {
  for (size_t i = 0; i < types.size(); ++i) {
    if (const Ref<ui::Button> button = btnActions[static_cast<int>(i)]) Dress(*button, types[i]);
  }
}

void MessageActionUI::SetTypeCancel(GameAssets::ButtonType type) {
  Dress(*btnCancel, type);
}

void MessageActionUI::SetMessageAlignment(text::Side alignment) {
  Align(*textMessage, alignment);
}

void MessageActionUI::OnAction(int idx) {
  const OnActionCallback act = on_action_;
  if (act) act(*this, idx);
}

void MessageActionUI::Cancel() {
  DialogAnim::Of(*this).Close();
}

void InputDialogUI::Show(const std::string& strTitle, const std::string& strMsg,
                         std::function<void(const std::string&)> onConfirm,
                         std::function<void()> onClose, IInputDialogVerify* verify) {
  on_confirm_ = std::move(onConfirm);
  verifier_ = verify;
  title->SetText(strTitle);
  message->SetText(strMsg);
  ShowCloseButton(*this, onClose != nullptr);  // nobody gets away from some questions
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onClose));
}

void InputDialogUI::SetTextPlaceholder(const std::string& text) {
  inputField->SetPlaceholder(text);
}

void InputDialogUI::Confirm() {
  const std::string text = inputField->Value();
  if (verifier_ == nullptr || !verifier_->VerifyInput(text)) return;
  const auto confirm = on_confirm_;
  confirm(text);
}
