#pragma once

#include "framework/awaited_answer.h"
#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "heroes/hero_execute_list.h"
#include "platform/ui/drop_down.h"

// What one of the automatic changes has brought.
class AbilityRollRow : public TableViewCell {
 public:
  Ref<ui::Label> result;
};

// Changes an ability until the wanted one comes up, the cash runs out or it was enough.
class AutoChangeHeroAbilityUI : public UIController {
 public:
  void Show(HeroPtr hero, int slotIdx);
  void DoIt();
  void OnFilterValueChanged();

  Ref<ui::Image> currentSkillIcon, selectedSkillIcon;
  Ref<ui::Label> currentSkillName, btnActionName;
  Ref<ui::DropDown> selectedSkillFilter;
  Ref<TableView> m_tableView;
  Ref<AbilityRollRow> rowTemplate;
  Ref<Object> emptyText;

 private:
  struct Roll {
    int32_t skill = 0;
    int32_t cash = 0;
  };
  int32_t Wanted() const { return selectedSkillFilter->Value() + 1; }
  void RefreshCurrent();
  void RefreshAction(bool notEnoughCash);
  Task AutoSpin();
  void Spin(int32_t cost);

  HeroPtr _hero;
  int _slotIdx = 0;
  bool isRunning = false;
  AwaitedAnswer answer_;
  double next_roll_at_ = 0;    // scaled seconds
  std::vector<Roll> results_;  // of all runs since it was opened
  ListRows<Roll, AbilityRollRow> rows_;
};
