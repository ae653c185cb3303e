#pragma once

#include <cstdint>

#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// In a window's purse: what the player has of a resource, at every moment.
class PurseCoins : public Component {
 public:
  int32_t resource = 0;
  Ref<ui::Image> icon;
  Ref<ui::Label> amount;

  void OnStart() override;
};
