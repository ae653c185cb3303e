#include "heroes/hero_figures.h"

#include "data/rules/heroes.h"
#include "data/sprites.h"
#include "framework/effect_texts.h"
#include "models/heroes.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/heroes.h"

void HeroFigures::Show(const models::Hero& hero) const {
  using DataHelper::Stat;
  const tables::HeroInfo& info = tables::HeroInfo::mapInfo[hero.Id()];
  const models::Attributes& has = hero.Attributes();
  const auto show = [&](ui::Label* label, int32_t own, int32_t total) {
    if (label) label->SetText(UIHelper::HeroStats(own, total));
  };
  const auto own = [&](Stat stat) {
    return DataHelper::HeroLevelStat(info, stat, hero.Level(), hero.RebornCount(),
                                     hero.TotalLoyal());
  };
  const auto total = [&](size_t key) { return has.empty() ? 0 : has[key]; };
  show(intelligence, own(Stat::Intelligence), total(models::Attributes::KEY_INTELLIGENCE));
  show(strength, own(Stat::Strength), total(models::Attributes::KEY_STRENGTH));
  show(agility, own(Stat::Agility), total(models::Attributes::KEY_AGILITY));
  show(soldiers, DataHelper::HeroLevelSoldiers(info, hero.Level(), hero.RebornCount()),
       total(models::Attributes::KEY_SOLDIERS));
}

void ShowGrowth(ui::Label& label, float eachLevel, int32_t rebornCount) {
  // Rounded: 1.8 times 3.1 is 5.579999 in floats.
  label.SetText(text::Format("+{0:0.###}", DataHelper::HeroDevStat(eachLevel, rebornCount)));
}

int ShowSkills(const models::Hero& hero, Skills which, const Refs<ui::Image>& pictures) {
  constexpr int kPlaces = 6;
  int shown = 0;
  for (int place = 0; place < kPlaces; ++place) {
    const int32_t id = DataHelper::InPlace(hero.Ability(), place);
    const bool office = DataHelper::IsManagementAbility(id);
    if (id < 1 || office != (which == Skills::Offices) || shown == pictures.Count()) continue;
    pictures[shown]->GetObject().SetActive(true);
    pictures[shown++]->SetSprite(GameAssets::GetHeroAbilityIcon(id));
  }
  for (int free = shown; free < pictures.Count(); ++free) {
    pictures[free]->GetObject().SetActive(false);
  }
  return shown;
}
