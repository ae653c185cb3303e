/*
 * Keeps which pieces a player has picked in a grid as material, and sends them once that is
 * confirmed. Show makes the object the filter of the grid, so a tap arrives in Select, which
 * changes the choice, redraws the grid and then tells the dialog through `changed`. Materials
 * finds the candidates, and Spend turns the choice into ids for the request. Show has to come
 * first, since Select redraws through the grid it stores.
 */
#include "items/material_choice.h"

#include <algorithm>
#include <tuple>

#include "data/player/player.h"
#include "framework/dialogs.h"
#include "models/inventory.h"
#include "platform/core/while_alive.h"
#include "texts/items.h"

using DataHelper::EquipPtr, DataHelper::Equips;

void MaterialChoice::Show(InventoryGridEquipView& grid, Equips candidates) {
  grid_ = &grid;
  // With A and C chosen, new candidates A and B leave only A. This does not call `changed`, so the
  // caller refreshes what depends on the choice.
  std::erase_if(chosen_, [&](const EquipPtr& equip) {
    return std::ranges::find(candidates, equip) == candidates.end();
  });
  // Has to be compared before the next line, which makes both lists equal.
  const bool same = candidates == candidates_;
  candidates_ = candidates;
  grid.Init([this](const EquipPtr& equip) { Select(equip); }, this);
  grid.Reload(std::move(candidates), same, false, 0);
}

// Tapping a chosen piece again takes it out without asking may_add, so a full choice can still be
// reduced. A refusal returns early, with no redraw and no call of `changed`.
void MaterialChoice::Select(const EquipPtr& equip) {
  if (!equip) return;
  if (const auto at = std::ranges::find(chosen_, equip); at != chosen_.end()) {
    chosen_.erase(at);
  } else if (may_add && !may_add()) {
    return;
  } else {
    chosen_.push_back(equip);
  }
  grid_->Refresh(true, false, 0);
  if (changed) changed();
}

bool MaterialChoice::IsEquipSelected(const EquipPtr& equip) const {
  return equip && std::ranges::find(chosen_, equip) != chosen_.end();
}

// Walks the candidates, not the choice: with 5, 8 and 9 in the grid, tapping 9 and then 5 gives 5,
// 9.
std::vector<int32_t> MaterialChoice::ChosenIds() const {
  std::vector<int32_t> ids;
  for (const EquipPtr& equip : candidates_) {
    if (IsEquipSelected(equip)) ids.push_back(equip->Id());
  }
  return ids;
}

bool MaterialChoice::IsPrecious() const {
  return std::ranges::any_of(
      chosen_, [](const EquipPtr& equip) { return equip->Quality() == DataHelper::kTopQuality; });
}

Equips Materials(const models::Equip& target,
                 const std::function<bool(const models::Equip&)>& fits) {
  Equips materials;
  for (const auto& [id, equip] : Player().Inventory().Equips()) {
    const bool with_gem = equip.Gem1() > 0 || equip.Gem2() > 0 || equip.Gem3() > 0;
    if (!with_gem && id != target.Id() && fits(equip)) materials.emplace_back(equip);
  }
  // Negated keys put high values first, so quality 5 at level 1 precedes quality 4 at level 80.
  // They are widened before negation so that it cannot overflow, and the id settles ties.
  std::ranges::sort(materials, {}, [](const EquipPtr& equip) {
    return std::tuple(-int64_t{equip->Quality()}, -int64_t{equip->Level()}, -int64_t{equip->Star()},
                      equip->EquipId(), equip->Id());
  });
  return materials;
}

bool MaySpendMore(bool reaches_top) {
  if (reaches_top) {
    ShowMessage(texts::BreakthroughTitle(), texts::BreakthroughEnough());
  }
  return !reaches_top;
}

void Spend(const std::string& title, const MaterialChoice& choice, SendMaterials send,
           std::function<void()> spent) {
  // Copied before the question is asked, so what is sent is the choice as it stood then.
  const std::vector<int32_t> materials = choice.ChosenIds();
  if (materials.empty()) return;
  AskThenRequest(
      {.title = title,
       .message = choice.IsPrecious() ? texts::BreakthroughPreciousQuestion() : std::string(),
       .yes = title,
       .request = [send = std::move(send),
                   materials](OnSuccess answered) { send(materials, std::move(answered)); },
       .after = std::move(spent)});
}
