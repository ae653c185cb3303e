/*
 * Declares the items' tab and the view of one item. The tab keeps the chosen id, while counts come
 * from the stock whenever it redraws.
 */
#pragma once

#include "items/inventory/inventory_tab.h"
#include "items/inventory/store_grid.h"
#include "platform/ui/image.h"
#include "texts/items.h"

// An item by its name, with what it does.
class InventoryItemView : public Component {
 public:
  void ShowItem(int32_t itemId, int64_t count);

  Ref<ui::Image> itemIcom;
  Ref<ui::Label> itemName, quanlity, itemEffect, description;
};

class InventoryTabItem : public InventoryTab {
 public:
  InventoryTabItem() : InventoryTab(StoreType::Items, texts::ExtendItemsQuestion) {}

  void Refresh() override;
  void ChooseFirst() override { gridItem->ChooseFirst(); }
  void UseItem();
  void Use10();
  void Delete();
  void OnCreated() override;

  Ref<InventoryGridItemView> gridItem;
  Ref<InventoryItemView> itemView;
  Ref<Object> objGroupUse, objUse10;

 private:
  void ShowSelectedItem(int32_t itemId);

  // 0 when nothing is chosen or the last one is gone.
  int32_t selectedItemId = 0;
};
