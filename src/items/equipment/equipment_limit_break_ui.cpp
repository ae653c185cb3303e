#include "items/equipment/equipment_limit_break_ui.h"

#include "data/client_texts.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "models/inventory.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/equipment.h"

UI_BIND(EquipmentLimitBreakUI, equipmentCell, barExp, barExpBonus, expAmount, upgradedLevel,
        gridEquip, confirm, Confirm, ShowHelp, Close)

namespace {

using DataHelper::kTopEquipLevel;

int32_t Needed(int32_t level) {
  const tables::BreakthroughInfo* row = tables::BreakthroughInfo::mapInfo.Find(level);
  return row ? row->Exp : 0;
}

// How much of the way from one level to the next.
float Part(int32_t exp, int32_t level) {
  const int32_t from = Needed(level), to = Needed(level + 1);
  return to > from ? static_cast<float>(exp - from) / static_cast<float>(to - from) : 0;
}

}  // namespace

void EquipmentLimitBreakUI::Show(const DataHelper::EquipPtr& equip, OnLimitBreak onLimitBreak,
                                 std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  equipment = equip;
  _onLimitBreak = std::move(onLimitBreak);
  choice_.changed = [this] { RefreshProgress(); };
  choice_.mayAdd = [this] { return MaySpendMore(isMaxLevelExceeded); };
  Refresh();
}

void EquipmentLimitBreakUI::Refresh() {
  const int32_t most = DataHelper::EquipmentLevelMax(*equipment);
  if (most >= kTopEquipLevel) return Close();
  equipmentCell->ShowEquipOverview(*equipment, 0);
  barExp->SetValueSilently(Part(equipment->BreakThroughExp(), most));
  const int32_t set = tables::EquipInfo::mapInfo[equipment->EquipId()].Kind;
  choice_.Show(*gridEquip, Materials(*equipment, [set](const models::Equip& equip) {
    return tables::EquipInfo::mapInfo[equip.EquipId()].Kind == set;
  }));
  RefreshProgress();
}

void EquipmentLimitBreakUI::RefreshProgress() {
  int32_t exp = equipment->BreakThroughExp();
  for (const auto& equip : choice_.Chosen()) exp += DataHelper::EquipLimitBreakMaterialExp(*equip);
  const int32_t most = DataHelper::EquipmentLevelMax(*equipment);
  int32_t reached = most;
  if (!choice_.Chosen().empty()) {
    while (reached < kTopEquipLevel && exp >= Needed(reached + 1)) ++reached;
  }
  isMaxLevelExceeded = reached >= kTopEquipLevel;
  confirm->SetEnableButton(!choice_.Chosen().empty());
  barExpBonus->GetObject().SetActive(!choice_.Chosen().empty());
  barExpBonus->SetValueSilently(isMaxLevelExceeded ? 1 : Part(exp, reached));
  barExp->GetObject().SetActive(reached == most);
  expAmount->GetObject().SetActive(!isMaxLevelExceeded);
  expAmount->SetText(
      text::Format("{0}/{1}", exp - Needed(reached), Needed(reached + 1) - Needed(reached)));
  upgradedLevel->SetText(reached > most ? text::Format("<color=#00ff00>{0}</color>", reached)
                                        : text::Format("{0}", most));
}

void EquipmentLimitBreakUI::Confirm() {
  _onLimitBreak(choice_.ChosenIds(), choice_.IsPrecious());
}

void EquipmentLimitBreakUI::ShowHelp() {
  GameUI::Instance().ShowInfo(texts::Help(), texts::BreakthroughHelp(), text::Side::Start, 800);
}
