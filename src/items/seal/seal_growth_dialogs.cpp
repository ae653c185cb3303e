/*
 * Raises seals in three ways: level by using up other pieces, quality by paying stones and gold,
 * and quality by merging with two seals alike. Each dialog redraws from the piece's present state
 * and closes when its limit is reached. The level and merging dialogs take their candidates from
 * Materials and keep the choice in a MaterialChoice, whose changes update the preview and the
 * confirm button. Previews are drawn from copied figures, and the seal itself changes only through
 * the requests.
 */
#include "items/seal/seal_growth_dialogs.h"

#include <algorithm>
#include <functional>
#include <tuple>

#include "calls/equipment.h"
#include "data/player/player.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/dialogs.h"
#include "framework/ui_helper.h"
#include "items/piece_watch.h"
#include "items/seal/seal_view_ui.h"
#include "messages/equipment.h"
#include "models/inventory.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "tables/equipment.h"
#include "texts/common.h"
#include "texts/items.h"

UI_BIND(SealUpgradeLevelUI, equipmentCell, barExp, barExpBonus, expAmount, upgradedLevel, costGold,
        gridEquip, confirm, Confirm)
UI_BIND(SealUpgradeQualityUI, cellFrom, cellTo, qualityFrom, qualityTo, maxLevelFrom, maxLevelTo,
        costGold, costStone, confirm, Confirm)
UI_BIND(SealFusionUI, equipmentCell, cellTo, maxLevelFrom, maxLevelTo, numMaterials, gridEquip,
        confirm, Confirm)
UI_BIND(SealFusionResultUI, equipCell, maxLevel)

namespace {

constexpr int32_t kSealStone = 75;

// The total experience at which a level starts, not the step from the level before. A level
// without a row counts as 0.
int32_t Begins(int32_t level) {
  const tables::SealExpTreeInfo* row = tables::SealExpTreeInfo::mapInfo.Find(level);
  return row ? row->Exp : 0;
}

// Seals and other equipment are worth experience by different formulas.
int32_t Gives(const models::Equip& material) {
  return EquipFigures::Of(material).IsSeal()
             ? DataHelper::SealUpgradeLevelMaterialSealExp(material)
             : DataHelper::SealUpgradeLevelMaterialEquipExp(material);
}

}  // namespace

// --- Level ---

void SealUpgradeLevelUI::Refresh() {
  // The limit depends on quality, so a seal that is full here can go on once its quality has been
  // raised.
  if (equipment->Level() >= DataHelper::SealLevelMax(equipment->Quality())) return Close();
  Bar(Begins).ShowPresent(equipment->Level(), equipment->BreakThroughExp());
  // Every piece fits, since Materials already leaves out the seal itself and pieces with gems.
  // Show may drop chosen pieces, so the progress is worked out after it.
  choice_.Show(*gridEquip, Materials(*equipment, [](const models::Equip&) { return true; }));
  RefreshProgress();
}

void SealUpgradeLevelUI::RefreshProgress() {
  const int32_t most = DataHelper::SealLevelMax(equipment->Quality());
  // Summed in 64 bits so that many materials cannot overflow; the limit below brings it back into
  // 32.
  int64_t exp = equipment->BreakThroughExp();
  for (const auto& material : choice_.Chosen()) exp += Gives(*material);
  // If the top level begins at 1000 and the seal has 900, materials worth 300 count up to 1000, a
  // gain of 100. A seal already at 1050 stays at 1050, because the larger limit applies, and the
  // gain is 0 instead of -50.
  const auto counted = static_cast<int32_t>(std::min<int64_t>(
      exp, std::max(Begins(most), equipment->BreakThroughExp())));  // what is beyond is lost
  const bool chosen = !choice_.Chosen().empty();
  confirm->SetEnableButton(chosen);
  const int32_t reached = Bar(Begins).ShowGained(equipment->Level(), most, counted, chosen);
  // Already true when the top level is reached exactly, not only beyond it.
  isMaxLevelExceeded = reached >= most;
  EquipFigures grown = EquipFigures::Of(*equipment);
  grown.level = reached;
  equipmentCell->ShowSeal(grown, KingdomOfHero(heroId) == equipment->SealKingdom(), false);
  const PlayerState& player = Player();
  // The gold shown is for experience that counts, without the part that is lost.
  const int32_t gained = counted - equipment->BreakThroughExp();
  costGold->ShowResourceCost(resource::kGold,
                             gained < 1 ? 0 : DataHelper::CostGoldUpgradeSeal(gained, player),
                             stock::GetResource(resource::kGold, player));
}

void SealUpgradeLevelUI::Confirm() {
  // The seal and the hero are bound now; the remaining arguments are supplied when the request is
  // sent.
  Spend(texts::UpgradeLevelTitle(), std::bind_front(NET_SealUpgradeLevel, equipment->Id(), heroId));
}

// --- Quality ---

void SealUpgradeQualityUI::Show(const DataHelper::EquipPtr& equipment, int32_t heroId) {
  equip = equipment;
  hero_ = heroId;
  FollowPiece(*this, equip, hero_, [this] { Refresh(); });
}

void SealUpgradeQualityUI::Refresh() {
  // Also keeps `next` below from passing the top quality.
  if (equip->Quality() >= DataHelper::kTopQuality) return Close();
  const auto show = [](ui::Image& icon, ui::Label& level, int32_t quality) {
    icon.SetSprite(GameAssets::GetEquipQualityIcon(quality));
    level.SetText(
        texts::HighestLevel(tables::SealQualityInfo::mapInfo.OrUnknown(quality).MaxLevel));
  };
  const int32_t next = equip->Quality() + 1;
  show(*qualityFrom, *maxLevelFrom, equip->Quality());
  show(*qualityTo, *maxLevelTo, next);
  // The price stands in the row of the quality aimed at: going from 3 to 4 reads row 4.
  const tables::SealQualityInfo& cost = tables::SealQualityInfo::mapInfo.OrUnknown(next);
  const PlayerState& player = Player();
  const int32_t stones = stock::GetItemCount(kSealStone, player);
  const int64_t gold = stock::GetResource(resource::kGold, player);
  costStone->ShowItemCost(kSealStone, cost.NeedAnThach, stones);
  costGold->ShowResourceCost(resource::kGold, cost.NeedGold, gold);
  // Both must suffice, and having exactly the price is enough.
  confirm->SetEnableButton(stones >= cost.NeedAnThach && gold >= cost.NeedGold);
  cellFrom->ShowSeal(*equip, 0);
  EquipFigures grown = EquipFigures::Of(*equip);
  grown.quality = next;
  cellTo->ShowSeal(grown, false, false);
  FitBoard(*this);
}

void SealUpgradeQualityUI::Confirm() {
  NET_EnhanceSealQuality(equip->Id(), equip->Quality() + 1, hero_, CloseOnSuccess(*this));
}

// --- Merging ---

void SealFusionUI::Show(const DataHelper::EquipPtr& equip, int32_t heroId, OnMerged on_merged) {
  equipment = equip;
  hero_ = heroId;
  merged_ = std::move(on_merged);
  // The seal itself is the third of the merge, so two more are chosen.
  constexpr size_t kNeeded = 2;
  // Both callbacks are in place before FollowPiece, which draws and fills the grid at once.
  choice_.changed = [this] { RefreshSelected(); };
  choice_.may_add = [this] {
    // Asked before the piece is added: with one chosen a second may come, with two a third is
    // refused.
    const bool may = choice_.Chosen().size() < kNeeded;
    if (!may) {
      ShowMessage(texts::MergeSealsTitle(), texts::MergeSealsLimit());
    }
    return may;
  };
  FollowPiece(*this, equipment, hero_, [this] { Refresh(); });
}

void SealFusionUI::Refresh() {
  const models::Equip& seal = *equipment;
  if (seal.Quality() >= DataHelper::kTopQuality) return Close();
  EquipFigures merged = EquipFigures::Of(seal);
  // Read before the quality is raised on the next line; the same figures then serve for the
  // result.
  maxLevelFrom->SetText(texts::HighestLevel(DataHelper::SealLevelMax(merged.quality)));
  ++merged.quality;
  maxLevelTo->SetText(texts::HighestLevel(DataHelper::SealLevelMax(merged.quality)));
  equipmentCell->ShowSealOverview(seal);
  cellTo->ShowOverview(merged);
  DataHelper::Equips alike = Materials(seal, [&seal](const models::Equip& other) {
    return EquipFigures::Of(other).IsSeal() && other.Level() == seal.Level() &&
           other.Quality() == seal.Quality();
  });
  // Quality and level are equal among these, so the order from Materials is replaced: the highest
  // enchant level comes first, +5 before +2, and ids settle ties.
  std::ranges::sort(alike, {}, [](const auto& other) {
    return std::tuple(-other->SealEnchantLevel(), other->EquipId(), other->Id());
  });
  choice_.Show(*gridEquip, std::move(alike));
  // Needed even without a tap, since Show can drop chosen pieces without calling `changed`.
  RefreshSelected();
}

void SealFusionUI::RefreshSelected() {
  confirm->SetEnableButton(choice_.Chosen().size() == 2);
  numMaterials->SetText(texts::MaterialsChosen(
      UIHelper::RequireMaterialCount(2, static_cast<int64_t>(choice_.Chosen().size()))));
}

void SealFusionUI::Confirm() {
  // Nothing is asked until both places are filled.
  if (choice_.Chosen().size() < 2) return;
  Ask({.title = texts::MergeSealsTitle(),
       .message = texts::MergeSealsQuestion(),
       .yes = texts::MergeSealsTitle(),
       .side = text::Side::Start},
      WhileAlive(this, [this] { Merge(); }));
}

void SealFusionUI::Merge() {
  // The callback is copied into the lambda, so it does not depend on the dialog, which closes on
  // success.
  const auto merged = [merged = merged_](const auto& reply) { merged(reply->NewSealId); };
  // The ids are read only now, after the question was answered, and the quality sent is the one
  // aimed at.
  NET_FusionSeal(equipment->Id(), choice_.ChosenIds(), equipment->Quality() + 1, hero_,
                 CloseOnSuccess(*this, merged));
}

// Everything is read from the piece given, so it has to be the merged seal for the highest level
// to be the new one.
void SealFusionResultUI::Show(const DataHelper::EquipPtr& equipment, int32_t heroId) {
  equipCell->ShowSeal(*equipment, KingdomOfHero(heroId));
  maxLevel->SetText(texts::HighestLevel(DataHelper::SealLevelMax(equipment->Quality())));
  equipCell->Celebrate();
}
