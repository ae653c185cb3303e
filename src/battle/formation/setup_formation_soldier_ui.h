/*
 * Declares the dialog for choosing a troop's soldiers and the cell for one row of it. The dialog
 * is the table's data source and owns the selection; a cell only displays what it is given and
 * reports its toggle and slider.
 */
#pragma once

#include <functional>

#include "battle/formation/force_draft.h"
#include "data/rules/forces.h"
#include "framework/table_view.h"
#include "framework/ui_controller.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/slider.h"
#include "platform/ui/toggle.h"
#include "platform/view/bind.h"

// A kind of soldiers: what it can do, how many there are, and how many the chosen one takes.
class SetupFormationSoldierCell : public TableViewCell {
 public:
  void Show(int index, int32_t soldierId, int32_t level, int64_t num, bool selected, bool showLine);
  // Fills in all but the row number and the line, which Show adds.
  void Refresh(int32_t soldierId, int32_t level, int64_t num, bool selected);
  void ShowSelected(bool isSelected);
  // f is the slider's position, current divided by max.
  void ShowCurrentUsed(float f, int64_t current, int64_t max);
  bool IsToggleOn() const { return toggle->IsOn(); }

  Ref<ui::Toggle> toggle;
  Ref<ui::Image> soldierIcon;
  Ref<ui::Label> soldierName, soldierLevel, effectText, atk, hp, amount, maxUsable, currentUsed;
  Ref<ui::Slider> slider;
  Ref<Object> use, line;
  int Index = 0;
};

// Which soldiers a troop has, and how many.
class SetupFormationSoldierUI : public UIController, public ITableViewDataSource {
 public:
  using OnConfirm = std::function<void(int32_t soldierType, int32_t count)>;
  void Show(int32_t selectedSoldierId, int32_t selectedSoldiersCount,
            battle::Soldiers soldiersRemain, int32_t maxUsable, OnConfirm onConfirm);
  // Only switches the toggle; the selection itself changes in SelectSoldierCell, which reads that
  // toggle.
  void ChooseRow(SetupFormationSoldierCell& cell) { cell.toggle->SetOn(true); }
  void SelectSoldierCell(SetupFormationSoldierCell& cell);
  void OnSliderValueChanged(SetupFormationSoldierCell& cell);
  void Confirm();

  int GetNumberOfRowsForTableView(TableView& tableView) override;
  float GetHeightForRowInTableView(TableView& tableView, int row) override;
  TableViewCell* GetCellForRowInTableView(TableView& tableView, int row) override;

  Ref<TableView> m_tableView;
  Ref<SetupFormationSoldierCell> m_cellTemplate;

 private:
  // The row must lie within listSoldiers, so callers rule out the -1 of selectedSoldierIdx first.
  int32_t Type(int row) const { return listSoldiers[static_cast<size_t>(row)]; }
  int64_t Most(int32_t type) const;  // that the leader can take
  void ShowUsed(SetupFormationSoldierCell& cell);
  Task ScrollToSelected();

  // Fixes the order of the rows: it leads from row to type, and totalSoldiers from type to count.
  std::vector<int32_t> listSoldiers;
  battle::Soldiers totalSoldiers;
  // Measured in room, not in heads: each soldier takes up his type's Unit.
  int32_t maxUsableUnits = 0;
  int selectedSoldierIdx = -1;
  int64_t currentSoldiersCount = 0;
  OnConfirm _onConfirm;
};
