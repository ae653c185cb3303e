/*
 * Fills the widgets that present a hero's gear, his place in a team and his tactics. A
 * HeroTabEquipCell hands each worn piece to a HeroEquipSlot, which shows either the piece or a
 * picture of what belongs there. The slot remembers being filled only through the state of
 * objNone, and GetEquippedSlot relies on that, so its answer is meaningful once the row has been
 * shown with a hero.
 */
#include "heroes/hero_equip_slot.h"

#include "data/player/player.h"
#include "data/rules/equipment.h"
#include "data/sprites.h"
#include "framework/common_ui/visual_widgets.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "heroes/hero_figures.h"
#include "models/heroes.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "tables/heroes.h"

UI_BIND(HeroEquipSlot, objNone, objSealLocked, sign, plus, emptySign, cellEquip)
UI_BIND(HeroTabEquipCell, onChangeEquip, objContent, objNone, Hero, Name, StatInt, StatStr, StatAgi,
        StatSoldier, slotHelmet, slotArmor, slotWeapon, slotRiding, slotBoots, slotGloves, slotSeal,
        ChangeEquip)
UI_BIND(HeroTeamUpCell, TalentBg, Image, Name)
UI_BIND(HeroTacticsCell, Name, Level, Icon, plus)

namespace {

// Nothing worn may come as a null pointer or as an empty model, and both count alike.
bool IsThere(const models::Equip* equip) {
  return equip != nullptr && !equip->empty();
}

}  // namespace

void HeroEquipSlot::ShowEquip(const models::Equip* equip, int ownerId) {
  const bool filled = IsThere(equip);
  // IsFilled reads this state back, so it must be set on both paths.
  objNone->SetActive(!filled);
  cellEquip->SetShown(filled);
  if (filled) {
    cellEquip->ShowEquipOverview(*equip, ownerId);
  } else {
    sign->SetSprite(emptySign);
  }
}

// The plus goes by the lock alone, but the lock picture also needs an empty place: a seal put in
// earlier stays visible below the level.
void HeroEquipSlot::ShowSeal(const models::Equip* seal, bool sealLocked) {
  ShowEquip(seal, 0);
  plus->SetShown(!sealLocked);
  if (objSealLocked) objSealLocked->SetActive(sealLocked && !IsThere(seal));
}

void HeroTabEquipCell::Show(const models::Hero* hero) {
  if (objContent) objContent->SetActive(hero != nullptr);
  if (objNone) objNone->SetActive(hero == nullptr);
  // Without a hero the labels and slots keep their former contents, hidden with objContent.
  if (hero == nullptr) return;
  Hero->Show(*hero);
  Name->SetText(UIHelper::HeroName(hero->Id()));
  HeroFigures{StatInt.Get(), StatStr.Get(), StatAgi.Get(), StatSoldier.Get()}.Show(*hero);
  slotHelmet->ShowEquip(&hero->Helmet(), hero->Id());
  slotArmor->ShowEquip(&hero->Armor(), hero->Id());
  slotWeapon->ShowEquip(&hero->Weapon(), hero->Id());
  slotRiding->ShowEquip(&hero->Riding(), hero->Id());
  slotBoots->ShowEquip(&hero->Boots(), hero->Id());
  slotGloves->ShowEquip(&hero->Gloves(), hero->Id());
  // The lock depends on the level of the player and not on that of the hero.
  slotSeal->ShowSeal(&hero->Seal(), Player().Game().PeakLevel() < DataHelper::kSealsFromLevel);
}

void HeroTabEquipCell::ChangeEquip(int slot) {
  onChangeEquip(*this, slot);
}

// The order of this list decides which slot is found when several are filled. Null means that all
// six are empty.
HeroEquipSlot* HeroTabEquipCell::GetEquippedSlot() const {
  for (const Ref<HeroEquipSlot>& slot :
       {slotHelmet, slotArmor, slotWeapon, slotRiding, slotBoots, slotGloves}) {
    if (slot->IsFilled()) return slot.Get();
  }
  return nullptr;
}

void HeroTeamUpCell::Show(int heroId, bool isActive) {
  const tables::HeroInfo& info = tables::HeroInfo::mapInfo.OrUnknown(heroId);
  Name->SetText(UIHelper::HeroNameOnTwoLines(info));
  Image->SetSprite(GameAssets::GetHeroAvatar(heroId));
  TalentBg->SetSprite(GameAssets::GetHeroTalentBg(info.Talent));
  SetGrey(*Image, !isActive);
}

// The level chooses between number and plus, and the icon decides whether there is a picture. At
// level 3 the number is shown, at level 0 the plus. Without an icon the texts are left as they
// were.
void HeroTacticsCell::Show(const draw::Sprite* icon, const std::string& name, int level) {
  Icon->SetShown(icon != nullptr);
  Level->GetObject().Parent()->SetActive(level > 0);
  plus->SetActive(level <= 0);
  if (icon == nullptr) return;
  Name->SetText(name);
  Icon->SetSprite(icon);
  Level->SetText(text::WriteNumber(int64_t{level}));
}
