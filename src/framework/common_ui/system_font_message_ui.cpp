#include "framework/common_ui/system_font_message_ui.h"

#include "framework/common_ui/message_paper.h"

UI_BIND(Message_SystemFontUI, textTitle, textMessage, Confirm)
UI_BIND(MessageAction_SystemFontUI)

void Message_SystemFontUI::Show(const std::string& title, const std::string& message,
                                std::function<void()> onConfirm) {
  textTitle->SetText(title);
  textMessage->SetText(message);
  on_confirm_ = std::move(onConfirm);
  FitMessage(*this);
}

void Message_SystemFontUI::Confirm() {
  const auto confirm = on_confirm_;
  if (confirm) confirm();
}

void MessageAction_SystemFontUI::Show(const std::string& title, const std::string& message,
                                      OnActionCallback onAction, std::function<void()> onCancel) {
  Ask(title, message, std::move(onAction));
  on_cancel_ = std::move(onCancel);
}

void MessageAction_SystemFontUI::Cancel() {
  const auto cancel = on_cancel_;
  if (cancel) cancel();
}
