/*
 * Draws one seal, from the store or worn by a hero, and opens the dialogs that alter it. Both ways
 * in set the seal and its attributes and draw once; then a watch on inventory and heroes is set,
 * except for a mere viewer. A change comes back through that watch, which closes the window if the
 * seal is no longer owned and otherwise redraws it. Whether a hero is set decides where the seal
 * is read from again, and without one the hero's id and kingdom are 0.
 */
#include "items/seal/seal_view_ui.h"

#include "calls/equipment.h"
#include "data/player/player.h"
#include "data/rules/resources.h"
#include "data/sprites.h"
#include "framework/common_ui/visual_widgets.h"
#include "framework/dialogs.h"
#include "framework/effect_texts.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/ui_helper.h"
#include "heroes/hero_equip_change.h"
#include "items/piece_watch.h"
#include "items/seal/seal_enchant_ui.h"
#include "items/seal/seal_growth_dialogs.h"
#include "items/seal/seal_row_dialogs.h"
#include "models/activity.h"
#include "models/events.h"
#include "models/heroes.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "platform/view/theme.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "texts/common.h"
#include "texts/items.h"

UI_BIND(SealViewUI, equipCell, equipmentLevel, equipKingdomEffect, equipQualityLevel, equipKingdom,
        equipQuality, objQualityMax, extraLocks, extraOpens, extraNames, extraValues,
        objBtnChangeKingdom, objBtnReplace, objBtnEnhance, objBtnUpgradeLevel, objBtnUpgradeQuality,
        objBtnFusion, objBtnChangeExtra, saleOffCuongHoaThach, UpgradeLevel, UpgradeQuality, Fusion,
        Enchant, ChangeKingdom, UnlockExtra, ChangeExtra, Replace, ShowHelpSeal, ShowHelpExtra)

namespace {

// With the sum in ShowExtraAttribute, row 0 opens at quality 3, row 1 at 4 and row 2 at 5.
constexpr int32_t kFirstRowQuality = 3;  // the others follow with each quality

}  // namespace

// An id that the table lacks gives 0, which Refresh does not count as a match with any seal.
int32_t KingdomOfHero(int32_t heroId) {
  const tables::HeroInfo* hero = tables::HeroInfo::mapInfo.Find(heroId);
  return hero ? hero->Kingdom : 0;
}

void SealViewUI::ShowSeal(const DataHelper::EquipPtr& seal) {
  equipment = seal;
  attributes = AttributesOf(*seal);
  // Replace works through `_hero`, which this way in does not set.
  objBtnReplace->SetActive(false);
  Refresh();
  Follow();
}

void SealViewUI::ShowHeroSeal(const HeroPtr& hero, bool viewOnly) {
  _hero = hero;
  // Set before TakeFromHero, because the Refresh in there reads it to hide the buttons.
  isViewOnly = viewOnly;
  objBtnReplace->SetActive(!viewOnly);
  TakeFromHero();
  if (!viewOnly) Follow();
}

void SealViewUI::TakeFromHero() {
  // Tested before anything is stored: without a seal, the old one stays in place and nothing is
  // redrawn while the window closes.
  if (_hero->Seal().empty()) return Close();
  equipment = DataHelper::EquipPtr(_hero->Seal());
  attributes = AttributesPtr(_hero->SealAtt());
  Refresh();
}

void SealViewUI::Replace() {
  // The picker answers later and the lambda holds a bare `this`, hence WhileAlive around it.
  PickHeroEquip(_hero, DataHelper::Slot::Seal, WhileAlive(this, [this] { TakeFromHero(); }));
}

// The dialogs that make something of it stand before it: it shows that once they have closed.
void SealViewUI::Follow() {
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.Inventory(), &player.Heroes()};
      },
      [this] {
        // Ownership comes first, since a seal that is gone needs no redraw.
        if (!IsOwned(*equipment, HeroId())) return Close();
        // Has to be worked out before the redraw: Refresh sets `drawn_` to the version it shows,
        // and the two would then be equal.
        const bool grown = !equipment->empty() && equipment->Version() != drawn_;
        if (_hero) {
          TakeFromHero();
        } else {
          Refresh();
        }
        if (grown) equipCell->Celebrate();
      });
}

int32_t SealViewUI::HeroId() const {
  return _hero ? _hero->Id() : 0;
}
int32_t SealViewUI::HeroKingdom() const {
  return KingdomOfHero(HeroId());
}

void SealViewUI::Refresh() {
  const models::Equip& seal = *equipment;
  // Noted at each redraw, so that Follow can tell a change of this seal from other news of the
  // inventory or the heroes.
  drawn_ = seal.Version();
  const int32_t quality = seal.Quality();
  const bool top = quality >= DataHelper::kTopQuality, editable = !isViewOnly;
  equipCell->ShowSeal(seal, HeroKingdom());

  // Kingdom 0 means that there is no hero, so it is ruled out before the comparison; a seal in the
  // store is drawn grey.
  const bool own = HeroKingdom() != 0 && HeroKingdom() == seal.SealKingdom();
  equipKingdom->SetSprite(GameAssets::GetKingdomIcon(seal.SealKingdom()));
  equipKingdomEffect->SetText(own ? texts::SealServesItsLand() : texts::SealSeeksItsLand());
  equipKingdomEffect->SetColor(view::ThemeColor(own ? UIHelper::kGain : "wood"));
  SetGrey(*equipKingdom, !own);

  equipQuality->SetSprite(GameAssets::GetEquipQualityIcon(quality));
  objQualityMax->SetActive(top);
  equipQualityLevel->SetShown(!top);
  equipQualityLevel->SetText(
      texts::QualityCapsLevel(tables::SealQualityInfo::mapInfo.OrUnknown(quality).MaxLevel));
  equipmentLevel->SetText(texts::HighestLevel(DataHelper::SealLevelMax(quality)));
  equipmentLevel->SetShown(top);  // else the quality says it

  objBtnChangeKingdom->SetActive(editable);
  objBtnUpgradeQuality->SetActive(editable && !top);
  objBtnFusion->SetActive(editable && !top);
  objBtnEnhance->SetActive(editable && seal.SealEnchantLevel() < DataHelper::kTopSealEnchant);
  // Below the top quality this button stays even when the level is at its cap, and UpgradeLevel
  // then answers with a message. At the top quality it goes once the highest level is reached.
  objBtnUpgradeLevel->SetActive(editable && (!top || seal.Level() < DataHelper::kTopSealLevel));
  objBtnChangeExtra->SetActive(editable && seal.SealExtra1Id() > 0);

  ShowExtraAttribute(0, seal.SealExtra1Id(), seal.SealExtra1Value());
  ShowExtraAttribute(1, seal.SealExtra2Id(), seal.SealExtra2Value());
  ShowExtraAttribute(2, seal.SealExtra3Id(), seal.SealExtra3Value());
  ShowEnchantSale();
}

// A row is locked, open but empty, or filled. At quality 4, row 1 is open, as 4 is not below 3 +
// 1, and row 2 is locked, as 4 is below 5. A locked row hides its effect even when it has an id.
void SealViewUI::ShowExtraAttribute(int row, int32_t extraId, int32_t engraved) {
  const bool locked = equipment->Quality() < kFirstRowQuality + row;
  const bool filled = !locked && extraId > 0;
  extraLocks[row]->SetActive(locked);
  extraOpens[row]->SetActive(!locked && !filled);
  extraNames[row]->SetShown(filled);
  extraValues[row]->SetShown(filled);
  if (!filled) return;
  // Values from `attributes` go before the engraved one, which is shown only when there are none.
  const bool counted = attributes && !attributes->empty();
  const int32_t value = counted ? (*attributes)[extraId] : engraved;
  UIHelper::SetExtraEffectInfo(*extraNames[row], *extraValues[row], extraId, value);
}

// How much cheaper the next step is while the event lasts.
void SealViewUI::ShowEnchantSale() {
  // Past the last enchant level there is no next entry. The null then turns the sale off, and its
  // test has to stand before the comparison that reads both prices.
  const auto* next = tables::SealEnchantInfo::mapInfo.Find(equipment->SealEnchantLevel() + 1);
  const bool event = !Player().Activity().EventEnhanceSeal().Hide();
  const bool sale = !isViewOnly && event && next != nullptr &&
                    next->NeedCuongHoaThachSaleOff < next->NeedCuongHoaThach;
  // Switching the parent takes along whatever surrounds the label.
  saleOffCuongHoaThach->GetObject().Parent()->SetActive(sale);
  if (sale) saleOffCuongHoaThach->SetText(SealSale(*next));
}

// --- What can be made of it ---

bool SealViewUI::MayGrowInQuality() const {
  // The highest level of the present quality is what the next one asks for: if that is 20, level
  // 19 gets the message and level 20 passes.
  const int32_t needed = tables::SealQualityInfo::mapInfo.OrUnknown(equipment->Quality()).MaxLevel;
  if (equipment->Level() >= needed) return true;
  ShowMessage(texts::UpgradeQualityTitle(), texts::QualityNeedsLevel(needed));
  return false;
}

void SealViewUI::UpgradeLevel() {
  // The button can be there at the cap, so this test is what keeps the dialog from opening.
  if (equipment->Level() >= DataHelper::SealLevelMax(equipment->Quality())) {
    return ShowMessage(texts::UpgradeLevelTitle(), texts::LevelIsHighest());
  }
  OpenScreen<SealUpgradeLevelUI>(ClosesWith(this), equipment, HeroId());
}

void SealViewUI::UpgradeQuality() {
  if (MayGrowInQuality()) OpenScreen<SealUpgradeQualityUI>(ClosesWith(this), equipment, HeroId());
}

void SealViewUI::Fusion() {
  if (!MayGrowInQuality()) return;
  OpenScreen<SealFusionUI>(ClosesWith(this), equipment, HeroId(),
                           WhileAlive(this, [this](int32_t seal) { ShowMerged(seal); }));
}

void SealViewUI::ShowMerged(int32_t sealId) {
  // A worn seal is read from the hero again, whatever its id. In the store, the id that came back
  // is looked up in the inventory.
  if (_hero) {
    TakeFromHero();
  } else if (const auto* seal = Player().Inventory().Equips().Find(sealId)) {
    ShowSeal(DataHelper::EquipPtr(*seal));
  } else {
    // Without this return, the result screen would open with the seal from before the fusion.
    return;
  }
  OpenScreen<SealFusionResultUI>(equipment, HeroId());
}

void SealViewUI::Enchant() {
  OpenScreen<SealEnchantUI>(ClosesWith(this), equipment, HeroId());
}

void SealViewUI::ChangeKingdom() {
  // This dialog has no Show, so the method that opens it is named here.
  OpenScreen<SealChangeKingdomUI>(ClosesWith(this), &SealChangeKingdomUI::ShowSeal, equipment,
                                  HeroId());
}

void SealViewUI::UnlockExtra(int index) {
  // The mark of an open, empty row is shown to a mere viewer too, so the refusal has to be here.
  if (isViewOnly) return;
  // Rows count from 0 on the screen but from 1 in the table and in the request.
  const int32_t row = index + 1;
  AskThenRequest({.title = texts::OpenRowTitle(),
                  .message = texts::OpenRowQuestion(),
                  .yes = texts::Open(),
                  .cost = tables::SealExtraRowInfo::mapInfo.OrUnknown(row).NeedGoldToOpen,
                  .resource = resource::kGold,
                  .request = [id = equipment->Id(), row, hero = HeroId()](OnSuccess answered) {
                    // Id, row and hero are captured by value, so the request reads nothing from
                    // this window when the question is answered.
                    NET_SealOpenExtra(id, row, hero, std::move(answered));
                  }});
}

void SealViewUI::ChangeExtra() {
  OpenScreen<SealChangeExtraUI>(ClosesWith(this), equipment, HeroId());
}

void SealViewUI::ShowHelpSeal() {
  ShowInfo(texts::Help(), texts::SealHelp(), text::Side::Start, 1000);
}
void SealViewUI::ShowHelpExtra() {
  ShowInfo(texts::Help(), texts::SealExtraHelp(), text::Side::Start, 1000);
}
