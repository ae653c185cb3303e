/*
 * Lists the battles of one duel by number and hands the chosen one to the arena's replay or
 * report.
 */
#include "wars/arena/arena_duel_report_ui.h"

#include "texts/wars.h"
#include "wars/arena/arena_fights.h"

UI_BIND(ArenaDuelReportUI, reports, ShowReport, PlayReport, Close)

void ArenaDuelReportUI::Show(int32_t arenaDuelId, const std::string& teamA,
                             const std::string& teamB) {
  duelId = arenaDuelId;
  for (int i = 0; i < reports.Count(); ++i) {
    // The first half of the rows has A attacking: of four, rows 0 and 1, while B attacks in 2 and
    // 3.
    const bool a_attacks = i < reports.Count() / 2;
    reports[i]->SetText(a_attacks ? texts::DuelFight(teamA, teamB)
                                  : texts::DuelFight(teamB, teamA));
  }
}

void ArenaDuelReportUI::ShowReport(int idx) {
  ReportArenaFight({.duel_id = duelId, .combat = idx});
}
void ArenaDuelReportUI::PlayReport(int idx) {
  PlayArenaFight({.duel_id = duelId, .combat = idx});
}
