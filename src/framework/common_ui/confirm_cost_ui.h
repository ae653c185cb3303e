#pragma once

#include <functional>
#include <string>

#include "framework/common_ui/item_view.h"
#include "framework/ui_controller.h"
#include "platform/ui/button.h"
#include "platform/ui/toggle.h"

// A question with its price. An answer leaves it open, so that a refusal can be read over it.
class ConfirmCostUI : public UIController {
 public:
  using Callback = std::function<void()>;
  void ShowResourceCost(const std::string& title, const std::string& message, int32_t resource,
                        int64_t cost, int64_t available, Callback onConfirm, Callback onClose);
  void ShowItemCost(const std::string& title, const std::string& message, int32_t item,
                    int64_t cost, int64_t available, Callback onConfirm, Callback onClose);
  void SetActionName(const std::string& name);
  void Confirm();

  Ref<ui::Label> textTitle, textMessage;
  Ref<ui::Button> btnConfirm;
  Maybe<Object> objFree;
  Ref<ItemView> itemCost;

 private:
  void Show(const std::string& title, const std::string& message, int64_t cost, Callback onConfirm,
            Callback onClose);
  Callback on_confirm_;
};

// Spends cash or red envelopes; the player may choose not to be asked again.
class ConfirmCash2UI : public UIController {
 public:
  using OnConfirm = std::function<void(bool noAskAgain)>;
  void Show(const std::string& title, const std::string& message, int64_t cash, OnConfirm onConfirm,
            std::function<void()> onClose, bool useCash = true);
  void Confirm();

  Ref<ui::Label> textTitle, textMessage;
  Ref<ItemView> costCash;
  Ref<ui::Toggle> toggleNoAskAgain;

 private:
  OnConfirm on_confirm_;
};
