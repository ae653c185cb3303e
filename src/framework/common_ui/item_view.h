#pragma once

#include <cstdint>
#include <string>

#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// A picture with a count: what a player has, pays or gets.
class ItemView : public Component {
 public:
  void ShowItem(int32_t itemId, int64_t quantity);
  void ShowItem(int32_t itemId, const std::string& text);
  void ShowItemCost(int32_t itemId, int64_t required, int64_t owned);
  void ShowGem(int32_t gemId, int64_t quantity);
  void ShowResource(int32_t resourceType, int64_t quantity);
  void ShowResourceCost(int32_t resourceType, int64_t cost, int64_t total);
  void ShowPrice(int32_t resourceType, int64_t price);  // red when the player has less
  void ShowResourceMax(int32_t resourceType, int64_t value, int64_t max);

  bool shortNumbers = false;  // "1,2k" for resources
  bool onButton =
      false;  // it stands on a button, which looks switched off when the player has less
  Ref<ui::Image> Icon;
  Ref<ui::Label> Quanlity;

 private:
  void TellButton(bool is_enough) const;
};
