/*
 * Shows the held gems with the chosen one's details, and joins equal gems into larger ones. The
 * tab remembers the chosen id and asks the stock for its count on each redraw. LevelUp opens the
 * joining dialog, where ShowHeld works out the limits from stock and table, and Refresh
 * recalculates used gems, remaining gems and gold for the entered count.
 */
#include "items/inventory/inventory_tab_gem.h"

#include <algorithm>

#include "calls/equipment.h"
#include "data/player/player.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/effect_texts.h"
#include "framework/item_texts.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/inventory.h"
#include "platform/core/object.h"
#include "tables/equipment.h"
#include "texts/common.h"
#include "texts/items.h"

UI_BIND(InventoryTabGem, gridGem, gemView, objUpgrade, objMaxNotify, LevelUp, Delete)
UI_BIND(LevelUpGemUI, cellFrom, cellTo, costGold, inputCount, maxCount, join, Confirm)

using StringHelper::FormatNumberDecimal;

namespace {

// Into what a gem grows; none at the top.
const tables::GemInfo* Next(int32_t gemId) {
  const tables::GemInfo* gem = tables::GemInfo::mapInfo.Find(gemId);
  // Null both for an unknown gem and for one whose UpgradeTo names no row.
  return gem ? tables::GemInfo::mapInfo.Find(gem->UpgradeTo) : nullptr;
}

}  // namespace

// --- The tab ---

void InventoryTabGem::OnCreated() {
  gridGem->InitGems(0, [this](int32_t gemId) { ShowSelectedGem(gemId); });
}

void InventoryTabGem::Refresh() {
  gridGem->Reload(true);
  ShowSelectedGem(selectedGemId);
  const PlayerState& player = Player();
  ShowFill(stock::NumGemSlots(player), player.Inventory().MaxGemSize());
}

void InventoryTabGem::ShowSelectedGem(int32_t gemId) {
  const int32_t count = gemId > 0 ? stock::GetGemCount(gemId) : 0;
  // A gem with none left is dropped from the choice, so LevelUp and Delete no longer act on it.
  selectedGemId = count > 0 ? gemId : 0;
  ShowContent(count > 0);
  if (count <= 0) return;
  gemView->ShowGem(gemId, count);
  const bool grows = Next(gemId) != nullptr;
  objUpgrade->SetActive(grows);
  objMaxNotify->SetActive(!grows);
}

void InventoryTabGem::LevelUp() {
  if (selectedGemId > 0) OpenScreen<LevelUpGemUI>(selectedGemId);
}

void InventoryTabGem::Delete() {
  if (selectedGemId <= 0) return;
  AskDiscard({.title = texts::DiscardGemsTitle(),
              .name = UIHelper::GemName(selectedGemId),
              .warning = texts::DiscardGemsWarning(),
              .id = selectedGemId,
              .held = stock::GetGemCount},
             [this] {
               gridGem->Choose(0);
               Refresh();
             });
}

// --- Joining ---

void LevelUpGemUI::OnCreated() {
  inputCount->change.Add(this, [this](int64_t) { Refresh(); });
}

void LevelUpGemUI::Show(int32_t gemId) {
  gem_ = gemId;
  // Comes first, as it sets the range and the needs that the value and Refresh work with.
  ShowHeld();
  inputCount->SetValue(MAX_COUNT);
  Refresh();
  ModelWatch::On(*this).Also(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Inventory()}; },
      [this] { ShowHeld(); });
}

void LevelUpGemUI::ShowHeld() {
  const int32_t count = stock::GetGemCount(gem_);
  const tables::GemInfo* next = Next(gem_);
  need_material_ = next ? next->NeedMaterial : 0;
  need_gold_ = next ? next->NeedGold : 0;
  fromCount = count;
  // With 4 gems for each new one, 10 held allow 2. At the top size the need is 0, which gives 0
  // here and avoids a division by zero.
  int32_t most = need_material_ > 0 ? count / need_material_ : 0;
  if (most > MAX_COUNT) {
    most = MAX_COUNT;
    // Leaves out gems beyond one full batch: at 4 each, 500 held count as 396.
    fromCount = need_material_ * MAX_COUNT;
  }
  maxCount->SetText(FormatNumberDecimal(most));
  // One is no choice.
  inputCount->GetObject().Parent()->SetActive(most > 1);
  maxCount->GetObject().Parent()->SetActive(most > 1);
  inputCount->SetRange(0, most);
  // The counts given to both cells are provisional; Refresh below writes its own texts over them.
  cellFrom->ShowGem(gem_, fromCount);
  if (next) cellTo->ShowGem(next->id, 0);
  Refresh();
  FitBoard(*this);
}

int64_t LevelUpGemUI::Cost() const {
  return need_gold_ * inputCount->Value();
}

void LevelUpGemUI::Refresh() {
  cellTo->quanlity->SetText(texts::NewOnes(FormatNumberDecimal(inputCount->Value())));
  join->SetInteractable(inputCount->Value() > 0);
  // Entering 2 at 4 gems each, from 10, shows 8 used and 2 left.
  const int64_t used = inputCount->Value() * need_material_;
  cellFrom->quanlity->SetText(
      texts::UsedAndLeft(FormatNumberDecimal(used), FormatNumberDecimal(fromCount - used)));
  costGold->ShowResourceCost(resource::kGold, Cost(), stock::GetResource(resource::kGold));
}

void LevelUpGemUI::Confirm() {
  // Read again on confirming, since the dialog watches the inventory and not the gold.
  const int64_t gold = stock::GetResource(resource::kGold);
  if (!UIHelper::CheckRequireResources(Cost(), gold, resource::kGold, true)) return;
  NET_LevelUpGem(gem_, static_cast<int32_t>(inputCount->Value()), 0, 0, CloseOnSuccess(*this));
}
