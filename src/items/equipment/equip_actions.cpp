/*
 * Answers the buttons of the equipment view. An action that makes something of the piece first
 * asks whether its research is done, then whether the piece itself is ready, and only then opens
 * its dialog, handing over the piece and its hero's id; a refusal is explained by a message or an
 * offer of the research. The other buttons pass on to the exchange, the trade callback, the
 * quality table or the world chat. All of them work on the state that the view's Show methods have
 * set.
 */
#include "city/building_screens.h"
#include "data/rules/features.h"
#include "data/rules/research.h"
#include "framework/dialogs.h"
#include "framework/item_texts.h"
#include "framework/opening.h"
#include "items/equipment/equip_detail_view.h"
#include "items/equipment/equipment_gem_dialogs.h"
#include "items/equipment/equipment_limit_break_ui.h"
#include "items/equipment/equipment_special_upgrade_ui.h"
#include "items/equipment/equipment_upgrade_dialogs.h"
#include "models/inventory.h"
#include "platform/text/format.h"
#include "session/world_chat.h"
#include "tables/equipment.h"
#include "texts/common.h"
#include "texts/items.h"

// What the buttons of the view lead to: each has its research, its condition and its dialog.

namespace {

// Says so, and leads to the research.
bool IsLocked(int32_t feature, const std::string& title) {
  // True means that the player has already been told and the caller must stop.
  if (!feature::IsGameFeatureLocked(feature)) return false;
  building_screens::OfferResearch(title, texts::EquipmentNeedsResearch(),
                                  building_screens::kEquipment, research::OpensFeature(feature));
  return true;
}

}  // namespace

void EquipDetailView::ShowUpgradeLevel() {
  if (IsLocked(feature::kEquipLevel, texts::UpgradeLevelTitle())) return;
  // At the limit the message depends on quality: at top quality only a breakthrough can raise it
  // further, below that the text for a reached limit is shown.
  if (equipment->Level() >= DataHelper::EquipmentLevelMax(*equipment)) {
    const bool top = equipment->Quality() >= DataHelper::kTopQuality;
    return ShowMessage(texts::UpgradeLevelTitle(),
                       top ? texts::LevelNeedsBreakthrough() : texts::LevelIsHighest());
  }
  OpenScreen<EquipmentUpgradeUI>(ClosesWith(this), &EquipmentUpgradeUI::ShowUpgrade, equipment,
                                 HeroId());
}

void EquipDetailView::ShowEnhanceQuality() {
  if (IsLocked(feature::kEquipQuality, texts::UpgradeQualityTitle())) return;
  const tables::QualityInfo& quality = tables::QualityInfo::mapInfo.OrUnknown(equipment->Quality());
  // The level must have reached the full limit of the present quality: with a limit of 20, level
  // 19 is refused and 20 goes on.
  if (equipment->Level() < quality.MaxLevel) {
    return ShowMessage(texts::UpgradeQualityTitle(), texts::QualityNeedsLevel(quality.MaxLevel));
  }
  OpenScreen<EquipmentEnhanceQualityUI>(ClosesWith(this), equipment, HeroId());
}

void EquipDetailView::ShowUpgradeStar() {
  if (IsLocked(feature::kEquipStar, texts::UpgradeStarTitle())) return;
  OpenScreen<EquipmentUpgradeStarUI>(ClosesWith(this), equipment, HeroId());
}

void EquipDetailView::ShowAttachGem(int index) {
  // Being editable is asked first, so that a piece on the market or in a view-only window does not
  // even lead to the research.
  if (!Editable() || IsLocked(feature::kGems, texts::GemsTitle())) return;
  // The view counts sockets from 0, the dialogs from 1: index 2 becomes socket 3.
  const int32_t socket = index + 1;
  // A negative gem means that the socket has yet to be made. An empty socket, 0, and a filled one
  // both go on to the gem dialog.
  if (EquipFigures::Of(*equipment).gems[static_cast<size_t>(index)] < 0) {
    return OpenScreen<EquipmentMakeHoleUI>(ClosesWith(this), &EquipmentMakeHoleUI::ShowMakeSlot,
                                           equipment, HeroId(), socket);
  }
  OpenScreen<EquipmentAttachGemUI>(ClosesWith(this), equipment, HeroId(), socket);
}

void EquipDetailView::ShowLimitBreak() {
  if (IsLocked(feature::kEquipBreakthrough, texts::BreakthroughTitle())) return;
  // Level 49 is refused, level 50 passes.
  if (equipment->Level() < kBreaksThroughFrom) {
    return ShowMessage(texts::BreakthroughTitle(), texts::BreakthroughNeedsLevel());
  }
  // Once the piece's own limit is at the top level, a breakthrough has nothing left to raise.
  if (DataHelper::EquipmentLevelMax(*equipment) >= DataHelper::kTopEquipLevel) {
    return ShowMessage(texts::BreakthroughTitle(), texts::BreakthroughIsHighest());
  }
  OpenScreen<EquipmentLimitBreakUI>(ClosesWith(this), equipment, HeroId());
}

void EquipDetailView::ShowSpecialHeroUpgrade() {
  if (IsLocked(feature::kEquipRefine, texts::RefineTitle())) return;
  // Level 30 is refused, and the message names 31 as the level needed.
  if (equipment->Level() < kRefinedFrom) {
    return ShowMessage(texts::RefineTitle(), texts::QualityNeedsLevel(kRefinedFrom));
  }
  OpenScreen<EquipmentSpecialUpgradeUI>(ClosesWith(this),
                                        RefinedPiece{equipment, attributes, HeroId()});
}

void EquipDetailView::ShowQualityEquipmentInfo() {
  // An overview has no piece, since Begin has cleared it, so the id kept by ShowOverview is used
  // instead.
  const int32_t id = equipment ? equipment->EquipId() : _overviewEquipId;
  OpenScreen<EquipmentQualityInfoUI>(ClosesWith(this), &EquipmentQualityInfoUI::ShowInfo,
                                     tables::EquipInfo::mapInfo.OrUnknown(id).Kind);
}

void EquipDetailView::ShowReplace() {
  Exchange(slot_);
}
void EquipDetailView::ConfirmSell() {
  // Selling and buying share one callback, because the view is in one mode at a time. It is set
  // only by the two market methods; in other modes it is empty, and calling it would throw.
  on_trade_(Window());
}
void EquipDetailView::ConfirmBuy() {
  on_trade_(Window());
}

void EquipDetailView::ShareChat() {
  const models::Equip& piece = *equipment;
  // The fields are known by their position alone, so their order must stay. A piece 12 of level
  // 30, quality 4, 2 stars and one open, empty socket gives 12|30|4|2|0|-1|-1.
  std::string fields =
      text::Format("{0}|{1}|{2}|{3}|{4}|{5}|{6}", piece.EquipId(), piece.Level(), piece.Quality(),
                   piece.Star(), piece.Gem1(), piece.Gem2(), piece.Gem3());
  // A piece made for a hero adds five fields, which makes twelve instead of seven.
  if (piece.PerHeroId() > 0) {
    const PerHeroFigures per = PerHeroFigures::Of(piece, attributes);
    fields += text::Format("|{0}|{1}|{2}|{3}|{4}", per.hero_id, per.level, per.effect_id,
                           per.without_hero, per.with_hero);
  }
  SayToWorld(texts::ShareEquipment(fields, UIHelper::EquipmentName(piece)), this);
}
