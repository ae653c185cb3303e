#pragma once

#include "framework/kit/coin_shop.h"
#include "framework/ui_controller.h"

// What guild coins buy.
class GuildShopUI : public UIController {
 public:
  void Show() override;

  Ref<CoinShop> shop;
};
