/*
 * Shows the places for research and the countdown of what runs in them. ResearchSlot::Show sets
 * the look for a locked, taken or free place and hands the finishing time to its
 * ResearchProgressTimer. The timer does not tick by itself: RefreshProgressTimer must be called
 * again and again, and does nothing once the time is up. `researchId` also carries the state of
 * the place, and a press on the timer is answered by it.
 */
#include "city/research_slot.h"

#include "city/building_screens.h"
#include "city/research_dialogs.h"
#include "city/speed_up.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/rules/buildings.h"
#include "data/rules/costs.h"
#include "framework/dialogs.h"
#include "framework/ui_helper.h"
#include "framework/windows.h"
#include "models/player.h"
#include "tables/city.h"
#include "tables/rules.h"
#include "texts/city.h"

UI_BIND(ResearchProgressTimer, researchId, timer, btnSkip, btnFreeSkip, ShowProgressDetail,
        FreeSkip, SkipResearch)
UI_BIND(ResearchSlot, Icon, researchName, progressTimer, timer, btnSkip)

void ResearchProgressTimer::OnCreated() {
  text::Style style = timer->Style();
  style.italic = true;
  timer->SetStyle(style);
}

void ResearchProgressTimer::Show(int64_t timeFinished) {
  _timeFinished = timeFinished;
  RefreshTimer();
}

void ResearchProgressTimer::RefreshTimer() {
  const int64_t seconds = _timeFinished - ServerNow();
  // 0 seconds left still counts as running. With a free skip duration of 300, 300 seconds left
  // show the normal skip button and 299 the free one. After the end both are hidden and the last
  // text stays.
  RunningTimer = seconds >= 0;
  const bool free = RunningTimer && seconds < Player().Game().FreeSkipDuration();
  if (RunningTimer) timer->SetText(UIHelper::RunningTimerSkip(seconds));
  if (btnSkip) btnSkip->SetActive(RunningTimer && !free);
  if (btnFreeSkip) btnFreeSkip->SetActive(free);
}

void ResearchProgressTimer::Stop() {
  _timeFinished = 0;
  RunningTimer = false;
  if (btnSkip) btnSkip->SetActive(false);
  if (btnFreeSkip) btnFreeSkip->SetActive(false);
}

void ResearchProgressTimer::ShowProgressDetail() {
  if (researchId > kOpen) {
    // The research may have ended since the slot was drawn; then a press does nothing.
    if (SpeedUpTarget{.researchId = researchId}.IsRunning()) OpenResearchProgress(researchId);
    return;
  }
  if (researchId == kLocked) return OpenWindow("VipUseTimeItemUI");  // a privilege opens it
  const tables::BuildingInfo& lab = tables::BuildingInfo::mapInfo[DataHelper::building::kLab];
  // A free place leads to the research screen once the headquarters is high enough for the lab;
  // before that, a message names the level needed.
  if (DataHelper::LevelOf(Player().Castle(), DataHelper::building::kHeadquarters) >=
      lab.RequireHQLevel) {
    return building_screens::ShowResearch(building_screens::kEconomy);
  }
  ShowMessage(GameAssets::GetLocalizeText(lab.Name),
              texts::BuildingNeedsHeadquarters(lab.RequireHQLevel), text::Side::Start, 550);
}

// The leading `::` picks the global function; without it the name would find this method.
void ResearchProgressTimer::FreeSkip() {
  ::FreeSkip({.researchId = researchId});
}

void ResearchProgressTimer::SkipResearch() {
  const SpeedUpTarget target{.researchId = researchId};
  if (target.IsRunning()) OpenSpeedUp(target);
}

void ResearchSlot::Show(int researchId, int64_t timeFinished) {
  // A slot can be shown again with other content, so the old countdown is ended first. This must
  // come before the buttons are set, as Stop hides those of the timer.
  progressTimer->Stop();
  timer->SetActive(timeFinished > 0);
  btnSkip->SetActive(timeFinished > 0);
  progressTimer->researchId = researchId;
  if (researchId == ResearchProgressTimer::kLocked) {
    Icon->SetSprite("research_disable");
    researchName->SetText(texts::SlotNeedsVip());
  } else if (timeFinished > 0) {
    const int pos = DataHelper::ResearchPosIdFromResearchId(researchId);
    Icon->SetSprite("research_working");
    researchName->SetText(text::Format("<u>{0} (Lv.{1})</u>",
                                       GameAssets::NameOf<tables::ResearchPosInfo>(pos),
                                       tables::ResearchInfo::mapInfo.OrUnknown(researchId).Level));
    progressTimer->Show(timeFinished);
  } else {
    Icon->SetSprite("research_open");
    researchName->SetText(texts::SlotFree());
  }
}

void ResearchSlot::RefreshProgressTimer() {
  if (progressTimer->RunningTimer) progressTimer->RefreshTimer();
}
