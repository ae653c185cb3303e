#pragma once

#include "heroes/hero_detail_tab.h"
#include "heroes/hero_equip_slot.h"

class HeroAbilityCell : public Component {
 public:
  void Show(int32_t ability);  // none: a lock
  Ref<ui::Image> Background;
  Ref<ui::Label> Name;
};

// What a hero has learnt: strategies, commands of soldiers, abilities.
class HeroDetailTabSkill : public HeroDetailTab {
 public:
  // `index` counts the places from 0.
  void ShowStrategyDetail(int index);
  void GeneralissimoDetail(int index);
  void ChangeSkill(int index);

  Refs<HeroTacticsCell> StrategySkills, SoldierSkills;
  Refs<HeroAbilityCell> Abilities;
  Ref<ui::Label> StrategyPointsText;

 private:
  void Draw() override;
};
