#pragma once

#include "framework/kit/coin_shop.h"
#include "framework/kit/reward_strip.h"
#include "framework/kit/tab_strip.h"
#include "framework/ui_controller.h"

// What attacks can bring, what the last blow brings, and what each place in the ranking does.
class BinhLoanTabReward : public UIGroup {
 public:
  void OnSwitch(bool active) override;

  Ref<RewardStrip> rewardAtkBoss, rewardKillBoss;
  Refs<RewardStrip> rewardRank;  // by place; those that the tables don't have are hidden

 private:
  bool initialized = false;
};

// What the coins of the rebels buy.
class BinhLoanTabShop : public UIGroup {
 public:
  void OnSwitch(bool active) override;

  Ref<CoinShop> shop;

 private:
  bool initialized = false;
};

// The boss of the rebels: the fight, its rewards, a shop for its coins, and how all of it goes.
class BinhLoanUI : public UIController {
 public:
  void Show() override;
  bool IsPlace() const override { return true; }  // how it ended is told where he has fought
  bool GoesOn() const override { return true; }   // the chief may fall while a blow is considered
  void ShowLastDmgLeaderboard();

  Ref<TabStrip> tabStrip;
};
