#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/dialogs.h"
#include "platform/ui/button.h"
#include "platform/ui/toggle.h"

// A question with its price. Who is told that the player agrees closes it, so that a refusal of the
// server can be read over it.
class ConfirmCostUI : public UIController {
 public:
  void Show(const Question& question, std::function<void(Ref<UIController> asked)> agreed);
  virtual void Confirm();
  bool IsQuestion() const override { return true; }

  Ref<ui::Label> textTitle, textMessage;
  Ref<ui::Button> btnConfirm;
  Maybe<Object> objFree;
  Ref<ItemView> itemCost;

  void OnCreated() override;

 protected:
  void OnUIRemoved() override { agreed_ = nullptr; }  // whose answer may be lost in this frame

 private:
  std::string usual_yes_;  // the template's word
  std::function<void(Ref<UIController>)> agreed_;
};

// A question about cash, with a switch not to be asked again.
class ConfirmCash2UI : public ConfirmCostUI {
 public:
  void Show(const Question& question, std::function<void(Ref<UIController> asked)> agreed);
  void Confirm() override;

  Ref<ui::Toggle> toggleNoAskAgain;

 private:
  int32_t action_ = 0;
  int64_t price_ = 0;
};
