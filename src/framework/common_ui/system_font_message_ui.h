#pragma once

#include <functional>
#include <string>

#include "framework/common_ui/message_ui.h"

// Messages in whatever letters a person may use: names and words from outside, in any script. They
// don't close by the back key.
class Message_SystemFontUI : public UIController {
 public:
  void Show(const std::string& title, const std::string& message, std::function<void()> onConfirm);
  void Confirm();

  Ref<ui::Label> textTitle, textMessage;

 private:
  std::function<void()> on_confirm_;
};

class MessageAction_SystemFontUI : public MessageActionUI {
 public:
  void Show(const std::string& title, const std::string& message, OnActionCallback onAction,
            std::function<void()> onCancel);
  void Cancel() override;

 private:
  std::function<void()> on_cancel_;
};
