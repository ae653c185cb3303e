#pragma once

#include <cstdint>

#include "framework/common_ui/item_view.h"

// What a level costs of a resource, beside what there is, or how long one waits for what is
// missing. Nothing for what it doesn't cost.
class UpgradeCost : public Component {
 public:
  void Show(int32_t resource, int64_t cost);
  bool MustWait() const { return enoughIn->IsActiveSelf(); }

  Ref<ItemView> price;
  Ref<Object> has, enoughIn;  // the words before
  Ref<ui::Label> owned;
};
