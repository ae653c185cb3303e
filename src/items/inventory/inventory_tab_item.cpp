/*
 * Shows the held items, the chosen one's details and the ways to use or discard it.
 * ShowSelectedItem is the centre: the grid's callback and each Refresh go through it, and it
 * checks the stock before it shows anything. Using is handed to item_use, discarding to the base
 * tab's dialog.
 */
#include "items/inventory/inventory_tab_item.h"

#include "data/player/player.h"
#include "data/rules/rewards.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/item_texts.h"
#include "framework/string_helper.h"
#include "items/inventory/item_use.h"
#include "models/inventory.h"
#include "platform/core/object.h"
#include "tables/equipment.h"
#include "texts/common.h"
#include "texts/items.h"

UI_BIND(InventoryItemView, itemIcom, itemName, quanlity, itemEffect, description)
UI_BIND(InventoryTabItem, gridItem, itemView, objGroupUse, objUse10, UseItem, Use10, Delete)

void InventoryItemView::ShowItem(int32_t itemId, int64_t count) {
  itemIcom->SetSprite(GameAssets::GetItemIcon(itemId));
  const tables::ItemInfo* item =
      UIHelper::SetItemInfo(itemId, {itemName.Get(), description.Get(), itemEffect.Get()});
  itemEffect->SetShown(item != nullptr && item->EffectDetail != 0);
  quanlity->SetText(texts::HeldCount(StringHelper::FormatNumberDecimal(count)));
}

void InventoryTabItem::OnCreated() {
  gridItem->Init([this](int32_t itemId) { ShowSelectedItem(itemId); });
}

void InventoryTabItem::Refresh() {
  gridItem->Reload(true);
  // The same id is shown again, which drops the choice if the last one has been used up.
  ShowSelectedItem(selectedItemId);
  const PlayerState& player = Player();
  ShowFill(stock::NumItemSlots(player), player.Inventory().MaxItemSize());
}

void InventoryTabItem::ShowSelectedItem(int32_t itemId) {
  const int32_t count = itemId > 0 ? stock::GetItemCount(itemId) : 0;
  selectedItemId = count > 0 ? itemId : 0;
  ShowContent(count > 0);
  if (count <= 0) return;
  itemView->ShowItem(itemId, count);
  const bool usable = item_use::CanUse(itemId);
  objGroupUse->SetActive(usable);
  const tables::ItemInfo* item = tables::ItemInfo::mapInfo.Find(itemId);
  objUse10->SetActive(usable && item != nullptr && item->Multiply > 0);
}

void InventoryTabItem::UseItem() {
  if (stock::GetItemCount(selectedItemId) > 0) item_use::UseItem(selectedItemId, 1);
}

void InventoryTabItem::Use10() {
  // Passes all that is held and leaves the limit to item_use: 25 held become 10 in a plain use
  // request, and 0 is turned away there.
  item_use::UseItem(selectedItemId, stock::GetItemCount(selectedItemId));
}

void InventoryTabItem::Delete() {
  if (selectedItemId <= 0) return;
  // The name helper takes a reward, so the item is passed as a pair of kind and id.
  const int32_t item[] = {reward::kItem, selectedItemId};
  const std::string name = UIHelper::GetRewardName(item);
  AskDiscard({.title = texts::DiscardItemsTitle(),
              .name = name.empty() ? texts::ItemUnknownName() : name,
              .warning = texts::DiscardItemsWarning(),
              .id = selectedItemId,
              .held = stock::GetItemCount},
             [this] {
               gridItem->Choose(0);
               Refresh();
             });
}
