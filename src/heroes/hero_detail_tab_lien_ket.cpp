#include "heroes/hero_detail_tab_lien_ket.h"

#include "heroes/hero_story_view.h"

UI_BIND(HeroDetailTabLienKet)

void HeroDetailTabLienKet::Show(const ShownHero& shown) {
  GetObject().Get<HeroStoryView>()->Show(
      *shown.hero, [&shown](int32_t companion) { return shown.companions.contains(companion); });
}
