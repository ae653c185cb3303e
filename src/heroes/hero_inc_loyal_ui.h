#pragma once

#include <functional>

#include "framework/ui_controller.h"
#include "heroes/hero_execute_list.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// A hero's loyalty is raised as far as it goes, for cash or, while it is low, for gold.
class HeroIncLoyalUI : public UIController {
 public:
  void Show(const models::Hero& raised, int32_t cash, int32_t gold, std::function<void()> onCash,
            std::function<void()> onGold, std::function<void()> onClose);
  void ConfirmCash() { _onCash(); }
  void ConfirmGold() { _onGold(); }

  Ref<HeroCell> hero;
  Ref<ui::Label> heroName, costCash, costGold;
  Ref<Object> goldOption;

 private:
  std::function<void()> _onCash, _onGold;
};

// `raised` runs once it is done.
void OpenHeroIncLoyal(const HeroPtr& hero, std::function<void()> raised);
