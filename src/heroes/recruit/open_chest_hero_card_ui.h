#pragma once

#include <set>

#include "framework/common_ui/count_entry.h"
#include "framework/kit/tab_strip.h"
#include "framework/ui_controller.h"
#include "heroes/recruit/hero_card_grid.h"

// Whose cards come out of a chest, and how many are opened.
class OpenChestHeroCardUI : public UIController {
 public:
  void Show(int32_t itemChestId, int32_t chestCount);
  void OnTabChanged(int kingdom);  // from 0
  void Confirm();
  void OnCreated() override;

  Ref<ui::Image> TalentBg, Image;  // who is chosen
  Ref<ui::Label> Name;

  Ref<TabStrip> kingdoms;
  Ref<HeroCardGrid> grid;
  Ref<CountEntry> inputCount;
  Ref<ui::Button> buttonOpen;

 private:
  void ShowCards();  // how many one gets
  void ShowChosen(const tables::HeroInfo* hero);

  int32_t chest_ = 0;
  int32_t cardTalent = 0, cardCountPerChest = 0;
  std::set<int32_t> _excludedSubIds;
};
