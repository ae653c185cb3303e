#pragma once

#include <functional>

#include "city/building_rows.h"
#include "city/building_screens.h"
#include "city/detail_row.h"
#include "city/upgrade_cost.h"
#include "framework/ui_controller.h"
#include "platform/ui/button.h"

// What the next level of a building costs and brings.
class BuildingUpgradeUI : public UIController {
 public:
  void Show(int buildingId, int level, const building_screens::UpgradeData& data,
            std::function<void()> onConfirm, std::function<void()> onClose);
  // With the only team of builders at work, it offers to hire the second one instead.
  void Confirm();

  Refs<ui::Image> buildingImages;
  Ref<ui::Label> levelForm, levelTo, timer, requirement;
  Ref<DetailRow> effectRow;  // the first; further ones are copies
  Ref<Object> objUpgrade;
  Ref<UpgradeCost> goldCost, foodCost, stoneCost;

 private:
  std::function<void()> _onConfirm;
};

// What stands behind a building's figure: the base, and what everybody adds to it.
class BuildingInfoDetailUI : public UIController {
 public:
  void ShowInfo(const buildings::Row& row, const models::Castle& castle,
                std::function<void()> onClose);

  Ref<DetailRow> base, chief, staff, level, research, vip, other, popularity, total;

 private:
  void ShowPeople(const buildings::Row& row, const models::Castle& castle,
                  const buildings::Breakdown& parts);
  void ShowPercents(const buildings::Row& row, int32_t present, const buildings::Breakdown& parts);
  void ShowBonus(DetailRow& shown, const std::string& text, double percent, int64_t amount);
  bool saves_ = false;
};
