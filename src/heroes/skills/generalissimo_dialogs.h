#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/ui_controller.h"
#include "heroes/hero_execute_list.h"
#include "heroes/skills/teaching_items.h"

// A command of one kind of soldiers, at one of its levels.
class GeneralissimoView : public Component {
 public:
  void Show(int32_t id);

  Ref<ui::Image> Icon;
  Ref<ui::Label> Effect;
  Refs<Object> Stars;
};

// The command that a hero has in one of his slots.
class GeneralissimoDetailUI : public UIController {
 public:
  void Show(HeroPtr hero, int slot, bool isViewOnly);
  void Upgrade();
  void Remove();
  void Priority();

  Ref<ui::Label> Name;
  Ref<GeneralissimoView> Current;
  Ref<Object> GroupButtons, ButtonRemove, objClose;

 private:
  void Refresh();

  HeroPtr _hero;
  int _slot = 0;
};

// A command's next level, and what it takes.
class GeneralissimoUpgradeUI : public UIController {
 public:
  void Show(HeroPtr hero, int slotIdx);
  void Confirm();

  Ref<ui::Label> Name;
  Ref<GeneralissimoView> Current, Next;
  Ref<ItemView> Cost;
  Ref<Object> ObjMaxLevel, objConfirm;

 private:
  void Refresh();

  HeroPtr _hero;
  int _slotIdx = 0;
};

class HeroLearnGeneralissimoCell : public TableViewCell {
 public:
  void Show(int index, int32_t id, int32_t quanlity);

  int Index = 0;
  Ref<ui::Image> Icon;
  Ref<ui::Label> Name, Effect, Quanlity;
};

// The tallies that the player has, to teach one of their commands.
class HeroLearnGeneralissimoUI : public TeachingItemsUI<HeroLearnGeneralissimoCell> {};
