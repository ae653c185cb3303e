#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/kit/countdown_label.h"
#include "framework/ui_controller.h"
#include "heroes/hero_assign_view.h"
#include "heroes/hero_execute_list.h"

// A hero rides out and brings something home.
namespace patrol {
bool IsLeftToday();  // the player may send some more, now or later
bool IsHome();       // nobody is on the road
}  // namespace patrol

// What a ride takes and what it teaches.
class PatrolTerms : public Component {
 public:
  void Show();

  Ref<ItemView> costTime, costGold;
  Ref<ui::Label> questDelaySeconds, questExpReward;
};

class HeroRecruitTabExplore : public UIGroup {
 public:
  void DoPatrol();
  void RefreshSend();
  void OnSwitch(bool active) override;

  Ref<Object> objGroupContent, objGroupNone;
  Ref<ui::Label> finishedCount;
  Ref<CountdownLabel> finishedAt;
  Ref<ui::Image> rider;
  Ref<GrayscaleButton> send;
  Ref<PatrolTerms> terms;

 private:
  void Refresh();
};

class PatrolAssignHeroUI : public UIController {
 public:
  void Show() override;
  void SelectHeroCell(HeroExecuteView& selectCell);  // once more takes him back
  void Confirm();

  Ref<PatrolTerms> terms;
  Ref<HeroAssignView> heroExecute;
  Ref<HeroExecuteList> heroSelectList;
  Ref<GrayscaleButton> confirm;  // grey while nobody is chosen

 private:
  void ShowChosen();
  void Send(int32_t heroId);
};
