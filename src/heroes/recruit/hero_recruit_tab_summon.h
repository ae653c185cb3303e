#pragma once

#include "framework/common_ui/touch_parts.h"
#include "framework/kit/tab_strip.h"
#include "framework/ui_controller.h"
#include "heroes/recruit/hero_card_grid.h"

// The heroes of each kingdom by their cards: enough of them bring the hero.
class HeroRecruitTabSummon : public UIGroup {
 public:
  void OnTabChanged(int kingdom);  // from 0
  void ToggleAllValueChanged(bool isOn);
  void ShowSummon();
  void ShowCompose();
  void ShowDecompose();
  void ShowComposeChart();
  void ShowHeroProfile();
  void ShowChieuHienCalendar();
  // For the finger that shows a newcomer around.
  HeroSummonCell* GetCellOfHeroSubId(int32_t subId) const {
    return grid->GetCellOfHeroSubId(subId);
  }

  void OnSwitch(bool active) override;
  void Clean() override;
  void OnCreated() override;

  Ref<TabStrip> kingdoms;
  Ref<HeroCardGrid> grid;
  Ref<Object> Content, objDecomposeOn;
  Ref<ui::Image> TalentBg, Image;
  Ref<ui::Label> Name, StatInt, StatStr, StatAgi, StatSoldier, TipTitle, cardsHeld, eventNames;
  Refs<Object> Tips;  // where his cards come from
  Ref<Object> chests;
  Ref<ui::Image> chest;
  Ref<GrayscaleButton> summon;

 private:
  void ReloadData(bool keep = false);  // as HeroCardGrid::Show
  void ReloadCurrentTab();
  void ShowCell(HeroSummonCell& cell, const tables::HeroInfo& hero);
  void RefreshCurrentHero(const tables::HeroInfo* hero);

  int currentTabIdx = 0;
  bool opened_ = false;  // since then the player chooses the kingdom
  bool isShowAll = true;
  bool showDecompose = false;
  std::vector<Ref<ui::Image>> chests_;
};
