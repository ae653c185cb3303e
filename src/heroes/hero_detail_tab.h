#pragma once

#include <set>

#include "framework/ui_controller.h"
#include "heroes/hero_execute_list.h"

// Whom the hero window shows.
struct ShownHero {
  HeroPtr hero;
  int index = 0;                 // in the window's list
  std::set<int32_t> companions;  // everybody in that list
  bool viewOnly = false;
  // Of his lord.
  int32_t peakGloryLevel = 0, warlordGlory = 0;
};

// A tab of the hero window. It is told of another hero also while it can't be seen.
class HeroDetailTab : public UIGroup {
 public:
  virtual void Show(const ShownHero& shown) = 0;
};
