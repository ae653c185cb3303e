#pragma once

#include "models/city.h"
#include "models/player.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// The purse of the home screen: what there is, what an hour brings, turns and season.
class HomeResourcesView : public Component {
 public:
  void RefreshResources(const models::Resource& resources);
  void RefreshResourcesProfit(const models::Resource& profit);
  void RefreshCash(const models::Game& game);
  void RefreshHungBao(const models::Game& game);
  void RefreshSeason(const models::Game& game);
  void RefreshTurns();

  Ref<ui::Label> Gold, GoldInc, Food, FoodInc, Peasant, PeasantInc, Cash, HungBao, turn, turnTimer;
  Ref<ui::Image> seasonIcon;
};
