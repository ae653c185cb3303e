/*
 * Draws the hero's title, post, strengths and equipment, and sends off the player's changes to
 * them. The base class decides when Draw runs; it fills in the parts one after another and then
 * has the window above refresh the hero's head and list cell. Changes of equipment go out as
 * calls, and a successful answer draws the tab again. In view-only mode the controls for changes
 * are hidden, and a touched slot merely shows its piece.
 */
#include "heroes/hero_detail_tab_hero.h"

#include <algorithm>

#include "calls/equipment.h"
#include "data/player/player.h"
#include "data/rules/heroes.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "framework/effect_texts.h"
#include "framework/item_texts.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "heroes/hero_detail_ui.h"
#include "heroes/hero_equip_change.h"
#include "heroes/hero_figures.h"
#include "heroes/hero_inc_loyal_ui.h"
#include "heroes/titles/general_title_info_ui.h"
#include "models/activity.h"
#include "models/events.h"
#include "platform/core/while_alive.h"
#include "tables/city.h"
#include "tables/heroes.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(HeroDetailTabHero, Title, Job, Intelligence, Strength, Agility, Soldier, bars, ownBars,
        Loyal, GChien, SLuc, CPhap, MLuoc, CXac, NTranh, KCPhap, KMuu, slotHelmet, slotArmor,
        slotWeapon, slotRiding, slotBoots, slotGloves, slotSeal, objSealEvent, objGroupFastEquip,
        objLoyalInc, objTitleDetail, ChangeEquipment, ChangeSeal, fastEquip, FastEquip,
        TakeOffEquipments, ShowIncLoyal, ShowTitleInfo)

using DataHelper::Slot;

void HeroDetailTabHero::OnSwitch(bool active) {
  HeroDetailTab::OnSwitch(active);
  // The base class draws only for a new version of the hero, and the event is no part of him.
  if (active && shown_.hero) RefreshSealEvent();  // it may have begun meanwhile
}

// Seals are bettered more cheaply while the event lasts.
void HeroDetailTabHero::RefreshSealEvent() {
  objSealEvent->SetActive(!shown_.viewOnly && !Player().Activity().EventEnhanceSeal().Hide());
}

void HeroDetailTabHero::Draw() {
  ShowOffices();
  ShowStrengths();
  ShowWorn();
  RefreshSealEvent();
  // After an answer the tab is drawn by itself, so the window's power and list cell must be
  // brought up to date from here. Without such a window above, this is left out.
  if (auto* window = GetObject().GetAbove<HeroDetailUI>()) window->RefreshCell(shown_.index);
}

void HeroDetailTabHero::ShowOffices() {
  const models::Hero& hero = *shown_.hero;
  UIHelper::SetHeroTitle(*Title, hero.Title());
  objTitleDetail->SetActive(hero.Title() > 0);
  // A hero without a post is looked up as 0; wherever the table has no entry, the text for no post
  // appears.
  const int32_t job = hero.Job().empty() ? 0 : hero.Job().Id();
  const auto* post = tables::JobInfo::mapInfo.Find(job);
  Job->SetText(post ? GameAssets::GetLocalizeText(post->Name) : texts::WithoutJob());
  Loyal->SetText(text::WriteNumber(int64_t{hero.TotalLoyal()}));
  Loyal->SetColor(UIHelper::LoyalColor(hero.TotalLoyal()));
  objLoyalInc->SetActive(!shown_.viewOnly && hero.TotalLoyal() < DataHelper::kMostLoyal);
}

void HeroDetailTabHero::ShowStrengths() {
  using models::Attributes;
  HeroFigures{Intelligence.Get(), Strength.Get(), Agility.Get(), Soldier.Get()}.Show(*shown_.hero);
  const Attributes& has = shown_.hero->Attributes();
  const auto value = [&has](int32_t key) {
    // A key beyond the end of the attributes reads as 0, and so does a negative one, which becomes
    // a huge index.
    const auto at = static_cast<size_t>(key);
    return at < has.size() ? has[at] : 0;
  };
  // What only few heroes reach.
  constexpr float kGreat = 1000, kGreatArmy = 2500;
  const auto strengths = StrengthsOf(*shown_.hero);
  // The fourth bar, index 3, has the army's scale: a total of 1000 fills 0.4 of it, but the whole
  // of another bar. There must be an own bar for each bar.
  for (int i = 0; i < bars.Count(); ++i) {
    const auto& [own, total] = strengths[static_cast<size_t>(i)];
    const float great = i == 3 ? kGreatArmy : kGreat;
    bars[i]->SetFillAmount(static_cast<float>(total) / great);
    // His own part never reaches beyond the whole: with 600 of 900 the bars stand at 0.6 and 0.9.
    ownBars[i]->SetFillAmount(static_cast<float>(std::min(own, total)) / great);
  }
  const std::pair<ui::Label&, int32_t> figures[] = {
      {*GChien, Attributes::KEY_GIAP_CHIEN},     {*SLuc, Attributes::KEY_HEAL},
      {*CPhap, Attributes::KEY_CHIEN_PHAP},      {*MLuoc, Attributes::KEY_MUU_LUOC},
      {*CXac, Attributes::KEY_CHINH_XAC},        {*NTranh, Attributes::KEY_NE_TRANH},
      {*KCPhap, Attributes::KEY_DEF_CHIEN_PHAP}, {*KMuu, Attributes::KEY_DEF_MUU_LUOC}};
  for (const auto& [label, key] : figures) {
    constexpr float kNone = 0.4f;
    label.SetText(StringHelper::FormatNumberDecimal(value(key)));
    // A figure of zero is faded, not hidden, so the others keep their places.
    label.SetAlpha(value(key) == 0 ? kNone : 1);
  }
}

void HeroDetailTabHero::ShowWorn() {
  const models::Hero& hero = *shown_.hero;
  const std::pair<HeroEquipSlot&, Slot> worn[] = {
      {*slotHelmet, Slot::Helmet}, {*slotArmor, Slot::Armor}, {*slotWeapon, Slot::Weapon},
      {*slotRiding, Slot::Riding}, {*slotBoots, Slot::Boots}, {*slotGloves, Slot::Gloves}};
  for (const auto& [place, slot] : worn) {
    place.ShowEquip(&EquipIn(hero, slot), hero.Id());
    place.plus->SetShown(!shown_.viewOnly);
  }
  slotSeal->ShowSeal(&hero.Seal(), shown_.peak_glory_level < DataHelper::kSealsFromLevel);
  // Otherwise the plus stays as ShowSeal left it, since seals also depend on the glory level.
  if (shown_.viewOnly) slotSeal->plus->SetShown(false);
  objGroupFastEquip->SetActive(!shown_.viewOnly);
  // The button follows the same choice of pieces that FastEquip makes when pressed.
  fastEquip->SetEnableButton(!DataHelper::FastHeroEquip(hero, Player().Inventory()).empty());
}

void HeroDetailTabHero::Change(Slot slot) {
  if (shown_.viewOnly) return ViewHeroEquip(shown_.hero, slot);
  ChangeHeroEquip(shown_.hero, slot, shown_.peak_glory_level);
}
void HeroDetailTabHero::ChangeEquipment(int slot) {
  // The number comes from the bound control and must be a value of Slot; nothing checks it here.
  Change(static_cast<Slot>(slot));
}
void HeroDetailTabHero::ChangeSeal() {
  Change(Slot::Seal);
}

// Of what lies in the store, into the places that are still empty.
void HeroDetailTabHero::FastEquip() {
  std::vector<int32_t> ids;
  for (const auto& piece : DataHelper::FastHeroEquip(*shown_.hero, Player().Inventory())) {
    ids.push_back(piece->Id());
  }
  // Nothing to put on has two reasons, and the message tells a fully dressed hero from a store
  // without fitting pieces.
  if (ids.empty()) {
    const bool full = DataHelper::IsFullEquipments(*shown_.hero);
    return ShowMessage(texts::FastEquipTitle(),
                       full ? texts::WearsSixPieces() : texts::NothingToWear());
  }
  // The count is copied because the list of ids is gone when the answer comes.
  const auto put_on = [this, count = ids.size()](bool success) {
    if (!success) return;
    // Draws without comparing versions, and notes the version drawn, so the next Show of the same
    // one does nothing.
    RefreshContent();
    GameUI::Instance().ShowToast(texts::PiecesPutOn(count), GetObject().Place().WorldPosition());
  };
  NET_FastPutOnEquipments(shown_.hero->Id(), ids, WhileAlive(this, put_on));
}

void HeroDetailTabHero::TakeOffEquipments() {
  NET_TakeOffAllEquipments(shown_.hero->Id(), WhileAlive(this, [this](bool success) {
                             if (success) RefreshContent();
                           }));
}

void HeroDetailTabHero::ShowIncLoyal() {
  // Loyalty may have become full since the button was drawn.
  if (shown_.hero->TotalLoyal() >= DataHelper::kMostLoyal) {
    return ShowMessage(texts::GainLoyaltyTitle(), texts::LoyaltyFull());
  }
  OpenScreen<HeroIncLoyalUI>(shown_.hero);
}

void HeroDetailTabHero::ShowTitleInfo() {
  OpenScreen<HeroTitleDetailUI>(shown_.hero->Title(), DataHelper::GloryLevel(shown_.warlord_glory));
}
