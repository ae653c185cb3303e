#pragma once

#include "framework/ui_controller.h"
#include "heroes/hero_growth_view.h"
#include "heroes/hero_story_view.h"

// A kind of hero, whether or not the player has him.
class HeroProfileUI : public UIController {
 public:
  void ShowHero(int32_t heroId);
  void ShowKingdom();

  Ref<ui::Image> Image, KingdomIcon;
  Ref<ui::Label> Name, Talent;
  Ref<HeroGrowthView> growth;
  Ref<HeroStoryView> story;

 private:
  const tables::HeroInfo* _heroInfo = nullptr;
};

void OpenHeroProfile(int32_t heroId);
// What the players of a kingdom should know of it.
void ShowKingdomOf(const tables::HeroInfo& hero);
