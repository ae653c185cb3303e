/*
 * Shows one slot as closed, free or at work, and passes taps to its delegate with the building's
 * id. Show sets the state and draws the time once; the countdown moves on only when RefreshTimer
 * is called again.
 */
#include "city/upgrade_building_slot.h"

#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/rules/buildings.h"
#include "framework/ui_helper.h"
#include "models/player.h"
#include "tables/city.h"
#include "texts/city.h"

UI_BIND(UpgradeBuildingSlot, Icon, buildingName, timer, btnSkip, btnFreeSkip, ShowBuildingDetail,
        SkipUpgrade)

void UpgradeBuildingSlot::Show(int buildingId, int64_t timeFinished,
                               IUpgradeBuildingSlotDelegate* upgradeDelegate) {
  // Has to come before the fields are set, because it puts _timeFinished to 0.
  Stop();
  timer->GetObject().SetActive(timeFinished > 0);
  btnSkip->SetActive(timeFinished > 0);
  _buildingId = buildingId;
  _timeFinished = timeFinished;
  _upgradeDelegate = upgradeDelegate;
  if (buildingId == -1) {
    Icon->SetSprite("upgrade_disable");
    buildingName->SetText(texts::SlotClosed());
  } else if (timeFinished > 0) {
    const int level = DataHelper::LevelOf(Player().Castle(), buildingId);
    Icon->SetSprite("upgrade_working");
    // The level being built: at level 4 the slot reads Lv.5.
    buildingName->SetText(text::Format(
        "<u>{0} (Lv.{1})</u>", GameAssets::NameOf<tables::BuildingInfo>(buildingId), level + 1));
    // Decides anew which button shows, as the time left may already be free.
    RefreshTimer();
  } else {
    Icon->SetSprite("upgrade_open");
    buildingName->SetText(texts::SlotFree());
  }
}

void UpgradeBuildingSlot::Stop() {
  _timeFinished = 0;
  RunningTimer = false;
  btnSkip->SetActive(false);
  if (btnFreeSkip) btnFreeSkip->SetActive(false);
}

void UpgradeBuildingSlot::RefreshTimer() {
  const int64_t seconds = _timeFinished - ServerNow();
  // 0 seconds still count as running; below that the buttons go and the last text stays.
  RunningTimer = seconds >= 0;
  const bool free = RunningTimer && seconds < Player().Game().FreeSkipDuration();
  if (RunningTimer) timer->SetText(UIHelper::RunningTimerSkip(seconds));
  btnSkip->SetActive(RunningTimer && !free);
  if (btnFreeSkip) btnFreeSkip->SetActive(free);
}

void UpgradeBuildingSlot::ShowBuildingDetail() {
  if (_upgradeDelegate) _upgradeDelegate->ShowUpgradeBuildingDetail(_buildingId);
}

void UpgradeBuildingSlot::SkipUpgrade() {
  if (_upgradeDelegate) _upgradeDelegate->SkipUpgradeBuilding(_buildingId);
}
