/*
 * Fills the chronicle's rows for both wars. The war screen gives icon and words for the reader's
 * side, and the row adds the buttons that belong to a fight.
 */
#include "wars/tiles/log_line.h"

#include "models/tile_war.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "wars/tiles/log_texts.h"
#include "wars/tiles/war_screen.h"

UI_BIND(TileBattleLogText, tileId, logIcon, logText)
UI_BIND(TileBattleLogRow, logText, objReport, objReplay)

void TileBattleLogText::Show(const models::TileBattleLog& logData, TileWarScreen& war) {
  if (tileId) tileId->SetText(text::Format("【 {0}】", UIHelper::TileBattleCell(logData.Pos())));
  logIcon->SetSprite(war.LogIcon(war.MyTeamId(), logData));
  logText->SetText(war.LogText(war.MyTeamId(), logData));
}

void TileBattleLogRow::Show(int index, const models::TileBattleLog& logData, TileWarScreen& war) {
  constexpr int32_t kUsedItem = 5, kHitByItem = 6;
  Index = index;
  logText->Show(logData, war);
  // Attack code 5 or defence code 6 marks a record about an item, which has no fight to open.
  const bool fought = logData.AttackText() != kUsedItem && logData.DefendText() != kHitByItem;
  objReport->SetActive(fought);
  objReplay->SetActive(fought);
}
