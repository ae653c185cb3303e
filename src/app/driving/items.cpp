/*
 * Lists the ways to open the screens of the inventory, equipment, gems and seals. Pieces is the
 * root of the choice: it takes either the seals or the other equipment from the store and puts the
 * highest level first, and the small helpers pick from its result what a screen can work on. If
 * nothing fits, they throw Lack with the reason. The table passes the helpers uncalled, so the
 * store is read when a way is taken, not when the list is made.
 */
#include <algorithm>

#include "app/driving/ways.h"
#include "data/player/player.h"
#include "data/rules/stock.h"
#include "items/equipment/equipment_gem_dialogs.h"
#include "items/equipment/equipment_limit_break_ui.h"
#include "items/equipment/equipment_special_upgrade_ui.h"
#include "items/equipment/equipment_upgrade_dialogs.h"
#include "items/equipment/equipment_view_ui.h"
#include "items/inventory/inventory_delete_multi_ui.h"
#include "items/inventory/inventory_tab_gem.h"
#include "items/inventory/inventory_ui.h"
#include "items/inventory/use_multi_item_ui.h"
#include "items/inventory_grid.h"
#include "items/seal/seal_enchant_ui.h"
#include "items/seal/seal_growth_dialogs.h"
#include "items/seal/seal_row_dialogs.h"
#include "items/seal/seal_view_ui.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "tables/equipment.h"

namespace ways {
namespace {

using DataHelper::EquipPtr, DataHelper::Equips;

constexpr int32_t kNobody = 0;  // wears it: it lies in the store

// Those of the store, the highest first.
Equips Pieces(bool seals) {
  constexpr auto kSeal = static_cast<int32_t>(DataHelper::Slot::Seal);
  Equips pieces;
  // Seals and other equipment lie in one map. Only the Type in the equipment table tells them
  // apart, so each piece is looked up there.
  for (const auto& [id, piece] : Player().Inventory().Equips()) {
    const bool is_seal = tables::EquipInfo::mapInfo.OrUnknown(piece.EquipId()).Type == kSeal;
    if (is_seal == seals) pieces.emplace_back(piece);
  }
  // Thrown here once for all callers: the result is never empty, and APiece and ASeal may take
  // front() without a test.
  if (pieces.empty()) throw Lack(seals ? "the store has no seal" : "the store has no equipment");
  // Stable, so pieces of equal level keep the order of the store and the choice doesn't waver.
  // Levels 3, 7, 7 become 7, 7, 3 with the two sevens in their old order.
  std::ranges::stable_sort(pieces, std::greater(),
                           [](const EquipPtr& piece) { return piece->Level(); });
  return pieces;
}
Equips Equipment() {
  return Pieces(false);
}
EquipPtr APiece() {
  return Pieces(false).front();
}
EquipPtr ASeal() {
  return Pieces(true).front();
}

// The highest that can still rise, or has come to the end of its quality.
EquipPtr PieceThat(bool rises) {
  for (const EquipPtr& piece : Pieces(false)) {
    // True while the level is below the limit of this piece. With a limit of 20, a piece at level
    // 12 suits `rises`, and one at level 20 suits the opposite.
    const bool may = piece->Level() < DataHelper::EquipmentLevelMax(*piece);
    // Top quality is left out in both cases. For a ripe piece this matters most, since there is no
    // higher quality to bring it to.
    if (may == rises && piece->Quality() < DataHelper::kTopQuality) return piece;
  }
  throw Lack(rises ? "all equipment is at its highest level" : "no equipment is ready for it");
}
EquipPtr ARisingPiece() {
  return PieceThat(true);
}
EquipPtr ARipePiece() {
  return PieceThat(false);
}
// A seal's limit depends on its quality alone, so it has its own rule beside PieceThat. The order
// of Pieces makes the first match the highest seal that can still rise.
EquipPtr ARisingSeal() {
  for (const EquipPtr& seal : Pieces(true)) {
    if (seal->Level() < DataHelper::SealLevelMax(seal->Quality())) return seal;
  }
  throw Lack("all seals are at their highest level");
}
RefinedPiece APieceToRefine() {
  // Picked once and kept, so that the piece and the attributes are sure to belong together.
  const EquipPtr piece = APiece();
  return {piece, AttributesOf(*piece)};
}
// Most lie in no store, but are worn by whom they were made for.
RefinedPiece ARefinedPiece() {
  // Looks through the weapons that heroes wear instead of the store. The wearer's id goes along in
  // the result, where the ways for stored pieces pass kNobody.
  for (const auto& [id, hero] : Player().Heroes().Heroes_()) {
    const models::Equip& weapon = DataHelper::EquipIn(hero, DataHelper::Slot::Weapon);
    // The slot may be empty, which is tested first. A PerHeroId above zero marks a weapon made for
    // one hero.
    if (!weapon.empty() && weapon.PerHeroId() > 0) return {EquipPtr(weapon), nullptr, id};
  }
  throw Lack("no weapon was made for a hero");
}

// The first of which there are some.
template <class Counts>
int32_t FirstOf(const Counts& counts) {
  // Works on pairs of id and count, which is how both items and gems are kept. Entries with a
  // count of zero are passed over.
  for (const auto& [id, count] : counts) {
    if (count > 0) return id;
  }
  throw Lack("there is none in the store");
}
int32_t AnItem() {
  return FirstOf(Player().Inventory().Items());
}
int32_t AGem() {
  return FirstOf(Player().Inventory().Gems());
}
// The store named here must be the one AnItem draws from, or the id would be looked for among the
// wrong things. `held` is given as a function, not as a number.
Discard AnItemToThrowAway() {
  return {.title = "Bỏ đi",
          .name = "Vật phẩm",
          .store = static_cast<int32_t>(StoreType::Items),
          .id = AnItem(),
          .held = stock::GetItemCount};
}

}  // namespace

// Raising a level needs ARisingPiece and raising quality needs ARipePiece; exchanging them would
// open the dialogs on pieces they can't improve. The result of an enchantment is shown with
// made-up levels, 1 to 2, so no seal has to be enchanted for it.
Ways ItemWays() {
  constexpr int32_t kSocket = 1, kFew = 3;
  return {
      To<InventoryUI>(),
      To<InventoryGridUI>(std::string("Giáp"), Equipment, Nothing()),
      To<InventoryGridBreakUI>(kFew, Equipment, Nothing()),
      To<InventoryDeleteMultiUI>(AnItemToThrowAway, Nothing()),
      To<UseMultiItemUI>(&UseMultiItemUI::ShowUseItem, AnItem, 1, kFew),
      To<LevelUpGemUI>(AGem),

      To<EquipmentViewUI>(&EquipmentViewUI::ShowEquipment, APiece, false),
      To<EquipmentUpgradeUI>(&EquipmentUpgradeUI::ShowUpgrade, ARisingPiece, kNobody),
      To<EquipmentEnhanceQualityUI>(ARipePiece, kNobody),
      To<EquipmentUpgradeStarUI>(APiece, kNobody),
      To<EquipmentQualityInfoUI>(
          &EquipmentQualityInfoUI::ShowInfo,
          [] { return tables::EquipInfo::mapInfo.OrUnknown(APiece()->EquipId()).Kind; }),
      To<EquipmentLimitBreakUI>(APiece, kNobody),
      To<EquipmentMakeHoleUI>(&EquipmentMakeHoleUI::ShowMakeSlot, APiece, kNobody, kSocket),
      To<EquipmentAttachGemUI>(APiece, kNobody, kSocket),
      To<EquipmentSpecialUpgradeUI>(APieceToRefine),
      To<EquipmentSpecialLevelUpUI>(ARefinedPiece, PerHeroFigures()),

      To<SealViewUI>(&SealViewUI::ShowSeal, ASeal),
      To<SealUpgradeLevelUI>(ARisingSeal, kNobody),
      To<SealUpgradeQualityUI>(ASeal, kNobody),
      To<SealFusionUI>(ASeal, kNobody, Nothing()),
      To<SealFusionResultUI>(ASeal, kNobody),
      To<SealEnchantUI>(ASeal, kNobody),
      To<SealEnchantResultUI>(
          ASeal, kNobody,
          SealEnchantResultUI::Result{.is_success = true, .level_from = 1, .level_to = 2}),
      To<SealChangeExtraUI>(ASeal, kNobody),
      To<SealChangeKingdomUI>(&SealChangeKingdomUI::ShowSeal, ASeal, kNobody),
  };
}

}  // namespace ways
