/*
 * Decides which screen opens for a place in a hero's equipment. ChangeHeroEquip goes to the picker
 * when the place is empty and to the detail screen otherwise, while ViewHeroEquip can only reach
 * the detail screen, opened for viewing. The picker turns the player's choice into one call to the
 * server and closes when that succeeds.
 */
#include "heroes/hero_equip_change.h"

#include "calls/equipment.h"
#include "data/player/player.h"
#include "framework/dialogs.h"
#include "framework/item_texts.h"
#include "framework/opening.h"
#include "items/equipment/equipment_view_ui.h"
#include "items/inventory_grid.h"
#include "items/seal/seal_view_ui.h"
#include "models/heroes.h"
#include "tables/equipment.h"
#include "texts/heroes.h"

using DataHelper::EquipPtr, DataHelper::Equips, DataHelper::Slot;

namespace {

Equips InStore(Slot slot) {
  Equips found;
  for (const auto& [id, equip] : Player().Inventory().Equips()) {
    // The table's type is compared with the slot's own number, so the two numberings must agree. A
    // piece that the table lacks is left out.
    const auto* info = tables::EquipInfo::mapInfo.Find(equip.EquipId());
    if (info && info->Type == static_cast<int32_t>(slot)) found.emplace_back(equip);
  }
  return found;
}

void Show(const HeroPtr& hero, Slot slot, bool viewOnly) {
  if (slot == Slot::Seal) return OpenScreen<SealViewUI>(&SealViewUI::ShowHeroSeal, hero, viewOnly);
  OpenScreen<EquipmentViewUI>(&EquipmentViewUI::ShowHeroEquipments, hero,
                              static_cast<int32_t>(slot), viewOnly);
}

}  // namespace

void ChangeHeroEquip(const HeroPtr& hero, Slot slot, int32_t peak_level) {
  // This check comes first: below the level even a worn seal leads to the message and not to its
  // screen.
  if (slot == Slot::Seal && peak_level < DataHelper::kSealsFromLevel) {
    return ShowMessage(texts::SealLockedTitle(), texts::SealLocked());
  }
  if (EquipIn(*hero, slot).empty()) return PickHeroEquip(hero, slot);
  Show(hero, slot, false);
}

void ViewHeroEquip(const HeroPtr& hero, Slot slot) {
  if (!EquipIn(*hero, slot).empty()) Show(hero, slot, true);
}

void PickHeroEquip(const HeroPtr& hero, Slot slot, std::function<void()> changed) {
  // An empty piece stands for taking off what he wears.
  static const EquipPtr kNothing(Shared<models::Equip>::Make());
  Equips choice = InStore(slot);
  // Taking off is offered at the front, and only while something is worn.
  if (!EquipIn(*hero, slot).empty()) choice.insert(choice.begin(), kNothing);
  const auto choose = [=](UIController& picker, const EquipPtr& chosen) {
    const bool takes_off = chosen->empty();
    if (takes_off && EquipIn(*hero, slot).empty()) {  // it is off by now
      picker.Close();
      return changed();
    }
    // The empty piece can't name what comes off, so the id is read from the hero at the moment of
    // the choice.
    const int32_t id = takes_off ? EquipIn(*hero, slot).Id() : chosen->Id();
    NET_EquipmentUse(id, hero->Id(), takes_off, CloseOnSuccess(picker, changed));
  };
  OpenScreen<InventoryGridUI>(UIHelper::EquipmentType(static_cast<int32_t>(slot)),
                              std::move(choice), choose);
}
