#pragma once

#include "heroes/hero_cell.h"

// The hero who was chosen for a work, with what he is good at.
class HeroAssignView : public Component {
 public:
  void ShowHero(const models::Hero* hero);  // none: nobody
  void SetProficiency(int prof);

  Ref<HeroCell> heroDetail;
  Ref<ui::Label> heroName, Strength, Intelligence, Agility, Soldier;
  Maybe<ui::Label> proficiency;
  Refs<ui::Image> Abilities;
  Ref<Object> crafts;  // the pictures with their heading
  Ref<Object> objHeroDetail, objHeroEmpty;
};
