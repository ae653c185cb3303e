#pragma once

#include "framework/ui_controller.h"
#include "heroes/hero_execute_list.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// Raises a hero's loyalty for cash or, below 100, for gold.
class HeroIncLoyalUI : public UIController {
 public:
  void Show(HeroPtr raised);
  void ConfirmCash();
  void ConfirmGold();

  Ref<HeroCell> hero;
  Ref<ui::Label> heroName, costCash, costGold;
  Ref<Object> goldOption;

 private:
  void Refresh();
  void Pay(int32_t cash);  // 0: with gold

  HeroPtr hero_;
};
