#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/tween.h"
#include "framework/ui_controller.h"
#include "heroes/hero_execute_list.h"
#include "models/forward/heroes.h"
#include "platform/ui/button.h"

// What a hero has learnt in one of his six places for abilities; `slotIdx` counts from 0.
int32_t AbilityIn(const models::Hero& hero, int slotIdx);

int32_t FreeAbilityChanges();  // how many are left
int32_t AbilityChangePrice();  // in cash; 0 while a change is free

// One ability, to read.
class HeroAbilityUI : public UIController {
 public:
  void Show(const HeroPtr& hero, int slotIdx);

  Ref<ui::Image> skillIcon;
  Ref<ui::Label> skillName, skillDescription;
};

// An ability among all that there are.
class AbilityChoice : public Component {
 public:
  Ref<ui::Image> icon;
  Ref<ui::Label> name;
  Ref<Object> focus, tick;
};

// All abilities. One place of a hero is changed for another by chance: the frame runs over them
// and stops at what he has learnt.
class HeroLearnAbilityUI : public UIController {
 public:
  void Show(HeroPtr hero, int slotIdx);
  void ShowRandomSkill(int32_t skillId);

  void Preview(int index);
  void Change();
  void ShowAutoChange();
  void ShowHelp();
  bool HoldsWork() const override { return true; }

  int tweenType = TweenFunc::Cubic_EaseOut;
  Ref<ui::Image> skillIcon;
  Ref<ui::Label> skillName, skillDescription, costFree;
  Refs<AbilityChoice> skillContainers;
  Ref<ui::Button> buttonChange, buttonAuto;
  Ref<ItemView> costCash;

 private:
  void ShowCurrent(int32_t skillId);
  void ShowWhatHeHas();
  void Refresh();
  void EnableButtons(bool enabled);
  Task ShowRandomAnim(int32_t skillId);

  HeroPtr _hero;
  int _slotIdx = 0;
  int32_t currentSkillId = 0;
  int currentSelectedIdx = 0;  // where the frame last came to rest
  int32_t cashChange = 0;
  bool _runningRandom = false;
};
