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
  // The lord's.
  int32_t peak_glory_level = 0, warlord_glory = 0;
};

// A tab of the hero window. While it can be seen, it is drawn anew for another hero and when he has
// changed.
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

  std::optional<int32_t> drawn_;  // the hero's version
  bool seen_ = false;
};
