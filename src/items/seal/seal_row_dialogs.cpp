/*
 * Both dialogs prepare one change to a seal, its extra rows or its kingdom, and send it as a
 * request. Opening either stores the piece and the hero and hands FollowPiece a redraw. The redraw
 * works out the price, shows it and keeps it in a field, and confirming sends that same field, so
 * a redraw has to come before a confirm.
 */
#include "items/seal/seal_row_dialogs.h"

#include "calls/equipment.h"
#include "data/player/player.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/effect_texts.h"
#include "items/piece_watch.h"
#include "models/inventory.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "tables/equipment.h"

UI_BIND(SealChangeExtraUI, cellSeal, subAttributes, extraNames, extraValues, toggles, costCash,
        objBtnConfirm, OnToggleValueChanged, Confirm)
UI_BIND(SealChangeKingdomUI, kingdomIcon, costCash, ConfirmChange)

namespace {
// Keys for stock::GetPrice. The lock entries count on from the first as 22 and 23, so one put in
// between would shift them.
enum Price : int32_t { kKingdom = 21, kFirstLock, kFurtherLock };
}  // namespace

void SealChangeExtraUI::Show(const DataHelper::EquipPtr& equipment, int32_t heroId) {
  _equipment = equipment;
  hero_ = heroId;
  FollowPiece(*this, _equipment, hero_, [this] { Refresh(); });
}

void SealChangeExtraUI::Refresh() {
  const models::Equip& seal = *_equipment;
  cellSeal->ShowSealOverview(seal);
  // The old rows come out in the same step that stores the new ones, so the loop can compare them
  // pair by pair.
  const auto before = std::exchange(rows_, EquipFigures::Of(seal).rows);
  for (int i = 0; i < subAttributes.Count(); ++i) {
    const auto at = static_cast<size_t>(i);
    const auto& [kind, value] = rows_[at];
    if (rows_[at] != before[at]) toggles[i]->SetOnSilently(false);  // what was to be kept is gone
    subAttributes[i]->SetActive(kind > 0);
    if (kind > 0) UIHelper::SetExtraEffectInfo(*extraNames[i], *extraValues[i], kind, value);
  }
  // Price and button depend on the toggles that the loop may have cleared, so they are worked out
  // after it.
  OnToggleValueChanged();
  FitBoard(*this);
}

std::array<bool, 3> SealChangeExtraUI::Locked() const {
  return {toggles[0]->IsOn(), toggles[1]->IsOn(), toggles[2]->IsOn()};
}

// The price is the table's base for the last open row plus one lock price for each toggle that is
// on: with toggles 0 and 2, entry 22 and entry 23 once each. With three open rows, two kept leave
// the button; three hide it.
void SealChangeExtraUI::OnToggleValueChanged() {
  const PlayerState& player = Player();
  const int32_t open = DataHelper::GetLastOpenExtraId(*_equipment);
  _numCash = tables::SealExtraRowInfo::mapInfo.OrUnknown(open).NeedCashToChange;
  int32_t locks = 0;
  int32_t kept = 0;
  const std::array<bool, 3> locked = Locked();
  for (int32_t row = 0; row < 3; ++row) {
    if (!locked[static_cast<size_t>(row)]) continue;
    locks += stock::GetPrice(locks == 0 ? kFirstLock : kFurtherLock, player);
    if (row < open) ++kept;
  }
  _numCash += locks;
  costCash->ShowResourceCost(resource::kCash, _numCash, player.Game().Cash());
  objBtnConfirm->SetActive(kept < open);  // something must be left to change
}

void SealChangeExtraUI::Confirm() {
  const std::array<bool, 3> locked = Locked();
  NET_SealChangeExtra(_equipment->Id(), DataHelper::GetLastOpenExtraId(*_equipment), hero_,
                      _numCash, locked[0], locked[1], locked[2], {});
}

void SealChangeKingdomUI::ShowSeal(const DataHelper::EquipPtr& seal, int32_t heroId) {
  _seal = seal;
  hero_ = heroId;
  FollowPiece(*this, _seal, hero_, [this] { Refresh(); });
}

void SealChangeKingdomUI::Refresh() {
  const PlayerState& player = Player();
  kingdomIcon->SetSprite(GameAssets::GetKingdomIcon(_seal->SealKingdom()));
  needCash = stock::GetPrice(kKingdom, player);
  costCash->ShowResourceCost(resource::kCash, needCash, player.Game().Cash());
}

void SealChangeKingdomUI::ConfirmChange() {
  NET_ChangeSealKingdom(_seal->Id(), hero_, needCash, {});
}
