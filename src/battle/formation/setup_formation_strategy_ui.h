#pragma once

#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "models/forward/heroes.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// A strategy: what it does, and to whom.
class SetupFormationStrategyCell : public TableViewCell {
 public:
  void Show(int32_t strategyId, bool is_used, bool may_change);

  Ref<ui::Image> Icon;
  Ref<ui::Label> Name, Effect, TargetInfo;
  Ref<Object> btnSelect, used;
  int32_t strategy = 0;
};

// The strategies that a hero knows, of which he begins a battle with one. In a running war he keeps
// to it.
class SetupFormationStrategyUI : public UIController {
 public:
  void Show(const models::Hero& hero, bool may_change);
  void Select(SetupFormationStrategyCell& cell);
  void Detail(SetupFormationStrategyCell& cell);

  Ref<TableView> m_tableView;
  Ref<SetupFormationStrategyCell> m_cellTemplate;
  Ref<Object> empty;
  Ref<Object> everywhere;  // says that a change holds for all his armies

 private:
  ListRows<int32_t, SetupFormationStrategyCell> rows_;
  int32_t hero_ = 0, used_ = 0;
};
