#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "data/rules/real.h"
#include "models/forward/heroes.h"
#include "models/forward/inventory.h"
#include "protocol/sync/sync_object.h"

class PlayerState;
namespace tables {
struct EquipInfo;
struct StarInfo;
}  // namespace tables

// Equipment and seals: levels, strengths, what they cost and what is left of them.
namespace DataHelper {

using EquipPtr = Shared<const models::Equip>;
using Equips = std::vector<EquipPtr>;

// EquipInfo.Type.
enum class Slot : int32_t { Helmet, Armor, Weapon, Riding, Gloves, Boots, Seal };
const models::Equip& EquipIn(const models::Hero& hero, Slot slot);
bool IsNoEquipment(const models::Hero& hero);  // the seal does not count
bool IsFullEquipments(const models::Hero& hero);
bool IsNoProperties(const models::Hero& hero);  // no equipment and no seal

inline constexpr int32_t kSealsFromLevel = 8;  // of the player
inline constexpr int32_t kTopQuality = 5, kTopStar = 5;
inline constexpr int32_t kTopEquipLevel = 60, kTopSealLevel = 50, kTopSealEnchant = 30;

// Levels and experience.
int32_t EquipmentLevelMax(const models::Equip& equip);
int32_t EquipmentLevelMax(int32_t level, int32_t quality, int32_t totalExp);
int32_t SealLevelMax(int32_t quality);
int32_t EquipLimitBreakMaterialExp(const models::Equip& equip);
int32_t SealUpgradeLevelMaterialEquipExp(const models::Equip& equip);
int32_t SealUpgradeLevelMaterialSealExp(const models::Equip& seal);

// Strengths. A seal's are those before enchantment unless its level is given.
enum class Attribute { Strength, Intelligence, Agility };
int32_t EquipmentAttribute(int32_t baseVal, Real devVal, int32_t level, int32_t bonusVal);
int32_t EquipmentAttribute(const models::Equip& equip, Attribute attribute);
int32_t SealAttribute(int32_t baseVal, Real devVal, int32_t bonusPercent, int32_t level,
                      int32_t bonusVal, bool activeKingdomBonus);
int32_t SealAttribute(const models::Equip& seal, Attribute attribute, int32_t ownerKingdomId,
                      int32_t enchant_level = 0);
const tables::StarInfo* GetEquipStarInfo(const models::Equip& equip);
const tables::StarInfo* GetEquipStarInfo(const tables::EquipInfo& info, int32_t star);
int32_t EquipGemValue(const models::Equip& equip);
int32_t GetLastOpenExtraId(const models::Equip& seal);

// Costs and returns.
int64_t GoldUpgradeLevelEquipment(int32_t levelFrom, int32_t levelTo);
int64_t CostGoldUpgradeEquipment(int64_t gold, const PlayerState& player);
int64_t CostGoldUpgradeSeal(int64_t exp, const PlayerState& player);
int64_t EquipmentMinPrice(const models::Equip& equip);
bool EquipmentCanBreak(const models::Equip* equip);
struct BreakGift {
  int32_t Gold = 0, HacThach = 0, LucThiet = 0, HoangThiet = 0, XichThiet = 0, TuThiet = 0,
          TinhSa = 0, DacCheNgan = 0;

  struct Part {
    int32_t item;  // 0: gold
    int64_t count;
  };
  std::array<Part, 8> Parts() const {
    return {{{0, Gold},
             {6, HacThach},
             {2, LucThiet},
             {3, HoangThiet},
             {4, XichThiet},
             {5, TuThiet},
             {66, TinhSa},
             {67, DacCheNgan}}};
  }
};
BreakGift EquipmentBreakGift(const models::Equip& equip);

// Order, and choice. Pieces equal in everything keep their order.
int32_t GetFilterSortEquipmentTypeWeight(int32_t type, int32_t activeFilter);
void SortEquipmentByType(Equips& listEquipments, int32_t activeFilter);
// 0 quality, 1 strength, 2 intelligence, 3 agility.
void SortEquipmentsByAttribute(Equips& listEquipments, int32_t filterAtt);
// The best pieces of the inventory for the hero's empty places.
Equips FastHeroEquip(const models::Hero& hero, const models::Inventory& inventory);
EquipPtr SortEquipmentsValue(Equips& allEquips, const models::Equip* sample);

}  // namespace DataHelper
