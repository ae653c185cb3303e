#pragma once

#include <functional>

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/reward_views.h"
#include "framework/ui_controller.h"
#include "heroes/hero_cell.h"
#include "heroes/hero_execute_list.h"

// A hero goes home, and what he leaves.
class HeroRetireUI : public UIController {
 public:
  void Show(HeroPtr hero, const models::Gift& gift, std::function<void()> onRetire,
            std::function<void()> onClose);
  void Confirm() { _onRetire(); }
  void ShowRemove();

  Ref<ui::Label> Name;
  Ref<HeroCell> Hero;
  Ref<ItemView> itemTemplate;
  Ref<HeroCardView> cardTemplate;

 private:
  std::function<void()> _onRetire;
  HeroPtr _hero;
};

// What still holds him: equipment, title, post, army. All of it can be taken from him at once.
class HeroRemovePropertiesUI : public UIController {
 public:
  void Show(HeroPtr hero, std::function<void()> onConfirm, std::function<void()> onClose);
  void Confirm();

  Ref<ui::Label> textConfirm, textProperties;

 private:
  HeroPtr _hero;
  std::function<void()> _onConfirm;
};

// Asks the server what he would leave, then the player; `retired` runs once he has gone.
void OpenHeroRetire(const HeroPtr& hero, std::function<void()> retired);
