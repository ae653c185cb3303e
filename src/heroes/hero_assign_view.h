#pragma once

#include "heroes/hero_cell.h"
#include "heroes/hero_figures.h"
#include "models/forward/heroes.h"
#include "platform/ui/layout.h"

// The hero chosen for a work, with his strengths: on a card, or large where there is room.
class HeroAssignView : public Component {
 public:
  void ShowHero(const models::Hero* hero);  // none: nobody
  void SetProficiency(int prof);

  void OnLateFrame() override;

  bool onCard = true;  // false: the screen has his card elsewhere
  Ref<HeroCell> heroDetail;
  Ref<Object> large;
  Ref<ui::Image> portrait;
  Ref<ui::Label> heroName, Strength, Intelligence, Agility, Soldier;
  Maybe<ui::Label> proficiency;
  Ref<ui::Grid> figures;  // two by two, or one below the other beside his large picture
  Refs<HeroCrafts> crafts;
  Ref<Object> craftsBeside, craftsBelow;  // his skills
  Ref<Object> objHeroDetail, objHeroEmpty, seat;

 private:
  void ShowPortrait();

  int32_t hero_ = 0;
  float height_ = 0;  // for which the parts were arranged
};
