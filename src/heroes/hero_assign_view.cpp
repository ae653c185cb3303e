#include "heroes/hero_assign_view.h"

#include "framework/ui_helper.h"
#include "heroes/hero_figures.h"
#include "models/heroes.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/heroes.h"
#include "texts/heroes.h"

UI_BIND(HeroAssignView, heroDetail, heroName, Strength, Intelligence, Agility, Soldier, proficiency,
        Abilities, crafts, objHeroDetail, objHeroEmpty)

void HeroAssignView::ShowHero(const models::Hero* hero) {
  objHeroDetail->SetActive(hero != nullptr);
  objHeroEmpty->SetActive(hero == nullptr);
  if (hero == nullptr) return;
  const tables::HeroInfo& info = tables::HeroInfo::mapInfo.OrUnknown(hero->Id());
  heroName->SetText(UIHelper::HeroName(info));
  heroDetail->Show(*hero);
  HeroFigures{Intelligence.Get(), Strength.Get(), Agility.Get(), Soldier.Get()}.Show(*hero);
  crafts->SetActive(ShowSkills(*hero, Skills::Offices, Abilities) > 0);
}

void HeroAssignView::SetProficiency(int prof) {
  if (proficiency) proficiency->SetText(text::Format("{0} {1}%", texts::Proficiency(), prof));
}
