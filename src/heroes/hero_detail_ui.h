#pragma once

#include "framework/kit/tab_strip.h"
#include "heroes/hero_cell.h"
#include "heroes/hero_detail_tab.h"
#include "heroes/hero_growth_view.h"
#include "models/forward/heroes.h"
#include "platform/anim/animator.h"
#include "platform/ui/button.h"

// A hero at the side of the window, to change to.
class HeroSelectCell : public TableViewCell {
 public:
  void Show(int row, const models::Hero& hero, bool selected);
  void ShowSelected(bool selected);

  int Index = 0;
  Ref<HeroCell> Hero;
  Ref<Object> Overlay, chosen;
};

// Opens the player's own heroes, with all that he may change.
void OpenHeroDetail(std::vector<HeroPtr> heroes, int index, std::function<void()> closed = {});
void OpenOwnHeroDetail();  // the warlord first

// One hero of a list, with everything about him. In view-only mode nothing can be changed: he may
// be somebody else's.
class HeroDetailUI : public UIController, public ITableViewDataSource {
 public:
  void ShowHeroInfo(std::vector<HeroPtr> heroes, int index, bool viewOnly, int32_t peakGloryLv,
                    int32_t warlordGlory);
  void ShowHeroDetail(int index);
  void RefreshCurrentHero();
  void RefreshCell(int index);  // a hero's place in the list, and the head if he is shown
  void OnTabChanged(int tab);

  void SelectCell(HeroSelectCell& cell);
  void ShowKingdom();
  void ShowIncExp();
  void ShowReborn();
  void ShowRetire();
  void StarAnimEffectFinished() { animStarReborn->SetShown(false); }

  void OnLateFrame() override;
  int GetNumberOfRowsForTableView(TableView& table) override;
  float GetHeightForRowInTableView(TableView& table, int row) override;
  TableViewCell* GetCellForRowInTableView(TableView& table, int row) override;

  Ref<ui::Label> title;
  Ref<TabStrip> tabs;
  Ref<HeroDetailTab> detailContentHero, detailLienKetHero;
  Maybe<HeroDetailTab> detailContentSkill;
  Ref<ui::Image> Image, KingdomIcon, ExpBar;
  Ref<ui::Label> Name, Talent, Power, Level, Exp, RebornLevel;
  Ref<Object> rebornAllowed;  // his level allows a rebirth
  Refs<Object> Stars;
  Ref<anim::Animator> animStarReborn;
  Ref<Object> BtnUpgrade, BtnRetire;
  Ref<ui::Image> EffectReborn;
  Ref<ui::Button> BtnReborn;
  Ref<Object> objContentLeftHero, objContentLeftStats;
  Ref<HeroGrowthView> growth;
  Ref<ui::Image> figure;
  Ref<Object> objCanvasScroll;
  Ref<TableView> m_tableView;
  Ref<HeroSelectCell> rowTemplate;

 protected:
  void OnUIActive() override;
  void OnUIDeactive() override;
  void OnUIRemoved() override;

 private:
  const models::Hero& Hero() const { return *listHeroes[static_cast<size_t>(selectedHeroIdx)]; }
  std::vector<HeroDetailTab*> Tabs() const;  // in their order
  void Changed();
  void ShowHead();
  void ShowFigure();
  void ShowRebirths();
  void LetGo();  // of whoever serves no longer
  Task ShowStarRebornEffect();
  HeroSelectCell* CellOf(int index) const;

  std::vector<HeroPtr> listHeroes;
  int selectedHeroIdx = 0;
  Ref<HeroDetailTab> activeGroup;
  bool isViewOnly = false;
  int32_t peakGloryLevel = 0, warlord_glory_ = 0;
};
