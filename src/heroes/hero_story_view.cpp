/*
 * Shows a hero's biography and the bonds he forms with companions. Both Show overloads fill the
 * biography and then pass ShowTeamUps a list of bonds with two questions: whether a bond is
 * active, and whether a companion is here. They differ only in how these are answered, for a kind
 * of hero or for a particular one. Each bond then fills one HeroTeamUp row.
 */
#include "heroes/hero_story_view.h"

#include "data/rules/heroes.h"
#include "data/texts.h"
#include "framework/ui_helper.h"
#include "models/heroes.h"
#include "tables/heroes.h"
#include "texts/heroes.h"

UI_BIND(HeroTeamUp, heroes, effect, whetherItHolds, holds)
UI_BIND(HeroStoryView, Bio, teamUps, alone)

void HeroTeamUp::Show(const tables::HeroInfo& hero, const DataHelper::Ids& bond, bool active,
                      const std::function<bool(int32_t heroId)>& is_here) {
  heroes[0]->Show(hero.id, true);
  // Starts at 1 because slot 0 is the hero himself and bond[0] is the id of the bond, not of a
  // hero. A bond of {12, 5, 9} puts heroes 5 and 9 into slots 1 and 2, hides the slots after them
  // and takes its bonus from entry 12.
  for (int i = 1; i < heroes.Count(); ++i) {
    const bool there = i < std::ssize(bond);
    heroes[i]->SetShown(there);
    if (!there) continue;
    const int32_t companion = bond[static_cast<size_t>(i)];
    heroes[i]->Show(companion, is_here(companion));
  }
  effect->SetText(UIHelper::HeroLienHopEffect(
      hero, active, tables::CompanionInfo::mapInfo.OrUnknown(bond.front()).Bonus));
  // Either of these parts may be absent, hence the checks.
  if (whetherItHolds) whetherItHolds->SetText(active ? texts::BondHolds() : texts::BondWaits());
  if (holds) holds->SetActive(active);
}

void HeroStoryView::Show(const tables::HeroInfo& hero) {
  // A kind of hero has no state of his own to ask, so his bonds all appear active and his
  // companions present.
  const auto always = [](int32_t) { return true; };
  ShowBio(hero);
  ShowTeamUps(hero, DataHelper::GetHeroCompanionInfo(hero.id), always, always);
}

void HeroStoryView::Show(const models::Hero& hero,
                         const std::function<bool(int32_t heroId)>& is_here) {
  const tables::HeroInfo& info = tables::HeroInfo::mapInfo.OrUnknown(hero.Id());
  ShowBio(info);
  // Who has a name of his own is somebody else in that hero's clothes.
  const bool himself = hero.NpcName() <= 0;
  // Somebody else gets an empty list, which hides the rows and shows `alone`. The lambda may hold
  // the hero by reference because ShowTeamUps calls it before returning and does not keep it.
  ShowTeamUps(
      info, himself ? DataHelper::GetHeroCompanionInfo(hero.Id()) : std::vector<DataHelper::Ids>(),
      [&hero](int32_t companion) { return DataHelper::IsActiveHeroCompanion(hero, companion); },
      is_here);
}

void HeroStoryView::ShowBio(const tables::HeroInfo& hero) {
  const auto* story = tables::HeroStoryInfo::mapInfo.Find(hero.Story);
  // Without a story the text is cleared, so the one of a hero shown earlier does not remain.
  Bio->SetText(story ? std::string(GameAssets::GetLocalizeText(story->Story)) : "");
}

void HeroStoryView::ShowTeamUps(const tables::HeroInfo& hero,
                                const std::vector<DataHelper::Ids>& bonds,
                                const std::function<bool(int32_t companionId)>& isActive,
                                const std::function<bool(int32_t heroId)>& is_here) {
  alone->SetActive(bonds.empty());
  for (int i = 0; i < teamUps.Count(); ++i) {
    const bool there = i < std::ssize(bonds);
    // Rows are reused, so those beyond the number of bonds must be hidden each time.
    teamUps[i]->SetShown(there);
    if (!there) continue;
    const DataHelper::Ids& bond = bonds[static_cast<size_t>(i)];
    // Reads the first id without a check, so a bond must never be empty.
    teamUps[i]->Show(hero, bond, isActive(bond.front()), is_here);
  }
}
