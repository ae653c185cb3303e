/*
 * Draws a place in a grid of equipment as filled, as empty, or as the place that takes a piece
 * off.
 */
#include "items/inventory_equip_cell.h"

#include "models/inventory.h"
#include "platform/core/object.h"

UI_BIND(InventoryEquipCell, Index, objContent, objNone, objUnplug, objSelected)
UI_BIND(InventoryEquipRow, Cells)

void InventoryEquipCell::Show(int index, const models::Equip* equip, bool selected,
                              int32_t owner_hero_id) {
  Index = index;
  const bool filled = equip != nullptr && !equip->empty();
  // Null shows objNone alone, an empty piece objNone and objUnplug, a filled one objContent.
  if (objUnplug) objUnplug->SetActive(equip != nullptr && !filled);
  if (objNone) objNone->SetActive(!filled);
  objContent->SetActive(filled);
  RefreshSelected(filled && selected);
  if (filled) ShowMarks(EquipFigures::Of(*equip), owner_hero_id);
}

void InventoryEquipCell::RefreshSelected(bool selected) {
  if (objSelected) objSelected->SetActive(selected);
}

void InventoryEquipRow::Show(int row, int index, const models::Equip* equip, bool selected,
                             int32_t owner_hero_id) {
  // Counts through the whole grid: cell 1 of row 2, with 4 cells a row, gets 1 + 2 * 4 = 9.
  Cells[index]->Show(index + row * Cells.Count(), equip, selected, owner_hero_id);
}
