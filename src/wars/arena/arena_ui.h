#pragma once

#include "battle/formation/setup_activity_formation_ui.h"
#include "city/home_widgets.h"
#include "framework/kit/tab_strip.h"
#include "framework/ui_controller.h"

// The arena: a tournament of many players, from its registration to its champion, and its shop.
class ArenaUI : public UIController {
 public:
  void Show() override;
  void OnTabChanged(int tab);
  void OfferSoldiers();
  void RefreshClock();

  Ref<TabStrip> tabStrip;
  Refs<UIGroup> tabs;  // register, fighting, shop
  Ref<HomeActivityTimer> clock;
  Ref<ui::Selectable> thinArmy;  // while he still fights, and his leaders have room for more

 protected:
  void OnUIActive() override;
  void OnUIDeactive() override;
  void OnUISecond() override { RefreshClock(); }
  void OnUIRemoved() override;

 private:
  ISetupActivityFormationDataSource& Army();

  Ref<UIGroup> activeGroup;
};
