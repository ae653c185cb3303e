#pragma once

#include "city/building_rows.h"
#include "city/building_screens.h"
#include "city/detail_row.h"
#include "city/upgrade_cost.h"
#include "city/work_countdown.h"
#include "framework/ui_controller.h"
#include "platform/ui/button.h"

// What the next level of a building costs and brings.
class BuildingUpgradeUI : public UIController {
 public:
  void Show(int32_t buildingId);
  // With the only team of builders at work, it offers to hire the second one instead; without the
  // palace's level, it leads there.
  void Confirm();

  Refs<ui::Image> buildingImages;
  Ref<ui::Label> levelForm, levelTo, timer, requirement;
  Ref<DetailRow> effectRow;      // the first; further ones are copies
  Ref<Object> objUpgrade, hire;  // the latter for a second team of builders
  Ref<UpgradeCost> goldCost, foodCost, stoneCost;
  Ref<Object> meanwhile;  // what brings gold and food while one waits for them
  Ref<Object> builders;   // while all are at work: the next who will be free
  Ref<ui::Label> busyAt;

 private:
  void ShowBuilders();
  bool IsAllowed() const { return next_.player_level >= next_.require_level; }

  int32_t building_ = 0, level_ = 0;  // that it has
  building_screens::UpgradeData next_;
};

// What stands behind a building's figure: the base, and what everybody adds to it.
class BuildingInfoDetailUI : public UIController {
 public:
  void Show(int32_t buildingId);

  Ref<ui::Image> building;
  Ref<DetailRow> base, chief, staff, level, research, vip, other, popularity, total;

 private:
  void ShowPeople(const buildings::Row& row, const models::Castle& castle,
                  const buildings::Breakdown& parts);
  void ShowPercents(const buildings::Row& row, int32_t present, const buildings::Breakdown& parts);
  void ShowBonus(DetailRow& shown, const buildings::Breakdown::Term& term, const std::string& text);
  bool saves_ = false;
};
