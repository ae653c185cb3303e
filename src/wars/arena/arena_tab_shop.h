/*
 * Declares the shop page, which sets up its coin shop once and then leaves it alone.
 */
#pragma once

#include "framework/kit/coin_shop.h"
#include "framework/ui_controller.h"

// What arena coins buy.
class ArenaTabShop : public UIGroup {
 public:
  void OnSwitch(bool active) override;

  Ref<CoinShop> shop;

 private:
  bool opened_ = false;
};
