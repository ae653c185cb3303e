#pragma once

#include <functional>
#include <string>

#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/dialogs.h"
#include "platform/ui/button.h"
#include "platform/ui/input_field.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// One message and a button, with or without a countdown after which it closes by itself.
class MessageUI : public UIController {
 public:
  static constexpr float kWidth = 610;

  void Show(const std::string& title, const std::string& message,
            text::Side side = text::Side::Middle, float width = kWidth);
  void ShowTimer(const std::string& title, const std::string& message, int64_t stopAt);
  void Confirm() { Close(); }

  Maybe<Object> background;
  Ref<ui::Label> textTitle, textMessage;
  Maybe<ui::Label> textTimer;

 protected:
  void OnUISecond() override;

 private:
  int64_t stop_at_ = 0;
};

// A question with an answer, perhaps a second one, and a way out. Who is told the answer closes it.
class MessageActionUI : public UIController {
 public:
  void Show(const Question& question, std::function<void(Ref<UIController> asked)> agreed);
  void OnAction(int idx);
  void Cancel() { Close(); }
  bool IsQuestion() const override { return true; }

  Ref<ui::Label> textTitle, textMessage;
  Ref<ui::Button> btnAction, btnCancel;
  Maybe<ui::Button> btnOther;

  void OnCreated() override;

 protected:
  void OnUIRemoved() override { agreed_ = nullptr; }  // whose answer may be lost in this frame

 private:
  std::string usual_yes_, usual_no_;  // the template's words
  std::function<void(Ref<UIController>)> agreed_;
  std::function<void()> otherwise_;
};

// Asks for a line of text, and hands it over with itself: who judges the text closes it.
class InputDialogUI : public UIController {
 public:
  struct Words {
    std::string title, message, placeholder;
    bool must = false;  // only an answer closes it
  };
  using OnTyped = std::function<void(InputDialogUI& dialog, const std::string& text)>;
  void Show(const Words& words, OnTyped typed);
  void Confirm();

  Ref<ui::Label> title, message;
  Ref<ui::InputField> inputField;

 private:
  OnTyped typed_;
};
