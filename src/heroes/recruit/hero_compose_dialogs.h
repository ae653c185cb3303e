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

// How many cards of each material make one card of a hero.
inline constexpr int32_t kCardsToCompose = 3;

// A hero's card, and whose cards it is made of.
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

// Makes cards out of others. A material that is itself made of others can be looked into.
class HeroComposeCardUI : public UIController {
 public:
  void Show(int32_t heroId);
  void Refresh();  // chooses as many as there can be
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
  void Limit();  // to the cards that are there; what was chosen stays as far as it can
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

 private:
  void Limit();
  void RefreshCurrent();

  int32_t hero_id_ = 0, _currentCount = 0;
};
