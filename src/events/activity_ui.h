#pragma once

#include <functional>

#include "framework/ui_controller.h"
#include "platform/view/bind.h"

// One of the ways out of the hub.
class ActivityCard : public Component {
 public:
  Ref<Object> lock;
};

// The hub that leads to the arena, the wars of the guilds and the rebels.
class ActivityUI : public UIController {
 public:
  void ShowActivity(std::function<void()> onClose);
  void Arena();
  void TDC();
  void ColoaWar();
  void BinhLoan();

  Refs<ActivityCard> cards;  // in the order of those operations
};
