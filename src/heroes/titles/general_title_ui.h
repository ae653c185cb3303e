#pragma once

#include "framework/ui_controller.h"
#include "heroes/hero_execute_list.h"
#include "heroes/titles/general_title_info_ui.h"
#include "models/forward/heroes.h"

// A title with what it gives, and the hero who holds it, or a free or locked place.
class GeneralTitleCell : public GeneralBonusDetailView {
 public:
  void ShowHolder(bool active, const models::Hero* hero);

  int titleId = 0;
  Ref<Object> objNone, objLocked;
  Ref<HeroCell> heroDetailCell;
};

// The player's portrait, who leads all others, and the titles that he grants them.
class GeneralTitleUI : public UIController {
 public:
  void Show() override;
  void ChangeWarlord();
  void ChangeHero(GeneralTitleCell& cell);
  void ShowDetail();

  Ref<HeroCell> heroDetailCell;
  Ref<ui::Label> warlordName, warlordTitle;
  Refs<GeneralTitleCell> titleCells;

 private:
  void Refresh();
};
