#pragma once

#include "city/work_slots.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/kit/countdown_label.h"
#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "platform/ui/button.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/slider.h"

// What single buildings show besides BuildingUI. Each view stands in its building's template and
// follows the server.

// When the soldiers in training are ready; 0: none are in training.
int64_t RecruitEnd(int soldierType);
// Ends the training of soldiers for cash, if the player agrees.
void SkipRecruiting(int soldierType);
// Opens the training of soldiers, or offers the research that they need.
void OpenRecruiting(int soldierType);

class BarrackSoldierView : public Component {
 public:
  void Show(int64_t num, int level, int dmg, int hp, int64_t recruitTime);
  void ChieuMo() { OpenRecruiting(soldierType); }
  void SkipMobinh() { SkipRecruiting(soldierType); }
  void OnCreated() override;

  int soldierType = 0;
  Ref<ui::Label> way;  // the button's text: to the recruits, or to their research
  Ref<ui::Label> soldierName, soldierLevel, soldierDMG, soldierHP, soldierNum;
  Ref<CountdownLabel> recruitTimer;
  Ref<ui::Image> soldierIcon;
  Ref<Object> figures, timerGroup, objBtnRecruit, objLocked;
};

class BarrackDetailView : public Component {
 public:
  void OnStart() override;
  Refs<BarrackSoldierView> soldierCells;

 private:
  void Refresh();
};

class MilitaryAcademyDetailView : public Component {
 public:
  void TrainSoldierMorale();
  void OnStart() override;
  Ref<ui::Label> SoldierMorale;
  Ref<ui::Slider> share;
  Ref<GrayscaleButton> train;
};

class TrainingGroundDetailView : public Component {
 public:
  void OnStart() override;
  Ref<ui::Label> MaxPeasant;
};

// The whole castle in figures.
class TuongPhuDetailView : public Component {
 public:
  void PhatChan();
  void OnStart() override;

  Ref<ui::Label> Pop, Popularity, Workers, FreePop, PopProfit, PeasantProfit, GoldProfit,
      FoodProfit, StoneProfit, LandTotal, LandEmpty, LandFarm, LandWorkshop, LandResident,
      LandTrainingGround, LandQuarry;
  Ref<Object> btnPhatChan;

 private:
  void RefreshDetail();
  void RefreshLand();
};

// How fond the people are of their lord, and how fond they could be.
class TempleDetailView : public Component {
 public:
  void PhatChan();
  void OnStart() override;
  Ref<ui::Label> Popularity;
  Ref<Object> btnPhatChan;
  Ref<ui::Slider> share;
};

class HouseDetailView : public Component {
 public:
  void TakePopSupport();
  void OnStart() override;

  Ref<ui::Label> Pop, MaxPop, supportPop;
  Ref<Object> supportGroup;
};

class LabDetailView : public Component {
 public:
  void ShowResearch(int type);
  void OnStart() override;
  Refs<ResearchSlot> researchSlots;
};

// How much a warehouse holds of each good, or the hidden one keeps from raids.
class WarehouseDetailView : public Component {
 public:
  void OnStart() override;
  bool safe = false;  // the hidden warehouse
  Ref<ui::Label> goldMax, foodMax, stoneMax, shieldMax, bowMax, horseMax, elephantMax, swordMax;
};

class SpyCenterDetailView : public Component {
 public:
  void ShowInfo();
  void OnStart() override;
  Ref<ui::Label> Level, Effect;

 private:
  int currentLevel = 1;
};

class SpyBenefitCell : public TableViewCell {
 public:
  void Show(int level, bool current, bool isLast);
  Ref<ui::Label> Level, Description;
  Ref<Object> objBgCurrent, line;
};

// What each level of the spies brings.
class SpyCenterBenefitUI : public UIController {
 public:
  void Show(int level);
  Ref<TableView> m_tableView;
  Ref<SpyBenefitCell> rowTemplate;

 private:
  ListRows<int, SpyBenefitCell> rows_;
};
