/*
 * Shows one piece of equipment in one of four modes: owned, for sale, to buy, or as bare figures.
 * Each entry method calls Begin to clear the old state and set the mode, then fills in its own and
 * draws. Pieces with a model pass through RefreshEquipment and Refresh to Draw; an overview goes
 * to Draw directly. With a hero, the view also walks through what he wears by slot. Owned pieces
 * are watched, so the view redraws after a change and closes once the piece is gone.
 */
#include "items/equipment/equip_detail_view.h"

#include <algorithm>
#include <utility>

#include "calls/equipment.h"
#include "data/player/player.h"
#include "data/rules/features.h"
#include "data/rules/offers.h"
#include "data/rules/resources.h"
#include "data/sprites.h"
#include "framework/item_texts.h"
#include "framework/kit/model_watch.h"
#include "heroes/hero_equip_change.h"
#include "items/piece_watch.h"
#include "models/heroes.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "tables/equipment.h"
#include "texts/items.h"

UI_BIND(EquipDetailView, equipCell, equipSetName, equipSetEffect, equipSetAll, setPieces,
        equipQuality, equipQualityLevel, equipmentLevel, objQualityMax, equipGemSlots, equipGems,
        objGemNone, howToOpen, spriteSlotLocked, spriteSlotUnlocked, objHeroNone, objHeroEquip,
        equipPerfectLevel, equipPerHeroDetail, ways, objButtonUpgradeLevel, objButtonEnhance,
        objButtonUpgradeStar, objButtonLimitBreak, upgradeLevelLocked, enhanceLocked,
        upgradeStarLocked, limitBreakLocked, upgradeHeroLocked, placeGemLocked, objButtonReplace,
        objShareChat, objButtonBuy, objSellRequireLevel, buttonSell, itemPrice, objGroupEquipments,
        objArrowSelect, slots, ShowSlot, ShowUpgradeLevel, ShowEnhanceQuality, ShowUpgradeStar,
        ShowAttachGem, ShowLimitBreak, ShowSpecialHeroUpgrade, ShowQualityEquipmentInfo,
        ShowReplace, ConfirmSell, ConfirmBuy, ShareChat)

using DataHelper::EquipPtr, DataHelper::Equips;

// --- What it is shown for ---

void EquipDetailView::Begin(Mode mode) {
  // Clears first, so callers must set the hero, the callback and the view-only flag after Begin,
  // or they are lost.
  Clean();
  mode_ = mode;
  objGroupEquipments->SetActive(false);
  objButtonReplace->SetActive(false);
  objShareChat->SetActive(mode != Mode::Overview);
  buttonSell->SetShown(mode == Mode::Sell);
  objSellRequireLevel->SetActive(false);
  objButtonBuy->SetActive(mode == Mode::Buy);
  itemPrice->SetShown(mode == Mode::Buy);
}

void EquipDetailView::ShowEquipment(const EquipPtr& equip, const AttributesPtr& attr) {
  Begin(Mode::Owned);
  RefreshEquipment(equip, attr);
  Follow();
}

void EquipDetailView::ShowHeroEquipments(const Shared<const models::Hero>& hero, int32_t slot,
                                         bool viewOnly) {
  Begin(Mode::Owned);
  _hero = hero;
  // Set before the first drawing, which asks Editable to decide on the buttons.
  isViewOnly = viewOnly;
  objButtonReplace->SetActive(!viewOnly);
  objGroupEquipments->SetActive(true);
  ShowNextHeroEquipment(slot);
  // Follow comes after the drawing, which sets the piece and the version that it compares. A
  // view-only window is not watched.
  if (!viewOnly) Follow();
}

void EquipDetailView::ShowMarketSell(const EquipPtr& equip, const AttributesPtr& attr,
                                     OnTrade onSell) {
  Begin(Mode::Sell);
  on_trade_ = std::move(onSell);
  RefreshEquipment(equip, attr);
  const auto allow = [this] {
    // The watch may still fire after the view has been turned to another use, where the sell
    // button is not its concern.
    if (mode_ != Mode::Sell) return;
    const bool allowed = DataHelper::PlayerCanSellEquipToMarket(Player().Game().Level());
    buttonSell->SetEnableButton(allowed);
    objSellRequireLevel->SetActive(!allowed);
  };
  allow();
  ModelWatch::On(*this).Watch(  // he may reach the level meanwhile
      [](PlayerState& player) { return ModelWatch::Objects{&player.Game()}; }, allow);
}

void EquipDetailView::ShowMarketBuy(const EquipPtr& equip, const AttributesPtr& attr, int32_t price,
                                    OnTrade onBuy) {
  Begin(Mode::Buy);
  on_trade_ = std::move(onBuy);
  itemPrice->ShowResourceCost(resource::kCash, price, Player().Game().Cash());
  RefreshEquipment(equip, attr);
}

// No model stands behind the figures: `equipment` stays null, so a later Refresh does nothing and
// the set is judged by this piece alone.
void EquipDetailView::ShowOverview(const EquipFigures& piece, const PerHeroFigures& per_hero) {
  Begin(Mode::Overview);
  _overviewEquipId = piece.equip_id;
  Draw(piece, per_hero);
}

void EquipDetailView::Clean() {
  equipment = nullptr;
  attributes = nullptr;
  setEquips.clear();
  isViewOnly = false;
  _hero = nullptr;
  on_trade_ = nullptr;
}

// 0 stands for a piece that no hero wears.
int32_t EquipDetailView::HeroId() const {
  return _hero ? _hero->Id() : 0;
}

// The dialogs that make something of it stand before it: it shows that once they have closed.
void EquipDetailView::Follow() {
  // Both the store and the heroes are watched, since a piece may lie in either.
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        return ModelWatch::Objects{&player.Inventory(), &player.Heroes()};
      },
      [this] {
        // Ownership comes first: a piece that has been sold or used up is not drawn again.
        if (!IsOwned(*equipment, HeroId())) return Window().Close();
        // Compared before the redraw, which overwrites `drawn_`. Drawn at version 7 and now at 8,
        // the piece has grown; a change elsewhere in the store leaves the version alone and brings
        // no celebration.
        const bool grown = !equipment->empty() && equipment->Version() != drawn_;
        if (_hero) {
          // Goes by the slot and not by the old piece, so one that was put in its place is shown.
          ShowNextHeroEquipment(slot_);
        } else {
          Refresh();
        }
        if (grown) equipCell->Celebrate();
      });
}

// --- What is seen ---

void EquipDetailView::RefreshEquipment(const EquipPtr& equip, const AttributesPtr& attr,
                                       Equips set) {
  equipment = equip;
  attributes = attr;
  // Without a set the piece counts as the only one of it.
  setEquips = set.empty() ? Equips{equip} : std::move(set);
  Refresh();
}

void EquipDetailView::Refresh() {
  if (!equipment) return;
  // Remembers which state is on screen, for Follow to compare with.
  drawn_ = equipment->Version();
  Draw(EquipFigures::Of(*equipment), PerHeroFigures::Of(*equipment, attributes));
  if (_hero) RefreshHeroEquipments();
}

void EquipDetailView::Draw(const EquipFigures& piece, const PerHeroFigures& per) {
  equipCell->ShowEquipment(piece, HeroId(), false);
  ShowSet(piece);
  ShowWaysToGrow(piece);
  ShowSockets(piece.gems);
  objHeroNone->SetActive(per.hero_id == 0);
  objHeroEquip->SetActive(per.hero_id > 0);
  if (per.hero_id > 0) {
    equipPerfectLevel->SetText(text::Format("{0}: {1}", texts::RefineLevel(), per.level));
    equipPerHeroDetail->Show(per, HeroId());
  }
  // The type of a piece is also the index of its slot. The arrow is moved under that slot; if
  // there is none, it stays where it was.
  if (const Ref<HeroEquipSlot> slot =
          slots[tables::EquipInfo::mapInfo.OrUnknown(piece.equip_id).Type]) {
    objArrowSelect->SetParent(slot->GetObject());
  }
}

void EquipDetailView::ShowSet(const EquipFigures& piece) {
  const int32_t kind = tables::EquipInfo::mapInfo.OrUnknown(piece.equip_id).Kind;
  const tables::EquipKindInfo* set = tables::EquipKindInfo::mapInfo.Find(kind);
  equipSetName->SetText(set ? GameAssets::GetLocalizeText(set->Name) : "");
  // The list is empty only in an overview, where the set is described from the piece's id and
  // quality. Otherwise the worn pieces are handed over.
  if (setEquips.empty()) {
    UIHelper::SetEquipmentSet(*equipSetAll, *equipSetEffect, kind, piece.equip_id, piece.quality);
  } else {
    UIHelper::SetEquipmentSet(*equipSetAll, *equipSetEffect, kind, setEquips);
  }
  // The shown piece counts by its own id, because in an overview the list is empty.
  const auto is_worn = [&](int32_t id) {
    return id == piece.equip_id ||
           std::ranges::any_of(setEquips, [id](const auto& worn) { return worn->EquipId() == id; });
  };
  const tables::Ints ids = set ? set->Set : tables::Ints();
  for (int i = 0; i < setPieces.Count(); ++i) {
    const auto at = static_cast<size_t>(i);
    // Images beyond the size of the set are hidden: a set of 4 in a template of 6 hides the last
    // two. A piece without a set hides them all.
    setPieces[i]->SetShown(at < ids.size());
    if (at >= ids.size()) continue;
    constexpr float kMissing = 0.35f;
    setPieces[i]->SetSprite(GameAssets::GetEquipIcon(ids[at]));
    // Pieces still missing from the set are drawn faint, not left out.
    setPieces[i]->SetAlpha(is_worn(ids[at]) ? 1 : kMissing);
  }
}

// How far it goes, and what can still be made of it.
void EquipDetailView::ShowWaysToGrow(const EquipFigures& piece) {
  equipQuality->SetSprite(GameAssets::GetEquipQualityIcon(piece.quality));
  const bool top = piece.quality >= DataHelper::kTopQuality;
  objQualityMax->SetActive(top);
  equipQualityLevel->SetShown(!top);
  if (const auto* quality = tables::QualityInfo::mapInfo.Find(piece.quality); quality && !top) {
    equipQualityLevel->SetText(texts::QualityCapsLevel(quality->MaxLevel));
  }
  equipmentLevel->SetText(texts::HighestLevel(
      DataHelper::EquipmentLevelMax(piece.level, piece.quality, piece.limit_break_exp)));
  equipmentLevel->SetShown(top);  // else the quality says it

  // Hides the whole group unless the piece can be changed; the buttons below are set regardless.
  ways->SetActive(Editable());
  objButtonEnhance->SetActive(!top);
  objButtonUpgradeStar->SetActive(piece.star < DataHelper::kTopStar);
  // Goes only when quality and level are both at the top. At a lower limit it stays, and pressing
  // it explains what is needed.
  objButtonUpgradeLevel->SetActive(!top || piece.level < DataHelper::kTopEquipLevel);
  objButtonLimitBreak->SetActive(piece.level < DataHelper::kTopEquipLevel);
  ShowLocks();
}

// Slots and gem images are paired by index, so a template needs as many of one as of the other,
// and no more than three.
void EquipDetailView::ShowSockets(const std::array<int32_t, 3>& gems) {
  for (int i = 0; i < equipGemSlots.Count(); ++i) {
    const int32_t gem = gems[static_cast<size_t>(i)];
    // -1 is a closed socket, 0 an open one without a gem.
    equipGemSlots[i]->SetSprite(gem < 0 ? spriteSlotLocked : spriteSlotUnlocked);
    equipGems[i]->SetShown(gem > 0);
    if (gem > 0) equipGems[i]->SetSprite(GameAssets::GetGemIcon(gem));
  }
  objGemNone->SetActive(std::ranges::none_of(gems, [](int32_t gem) { return gem > 0; }));
  // One closed socket is enough for the hint: {5, 0, -1} shows it, {5, 0, 0} does not.
  howToOpen->SetActive(Editable() && std::ranges::min(gems) < 0);
}

void EquipDetailView::OnSwitch(bool active) {
  // Research may have been finished while the view was hidden, so the locks are read again.
  if (active) ShowLocks();
}

// What has to be studied first.
void EquipDetailView::ShowLocks() {
  // Each mark is paired with the feature that its button asks for; a change to one must be made in
  // the other too.
  const std::pair<Ref<Object>, int32_t> locks[] = {
      {upgradeLevelLocked, feature::kEquipLevel}, {upgradeStarLocked, feature::kEquipStar},
      {placeGemLocked, feature::kGems},           {enhanceLocked, feature::kEquipQuality},
      {upgradeHeroLocked, feature::kEquipRefine}, {limitBreakLocked, feature::kEquipBreakthrough}};
  for (const auto& [mark, part] : locks) mark->SetActive(feature::IsGameFeatureLocked(part));
}

// --- All that a hero wears ---

void EquipDetailView::RefreshHeroEquipments() {
  for (int32_t slot = 0; slot < slots.Count(); ++slot) {
    slots[slot]->ShowEquip(UIHelper::GetChangeEquipmentInfo(*_hero, slot, nullptr).equip, HeroId());
  }
}

void EquipDetailView::ShowNextHeroEquipment(int32_t slot) {
  // Must come before the loop, which would never end for a hero who wears nothing. The loop also
  // relies on the next slot coming round to the start after the last.
  if (DataHelper::IsNoEquipment(*_hero)) return Window().Close();
  while (!Wears(slot)) slot = UIHelper::GetNextEquipSlot(slot);
  ShowWorn(slot);
}

bool EquipDetailView::Wears(int32_t slot) const {
  return !DataHelper::EquipIn(*_hero, static_cast<DataHelper::Slot>(slot)).empty();
}

// Everything else that he wears counts for the set.
void EquipDetailView::ShowWorn(int32_t slot) {
  // Kept for Follow and for the exchange button, which both start from the slot on show.
  slot_ = slot;
  Equips set;
  for (int32_t i = 0; i < slots.Count(); ++i) {
    // The shown piece is in the list as well, so the set is counted in full.
    if (Wears(i)) set.emplace_back(DataHelper::EquipIn(*_hero, static_cast<DataHelper::Slot>(i)));
  }
  const UIHelper::WornEquipment worn = UIHelper::GetChangeEquipmentInfo(*_hero, slot, nullptr);
  RefreshEquipment(EquipPtr(*worn.equip),
                   worn.attributes ? AttributesPtr(*worn.attributes) : AttributesPtr(),
                   std::move(set));
}

void EquipDetailView::ShowSlot(int32_t slot) {
  // Slots answer only when a hero is shown.
  if (!_hero) return;
  if (Wears(slot)) return ShowWorn(slot);
  // An empty slot leads to choosing a piece for it, unless nothing may be changed.
  if (!isViewOnly) Exchange(slot);
}

void EquipDetailView::Exchange(int32_t slot) {
  // The choice may end after this view is gone; WhileAlive then drops the callback. If the slot
  // was left empty, the next worn piece is shown, and with none left the window closes.
  PickHeroEquip(_hero, static_cast<DataHelper::Slot>(slot),
                WhileAlive(this, [this, slot] { ShowNextHeroEquipment(slot); }));
}
