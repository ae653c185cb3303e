#pragma once

#include <functional>
#include <vector>

#include "framework/common_ui/item_view.h"
#include "framework/ui_controller.h"

// What both research dialogs tell: the position, what it does now, and what its next level will do.
class ResearchDialogUI : public UIController {
 public:
  Ref<ui::Label> title, description, currentLevel, nextLevel, effectLeft, effectRight, timer;
  Refs<ui::Image> Icons;
  Ref<Object> leftNone, rightNone;

 protected:
  bool ShowPosition(int pos, int level);  // whether it can go on
};

// Before the next level is begun: costs, time and what it needs.
class ResearchUpgradeDetailUI : public ResearchDialogUI {
 public:
  void Show(int pos, int level);
  void DoResearch();

  Ref<Object> groupUpgrade, study;
  Ref<ui::Label> requirementDone, requirementMissed;  // samples
  Ref<Object> requireNone;
  Ref<ItemView> cost;

 private:
  void AddRequirement(bool done, const std::string& text = "");
  int position_ = 0, level_ = 0;
  int64_t needGold = 0, needFood = 0;
};

// While it is studied. It keeps the research it was opened for, and closes when that is done.
class ResearchUpgradeProgressUI : public ResearchDialogUI {
 public:
  void Show(int researchId);
};

// What is too low for the next level of this place, with the level that it needs.
struct NeededBuilding {
  int32_t id, level;
};
std::vector<NeededBuilding> MissingBuildings(int pos);

void OpenResearchProgress(int researchId);
void OpenResearch(int pos);  // how far it is, or how it begins
