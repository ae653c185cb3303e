#pragma once

#include <functional>

#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "wars/tiles/log_line.h"

// The chronicle of a guild war, the newest first. Any fight in it can be read or watched.
class TileBattleLogUI : public UIController {
 public:
  // `hideTileId`: the lines don't say where it was.
  void ShowLogs(int32_t battleId, ITileBattleLogsDataSource& source,
                ITileBattleLogDataSource& _logSource,
                const SyncMapObject<models::TileBattleLog>& logs, std::function<void()> onClose,
                bool hideTileId);
  void ShowReport(TileBattleLogRow& cell);
  void PlayReport(TileBattleLogRow& cell);

  Ref<TableView> m_tableView;
  Ref<TileBattleLogRow> m_cellTemplate, m_cellTemplateNoTile;
  Ref<Object> noLogs;

 private:
  bool IsAttacker(const models::TileBattleLog& line) const;
  void PullScript(const models::TileBattleLog& line, OnScript onResponse);

  using Line = Shared<const models::TileBattleLog>;
  ListRows<Line, TileBattleLogRow> rows_;
  ITileBattleLogsDataSource* dataSource = nullptr;
  int32_t myTeamId = 0, roomId = 0;
};
