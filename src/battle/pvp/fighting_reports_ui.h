/*
 * Declares the report screen and its two kinds of cell. The screen is its own table's data source:
 * it keeps one sorted vector of rows, and row numbers given to the table and to the cells are
 * positions in that vector.
 */
#pragma once

#include "framework/table_view.h"
#include "framework/ui_controller.h"
#include "models/forward/battle.h"
#include "models/forward/fights.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

class FightingReportCell : public TableViewCell {
 public:
  void Show(int index, const models::CombatReport& combatReport);
  Ref<ui::Image> reportType;
  Ref<ui::Label> textDetail, result, timer;
  Color colorWin, colorLose;
  // Position in the screen's reports, set by Show and read again when the cell is touched.
  int Index = 0;
};

class ScoutReportCell : public TableViewCell {
 public:
  void Show(int row, const models::ScoutReport& scoutReport);
  Ref<ui::Label> textDetail, timer;
  int Index = 0;
};

// Battles against other players and what spies did, the newest first.
class FightingReportsUI : public UIController, public ITableViewDataSource {
 public:
  void Show() override;
  // Rebuilds the rows; `visible` limits the table's reload to the rows now seen.
  void Refresh(bool visible);
  void ShowReportResult(const FightingReportCell& cell);
  void PlayReport(const FightingReportCell& cell);
  void ShowScoutResult(const ScoutReportCell& cell);

  Ref<TableView> m_tableView;
  Ref<FightingReportCell> m_cellTemplate;
  Ref<ScoutReportCell> m_cellScout;
  Ref<Object> empty;

  int GetNumberOfRowsForTableView(TableView&) override { return static_cast<int>(reports.size()); }
  float GetHeightForRowInTableView(TableView&, int row) override;
  TableViewCell* GetCellForRowInTableView(TableView& tableView, int row) override;

 protected:
  void OnUIStart() override;

 private:
  // The report itself may go while its row is shown: it is looked up anew each time.
  struct ReportData {
    int Id;
    int64_t CreateAt;
    // Says which of the two report maps Id belongs to.
    bool IsScout;
  };
  // Null when the report is gone; the row must be a combat row, as only that map is searched.
  const models::CombatReport* CombatAt(int row) const;

  std::vector<ReportData> reports;
};
