/*
 * Runs the recruiting window: it opens the wanted tab, sets the title to match and keeps two marks
 * up to date. ShowTab picks the tab and then watches the inventory and the summon state, so that a
 * change in either redraws the marks. A reveal on the invitation panel takes the back key first,
 * and every panel is cleaned when the window goes.
 */
#include "heroes/recruit/hero_recruit_ui.h"

#include "data/player/player.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/windows.h"
#include "heroes/recruit/hero_recruit_tab_recruitment.h"
#include "heroes/recruit/patrol.h"
#include "models/activity.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "platform/core/object.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(HeroRecruitUI, title, tabs, panels, objNotiFreeRecruit, objNotiPatrol, OnTabChanged)

static const bool kSummonWindow = RegisterWindow(
    "HeroRecruitUI.summon", [] { OpenScreen<HeroRecruitUI>(&HeroRecruitUI::ShowSummon); });

void HeroRecruitUI::ShowTab(int tab) {
  tabs->Show(tab);
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.Inventory(), &player.Activity().Summon()};
      },
      [this] { RefreshMarks(); });
}

void HeroRecruitUI::RefreshMarks() {
  objNotiFreeRecruit->SetActive(HasFreeInvitation());
  objNotiPatrol->SetShown(patrol::IsLeftToday());
  objNotiPatrol->SetSprite(patrol::IsHome() ? "icon_online" : "icon_cooldown");
}

void HeroRecruitUI::OnTabChanged(int tab) {
  // The order must be that of the tabs, since the index is used unchecked: tab 2 takes the patrol
  // title.
  constexpr const ClientText<0>* kTitles[] = {&texts::RecruitTabTitle, &texts::SummonTabTitle,
                                              &texts::PatrolTabTitle};
  title->SetText((*kTitles[tab])());
}

bool HeroRecruitUI::OnBackKey() {
  auto* invitations = GetObject().GetBelow<HeroRecruitTabRecruitment>();
  // During a reveal the key only ends it and counts as handled, so closing takes another press.
  if (!invitations->IsRevealing()) return UIController::OnBackKey();
  invitations->EndReveal();
  return true;
}

void HeroRecruitUI::OnUIRemoved() {
  for (const Ref<UIGroup> panel : panels) panel->Clean();
}
