#pragma once

#include <functional>
#include <vector>

#include "framework/common_ui/item_view.h"
#include "framework/ui_controller.h"

// What both research dialogs show: a position of the tree, and what its levels bring.
class ResearchDialogUI : public UIController {
 public:
  Ref<ui::Label> title, description, currentLevel, nextLevel, effectLeft, effectRight, timer;
  Refs<ui::Image> Icons;
  Ref<Object> leftNone, rightNone;

 protected:
  bool ShowPosition(int pos, int level);  // false at the top level
};

// Begins a position's next level: costs, time and requirements.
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

// A research that runs. The dialog closes when it is done.
class ResearchUpgradeProgressUI : public ResearchDialogUI {
 public:
  void Show(int researchId);
};

// A building that is too low for a research, and the level that this needs.
struct NeededBuilding {
  int32_t id, level;
};
std::vector<NeededBuilding> MissingBuildings(int pos);  // for the position's next level

void OpenResearchProgress(int researchId);
void OpenResearch(int pos);  // the research that runs there, or the next one's beginning
