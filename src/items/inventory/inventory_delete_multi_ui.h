#pragma once

#include <functional>
#include <string>

#include "framework/common_ui/count_entry.h"
#include "framework/ui_controller.h"
#include "platform/ui/label.h"

// How many of something are thrown away.
class InventoryDeleteMultiUI : public UIController {
 public:
  void Show(const std::string& strTitle, const std::string& strMsg, const std::string& warningMsg,
            int32_t count, std::function<void(int32_t count)> onConfirm,
            std::function<void()> onClose);
  void Confirm();

  Ref<ui::Label> title, message, warning, maxCount;
  Ref<CountEntry> inputCount;

 private:
  std::function<void(int32_t count)> _onConfirm;
};
