/*
 * Draws a tab only while it is seen and only when the hero's version differs from the one last
 * drawn; Show and OnSwitch both lead to that test.
 */
#include "heroes/hero_detail_tab.h"
#include "models/heroes.h"

void HeroDetailTab::Show(const ShownHero& shown) {
  // Versions of two heroes may be equal, so another hero must forget the drawn one.
  if (shown.hero != shown_.hero || shown.companions != shown_.companions) drawn_.reset();
  shown_ = shown;
  if (seen_) RefreshIfChanged();
}

void HeroDetailTab::OnSwitch(bool active) {
  seen_ = active;
  if (active) RefreshIfChanged();
}

void HeroDetailTab::Clean() {
  shown_ = {};
  drawn_.reset();
}

void HeroDetailTab::RefreshIfChanged() {
  if (shown_.hero && drawn_ != shown_.hero->Version()) RefreshContent();
}

void HeroDetailTab::RefreshContent() {
  if (!shown_.hero) return;  // an answer that comes after the window has closed
  drawn_ = shown_.hero->Version();
  Draw();
}
