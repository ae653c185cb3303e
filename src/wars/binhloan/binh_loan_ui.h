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
  Refs<RewardStrip> rewardRank;  // one for each place; places without a prize are hidden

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
  bool IsPlace() const override { return true; }  // the fight's end is told on this screen
  bool GoesOn() const override { return true; }   // the fight goes on behind its dialogs
  void ShowLastDmgLeaderboard();

  Ref<TabStrip> tabStrip;
};
