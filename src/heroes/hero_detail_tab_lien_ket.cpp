/*
 * Hands the hero to the story view, with a test for companions in the window's list.
 */
#include "heroes/hero_detail_tab_lien_ket.h"

#include "heroes/hero_story_view.h"
#include "models/heroes.h"

UI_BIND(HeroDetailTabLienKet)

void HeroDetailTabLienKet::Draw() {
  GetObject().Get<HeroStoryView>()->Show(
      *shown_.hero, [this](int32_t companion) { return shown_.companions.contains(companion); });
}
