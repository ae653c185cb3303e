#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/reward_views.h"
#include "framework/ui_controller.h"
#include "heroes/hero_cell.h"
#include "heroes/hero_execute_list.h"
#include "models/forward/mail.h"

// Sends a hero home, and shows what he would leave.
class HeroRetireUI : public UIController {
 public:
  // `gift`: what the hero would leave.
  void Show(HeroPtr hero, const Shared<const models::Gift>& gift);
  void Confirm();
  void ShowRemove();

  Ref<ui::Label> Name;
  Ref<HeroCell> Hero;
  Ref<ItemView> itemTemplate;
  Ref<HeroCardView> cardTemplate;
  Ref<Object> nothing;  // in place of gifts

 private:
  HeroPtr _hero;
};

// Shows what still binds a hero (equipment, title, post, army), and takes all of it from him.
class HeroRemovePropertiesUI : public UIController {
 public:
  void Show(HeroPtr hero);
  void Confirm();

  Ref<ui::Label> textConfirm, textProperties;

 private:
  HeroPtr _hero;
};

// Asks the server what a hero would leave, then the player.
void OpenHeroRetire(const HeroPtr& hero);
