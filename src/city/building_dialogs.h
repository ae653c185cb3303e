#pragma once

#include "city/building_rows.h"
#include "city/building_screens.h"
#include "city/detail_row.h"
#include "framework/common_ui/item_view.h"
#include "framework/ui_controller.h"
#include "models/forward/city.h"
#include "platform/ui/button.h"

// What the next level of a building costs and brings.
class BuildingUpgradeUI : public UIController {
 public:
  void Show(int32_t buildingId);
  // While the only team of builders is at work, it offers to hire a second one.
  void Confirm();

  Refs<ui::Image> buildingImages;
  Ref<ui::Label> levelForm, levelTo, timer, requirement;
  Ref<DetailRow> effectRow;  // the sample
  Ref<Object> objUpgrade;
  Refs<ItemView> costs;  // gold, food and stone

 private:
  int32_t building_ = 0, level_ = 0;  // the present one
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
