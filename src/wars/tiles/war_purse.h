#pragma once

#include "platform/ui/label.h"
#include "platform/view/bind.h"

// What the player can spend while a war runs.
class WarPurse : public Component {
 public:
  void OnCreated() override;

  Ref<ui::Label> cash, gold, food, turn;

 private:
  void Refresh();
};
