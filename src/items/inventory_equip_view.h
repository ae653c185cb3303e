#pragma once

#include "items/equip_marks.h"
#include "models/forward/inventory.h"
#include "platform/anim/skeletal_animation.h"
#include "protocol/sync/sync_object.h"

namespace tables {
struct SealQualityInfo;
}

// The large view of one piece: its marks, name, strengths, and what its gems or seal rows add.
class InventoryEquipView : public EquipMarks {
 public:
  // Without the strengths.
  void ShowEquipOverview(const models::Equip& equip, int32_t owner_hero_id);
  void ShowSealOverview(const models::Equip& seal);
  void ShowOverview(const EquipFigures& piece, int32_t owner_hero_id = 0);

  // With them. `growth` shows what a level adds in place of the values.
  void ShowEquipment(const models::Equip& equip, int32_t owner_hero_id, bool growth = false);
  void ShowEquipment(const EquipFigures& piece, int32_t owner_hero_id, bool growth);
  void ShowSeal(const models::Equip& seal, int32_t ownerKingdomId, bool growth = false);
  void ShowSeal(const EquipFigures& piece, bool kingdom_bonus, bool growth);

  // Something has been made of the piece.
  void Celebrate();

  Maybe<ui::Label> equipName;
  Maybe<Object> objStr, objInt, objAgi, objSoldiers;
  Maybe<ui::Label> equipStr, equipInt, equipAgi, equipSoldiers;
  Maybe<Object> objGems;
  Refs<Object> effectGems;  // each with a name and a value
  Maybe<anim::SkeletalAnimation> lights;

 private:
  template <class Write>
  void ShowStrengths(const EquipFigures& piece, const Write& write);
  template <class Write>
  void ShowEffects(const std::array<int32_t, 3>& sources, const Write& write);
};

// One strength: picture, name, value.
class AttributeStat : public Component {
 public:
  void ShowStat(int32_t type, int64_t value);
  Ref<ui::Image> statIcon;
  Ref<ui::Label> statType, statValue;
};

using AttributesPtr = Shared<const models::Attributes>;
AttributesPtr AttributesOf(const models::Equip& owned);  // in the store; none when it isn't there

// What a piece gives to the hero it was made for, and to anybody else. Without such a hero there is
// nothing of the kind.
struct PerHeroFigures {
  int32_t hero_id = 0;
  int32_t level = 0;
  int32_t effect_id = 0;
  int32_t without_hero = 0, with_hero = 0;

  static PerHeroFigures Of(const models::Equip& equip, const AttributesPtr& attributes);
  // What may take its place.
  static PerHeroFigures NextOf(const models::Equip& equip, const AttributesPtr& attributes);
};

class PerHeroEquipView : public Component {
 public:
  void Show(const PerHeroFigures& figures, int32_t owner_hero_id);
  Ref<ui::Label> heroName;
  Ref<AttributeStat> statEquip, statHero;
};
