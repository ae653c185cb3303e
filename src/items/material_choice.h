#pragma once

#include <functional>
#include <vector>

#include "items/inventory_grid.h"
#include "models/forward/inventory.h"
#include "session/requests/ask.h"

// Pieces chosen out of a grid, to be used up for another one.
class MaterialChoice : public IEquipGridViewFilter {
 public:
  // Asked before one more piece is chosen; false leaves it out.
  std::function<bool()> may_add;
  std::function<void()> changed;

  // Shows the candidates. What is chosen stays so while it is among them.
  void Show(InventoryGridEquipView& grid, DataHelper::Equips candidates);

  const DataHelper::Equips& Chosen() const { return chosen_; }
  std::vector<int32_t> ChosenIds() const;  // in the order of the grid
  bool IsPrecious() const;                 // a chosen piece is of the highest quality

  void Sort(DataHelper::Equips&, int) override {}
  bool IsEquipSelected(const DataHelper::EquipPtr& equip) const override;

 private:
  void Select(const DataHelper::EquipPtr& equip);

  Ref<InventoryGridEquipView> grid_;
  DataHelper::Equips candidates_, chosen_;
};

// The store's pieces without gems that may be used up for `target`, the best first.
DataHelper::Equips Materials(const models::Equip& target,
                             const std::function<bool(const models::Equip&)>& fits);

// False, with a message, when the chosen pieces already bring the target to its highest level.
bool MaySpendMore(bool reaches_top);

// Sends the chosen pieces, after one more question when one is precious; `spent` runs when the
// server has agreed.
using SendMaterials =
    std::function<void(const std::vector<int32_t>& materials, OnSuccess answered)>;
void Spend(const std::string& title, const MaterialChoice& choice, SendMaterials send,
           std::function<void()> spent);
