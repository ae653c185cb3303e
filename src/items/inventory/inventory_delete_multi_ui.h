#pragma once

#include <functional>
#include <string>

#include "framework/common_ui/count_entry.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/ui_controller.h"
#include "platform/ui/label.h"

class PlayerState;

// Something to throw away; `store` is a StoreType.
struct Discard {
  std::string title, name, warning;
  int32_t store = 0, id = 0;
  int32_t (*held)(int32_t id, const PlayerState& player);  // how many there are
};

// Asks how many of a thing are thrown away.
class InventoryDeleteMultiUI : public UIController {
 public:
  void Show(Discard discard, std::function<void()> thrown);
  void Confirm();

  Ref<ui::Label> title, message, warning, maxCount;
  Ref<CountEntry> inputCount;
  Ref<GrayscaleButton> agree;

 private:
  void Refresh();

  Discard discard_;
  std::function<void()> thrown_;
};
