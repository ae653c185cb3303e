#pragma once

#include "framework/kit/tab_strip.h"
#include "framework/ui_controller.h"

// The arena: a tournament of many players, from its registration to its champion, and its shop.
class ArenaUI : public UIController {
 public:
  void Show() override;
  void OnTabChanged(int tab);

  Ref<TabStrip> tabStrip;
  Refs<UIGroup> tabs;  // register, fighting, shop

 protected:
  void OnUIActive() override;
  void OnUIDeactive() override;
  void OnUIRemoved() override;

 private:
  Ref<UIGroup> activeGroup;
};
