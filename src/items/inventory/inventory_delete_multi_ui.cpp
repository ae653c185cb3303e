/*
 * Lets the player enter a count between 0 and what is held, then sends it as a deletion request.
 * The first display and later inventory changes both go through Refresh, which asks the discard's
 * own `held` function for the current count.
 */
#include "items/inventory/inventory_delete_multi_ui.h"

#include "calls/inventory.h"
#include "data/player/player.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "models/inventory.h"

UI_BIND(InventoryDeleteMultiUI, title, message, warning, maxCount, inputCount, agree, Confirm)

void InventoryDeleteMultiUI::Show(Discard discard, std::function<void()> thrown) {
  // Must be set before Refresh runs, as that calls the `held` pointer, which has no default.
  discard_ = std::move(discard);
  thrown_ = std::move(thrown);
  title->SetText(discard_.title);
  message->SetText(discard_.name);
  warning->SetText(discard_.warning);
  inputCount->change.Add(this, [this](int64_t count) { agree->SetEnableButton(count > 0); });
  ModelWatch::On(*this).Also(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Inventory()}; },
      [this] { Refresh(); });
  Refresh();
}

void InventoryDeleteMultiUI::Refresh() {
  const int32_t held = discard_.held(discard_.id, Player());
  maxCount->SetText(StringHelper::FormatNumberDecimal(held));
  inputCount->SetRange(0, held);
  agree->SetEnableButton(inputCount->Value() > 0);
}

void InventoryDeleteMultiUI::Confirm() {
  NET_DeleteInventory(discard_.store, discard_.id, static_cast<int32_t>(inputCount->Value()),
                      CloseOnSuccess(*this, thrown_));
}
