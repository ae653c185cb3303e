#include "heroes/hero_assign_view.h"

#include "data/rules/heroes.h"
#include "data/sprites.h"
#include "framework/effect_texts.h"
#include "framework/ui_helper.h"
#include "models/heroes.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/heroes.h"

UI_BIND(HeroAssignView, heroDetail, heroName, Strength, Intelligence, Agility, Soldier, proficiency,
        Abilities, objHeroDetail, objHeroEmpty)

using DataHelper::Stat;

void ShowManagementAbilities(const models::Hero& hero, const Refs<ui::Image>& pictures) {
  constexpr int kSlots = 6;
  int shown = 0;
  for (int slot = 1; slot <= kSlots && !hero.Ability().empty(); ++slot) {
    const int id = hero.Ability()[slot];
    if (id < 1 || !DataHelper::IsManagementAbility(id) || shown == pictures.Count()) continue;
    pictures[shown]->GetObject().SetActive(true);
    pictures[shown++]->SetSprite(GameAssets::GetHeroAbilityIcon(id));
  }
  for (; shown < pictures.Count(); ++shown) pictures[shown]->GetObject().SetActive(false);
}

void HeroAssignView::ShowHero(const models::Hero* hero) {
  objHeroDetail->SetActive(hero != nullptr);
  objHeroEmpty->SetActive(hero == nullptr);
  if (hero == nullptr) return;
  const tables::HeroInfo& info = tables::HeroInfo::mapInfo[hero->Id()];
  heroName->SetText(UIHelper::HeroName(info));
  heroDetail->Show(*hero);
  const models::Attributes& has = hero->Attributes();
  const auto show = [&](ui::Label& label, Stat stat, int total) {
    label.SetText(
        UIHelper::HeroStats(DataHelper::HeroLevelStat(info, stat, hero->Level(),
                                                      hero->RebornCount(), hero->TotalLoyal()),
                            total));
  };
  show(*Strength, Stat::Strength, has.empty() ? 0 : has.Strength());
  show(*Intelligence, Stat::Intelligence, has.empty() ? 0 : has.Intelligence());
  show(*Agility, Stat::Agility, has.empty() ? 0 : has.Agility());
  Soldier->SetText(
      UIHelper::HeroStats(DataHelper::HeroLevelSoldiers(info, hero->Level(), hero->RebornCount()),
                          has.empty() ? 0 : has.Soldiers()));
  ShowManagementAbilities(*hero, Abilities);
}

void HeroAssignView::SetProficiency(int prof) {
  if (proficiency) proficiency->SetText(text::Format("{0}%", prof));
}
