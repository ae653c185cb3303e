#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/ui_controller.h"
#include "platform/ui/button.h"
#include "platform/view/bind.h"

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

class MessageAction_SystemFontUI : public UIController {
 public:
  using OnActionCallback = std::function<void(MessageAction_SystemFontUI&, int index)>;
  void Show(const std::string& title, const std::string& message, OnActionCallback onAction,
            std::function<void()> onCancel);
  void SetNameActions(const std::vector<std::string>& names);
  void SetNameCancel(const std::string& name);  // an empty one hides the button
  void OnAction(int idx);
  void Cancel();

  Ref<ui::Label> textTitle, textMessage;
  Refs<ui::Button> btnActions;
  Ref<ui::Button> btnCancel;

 private:
  OnActionCallback on_action_;
  std::function<void()> on_cancel_;
};
