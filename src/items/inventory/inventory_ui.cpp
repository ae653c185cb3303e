/*
 * Switches between the tabs and sets the title. One watch on the inventory serves the window and
 * redraws the active tab.
 */
#include "items/inventory/inventory_ui.h"

#include "data/player/player.h"
#include "framework/kit/model_watch.h"
#include "models/inventory.h"
#include "texts/items.h"

UI_BIND(InventoryUI, Title, tabs, OnTabChanged)

void InventoryUI::Show() {
  // A tab that is not on show draws itself when it is chosen.
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Inventory()}; },
      [this] {
        // Nothing is active until OnTabChanged has run.
        if (activeGroup) activeGroup->Refresh();
      });
}

void InventoryUI::OnTabChanged(int index) {
  // The order must match `tabs`, as one index picks from both.
  constexpr const ClientText<0>* kTitles[] = {&texts::StoreEquipmentTitle, &texts::StoreGemsTitle,
                                              &texts::StoreItemsTitle};
  activeGroup = tabs[index];
  Title->SetText((*kTitles[index])());
}
