/*
 * Raises the level limit of a piece by spending other pieces. Refresh draws the present state and
 * offers the materials, RefreshProgress previews what the chosen ones add, and Confirm hands the
 * request to the inherited Spend.
 */
#include "items/equipment/equipment_limit_break_ui.h"

#include <functional>

#include "calls/equipment.h"
#include "framework/dialogs.h"
#include "models/inventory.h"
#include "platform/core/object.h"
#include "tables/equipment.h"
#include "texts/common.h"
#include "texts/items.h"

UI_BIND(EquipmentLimitBreakUI, equipmentCell, barExp, barExpBonus, expAmount, upgradedLevel,
        gridEquip, confirm, Confirm, ShowHelp)

namespace {

using DataHelper::kTopEquipLevel;

// The experience at which a level starts on the bar; a level without a row starts at 0.
int32_t Begins(int32_t level) {
  const tables::BreakthroughInfo* row = tables::BreakthroughInfo::mapInfo.Find(level);
  return row ? row->Exp : 0;
}

}  // namespace

void EquipmentLimitBreakUI::Refresh() {
  const int32_t most = DataHelper::EquipmentLevelMax(*equipment);
  if (most >= kTopEquipLevel) return Close();
  equipmentCell->ShowEquipOverview(*equipment, 0);
  Bar(Begins).ShowPresent(most, equipment->BreakThroughExp());
  const int32_t set = tables::EquipInfo::mapInfo.OrUnknown(equipment->EquipId()).Kind;
  // The filter accepts a piece whose table row has the same Kind as this one.
  choice_.Show(*gridEquip, Materials(*equipment, [set](const models::Equip& equip) {
    return tables::EquipInfo::mapInfo.OrUnknown(equip.EquipId()).Kind == set;
  }));
  RefreshProgress();
}

void EquipmentLimitBreakUI::RefreshProgress() {
  // Stored experience counts too: 100 stored and two chosen pieces worth 30 each preview 160.
  int32_t exp = equipment->BreakThroughExp();
  for (const auto& equip : choice_.Chosen()) exp += DataHelper::EquipLimitBreakMaterialExp(*equip);
  const int32_t most = DataHelper::EquipmentLevelMax(*equipment);
  const bool chosen = !choice_.Chosen().empty();
  confirm->SetEnableButton(chosen);
  // The flag is set once the preview reaches kTopEquipLevel.
  isMaxLevelExceeded = Bar(Begins).ShowGained(most, kTopEquipLevel, exp, chosen) >= kTopEquipLevel;
}

void EquipmentLimitBreakUI::Confirm() {
  Spend(texts::BreakthroughTitle(),
        std::bind_front(NET_EquipmentLimitBreak, equipment->Id(), heroId));
}

void EquipmentLimitBreakUI::ShowHelp() {
  ShowInfo(texts::Help(), texts::BreakthroughHelp(), text::Side::Start, 800);
}
