#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "data/rules/equipment.h"
#include "models/forward/heroes.h"
#include "models/forward/inventory.h"
#include "models/forward/mail.h"
#include "tables/equipment.h"

namespace ui {
class Label;
}

// Names and effects of what a player owns.
namespace UIHelper {

std::string EquipmentNameLvl(int32_t equipId, int32_t quality, int32_t level);
std::string EquipmentName(const models::Equip& equip);
std::string EquipmentType(int32_t slot_type);
std::string GemName(int32_t gemId);
// Of resources, items, equipment and gems; empty for other rewards and for rows that are missing.
std::string GetRewardName(std::span<const int32_t> reward_tuple);
int32_t HeroOnCards(std::span<const int32_t> reward_tuple);  // 0 for other rewards
std::string GetGoodsName(
    std::span<const int32_t> reward_tuple);  // the same, also for a hero's cards

std::string GetGiftName(const models::Gift& gift);  // of the first entry

// Name, description and effect, for as many labels as there are. None for items without texts.
const tables::ItemInfo* SetItemInfo(int32_t itemId, std::initializer_list<ui::Label*> labels);
std::string NameAndUse(int32_t itemId);  // a line each
std::string NameAndUse(std::span<const int32_t> reward_tuple);
bool CallsHeroes(int32_t itemId);  // whether heroes are recruited with it
std::string UseOfGoods(int32_t itemId);
void SetItemUse(int32_t itemId, ui::Label& name, ui::Label& use);

// The pieces of a set, those that are missing in grey, and what the whole set gives. Its quality is
// that of the poorest piece.
void SetEquipmentSet(ui::Label& set, ui::Label& effect, int32_t set_kind,
                     DataHelper::Equips pieces);
void SetEquipmentSet(ui::Label& set, ui::Label& effect, int32_t set_kind, int32_t equipId,
                     int32_t quality);
std::string SetEquipmentEffectInfo(int32_t setId, int32_t quality);

// What a hero wears in a slot (0 to 5), and its attributes; `choice` keeps the pieces that fit it.
struct WornEquipment {
  const models::Equip* equip = nullptr;
  const models::Attributes* attributes = nullptr;
};
WornEquipment GetChangeEquipmentInfo(const models::Hero& hero, int32_t slot,
                                     DataHelper::Equips* choice);
constexpr int32_t GetNextEquipSlot(int32_t slot) {
  return slot == 5 ? 0 : slot + 1;
}

}  // namespace UIHelper
