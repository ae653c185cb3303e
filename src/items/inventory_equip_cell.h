#pragma once

#include "data/rules/equipment.h"
#include "framework/table_view.h"
#include "items/equip_marks.h"
#include "models/forward/inventory.h"

// A place in a grid of equipment. An empty piece stands for taking one off.
class InventoryEquipCell : public EquipMarks {
 public:
  void Show(int index, const models::Equip* equip, bool selected, int32_t owner_hero_id);
  void RefreshSelected(bool selected);

  int Index = 0;
  Ref<Object> objContent;
  Maybe<Object> objNone, objUnplug, objSelected;
};

class InventoryEquipRow : public TableViewCell {
 public:
  void Show(int row, int index, const models::Equip* equip, bool selected, int32_t owner_hero_id);
  Refs<InventoryEquipCell> Cells;
};
