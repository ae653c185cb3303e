#include "framework/common_ui/system_font_message_ui.h"

#include "framework/common_ui/message_paper.h"
#include "platform/core/object.h"
#include "platform/text/unicode.h"

UI_BIND(Message_SystemFontUI, textTitle, textMessage, Confirm)
UI_BIND(MessageAction_SystemFontUI, textTitle, textMessage, btnActions, btnCancel, OnAction, Cancel)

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
  textTitle->SetText(title);
  textMessage->SetText(message);
  on_action_ = std::move(onAction);
  on_cancel_ = std::move(onCancel);
  FitMessage(*this);
}

void MessageAction_SystemFontUI::SetNameActions(const std::vector<std::string>& names) {
  for (size_t i = 0; i < names.size(); ++i) {
    if (const Ref<ui::Button> button = btnActions[static_cast<int>(i)]) {
      button->SetText(text::Capitalize(names[i]));
    }
  }
}

void MessageAction_SystemFontUI::SetNameCancel(const std::string& name) {
  btnCancel->GetObject().SetActive(!name.empty());
  if (!name.empty()) btnCancel->SetText(text::Capitalize(name));
}

void MessageAction_SystemFontUI::OnAction(int idx) {
  const auto act = on_action_;
  if (act) act(*this, idx);
}

void MessageAction_SystemFontUI::Cancel() {
  const auto cancel = on_cancel_;
  if (cancel) cancel();
}
