#pragma once

#include "framework/common_ui/visual_widgets.h"
#include "platform/ui/drop_down.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

namespace tables {
struct HeroInfo;
}

// What a kind of hero is at level 100, after as many rebirths as the player wants to see.
class HeroGrowthView : public Component {
 public:
  void Show(const tables::HeroInfo& hero);
  void OnSelectHeroReborn() { RefreshStatsDetails(); }

  Ref<DiamondGraph> GraphStats;
  Ref<ui::DropDown> GraphRebornDropdown;
  Ref<ui::Label> StatInt, StatStr, StatAgi, StatSoldier;
  Ref<ui::Label> StatDevInt, StatDevStr, StatDevAgi, StatDevSoldier;

 private:
  void RefreshStatsDetails();

  const tables::HeroInfo* _heroInfo = nullptr;
};
