#pragma once

#include <optional>

#include "framework/table_view.h"
#include "heroes/hero_cell.h"
#include "items/inventory_equip_view.h"
#include "models/forward/heroes.h"
#include "models/forward/inventory.h"

// A place for a piece of a hero's equipment, or for his seal.
class HeroEquipSlot : public Component {
 public:
  void ShowEquip(const models::Equip* equip, int ownerId);
  void ShowSeal(const models::Equip* seal, bool sealLocked);
  bool IsFilled() const { return !objNone->IsActiveSelf(); }

  Ref<Object> objNone;
  Maybe<Object> objSealLocked;
  Ref<ui::Image> sign, plus;
  std::string emptySign;  // a picture of what goes there
  Ref<InventoryEquipView> cellEquip;
};

// A hero with his strengths and all that he wears.
class HeroTabEquipCell : public TableViewCell {
 public:
  Event<HeroTabEquipCell&, int> onChangeEquip;  // the slot was pressed

  void Show(const models::Hero* hero);  // none: an empty row
  void ChangeEquip(int slot);
  HeroEquipSlot* GetEquippedSlot() const;  // the first that holds something; the seal doesn't count

  Maybe<Object> objContent, objNone;
  Ref<HeroCell> Hero;
  Ref<ui::Label> Name, StatInt, StatStr, StatAgi, StatSoldier;
  Ref<HeroEquipSlot> slotHelmet, slotArmor, slotWeapon, slotRiding, slotBoots, slotGloves, slotSeal;
};

// One of several heroes who are strong together.
class HeroTeamUpCell : public Component {
 public:
  void Show(int heroId, bool isActive);
  Ref<ui::Image> TalentBg, Image;
  Ref<ui::Label> Name;
};

// A strategy or a command that a hero knows.
class HeroTacticsCell : public Component {
 public:
  void Show(const draw::Sprite* icon, const std::string& name, int level);
  Ref<ui::Label> Name, Level;
  Ref<ui::Image> Icon;
  Ref<Object> plus;  // something can be learnt here
};
