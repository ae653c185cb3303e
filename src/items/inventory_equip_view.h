#pragma once

#include "items/equip_marks.h"
#include "platform/anim/skeletal_animation.h"

namespace tables {
struct SealQualityInfo;
}

// The large view of one piece: its marks, name, strengths, and what its gems or seal rows add.
class InventoryEquipView : public EquipMarks {
 public:
  // Without the strengths.
  void ShowEquipOverview(const models::Equip& equip, int32_t ownerHeroId);
  void ShowSealOverview(const models::Equip& seal);
  void ShowOverview(const EquipFigures& piece, int32_t ownerHeroId = 0);

  // With them. `growth` shows what a level adds in place of the values.
  void ShowEquipment(const models::Equip& equip, int32_t ownerHeroId, bool growth = false);
  void ShowEquipment(const EquipFigures& piece, int32_t ownerHeroId, bool growth);
  void ShowSeal(const models::Equip& seal, int32_t ownerKingdomId, bool growth = false);
  void ShowSeal(const EquipFigures& piece, bool kingdomBonus, bool growth);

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

// What a piece gives to the hero it was made for, and to anybody else.
class PerHeroEquipView : public Component {
 public:
  void Show(const models::Equip& equip, int64_t withHero, int64_t withoutHero, int32_t ownerHeroId);
  void ShowNext(const models::Equip& equip, int64_t withHero, int64_t withoutHero,
                int32_t ownerHeroId);
  void ShowInfo(int32_t perHeroId, int32_t effectId, int64_t withHero, int64_t withoutHero,
                int32_t ownerHeroId);
  Ref<ui::Label> heroName;
  Ref<AttributeStat> statEquip, statHero;
};
