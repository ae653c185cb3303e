#pragma once

#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// The purse of the home screen: what there is, what an hour brings, turns and season.
class HomeResourcesView : public Component {
 public:
  void Show();
  void RefreshTurns();

  Ref<ui::Label> Gold, GoldInc, Food, FoodInc, Peasant, PeasantInc, Cash, HungBao, turn, turnTimer;
  Ref<ui::Image> seasonIcon;

 private:
  void Refresh();
};
