#pragma once

#include <vector>

#include "framework/common_ui/count_entry.h"
#include "framework/common_ui/reward_views.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/kit/list_rows.h"
#include "framework/kit/tab_strip.h"
#include "framework/ui_controller.h"
#include "heroes/hero_profile_ui.h"
#include "heroes/recruit/hero_card_grid.h"

// So many cards of each who belongs to him make one of a hero.
inline constexpr int32_t kCardsToCompose = 3;

// Whose cards are made of whose.
class HeroComposeChartRow : public TableViewCell {
 public:
  void Show(int32_t heroId);
  void ShowHeroProfile() { OpenHeroProfile(hero_); }

  Refs<HeroCardView> materialCards;
  Refs<ui::Label> meterialNames;
  Ref<HeroCardView> goalCard;
  Ref<ui::Label> goalHeroName;

 private:
  int32_t hero_ = 0;
};

class HeroComposeChartUI : public UIController {
 public:
  void Show() override;
  void OnTabChanged(int kingdom);  // from 0
  void OnCreated() override;

  Ref<TabStrip> kingdoms;
  Ref<TableView> m_tableView;
  Ref<HeroComposeChartRow> rowTemplate;

 private:
  ListRows<int32_t, HeroComposeChartRow> rows_;
};

// How many are made. A material that is made of others itself can be looked into.
class HeroComposeCardUI : public UIController {
 public:
  void Show(int32_t heroId);
  void Refresh();
  void SelectMaterial(int index);
  void BackToParent(int count);
  void Confirm();
  void OnCreated() override;

  Ref<ui::Label> InfoMaterials;
  Refs<HeroCardCell> Cells;  // what is made, then what it takes
  Refs<ui::Button> NodeArrows;
  Ref<CountEntry> inputCount;
  Ref<GrayscaleButton> make;

 private:
  void RefreshCurrent();

  std::vector<int32_t> _nodes;  // what is made now, then where the player came from
};

class HeroDecomposeCardUI : public UIController {
 public:
  void Show(int32_t heroId);
  void Confirm();
  void OnCreated() override;

  Ref<HeroCardCell> Cell;
  Ref<CountEntry> inputCount;
  Ref<ui::Label> CardCount;
  Ref<ui::Label> toKeep;  // while too few would be left for what they are for

 private:
  void RefreshCurrent();

  int32_t hero_id_ = 0, _currentCount = 0;
};
