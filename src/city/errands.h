#pragma once

#include "city/send_hero_ui.h"
#include "framework/kit/countdown_label.h"
#include "framework/kit/tab_strip.h"
#include "models/forward/heroes.h"

namespace tables {
struct SoldierInfo;
}

// Trains soldiers from peasants, arms, food and turns. Each kind has a tab.
class RecruitSoldierUI : public SendHeroUI {
 public:
  void Show(int soldierType, int64_t range);  // `range`: that the barracks train at once
  void SkipMobinh();

  Ref<ui::Label> title, materialName, soldierName, shiedls, peasants, totalSoldiers;
  Ref<ui::Image> armsIcon, soldierIcon;
  Ref<CountdownLabel> recruitTimer;
  Ref<ItemView> costMen, costArms;
  Ref<Object> timerGroup, objBtnRecruit, price;
  Ref<TabStrip> tabStrip;
  Refs<Object> objLocks;  // on the tabs of kinds that are locked

 protected:
  Limits LimitsOf(const models::Hero* hero) override;
  int64_t Turns(int64_t chosen, int64_t ability) override;
  int64_t Food(int64_t chosen, const models::Hero* hero) override;
  void ShowResult(int64_t chosen) override;
  void Send(int64_t chosen, int32_t heroId, int64_t turns) override;

 private:
  std::string WhyNoMore(int64_t most) const;
  void ShowTab(int soldierType);
  void ShowRecruiting(bool running);

  int64_t barrackRange = 0;
  int type_ = 0;
  const tables::SoldierInfo* soldierInfo = nullptr;
  int64_t numShields = 0, numPeasants = 0, numInfantries = 0, ability_ = 0;
};

// Lifts the army's morale.
class TrainSoldierMoraleUI : public SendHeroUI {
 public:
  void Show(int32_t nhiethuyet, int64_t range);  // `range`: that the academy gives at once

  Ref<ui::Label> morale, before;

 protected:
  Limits LimitsOf(const models::Hero* hero) override;
  int64_t Turns(int64_t chosen, int64_t ability) override;
  void ShowResult(int64_t chosen) override;
  void Send(int64_t chosen, int32_t heroId, int64_t turns) override;

 private:
  int32_t numMorale = 0;
  int64_t barrackRange = 0, executeRange = 10;
};

// Hands out food, so that people think better of their lord.
class PhatChanUI : public SendHeroUI {
 public:
  void Show(int32_t popularity, int32_t popularityMax);

  Ref<ui::Label> poppularity;

 protected:
  Limits LimitsOf(const models::Hero* hero) override;
  int64_t Turns(int64_t chosen, int64_t ability) override;
  int64_t Food(int64_t chosen, const models::Hero* hero) override;
  void ShowResult(int64_t chosen) override;
  void Send(int64_t chosen, int32_t heroId, int64_t turns) override;

 private:
  int32_t numPopularity = 0, maxPopularity = 0;
};
