#include "wars/tiles/log_line.h"

#include "models/tile_war.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "wars/tiles/log_texts.h"

UI_BIND(TileBattleLogText, tileId, logIcon, logText)
UI_BIND(TileBattleLogRow, logText, objReport, objReplay)

void TileBattleLogText::Show(const models::TileBattleLog& logData, int32_t myGuildId,
                             ITileBattleLogDataSource& logSource) {
  if (tileId) tileId->SetText(text::Format("【 {0}】", UIHelper::TileBattleCell(logData.Pos())));
  logIcon->SetSprite(logSource.LogIcon(myGuildId, logData));
  logText->SetText(logSource.LogText(myGuildId, logData));
}

void TileBattleLogRow::Show(int index, const models::TileBattleLog& logData, int32_t myTeamId,
                            ITileBattleLogDataSource& logSource) {
  constexpr int32_t kUsedItem = 5, kHitByItem = 6;
  Index = index;
  logText->Show(logData, myTeamId, logSource);
  const bool fought = logData.AttackText() != kUsedItem && logData.DefendText() != kHitByItem;
  objReport->SetActive(fought);
  objReplay->SetActive(fought);
}
