/*
 * Keeps up to twelve pieces in fixed places, adds up what breaking them would yield, and sends
 * their ids to the server on confirmation. Every change to the places ends in Draw, which rebuilds
 * the slots and the sums from the array. The picker of pieces covers this view for a while, so two
 * flags tell that short absence from a real one, after which the choice starts anew.
 */
#include "items/equipment/equip_break_view.h"

#include <algorithm>

#include "calls/equipment.h"
#include "data/player/player.h"
#include "data/rules/resources.h"
#include "data/rules/rewards.h"
#include "framework/item_texts.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "items/inventory_grid.h"
#include "models/inventory.h"
#include "platform/core/object.h"
#include "platform/text/format.h"

UI_BIND(EquipBreakView, listSlots, Materials, OnAddEquip, OnRemoveEquip, Confirm)

using DataHelper::EquipPtr, DataHelper::Equips;

void EquipBreakView::ShowBreakEquipment(const EquipPtr& equip) {
  equipment = equip;
  // The places are filled right here, so becoming visible next must not fill them a second time.
  needReset = false;
  Refresh();
}

void EquipBreakView::Refresh() {
  listBreak.fill(nullptr);
  // A piece that cannot be broken down leaves all places empty; AddEquip still runs, as it does
  // the drawing.
  AddEquip(DataHelper::EquipmentCanBreak(equipment.Get()) ? Equips{equipment} : Equips{});
}

void EquipBreakView::AddEquip(const Equips& equips) {
  auto next = equips.begin();
  for (EquipPtr& place : listBreak) {
    // Only free places are filled, in order: with 0 and 2 taken, two new pieces go to 1 and 3.
    // Pieces beyond the last free place are dropped.
    if (!place && next != equips.end()) place = *next++;
  }
  Draw();
}

void EquipBreakView::Draw() {
  // An empty gift supplies the list of materials. Each piece's parts are added by position, which
  // relies on Parts keeping one order for every gift.
  auto sums = DataHelper::BreakGift().Parts();
  for (int i = 0; i < NUM_SLOTS; ++i) {
    const EquipPtr& equip = listBreak[static_cast<size_t>(i)];
    // Empty places are drawn as well, or a removed piece would stay in sight.
    listSlots[i]->Show(i, equip.Get(), false, 0);
    if (!equip) continue;
    const auto parts = DataHelper::EquipmentBreakGift(*equip).Parts();
    for (size_t part = 0; part < sums.size(); ++part) sums[part].count += parts[part].count;
  }
  for (int i = 0; i < Materials.Count(); ++i) {
    const auto& [item, count] = sums[static_cast<size_t>(i)];
    Materials[i]->SetShown(count > 0);
    if (count <= 0) continue;
    // Item 0 marks the part that is gold, which is shown as a resource and has no item name.
    if (item == 0) {
      Materials[i]->ShowResource(resource::kGold, count);
      continue;
    }
    const int32_t reward[] = {reward::kItem, item};
    Materials[i]->ShowItem(item, text::Format("{0} {1}", StringHelper::FormatNumberDecimal(count),
                                              UIHelper::GetRewardName(reward)));
  }
}

void EquipBreakView::OnRemoveEquip(InventoryEquipCell& cell) {
  // Leaves a gap and moves nothing, so the other cells keep their index; the next piece added
  // fills it.
  listBreak[static_cast<size_t>(cell.Index)] = nullptr;
  Draw();
}

void EquipBreakView::OnAddEquip() {
  const auto free = static_cast<int>(std::ranges::count(listBreak, EquipPtr()));
  Equips candidates;
  for (const auto& [id, equip] : Player().Inventory().Equips()) {
    const EquipPtr piece(equip);
    // Seals are left out, and so are pieces already gathered, which could otherwise take two
    // places.
    if (DataHelper::EquipmentCanBreak(&equip) && !EquipFigures::Of(equip).IsSeal() &&
        std::ranges::find(listBreak, piece) == listBreak.end()) {
      candidates.push_back(piece);
    }
  }
  // Set before the picker opens, so that OnSwitch finds it when this view is covered.
  picking_ = true;
  OpenScreen<InventoryGridBreakUI>(ClosesWith(this), free, std::move(candidates),
                                   [this](const Equips& chosen) { AddEquip(chosen); });
}

void EquipBreakView::Confirm() {
  std::vector<int32_t> ids;
  for (const EquipPtr& piece : listBreak) {
    if (piece) ids.push_back(piece->Id());
  }
  // With nothing gathered no call is made and the window stays.
  if (ids.empty()) return;
  NET_EquipmentBreakdown(ids, 0, CloseOnSuccess(*GetObject().GetAbove<UIController>()));
}

void EquipBreakView::OnSwitch(bool active) {
  if (!active) {
    // Reads the flag and clears it in one step: going behind the picker keeps the pieces, any
    // other hiding asks for a reset at the next showing.
    needReset = !std::exchange(picking_, false);
  } else if (std::exchange(needReset, false)) {
    Refresh();
  }
}

void EquipBreakView::Clean() {
  equipment = nullptr;
  listBreak.fill(nullptr);
}
