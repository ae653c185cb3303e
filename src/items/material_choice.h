#pragma once

#include <functional>
#include <vector>

#include "items/inventory_grid.h"

// Pieces chosen out of a grid, to be used up for another one.
class MaterialChoice : public IEquipGridViewFilter {
 public:
  // What an owner says to one more; false leaves it out.
  std::function<bool()> mayAdd;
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

// Asks once more before something of the highest quality is used up. `send` closes the question by
// calling what it is given.
void AskPrecious(const std::string& title, std::function<void(std::function<void()> sent)> send);
