/*
 * Shared behaviour of the inventory's tabs. Switching to a tab redraws it and then chooses a first
 * thing; derived tabs report their fill and whether something is chosen, and the matching parts
 * are shown here. Expanding and discarding both carry the tab's own store number.
 */
#include "items/inventory/inventory_tab.h"

#include "calls/inventory.h"
#include "data/rules/stock.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/view/bind.h"
#include "texts/items.h"

UI_BIND(InventoryTab, numSlots, objBtnExpand, objContent, objNone, objEmpty, ExpandInventory)

namespace {
constexpr int32_t kMostPlaces = 200;
constexpr int32_t kExpandPrice = 7;
}  // namespace

void InventoryTab::OnSwitch(bool active) {
  if (!active) return;
  Refresh();
  // Only now: after the last of its kind was used up, a finger must not meet the next thing.
  ChooseFirst();
}

void InventoryTab::ShowFill(int64_t count, int32_t capacity) {
  numSlots->SetText(UIHelper::LimitValue(count, capacity));
  objBtnExpand->SetActive(capacity < kMostPlaces);
  objEmpty->SetActive(count == 0);
  // An empty store shows objEmpty instead of the hint, so ShowFill has to come after ShowContent,
  // which would show the hint again.
  if (count == 0) objNone->SetActive(false);
}

void InventoryTab::ShowContent(bool chosen) {
  objContent->SetActive(chosen);
  objNone->SetActive(!chosen);
}

void InventoryTab::ExpandInventory() {
  // Computed once, so that the question and the request name the same price.
  const int32_t price = stock::GetPrice(kExpandPrice);
  AskThenRequest({.title = texts::ExtendTitle(),
                  .message = expand_question_(),
                  .cost = price,
                  .request = [store = static_cast<int32_t>(store_), price](auto answered) {
                    NET_ExtendInventory(store, price, std::move(answered), true);
                  }});
}

void InventoryTab::AskDiscard(Discard discard, std::function<void()> thrown) {
  // Callers leave `store` out; the tab knows its own.
  discard.store = static_cast<int32_t>(store_);
  const std::function<void()> then = WhileAlive(this, std::move(thrown));
  OpenScreen<InventoryDeleteMultiUI>(std::move(discard), then);
}
