#pragma once

#include <string>
#include <vector>

#include "city/work_countdown.h"
#include "framework/kit/painting.h"
#include "framework/ui_controller.h"
#include "platform/ui/toggle.h"

// A position of the tree: its level, and the time while the next one is studied.
class ResearchCell : public Component {
 public:
  void ShowCell(int type, int level, int researching);  // `researching`: the research, or 0

  int cellId = 0;
  float column = 1, row = 1;  // its place in the tree; it may stand between two rows
  float wayHeight = 0;        // how far above the cell's middle lines end
  int kingdomId = 0;          // the kingdom that benefits; 0: all do
  Ref<ui::Image> icon, seat;
  Ref<Object> closed, light;
  Ref<Object> wanted;  // marks what the player came for
  Ref<ui::Label> progress, researchName;
  Maybe<ui::Image> kingdomBenefit;
  Ref<WorkCountdown> progressTimer;
  std::vector<Ref<ui::Image>> ways;  // the lines that lead to the cell
};

// A tab of the research window. Its tree fills it: the cells stand in columns and rows, and lines
// lead to each from what opens it.
class ResearchCategoryView : public UIGroup {
 public:
  void RefreshCells();
  void Mark(int32_t place);
  void ShowCellDetail(ResearchCell& cell);

  void OnSwitch(bool active) override;

  int type = 0;
  float cellScale = 1;
  std::string prospect;     // the scenery below the page
  Ref<Object> edges, ways;  // layers of lines, below the cells
  Refs<ResearchCell> allCells;

 protected:
  void OnCreated() override;

 private:
  void Lead(ResearchCell& cell, Vec2 from, Vec2 to);
};

class ResearchCategoriesUI : public UIController {
 public:
  void Show(int type);
  void ShowPlace(int type, int32_t place);  // marks what the player came for
  void OnTabChanged(int index);

  Ref<ui::Label> title;
  Refs<ResearchCategoryView> tabs;
  Refs<ui::Toggle> toggles;
  Ref<Scenery> scenery;

 protected:
  void OnUIActive() override;
  void OnUIDeactive() override;
  void OnUIRemoved() override;

 private:
  Ref<ResearchCategoryView> activeGroup;
};
