#pragma once

#include "framework/ui_controller.h"
#include "platform/view/bind.h"

// The hub that leads to the arena, the wars of the guilds and the rebels.
class ActivityUI : public UIController {
 public:
  bool IsPlace() const override { return true; }  // how a war ended is told here
  void Show() override;
  void Arena();
  void TDC();
  void ColoaWar();
  void BinhLoan();

  Refs<Object> locks;  // in the order of the operations above
};
