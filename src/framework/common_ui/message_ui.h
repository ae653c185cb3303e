#pragma once

#include <functional>
#include <string>
#include <vector>

#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/ui_controller.h"
#include "platform/ui/button.h"
#include "platform/ui/input_field.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// One message and a button, with or without a countdown after which it confirms itself.
class MessageUI : public UIController {
 public:
  using Callback = std::function<void()>;
  static constexpr float kWidth = 610;

  // With `onCancel`, confirming leaves the dialog open and closing cancels.
  void Show(const std::string& title, const std::string& message, Callback onConfirm,
            Callback onCancel = nullptr);
  void Show(const std::string& title, const std::string& message, text::Side alignment, float width,
            Callback onConfirm, Callback onCancel = nullptr);
  void ShowTimer(const std::string& title, const std::string& message, int64_t stopAt,
                 Callback onConfirm, Callback onCancel = nullptr);
  void SetTimerColor(Color color);
  void Confirm();
  void Cancel();

  Maybe<Object> background;
  Ref<ui::Label> textTitle, textMessage;
  Maybe<ui::Label> textTimer;

 protected:
  void OnUIRefresh() override;

 private:
  void DrawTimer();

  Callback on_confirm_, on_cancel_;
  int64_t stop_at_ = 0;
  bool running_ = false;
  int64_t second_ = 0;
};

// A question with up to so many answers as its template has buttons, and a way out.
class MessageActionUI : public UIController {
 public:
  using OnActionCallback = std::function<void(MessageActionUI&, int index)>;

  void Show(const std::string& title, const std::string& message, OnActionCallback onAction,
            std::function<void()> onCancel);
  void SetNameActions(const std::vector<std::string>& names);
  void SetNameCancel(const std::string& name);  // an empty one hides the button
  void SetTypeActions(const std::vector<GameAssets::ButtonType>& types);
  void SetTypeCancel(GameAssets::ButtonType type);
  void SetMessageAlignment(text::Side alignment);
  void OnAction(int idx);
  virtual void Cancel();

  Ref<ui::Label> textTitle, textMessage;
  Refs<ui::Button> btnActions;
  Ref<ui::Button> btnCancel;

 protected:
  void Ask(const std::string& title, const std::string& message, OnActionCallback onAction);

 private:
  OnActionCallback on_action_;
};

// Says whether a typed text will do, and tells the player why not.
class IInputDialogVerify {
 public:
  virtual ~IInputDialogVerify() = default;
  virtual bool VerifyInput(const std::string& text) = 0;
};

class InputDialogUI : public UIController {
 public:
  void Show(const std::string& strTitle, const std::string& strMsg,
            std::function<void(const std::string&)> onConfirm, std::function<void()> onClose,
            IInputDialogVerify* verify);
  void SetTextPlaceholder(const std::string& text);
  void Confirm();

  Ref<ui::Label> title, message;
  Ref<ui::InputField> inputField;

 private:
  std::function<void(const std::string&)> on_confirm_;
  IInputDialogVerify* verifier_ = nullptr;
};
