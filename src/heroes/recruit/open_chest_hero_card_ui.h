#pragma once

#include <functional>
#include <set>

#include "framework/common_ui/count_entry.h"
#include "framework/kit/tab_strip.h"
#include "framework/ui_controller.h"
#include "heroes/recruit/hero_card_grid.h"

// Whose cards come out of a chest, and how many are opened.
class OpenChestHeroCardUI : public UIController {
 public:
  using OnConfirm = std::function<void(int32_t chests, int32_t heroId)>;
  void Show(int32_t itemChestId, int32_t initCount, int32_t chestCount,
            std::set<int32_t> excludedSubIds, OnConfirm onConfirm, std::function<void()> onClose);
  void OnTabChanged(int kingdom);  // from 0
  void Confirm();
  void OnCreated() override;

  Ref<TabStrip> kingdoms;
  Ref<HeroCardGrid> grid;
  Ref<CountEntry> inputCount;
  Ref<ui::Button> buttonOpen;

 private:
  int32_t cardTalent = 0, cardCountPerChest = 0;
  std::set<int32_t> _excludedSubIds;
  OnConfirm _onConfirm;
};
