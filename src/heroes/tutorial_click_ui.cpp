/*
 * Finds what a guided step may point at on a screen, by way of a component that sits beside the
 * screen's controller. Each finder gets the screen and the step's parameters, reads an index from
 * the second parameter if it needs one, and answers with a target. Without the component or the
 * place asked for, the target has no rectangle.
 */
#include "heroes/tutorial_click_ui.h"

#include "models/heroes.h"
#include "session/tutorial_targets.h"

UI_BIND(TutorialClickUI, regionRects, heroSelectList, slider, sliderTargets)
UI_BIND(IntroClickUI, regionRects)

namespace {

const TutorialClickUI* On(const UIController& screen) {
  return screen.GetObject().Get<TutorialClickUI>();
}

TutorialTarget Region(UIController& screen, const std::vector<int>& params) {
  const TutorialClickUI* places = On(screen);
  return {places && params.size() > 1 ? places->regionRects[params[1]] : nullptr};
}

// If there is no cell at the index, the target still carries the table, with a null rectangle.
TutorialTarget HeroAt(const TutorialClickUI* places, int index) {
  constexpr int kHeroesOfARow = 3;
  if (places == nullptr || !places->heroSelectList) return {};
  const HeroExecuteList& heroes = *places->heroSelectList;
  const HeroExecuteView* view = heroes.GetHeroCellAtIndex(index, kHeroesOfARow);
  return {view ? &view->GetObject() : nullptr, heroes.m_tableView};
}

TutorialTarget Hero(UIController& screen, const std::vector<int>& params) {
  return HeroAt(On(screen), params.size() > 1 ? params[1] : 0);
}

// The first who has no title yet.
TutorialTarget HeroForTitle(UIController& screen, const std::vector<int>&) {
  const TutorialClickUI* places = On(screen);
  const HeroPtr first =
      places && places->heroSelectList ? places->heroSelectList->GetHero(0) : nullptr;
  // A title on the first hero moves the target to cell 1; otherwise it is cell 0, also when there
  // is no first hero.
  return HeroAt(places, first && first->Title() > 0 ? 1 : 0);
}

TutorialTarget Slider(UIController& screen, const std::vector<int>&) {
  const TutorialClickUI* places = On(screen);
  // Both ends of the way are read below by index, so fewer than two give no target.
  if (places == nullptr || !places->slider || places->sliderTargets.Count() < 2) return {};
  return {&places->slider->GetObject(), nullptr, places->sliderTargets[0],
          places->sliderTargets[1]};
}

// Initialising this constant does the registering. A finder that fails to register ends the chain,
// and those after it are not tried.
const bool known = RegisterTutorialTarget(TutorialClickType::Button, Region) &&
                   RegisterTutorialTarget(TutorialClickType::SelectHero, Hero) &&
                   RegisterTutorialTarget(TutorialClickType::SelectHeroTitle, HeroForTitle) &&
                   RegisterTutorialTarget(TutorialClickType::DragSlider, Slider);

}  // namespace
