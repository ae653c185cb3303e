/*
 * Compares a piece with its next level, quality or star and sends the request for that step.
 * Opening a dialog stores piece and hero, then gives FollowPiece a callback that runs Refresh.
 * Quality and star share EquipmentStepUI: their Refresh picks the cost and a changed copy of the
 * figures, and the base class draws both. The set dialog at the end only displays and sends
 * nothing.
 */
#include "items/equipment/equipment_upgrade_dialogs.h"

#include "calls/equipment.h"
#include "data/player/player.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/dialogs.h"
#include "framework/item_texts.h"
#include "framework/ui_helper.h"
#include "items/piece_watch.h"
#include "models/inventory.h"
#include "platform/core/while_alive.h"
#include "tables/equipment.h"
#include "texts/items.h"

UI_BIND(EquipmentUpgradeUI, cellFrom, cellMax, cost1, costMax, OnConfirm1, OnConfirmMax)
UI_BIND(EquipmentStepUI, cellFrom, cellTo, itemCost, confirm, Confirm)
UI_BIND(EquipmentEnhanceQualityUI, qualityFrom, qualityTo, levelMaxFrom, levelMaxTo)
UI_BIND(EquipmentUpgradeStarUI)
UI_BIND(EquipmentQualityInfoUI, setName, setEffects, qualityIcons)

namespace {

constexpr int32_t kBlackStone = 6;

int64_t Gold() {
  return stock::GetResource(resource::kGold);
}

}  // namespace

// --- Level ---

void EquipmentUpgradeUI::ShowUpgrade(const DataHelper::EquipPtr& piece, int32_t heroId) {
  equip = piece;
  hero_ = heroId;
  FollowPiece(*this, equip, hero_, [this] { Refresh(); });
}

// The gold for the whole way from the present level to `level`. The price views and Confirm both
// use it, so the price shown and the price checked follow one rule.
int64_t EquipmentUpgradeUI::CostOf(int32_t level) const {
  return DataHelper::CostGoldUpgradeEquipment(
      DataHelper::GoldUpgradeLevelEquipment(equip->Level(), level), Player());
}

void EquipmentUpgradeUI::Refresh() {
  const int32_t most = DataHelper::EquipmentLevelMax(*equip);
  // Leaving here keeps the lines below from pricing a level past the limit of this piece.
  if (equip->Level() >= most) return Close();
  cellFrom->ShowEquipment(*equip, 0);
  // A copy in which only the level changes; the piece itself stays as it is.
  EquipFigures grown = EquipFigures::Of(*equip);
  grown.level = most;
  cellMax->ShowEquipment(grown, 0, false);
  cost1->ShowResourceCost(resource::kGold, CostOf(equip->Level() + 1), Gold());
  costMax->ShowResourceCost(resource::kGold, CostOf(most), Gold());
  FitBoard(*this);
}

void EquipmentUpgradeUI::Confirm(int32_t level) {
  // Too little gold stops here. `level` is the target and not a number of steps: at level 12 with
  // a limit of 20, the two buttons send 13 and 20.
  if (!UIHelper::CheckRequireResources(CostOf(level), Gold(), resource::kGold, true)) return;
  NET_EquipmentLevelUp(equip->Id(), level, hero_, WhileAlive(this, [this](bool success) {
                         if (success) cellFrom->Celebrate();
                       }));
}

// --- One step ---

void EquipmentStepUI::Show(const DataHelper::EquipPtr& piece, int32_t heroId) {
  equip = piece;
  hero_ = heroId;
  FollowPiece(*this, equip, hero_, [this] { Refresh(); });
}

void EquipmentStepUI::ShowCost(int32_t item, int64_t needed) {
  const int64_t held = stock::GetItemCount(item);
  itemCost->ShowItemCost(item, needed, held);
  // Holding exactly what is needed is enough.
  confirm->SetEnableButton(held >= needed);
}

void EquipmentStepUI::ShowStep(const EquipFigures& grown, bool growth) {
  cellFrom->ShowEquipment(*equip, 0, growth);
  cellTo->ShowEquipment(grown, 0, growth);
  FitBoard(*this);
}

void EquipmentEnhanceQualityUI::Refresh() {
  if (equip->Quality() >= DataHelper::kTopQuality) return Close();
  const auto show = [](ui::Image& icon, ui::Label& level, int32_t quality) {
    icon.SetSprite(GameAssets::GetEquipQualityIcon(quality));
    level.SetText(texts::HighestLevel(tables::QualityInfo::mapInfo.OrUnknown(quality).MaxLevel));
  };
  const int32_t next = equip->Quality() + 1;
  show(*qualityFrom, *levelMaxFrom, equip->Quality());
  show(*qualityTo, *levelMaxTo, next);
  // The row of the quality being reached holds the price: going from 2 to 3 reads row 3, the same
  // row that gives the new highest level.
  const tables::QualityInfo& cost = tables::QualityInfo::mapInfo.OrUnknown(next);
  ShowCost(cost.NeedItemId, cost.NeedItemQuantity);
  EquipFigures grown = EquipFigures::Of(*equip);
  grown.quality = next;
  ShowStep(grown, false);
}

void EquipmentEnhanceQualityUI::Confirm() {
  // Success closes this dialog, so a further quality step means opening it again.
  NET_EquipmentEnhanceQuality(equip->Id(), equip->Quality() + 1, hero_, CloseOnSuccess(*this));
}

// Both sides show what a level brings.
void EquipmentUpgradeStarUI::Refresh() {
  if (equip->Star() >= DataHelper::kTopStar) return Close();
  const tables::EquipInfo& info = tables::EquipInfo::mapInfo.OrUnknown(equip->EquipId());
  // Stars are priced like qualities, by the row of the star to be reached; without a row the cost
  // shows as 0.
  const tables::StarInfo* next = DataHelper::GetEquipStarInfo(info, equip->Star() + 1);
  ShowCost(kBlackStone, next ? next->NeedHacThach : 0);
  EquipFigures grown = EquipFigures::Of(*equip);
  grown.star = equip->Star() + 1;
  ShowStep(grown, true);
}

void EquipmentUpgradeStarUI::Confirm() {
  // Success does not close the dialog here: it stays for the next star, until Refresh finds the
  // top one reached.
  NET_EquipmentPromote(equip->Id(), equip->Star() + 1, hero_,
                       WhileAlive(this, [this](bool success) {
                         if (success) cellFrom->Celebrate();
                       }));
}

// --- The set ---

void EquipmentQualityInfoUI::ShowInfo(int32_t setId) {
  const tables::EquipKindInfo* set = tables::EquipKindInfo::mapInfo.Find(setId);
  // An unknown set gets an empty name.
  setName->SetText(set ? GameAssets::GetLocalizeText(set->Name) : "");
  // Qualities count from 1 and the lists from 0, so quality 1 fills entry 0. The labels set the
  // length, so there must be at least as many icons.
  for (int quality = 1; quality <= setEffects.Count(); ++quality) {
    setEffects[quality - 1]->SetText(UIHelper::SetEquipmentEffectInfo(setId, quality));
    qualityIcons[quality - 1]->SetSprite(GameAssets::GetEquipQualityIcon(quality));
  }
  FitBoard(*this);
}
