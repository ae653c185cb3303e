#pragma once

#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// A gem by its name, with what it brings.
class InventoryGemView : public Component {
 public:
  void ShowGem(int32_t gemId, int64_t count);
  void SetQuanlity(int64_t count);

  Ref<ui::Image> gemIcon;
  Ref<ui::Label> gemName, quanlity, gemEffect, effectValue;
};
