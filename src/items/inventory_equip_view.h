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
  // A piece without its strengths.
  void ShowEquipOverview(const models::Equip& equip, int32_t owner_hero_id);
  void ShowSealOverview(const models::Equip& seal);
  void ShowOverview(const EquipFigures& piece, int32_t owner_hero_id = 0);

  // With the strengths, or by `growth` with what a level adds to them.
  void ShowEquipment(const models::Equip& equip, int32_t owner_hero_id, bool growth = false);
  void ShowEquipment(const EquipFigures& piece, int32_t owner_hero_id, bool growth);
  void ShowSeal(const models::Equip& seal, int32_t ownerKingdomId, bool growth = false);
  void ShowSeal(const EquipFigures& piece, bool kingdom_bonus, bool growth);

  // A light on a piece that has grown.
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
AttributesPtr AttributesOf(const models::Equip& owned);  // none when it isn't in the store

// What a piece gives to the hero it was made for, and to anybody else.
struct PerHeroFigures {
  int32_t hero_id = 0;
  int32_t level = 0;
  int32_t effect_id = 0;
  int32_t without_hero = 0, with_hero = 0;

  static PerHeroFigures Of(const models::Equip& equip, const AttributesPtr& attributes);
  // The result of a refinement that the player has not taken yet.
  static PerHeroFigures NextOf(const models::Equip& equip, const AttributesPtr& attributes);
};

class PerHeroEquipView : public Component {
 public:
  void Show(const PerHeroFigures& figures, int32_t owner_hero_id);
  Ref<ui::Label> heroName;
  Ref<AttributeStat> statEquip, statHero;
};
