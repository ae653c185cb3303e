#pragma once

#include "framework/ui_controller.h"
#include "heroes/hero_execute_list.h"

// A title with the hero who holds it, or a free or locked place.
class GeneralTitleCell : public Component {
 public:
  void Show(bool active, const models::Hero* hero);
  void OnStart() override;

  int titleId = 0;
  Ref<ui::Label> titleName;
  Ref<Object> objNone, objLocked;
  Ref<HeroCell> heroDetailCell;
};

// The player's portrait, who leads all others, and the titles that he grants them.
class GeneralTitleUI : public UIController {
 public:
  void Show(std::function<void()> onClose);
  void ChangeWarlord();
  void ChangeHero(GeneralTitleCell& cell);
  void ShowDetail();

  Ref<HeroCell> heroDetailCell;
  Ref<ui::Label> warlordName, warlordTitle;
  Refs<GeneralTitleCell> titleCells;

 private:
  void Refresh();
};
