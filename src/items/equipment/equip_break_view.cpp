#include "items/equipment/equip_break_view.h"

#include <algorithm>

#include "data/player/player_model.h"
#include "data/rules/resources.h"
#include "framework/common_ui/game_ui.h"
#include "items/inventory_grid.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"

UI_BIND(EquipBreakView, listSlots, Materials, OnAddEquip, OnRemoveEquip, Confirm)

using DataHelper::EquipPtr, DataHelper::Equips;

void EquipBreakView::ShowBreakEquipment(const EquipPtr& equip, OnBreak onBreak) {
  equipment = equip;
  _onBreak = std::move(onBreak);
  needReset = false;
  Refresh();
}

void EquipBreakView::Refresh() {
  listBreak.fill(nullptr);
  AddEquip(DataHelper::EquipmentCanBreak(equipment.Get()) ? Equips{equipment} : Equips{});
}

void EquipBreakView::AddEquip(const Equips& equips) {
  auto next = equips.begin();
  for (EquipPtr& place : listBreak) {
    if (!place && next != equips.end()) place = *next++;
  }
  Draw();
}

void EquipBreakView::Draw() {
  auto sums = DataHelper::BreakGift().Parts();
  for (int i = 0; i < NUM_SLOTS; ++i) {
    const EquipPtr& equip = listBreak[static_cast<size_t>(i)];
    listSlots[i]->Show(i, equip.Get(), false, 0);
    if (!equip) continue;
    const auto parts = DataHelper::EquipmentBreakGift(*equip).Parts();
    for (size_t part = 0; part < sums.size(); ++part) sums[part].count += parts[part].count;
  }
  for (int i = 0; i < Materials.Count(); ++i) {
    const auto& [item, count] = sums[static_cast<size_t>(i)];
    Materials[i]->GetObject().SetActive(count > 0);
    if (count <= 0) continue;
    item == 0 ? Materials[i]->ShowResource(resource::kGold, count)
              : Materials[i]->ShowItem(item, count);
  }
}

void EquipBreakView::OnRemoveEquip(InventoryEquipCell& cell) {
  listBreak[static_cast<size_t>(cell.Index)] = nullptr;
  Draw();
}

void EquipBreakView::OnAddEquip() {
  const auto free = static_cast<int>(std::ranges::count(listBreak, EquipPtr()));
  Equips candidates;
  for (const auto& [id, equip] : Player().Inventory().Equips()) {
    const EquipPtr piece(equip);
    if (DataHelper::EquipmentCanBreak(&equip) && !EquipFigures::Of(equip).IsSeal() &&
        std::ranges::find(listBreak, piece) == listBreak.end()) {
      candidates.push_back(piece);
    }
  }
  GameUI::Instance().Open<InventoryGridBreakUI>(
      "UI/InventoryGridBreakUI", [view = Ref<EquipBreakView>(this), free, candidates](
                                     InventoryGridBreakUI& picker, std::function<void()> close) {
        const auto chosen = [view, &picker](const Equips& equips) {
          if (view) {
            view->needReset = false;
            view->AddEquip(equips);
          }
          picker.Close();
        };
        picker.Show(free, candidates, chosen, [view, close] {
          if (view) view->needReset = false;
          close();
        });
      });
}

void EquipBreakView::Confirm() {
  Equips chosen;
  std::ranges::copy_if(listBreak, std::back_inserter(chosen),
                       [](const EquipPtr& equip) { return static_cast<bool>(equip); });
  if (!chosen.empty() && _onBreak) _onBreak(chosen);
}

void EquipBreakView::OnSwitch(bool active) {
  if (!active) {
    needReset = true;
  } else if (std::exchange(needReset, false)) {
    Refresh();
  }
}

void EquipBreakView::Clean() {
  equipment = nullptr;
  listBreak.fill(nullptr);
  _onBreak = nullptr;
}
