/*
 * Turns a hero's strengths and abilities into labels and pictures. StrengthsOf returns its pairs
 * in a fixed order, and HeroFigures matches them to its labels by position. ShowSkills picks the
 * abilities of one kind for a row of pictures. HeroCrafts uses it for the offices and prepares the
 * explanation at the same time, so Explain merely shows the text kept from the last Show.
 */
#include "heroes/hero_figures.h"

#include "data/rules/heroes.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "framework/common_ui/name_on_hold.h"
#include "framework/dialogs.h"
#include "framework/effect_texts.h"
#include "models/heroes.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/heroes.h"
#include "texts/heroes.h"

UI_BIND(HeroCrafts, Abilities, Explain)

std::array<Strength, 4> StrengthsOf(const models::Hero& hero) {
  using DataHelper::Stat, models::Attributes;
  const tables::HeroInfo& info = tables::HeroInfo::mapInfo.OrUnknown(hero.Id());
  const Attributes& has = hero.Attributes();
  const auto own = [&](Stat stat) {
    return DataHelper::HeroLevelStat(info, stat, hero.Level(), hero.RebornCount(),
                                     hero.TotalLoyal());
  };
  // An empty model has no values to index, so the totals are 0 until there are some.
  const auto total = [&](size_t key) { return has.empty() ? 0 : has[key]; };
  return {{{own(Stat::Intelligence), total(Attributes::KEY_INTELLIGENCE)},
           {own(Stat::Strength), total(Attributes::KEY_STRENGTH)},
           {own(Stat::Agility), total(Attributes::KEY_AGILITY)},
           {DataHelper::HeroLevelSoldiers(info, hero.Level(), hero.RebornCount()),
            total(Attributes::KEY_SOLDIERS)}}};
}

void HeroFigures::Show(const models::Hero& hero) const {
  // This order must stay that of StrengthsOf.
  ui::Label* const labels[] = {intelligence, strength, agility, soldiers};
  const auto strengths = StrengthsOf(hero);
  for (size_t i = 0; i < strengths.size(); ++i) {
    // A label may be null where a list has no room for that strength, as in the job list, which
    // shows no soldiers.
    if (labels[i]) labels[i]->SetText(UIHelper::HeroStats(strengths[i].own, strengths[i].total));
  }
}

void ShowGrowth(ui::Label& label, float each_level, int32_t rebornCount) {
  // Rounded: 1.8 times 3.1 is 5.579999 in floats.
  label.SetText(text::Format("+{0:0.###}", DataHelper::HeroDevStat(each_level, rebornCount)));
}

int ShowSkills(const models::Hero& hero, Skills which, const Refs<ui::Image>& pictures) {
  constexpr int kPlaces = 6;
  int shown = 0;
  for (int place = 0; place < kPlaces; ++place) {
    const int32_t id = DataHelper::InPlace(hero.Ability(), place);
    const bool office = DataHelper::IsManagementAbility(id);
    // An id below 1 is a place without a skill. Skills beyond the number of pictures are passed
    // over: 5 that fit and 3 pictures show the first 3 and return 3.
    if (id < 1 || office != (which == Skills::Offices) || shown == pictures.Count()) continue;
    ui::Image& picture = *pictures[shown++];
    picture.SetShown(true);
    picture.SetSprite(GameAssets::GetHeroAbilityIcon(id));
    NameOnHold::Set(picture, GameAssets::NameOf<tables::HAbilityInfo>(id));
  }
  // Pictures left over are hidden, or they would still show the skills of the previous hero.
  for (int free = shown; free < pictures.Count(); ++free) {
    pictures[free]->SetShown(false);
  }
  return shown;
}

// This goes through the whole list of abilities and isn't bound by the number of pictures, so the
// text may explain more than is pictured.
static std::string ExplainCrafts(const models::Hero& hero) {
  std::string words;
  for (size_t place = 0; place < hero.Ability().size(); ++place) {
    const int32_t id = DataHelper::InPlace(hero.Ability(), static_cast<int>(place));
    if (id < 1 || !DataHelper::IsManagementAbility(id)) continue;
    const auto& skill = tables::HAbilityInfo::mapInfo.OrUnknown(id);
    words += text::Format("\n\n<b>{0}</b>\n{1}", GameAssets::GetLocalizeText(skill.Name),
                          GameAssets::GetLocalizeText(skill.Description));
  }
  return words;
}

void HeroCrafts::Show(const models::Hero& hero) {
  words_ = texts::CraftsHelp() + ExplainCrafts(hero);
  GetObject().SetActive(ShowSkills(hero, Skills::Offices, Abilities) > 0);
}

void HeroCrafts::Explain() {
  constexpr float kWidth = 700;
  ShowInfo(texts::Crafts(), words_, text::Side::Start, kWidth);
}
