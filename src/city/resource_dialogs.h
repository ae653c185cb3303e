#pragma once

#include "framework/kit/countdown_label.h"
#include "framework/kit/tab_strip.h"
#include "framework/ui_controller.h"
#include "platform/ui/button.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/slider.h"

// The dialogs behind the home screen's purse: stores and army, turns, the season.

// Gold, food or stone: how much there is, what an hour brings, what is safe.
class ResourceDetailView : public Component {
 public:
  void Refresh();
  int ResourceType = 0;
  Ref<ui::Label> Current, Produce, Warehouse;
  Ref<ui::Slider> fullness;
};

// A kind of arms: how many there are, and what an hour brings.
class MilitaryEquipDetailView : public Component {
 public:
  void Show(int type, int64_t amount, int64_t capacity, int64_t safe, int64_t produce);
  Ref<ui::Image> Icon;
  Ref<ui::Label> kind, Amount, Produce;
};

class ResourcesDetailUI : public UIController {
 public:
  void Show() override { ShowTab(0); }
  void ShowTabSoldier() { ShowTab(1); }
  void ShowRecruitSoldiers();
  void ShowTrainMorale();

  Ref<TabStrip> tabStrip;
  Ref<ui::Label> title;
  Refs<ResourceDetailView> Views;
  Ref<ui::Label> TotalSoldiers, Morale, PeasantProduce;
  Ref<Object> notiRecruitSoldier, barracksIdle, notiNhietHuyet;
  Refs<Object> Soldiers;                         // by kind, from 1 on
  Refs<MilitaryEquipDetailView> MilitaryEquips;  // by resource, from 30 on
  Ref<ui::Label> armsRoom;                       // in the store, for each kind of arms

 private:
  void ShowTab(int tab);
  void Refresh();
  void RefreshSoldiers();
};

class TurnDetailUI : public UIController {
 public:
  Ref<ui::Label> CurrentTurn, Timer;
  Ref<ui::Slider> fullness;

 protected:
  void OnUISecond() override { Refresh(); }

 private:
  void Refresh();
};

// The season counts on by itself while it is open.
class SeasonUI : public UIController {
 public:
  void Show() override;

  Ref<ui::Label> title, bonus, timer;
  Ref<ui::Image> sign;
  Ref<ui::RawImage> background;

 protected:
  void OnUISecond() override { RefreshTimer(); }

 private:
  void RefreshSeason();
  void RefreshTimer();

  int season = 1;
  int64_t nextSeasonTimer = 0;
};
