#include "heroes/hero_detail_tab_hero.h"

#include "calls/equipment.h"
#include "data/client_texts.h"
#include "data/player/player_model.h"
#include "data/rules/heroes.h"
#include "framework/effect_texts.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "heroes/hero_detail_ui.h"
#include "heroes/hero_equip_change.h"
#include "heroes/hero_figures.h"
#include "platform/core/while_alive.h"
#include "tables/city.h"
#include "tables/heroes.h"

UI_BIND(HeroDetailTabHero, Title, Job, Intelligence, Strength, Agility, Soldier, Loyal, GChien,
        SLuc, CPhap, MLuoc, CXac, NTranh, KCPhap, KMuu, slotHelmet, slotArmor, slotWeapon,
        slotRiding, slotBoots, slotGloves, slotSeal, objGroupFastEquip, ChangeEquipment, ChangeSeal,
        FastEquip, TakeOffEquipments)

using DataHelper::Slot;

void HeroDetailTabHero::Show(const HeroPtr& hero, int index, bool viewOnly, int32_t peakGloryLvl) {
  cellIndex = index;
  peakGloryLevel = peakGloryLvl;
  isViewOnly = viewOnly;
  if (hero == _hero && versionHero == hero->Version()) return;
  _hero = hero;
  versionHero = 0;
  if (seen_) RefreshContent();
}

void HeroDetailTabHero::OnSwitch(bool active) {
  seen_ = active;
  if (active && _hero && versionHero != _hero->Version()) RefreshContent();
}

void HeroDetailTabHero::Clean() {
  _hero = nullptr;
  versionHero = 0;
}

void HeroDetailTabHero::RefreshContent() {
  const models::Hero& hero = *_hero;
  versionHero = hero.Version();
  UIHelper::SetHeroTitle(*Title, hero.Title());
  const int32_t job = hero.Job().empty() ? 0 : hero.Job().Id();
  const auto* post = tables::JobInfo::mapInfo.Find(job);
  Job->SetText(post ? GameAssets::GetLocalizeText(post->Name) : texts::WithoutJob());

  HeroFigures{Intelligence.Get(), Strength.Get(), Agility.Get(), Soldier.Get()}.Show(hero);
  Loyal->SetText(text::FormatNumber(int64_t{hero.TotalLoyal()}));
  Loyal->SetColor(UIHelper::LoyalColor(hero.TotalLoyal()));

  static const models::Attributes nothing;
  const models::Attributes& has = hero.Attributes();
  const std::pair<ui::Label&, int32_t> figures[] = {
      {*GChien, models::Attributes::KEY_GIAP_CHIEN},
      {*SLuc, models::Attributes::KEY_HEAL},
      {*CPhap, models::Attributes::KEY_CHIEN_PHAP},
      {*MLuoc, models::Attributes::KEY_MUU_LUOC},
      {*CXac, models::Attributes::KEY_CHINH_XAC},
      {*NTranh, models::Attributes::KEY_NE_TRANH},
      {*KCPhap, models::Attributes::KEY_DEF_CHIEN_PHAP},
      {*KMuu, models::Attributes::KEY_DEF_MUU_LUOC}};
  for (const auto& [label, key] : figures) {
    const auto at = static_cast<size_t>(key);
    label.SetText(StringHelper::FormatNumberDecimal(at < has.size() ? has[at] : 0));
  }

  const std::pair<HeroEquipSlot&, Slot> worn[] = {
      {*slotHelmet, Slot::Helmet}, {*slotArmor, Slot::Armor}, {*slotWeapon, Slot::Weapon},
      {*slotRiding, Slot::Riding}, {*slotBoots, Slot::Boots}, {*slotGloves, Slot::Gloves}};
  for (const auto& [place, slot] : worn) place.ShowEquip(&EquipIn(hero, slot), hero.Id(), false);
  slotSeal->ShowSeal(&hero.Seal(), peakGloryLevel < DataHelper::kSealsFromLevel, hero.Id(), false);
  objGroupFastEquip->SetActive(!isViewOnly);
  if (auto* window = GetObject().GetAbove<HeroDetailUI>()) window->RefreshCell(cellIndex);
}

void HeroDetailTabHero::Change(Slot slot) {
  if (isViewOnly) return ViewHeroEquip(_hero, slot);
  ChangeHeroEquip(_hero, slot, peakGloryLevel, WhileAlive(this, [this] { RefreshContent(); }));
}
void HeroDetailTabHero::ChangeEquipment(int slot) {
  Change(static_cast<Slot>(slot));
}
void HeroDetailTabHero::ChangeSeal() {
  Change(Slot::Seal);
}

void HeroDetailTabHero::FastEquip() {
  if (DataHelper::IsFullEquipments(*_hero)) return;
  std::vector<int32_t> ids;
  for (const auto& piece : DataHelper::FastHeroEquip(*_hero, PlayerModel::Instance().Inventory())) {
    ids.push_back(piece->Id());
  }
  if (ids.empty()) return;
  NET_FastPutOnEquipments(_hero->Id(), ids, WhileAlive(this, [this](bool success) {
                            if (success) RefreshContent();
                          }));
}

void HeroDetailTabHero::TakeOffEquipments() {
  NET_TakeOffAllEquipments(_hero->Id(), WhileAlive(this, [this](bool success) {
                             if (success) RefreshContent();
                           }));
}
