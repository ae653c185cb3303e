#include "items/inventory/inventory_delete_multi_ui.h"

#include "calls/inventory.h"
#include "framework/string_helper.h"

UI_BIND(InventoryDeleteMultiUI, title, message, warning, maxCount, inputCount, agree, Confirm)

void InventoryDeleteMultiUI::Show(Discard discard, std::function<void()> thrown) {
  discard_ = std::move(discard);
  thrown_ = std::move(thrown);
  title->SetText(discard_.title);
  message->SetText(discard_.name);
  warning->SetText(discard_.warning);
  maxCount->SetText(StringHelper::FormatNumberDecimal(discard_.count));
  inputCount->change.Add(this, [this](int64_t count) { agree->SetEnableButton(count > 0); });
  inputCount->SetRange(0, discard_.count);
  inputCount->SetValue(0);
  agree->SetEnableButton(false);
}

void InventoryDeleteMultiUI::Confirm() {
  NET_DeleteInventory(discard_.store, discard_.id, static_cast<int32_t>(inputCount->Value()),
                      CloseOnSuccess(*this, thrown_));
}
