#pragma once

#include <cstdint>
#include <functional>

#include "data/client_text.h"
#include "framework/ui_controller.h"
#include "items/inventory/inventory_delete_multi_ui.h"
#include "platform/ui/label.h"

// A store as the server's requests name it.
enum class StoreType : int32_t { Items = 11, Equipment = 35, Gems = 37 };

// One tab of the inventory: what the store holds, what is chosen in it, and how full it is.
class InventoryTab : public UIGroup {
 public:
  virtual void Refresh() = 0;
  virtual void ChooseFirst() = 0;  // unless something is chosen
  void ExpandInventory();

  void OnSwitch(bool active) override;

  Ref<ui::Label> numSlots;
  Ref<Object> objBtnExpand;
  Ref<Object> objContent, objNone;  // about the chosen thing; while none is chosen
  Ref<Object> objEmpty;             // while the store is empty

 protected:
  InventoryTab(StoreType store, const ClientText<0>& expand_question)
      : store_(store), expand_question_(expand_question) {}

  void ShowFill(int64_t count, int32_t capacity);
  void ShowContent(bool chosen);

  // Asks how many to throw away; `thrown` runs when the server has agreed.
  void AskDiscard(Discard discard, std::function<void()> thrown);

 private:
  const StoreType store_;
  const ClientText<0>& expand_question_;
};
