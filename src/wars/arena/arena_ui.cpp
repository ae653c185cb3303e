#include "wars/arena/arena_ui.h"

#include "city/contest_clocks.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/rules/arena.h"
#include "models/battle.h"
#include "platform/core/object.h"
#include "platform/text/unicode.h"
#include "wars/arena/arena_fights.h"
#include "wars/arena/arena_tab_register.h"

UI_BIND(ArenaUI, tabStrip, tabs, clock, thinArmy, OnTabChanged, OfferSoldiers, Close)

// Once there is nothing left to register for, on what is fought.
static bool IsFought() {
  const models::ArenaSession& session = ArenaNow();
  const int64_t now = ServerNow();
  return DataHelper::RunningRound(session) >= 0 && now >= DataHelper::ArenaGroupsOpen(session) &&
         (OwnArena().DailyRegistered() || now >= DataHelper::ArenaRegistrationCloses(session));
}

void ArenaUI::Show() {
  tabStrip->Show(IsFought() ? 1 : 0);
  RefreshClock();
}

// The same as above the castle.
void ArenaUI::RefreshClock() {
  ContestClock now = ArenaClock();
  now.words = text::Capitalize(now.words);
  clock->Refresh(now);
  thinArmy->SetShown(IsStillIn() && Army().HasRoom());
}

ISetupActivityFormationDataSource& ArenaUI::Army() {
  return *GetObject().GetBelow<ArenaTabRegister>(Object::Inactive::Include);
}

void ArenaUI::OfferSoldiers() {
  Army().OfferSoldiers(*this);
}

void ArenaUI::OnTabChanged(int tab) {
  activeGroup = tabs[tab];
}

// A page that is covered rests, but is still seen behind what covers it.
void ArenaUI::OnUIActive() {
  if (activeGroup) activeGroup->OnSwitch(true);
}
void ArenaUI::OnUIDeactive() {
  if (activeGroup) activeGroup->OnSwitch(false);
}
void ArenaUI::OnUIRemoved() {
  for (const Ref<UIGroup> tab : tabs) tab->Clean();
  activeGroup = nullptr;
}
