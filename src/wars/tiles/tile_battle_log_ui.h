#pragma once

#include <vector>

#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "models/forward/tile_war.h"
#include "protocol/sync/sync_object.h"
#include "session/requests/fights.h"
#include "wars/tiles/log_line.h"

// The chronicle of a guild war, the newest first. Any fight in it can be read or watched.
class TileBattleLogUI : public UIController {
 public:
  // `hideTileId`: without the tiles where it happened.
  using Line = Shared<const models::TileBattleLog>;
  void ShowLogs(const Ref<TileWarScreen>& war, std::vector<Line> logs, bool hideTileId);
  void ShowReport(TileBattleLogRow& cell);
  void PlayReport(TileBattleLogRow& cell);

  Ref<TableView> m_tableView;
  Ref<TileBattleLogRow> m_cellTemplate, m_cellTemplateNoTile;
  Ref<Object> noLogs;

 private:
  bool IsAttacker(const models::TileBattleLog& line) const;
  void PullScript(const models::TileBattleLog& line, OnScript onResponse);

  ListRows<Line, TileBattleLogRow> rows_;
  Ref<TileWarScreen> war_;
};
