/*
 * Declares the gem tab and the dialog that it opens for joining. The tab remembers one gem id; the
 * dialog takes it over together with the needs of the next size, and both read their counts from
 * the stock.
 */
#pragma once

#include "framework/common_ui/count_entry.h"
#include "items/inventory/gem_view.h"
#include "items/inventory/inventory_tab.h"
#include "items/inventory/store_grid.h"
#include "texts/items.h"

class InventoryTabGem : public InventoryTab {
 public:
  InventoryTabGem() : InventoryTab(StoreType::Gems, texts::ExtendGemsQuestion) {}

  void Refresh() override;
  void ChooseFirst() override { gridGem->ChooseFirst(); }
  void LevelUp();
  void Delete();
  void OnCreated() override;

  Ref<InventoryGridGemView> gridGem;
  Ref<InventoryGemView> gemView;
  Ref<Object> objUpgrade, objMaxNotify;  // leads to a larger gem; says that this is the largest

 private:
  void ShowSelectedGem(int32_t gemId);

  // 0 when nothing is chosen, or once none of that gem is left.
  int32_t selectedGemId = 0;
};

// Joins gems into larger ones.
class LevelUpGemUI : public UIController {
 public:
  static constexpr int32_t MAX_COUNT = 99;

  void Show(int32_t gemId);
  void Confirm();
  void OnCreated() override;

  Ref<InventoryGemView> cellFrom, cellTo;
  Ref<ItemView> costGold;
  Ref<CountEntry> inputCount;
  Ref<ui::Label> maxCount;
  Ref<ui::Button> join;

 private:
  int64_t Cost() const;
  void ShowHeld();
  void Refresh();

  int32_t gem_ = 0;
  int32_t need_material_ = 0, need_gold_ = 0;  // for each new gem
  // What is held, cut to the need of MAX_COUNT joins when more joins than that would be possible.
  int32_t fromCount = 0;
};
