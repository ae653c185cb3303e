#pragma once

#include "framework/kit/tab_strip.h"
#include "framework/ui_controller.h"
#include "platform/ui/image.h"

// Where a realm finds its heroes: by invitation, by their cards, or by looking around.
class HeroRecruitUI : public UIController {
 public:
  void Show() override { ShowTab(0); }
  void ShowSummon() { ShowTab(1); }
  void OnTabChanged(int tab);

  Ref<ui::Label> title;
  Ref<TabStrip> tabs;
  Refs<UIGroup> panels;
  Ref<Object> objNotiFreeRecruit;
  Ref<ui::Image> objNotiPatrol;

  bool OnBackKey() override;  // first shows who has come, then closes

 protected:
  void OnUIRemoved() override;

 private:
  void ShowTab(int tab);
  void RefreshMarks();
};
