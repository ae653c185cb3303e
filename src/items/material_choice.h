#pragma once

#include <functional>
#include <vector>

#include "items/inventory_grid.h"
#include "models/forward/inventory.h"
#include "session/requests/ask.h"

// Pieces chosen out of a grid, to be used up for another one.
class MaterialChoice : public IEquipGridViewFilter {
 public:
  // What an owner says to one more; false leaves it out.
  std::function<bool()> may_add;
  std::function<void()> changed;

  // Shows the candidates, with nothing chosen.
  void Show(InventoryGridEquipView& grid, DataHelper::Equips candidates);

  const DataHelper::Equips& Chosen() const { return chosen_; }
  std::vector<int32_t> ChosenIds() const;  // in the order of the grid
  bool IsPrecious() const;                 // one of them is of the highest quality

  void Sort(DataHelper::Equips&, int) override {}
  bool IsEquipSelected(const DataHelper::EquipPtr& equip) const override;

 private:
  void Select(const DataHelper::EquipPtr& equip);

  Ref<InventoryGridEquipView> grid_;
  DataHelper::Equips candidates_, chosen_;
};

// What lies in the store, without gems and without `target`: the best first.
DataHelper::Equips Materials(const models::Equip& target,
                             const std::function<bool(const models::Equip&)>& fits);

// Says so when the chosen ones already bring the piece to its top.
bool MaySpendMore(bool reaches_top);

// Sends what was chosen, after one more question when it is precious; `spent` runs when the server
// has agreed.
using SendMaterials =
    std::function<void(const std::vector<int32_t>& materials, OnSuccess answered)>;
void Spend(const std::string& title, const MaterialChoice& choice, SendMaterials send,
           std::function<void()> spent);
