#pragma once

#include "framework/common_ui/touch_parts.h"
#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "models/forward/fights.h"
#include "platform/ui/image.h"
#include "protocol/sync/sync_object.h"

namespace UIHelper {

// Who fought whom in the arena, and who won; the second form has the names in a colour.
void SetCombatReport3(ui::Label& label, const models::CombatReport& report);
std::string GetCombatReport3(const models::CombatReport& report);

}  // namespace UIHelper

// A line of the arena's news. A row that scrolls out is used again for one of equal height.
class ArenaGroupStageLogRow : public TableViewCell {
 public:
  void Show(int height, const std::string& content);
  std::string_view reuseIdentifier() const override { return kind_; }

  Ref<ui::Label> textLine;

 private:
  std::string kind_ = "0";
};

// A row of the player's own fights.
class ArenaGroupStageReportRow : public TableViewCell {
 public:
  void Show(const models::CombatReport& combatReport);

  Ref<ui::Label> Log, Timer;
  Ref<ui::Image> ReportType;
};

// Before the knockout rounds: the player challenges others, rests, and gathers strength. The best
// go on.
class ArenaTabGroupStage : public UIGroup, public IRefreshUIListener, public ITableViewDataSource {
 public:
  void Challenge();
  void SkipCooldown();
  void PlayReport(ArenaGroupStageReportRow& cell);
  void ShowReport(ArenaGroupStageReportRow& cell);

  void OnCreated() override;
  void OnSwitch(bool active) override;
  void Clean() override;
  void OnUISecond() override { RefreshArenaTimer(); }

  int GetNumberOfRowsForTableView(TableView& table) override;
  float GetHeightForRowInTableView(TableView& table, int row) override;
  TableViewCell* GetCellForRowInTableView(TableView& table, int row) override;

  Ref<ui::Image> Avatar;
  Ref<ui::Label> Name, Id, StrengthText, PowerText, StatusText, TimerText, BtnText;
  Ref<GrayscaleButton> BtnFight;
  Ref<TableView> m_tableViewHistory, m_tableView;
  Ref<ArenaGroupStageReportRow> m_cellTemplateHistory;
  Ref<ArenaGroupStageLogRow> m_cellTemplate;
  Ref<Object> emptyHistory, emptyLog;

 private:
  using Report = Shared<const models::CombatReport>;
  void RefreshPlayerArena();
  void RefreshArenaSession();
  void RefreshArenaTimer();

  ListRows<Report, ArenaGroupStageReportRow> playerReports;
  std::vector<Report> arenaReports;
};
