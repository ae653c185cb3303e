#pragma once

#include "items/growth_dialog.h"

// Lets a piece grow beyond level 50, by using up others of its set.
class EquipmentLimitBreakUI : public GrowthDialog {
 public:
  void Refresh() override;
  void Confirm();
  void ShowHelp();

 private:
  void RefreshProgress() override;
};
