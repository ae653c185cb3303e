/*
 * Lists fights and scouting results in one table and opens or replays the one that is touched.
 * Refresh merges the two report maps of the player's battle model into light rows of id, time and
 * kind, and the table then asks for cells by row number. A cell keeps its row number as Index,
 * through which a touch finds the row and then the report. Details are not in the list: they are
 * fetched from the server on a touch, and the next screen opens only when the answer brings them.
 */
#include "battle/pvp/fighting_reports_ui.h"

#include <algorithm>

#include "battle/pvp/scout_report_ui.h"
#include "battle/screens/battle_report_ui.h"
#include "battle/texts/report_lines.h"
#include "calls/fights.h"
#include "data/player/player.h"
#include "data/sprites.h"
#include "framework/kit/fit_list.h"
#include "framework/kit/model_watch.h"
#include "framework/ui_helper.h"
#include "messages/fights.h"
#include "models/battle.h"
#include "models/fights.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "session/game_states.h"
#include "session/requests/fights.h"

UI_BIND(FightingReportCell, reportType, textDetail, result, timer, colorWin, colorLose)
UI_BIND(ScoutReportCell, textDetail, timer)
UI_BIND(FightingReportsUI, m_tableView, m_cellTemplate, m_cellScout, empty, ShowReportResult,
        PlayReport, ShowScoutResult, Close)

namespace {

const models::Battle& Battles() {
  return Player().Battle();
}

std::string TimeOverDay(int64_t at) {
  return UIHelper::LocalClock(at) + "\n" + UIHelper::LocalDate(at);
}

}  // namespace

void FightingReportCell::Show(int index, const models::CombatReport& combatReport) {
  Index = index;
  const bool attacked = combatReport.AttackerId() == Player().Index().UserId();
  reportType->SetSprite(attacked ? "icon_attack" : "icon_defend");
  UIHelper::SetCombatReport2(*textDetail, combatReport, attacked);
  // IsWin speaks for the attacker, so the player has won when both flags agree. If he defended
  // (attacked is false) and IsWin is false, they are equal and the text gets colorWin.
  result->SetText(ResultText(!attacked, combatReport.IsWin()));
  result->SetColor(attacked == combatReport.IsWin() ? colorWin : colorLose);
  timer->SetText(TimeOverDay(combatReport.CreateAt()));
}

void ScoutReportCell::Show(int row, const models::ScoutReport& scoutReport) {
  Index = row;
  UIHelper::SetScoutReport(*textDetail, scoutReport);
  timer->SetText(TimeOverDay(scoutReport.CreateAt()));
}

void FightingReportsUI::Show() {
  // The source has to be set before Refresh, whose reload asks it for the rows.
  m_tableView->SetDataSource(this);
  Refresh(false);
}

void FightingReportsUI::Refresh(bool visible) {
  reports.clear();
  for (const auto& [id, report] : Battles().CombatReports()) {
    reports.push_back({report.Id(), report.CreateAt(), false});
  }
  for (const auto& [id, report] : Battles().ScoutReports()) {
    reports.push_back({report.Id(), report.CreateAt(), true});
  }
  // The two maps were appended one after the other, so only this sort mixes them: times 5, 9 and 7
  // become 9, 7, 5.
  std::ranges::sort(reports, std::greater(), &ReportData::CreateAt);
  empty->SetActive(reports.empty());
  if (!reports.empty()) {
    // The table is fitted to the row count with the same height that GetHeightForRowInTableView
    // reports; the two have to stay equal. An empty list skips this.
    FitList(*this, m_tableView->GetObject(), static_cast<int>(reports.size()),
            m_cellTemplate->GetObject().Place().Height());
  }
  // The first showing reloads everything; a change in the model passes true and reloads only the
  // visible rows.
  visible ? m_tableView->ReloadVisible() : m_tableView->ReloadData();
}

void FightingReportsUI::OnUIStart() {
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Battle().CombatReports()}; },
      [this] { Refresh(true); });
}

float FightingReportsUI::GetHeightForRowInTableView(TableView&, int) {
  // Scout rows take this height too, so both kinds of row are equally high.
  return m_cellTemplate->GetObject().Place().Height();
}

TableViewCell* FightingReportsUI::GetCellForRowInTableView(TableView& tableView, int row) {
  const ReportData& data = reports[row];
  // The kind picks both the template and the map to search. An id alone would not do, since the
  // two kinds of report are kept in separate maps.
  if (data.IsScout) {
    auto* cell = tableView.GetReusableCell(*m_cellScout);
    if (const auto* report = Battles().ScoutReports().Find(data.Id)) cell->Show(row, *report);
    return cell;
  }
  auto* cell = tableView.GetReusableCell(*m_cellTemplate);
  if (const auto* report = Battles().CombatReports().Find(data.Id)) {
    cell->Show(row, *report);
  }
  return cell;
}

const models::CombatReport* FightingReportsUI::CombatAt(int row) const {
  return Battles().CombatReports().Find(reports[row].Id);
}

void FightingReportsUI::ShowReportResult(const FightingReportCell& cell) {
  const models::CombatReport* report = CombatAt(cell.Index);
  if (report == nullptr) return;
  // The revenged flag is copied before the request, because the report may have left the map when
  // the answer comes. An answer without a script opens nothing.
  NET_PullFightingScript(
      report->Id(), report->AttackerId(),
      [revenged = report->Revenged()](const Shared<models::FightingScript>& script) {
        if (script) BattleReportUI::Open(script, !revenged);
      });
}

void FightingReportsUI::PlayReport(const FightingReportCell& cell) {
  const models::CombatReport* report = CombatAt(cell.Index);
  if (report == nullptr) return;
  NET_PullFightingScript(report->Id(), report->AttackerId(),
                         [revenged = report->Revenged()](const auto& script) {
                           if (script) ShowBattle(script, !revenged);
                         });
}

void FightingReportsUI::ShowScoutResult(const ScoutReportCell& cell) {
  const models::ScoutReport* report = Battles().ScoutReports().Find(reports[cell.Index].Id);
  if (report == nullptr) return;
  // The screen is held as a Ref, not a bare pointer, since the answer comes later; it is handed on
  // to the scout report as the screen it was opened from.
  NET_PullScoutResult(report->Id(), report->EnemyId(),
                      [from = Ref<UIController>(this)](const auto& reply) {
                        if (reply->Success()) ScoutReportUI::Open(reply->ScoutResult, from);
                      });
}
