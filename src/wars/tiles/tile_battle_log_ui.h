#pragma once

#include <functional>
#include <vector>

#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "protocol/sync/sync_object.h"
#include "session/requests/fights.h"
#include "wars/tiles/log_line.h"

// The chronicle of a guild war, the newest first. Any fight in it can be read or watched.
class TileBattleLogUI : public UIController {
 public:
  // `hideTileId`: the lines don't say where it was.
  using Line = Shared<const models::TileBattleLog>;
  using Logs = std::function<std::vector<Line>()>;  // as they are by now
  void ShowLogs(const Ref<TileWarScreen>& war, Logs logs, bool hideTileId);
  void ShowNewer();
  void ShowReport(TileBattleLogRow& cell);
  void PlayReport(TileBattleLogRow& cell);

  Ref<TableView> m_tableView;
  Ref<TileBattleLogRow> m_cellTemplate, m_cellTemplateNoTile;
  Ref<Object> noLogs;
  Ref<Object> newer;  // leads to what has happened since: no line moves under a finger

 protected:
  void OnUISecond() override;

 private:
  bool IsAttacker(const models::TileBattleLog& line) const;
  void PullScript(const models::TileBattleLog& line, OnScript onResponse);

  ListRows<Line, TileBattleLogRow> rows_;
  Logs logs_;
  Ref<TileWarScreen> war_;
};
