#pragma once

#include <string>

#include "framework/ui_controller.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// The four battles of a duel; each warrior attacks in two of them.
class ArenaDuelReportUI : public UIController {
 public:
  void Show(int32_t arenaDuelId, const std::string& teamA, const std::string& teamB);
  void ShowReport(int idx);
  void PlayReport(int idx);

  Refs<ui::Label> reports;

 private:
  int32_t duelId = 0;
};
