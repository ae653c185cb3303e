#pragma once

#include <optional>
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
  int32_t peak_glory_level = 0, warlord_glory = 0;
};

// A tab of the hero window. It is drawn anew when he is another, or has changed; while it can't be
// seen, the next time it is shown.
class HeroDetailTab : public UIGroup {
 public:
  void Show(const ShownHero& shown);
  void RefreshContent();
  void OnSwitch(bool active) override;
  void Clean() override;

 protected:
  virtual void Draw() = 0;

  ShownHero shown_;

 private:
  void RefreshIfChanged();

  std::optional<int32_t> drawn_;  // the version of him
  bool seen_ = false;
};
