/*
 * Draws what stands on the tiles of a war's map: flags with head counts, guards, bosses, and the
 * countdowns over items. The screen hands in the state through the Show methods. A boss's cell
 * then counts down by itself in OnFrame, while an item's countdown moves only when RefreshTimer is
 * called from outside. Both timers switch their parts just when the countdown starts or ends, and
 * otherwise change only the text.
 */
#include "wars/tiles/map_cells.h"

#include "data/player/server_clock.h"
#include "framework/common_ui/visual_widgets.h"
#include "framework/ui_helper.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/view/theme.h"

UI_BIND(TileBattleOccupiedCell, standard, cellFlag, cellColor, numOccupied)
UI_BIND(TileBattleNPCCell, npcCount)
UI_BIND(TileBattleBossCell, timerGroup, rebornTime, bossIcon, land, threat)
UI_BIND(TileBattleRunningTimerGroup, TimerId, textTimer)

GameAssets::Sprite CampSprite(bool own) {
  return GameAssets::GetBattleSpecialTileSprite(own ? 1 : 2);
}

void TileBattleOccupiedCell::ShowCell(bool isCampLeft, bool isEnemy, int32_t numMembers) {
  cellColor->SetSprite(isEnemy ? "LMC_EnemyTile" : "LMC_PlayerTile");
  standard->SetActive(numMembers > 0);
  // The flag is hidden by now, so its old picture and number may stay.
  if (numMembers <= 0) return;
  cellFlag->SetSprite(isEnemy ? "LMC_EnemyStandard" : "LMC_PlayerStandard");
  // A negative width mirrors the flag, so that the left camp's flags face the other way.
  cellFlag->GetObject().Place().SetScale({isCampLeft ? -1.0f : 1.0f, 1});
  numOccupied->SetText(std::to_string(numMembers));
  numOccupied->SetColor(view::ThemeColor(isEnemy ? "gold-light" : "parchment-light"));
}

void TileBattleOccupiedCell::StandAside(Vec2 aside) {
  constexpr Vec2 kMiddle{0, 6};
  constexpr float kSmall = 0.88f;
  // A zero offset puts the flag back in the middle at full size, so the same call also undoes an
  // earlier one.
  const float size = aside == Vec2{} ? 1 : kSmall;
  standard->Place().SetScale({size, size});
  standard->Place().SetAnchoredPosition(kMiddle + aside);
}

void TileBattleNPCCell::ShowCount(int32_t count) {
  npcCount->SetText(std::to_string(count));
}

void TileBattleBossCell::ShowBoss(int32_t timer, int64_t feverAt_) {
  reviveTime = timer;
  feverAt = feverAt_;
  RefreshTimer(true);
}

void TileBattleBossCell::ShowLand(int holder, int own) {
  land->SetShown(holder != 0);
  land->SetSprite(holder == own ? "LMC_PlayerTile" : "LMC_EnemyTile");
}

void TileBattleBossCell::OnFrame() {
  // Frames come far more often than seconds; the text is made anew only when the server's second
  // has changed.
  if (runningTimer && ServerNow() != prevSec) RefreshTimer(false);
}

void TileBattleBossCell::RefreshTimer(bool init) {
  const int64_t now = prevSec = ServerNow(), left = reviveTime - now;
  const bool changed = (left > 0) != runningTimer;
  runningTimer = left > 0;
  // `init` forces the switch, because at the first call the parts may not yet agree with
  // `runningTimer`.
  if (changed || init) {
    timerGroup->SetActive(runningTimer);
    for (const auto sign : threat) sign->SetShown(!runningTimer);
    SetGrey(*bossIcon, runningTimer);
    bossIcon->GetObject().Place().SetScale(runningTimer ? 0.7f : 1.0f);  // all of him above it
  }
  if (!runningTimer) return;
  const std::string time = UIHelper::RunningTimer(left);
  // From `feverAt` on the countdown is coloured.
  rebornTime->SetText(now >= feverAt ? UIHelper::Colored("short", time) : time);
}

void TileBattleRunningTimerGroup::ShowTimer(int64_t stopAt) {
  stopTime = stopAt;
  RefreshTimer(true);
}

void TileBattleRunningTimerGroup::RefreshTimer(bool init) {
  const int64_t left = stopTime - ServerNow();
  const bool changed = (left > 0) != RunningTimer;
  RunningTimer = left > 0;
  if (changed || init) SetShown(RunningTimer);
  if (RunningTimer) textTimer->SetText(UIHelper::RunningTimer3(left));
}
