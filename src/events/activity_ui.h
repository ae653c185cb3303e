#pragma once

#include <functional>

#include "city/home_widgets.h"
#include "framework/ui_controller.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// One of the ways out of the hub, and when it can be gone.
class ActivityCard : public Component {
 public:
  Ref<Object> lock;
  Ref<ui::Label> opens;  // at which level
  Ref<HomeActivityTimer> timer;
  Ref<ui::Label> idle;  // instead of the timer
};

// The hub that leads to the arena, the wars of the guilds and the rebels.
class ActivityUI : public UIController {
 public:
  bool IsPlace() const override { return true; }  // how a war ended is told here
  void Show() override;
  void Arena();
  void TDC();
  void ColoaWar();
  void BinhLoan();

  Refs<ActivityCard> cards;  // in the order of those operations

 protected:
  void OnUISecond() override;
  void OnUIRemoved() override;

 private:
  void RefreshTimers();
};
