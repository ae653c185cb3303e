/*
 * Lists a war's records and opens the fight behind a row as a report or a replay. Both buttons
 * find the record of their row, ask the war for the script of the reader's side, and open the next
 * screen when it arrives.
 */
#include "wars/tiles/tile_battle_log_ui.h"

#include "battle/screens/battle_report_ui.h"
#include "framework/kit/fit_list.h"
#include "models/tile_war.h"
#include "platform/core/while_alive.h"
#include "session/game_states.h"
#include "wars/tiles/war_screen.h"

UI_BIND(TileBattleLogUI, m_tableView, m_cellTemplate, m_cellTemplateNoTile, noLogs, ShowReport,
        PlayReport, Close)

void TileBattleLogUI::ShowLogs(const Ref<TileWarScreen>& war, std::vector<Line> logs,
                               bool hideTileId) {
  // Has to be set first, since the rows are filled through `war_`.
  war_ = war;
  rows_.Bind(
      *m_tableView, hideTileId ? *m_cellTemplateNoTile : *m_cellTemplate,
      [this](TileBattleLogRow& row, const Line& line, int index) { row.Show(index, *line, *war_); },
      noLogs.Get());
  // A higher id is taken as the later record.
  rows_.SortBy({[](const Line& a, const Line& b) { return a->Id() > b->Id(); }});
  rows_.Show(std::move(logs));
  FitList(*this, *m_tableView->GetObject().Parent(), rows_.Count(),
          m_cellTemplate->GetObject().Place().Height());
}

bool TileBattleLogUI::IsAttacker(const models::TileBattleLog& line) const {
  return war_->MyTeamId() == line.AttackTeam();
}

// Each side has the fight as it saw it.
void TileBattleLogUI::PullScript(const models::TileBattleLog& line, OnScript onResponse) {
  // WhileAlive drops the answer if the dialog has been closed in the meantime.
  war_->PullScript(IsAttacker(line) ? line.AttackScriptId() : line.DefendScriptId(),
                   WhileAlive(this, std::move(onResponse)));
}

void TileBattleLogUI::ShowReport(TileBattleLogRow& cell) {
  const Line line = rows_.Of(cell);
  // The side is worked out now and kept by value, since the script comes later. Without a script
  // nothing opens.
  PullScript(*line, [defends = !IsAttacker(*line)](const Shared<models::FightingScript>& script) {
    if (script) BattleReportUI::OpenOfEvent(script, defends, false);
  });
}

void TileBattleLogUI::PlayReport(TileBattleLogRow& cell) {
  PullScript(*rows_.Of(cell), [](const Shared<models::FightingScript>& script) {
    if (script) ShowBattle(script, false, nullptr);
  });
}
