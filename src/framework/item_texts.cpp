/*
 * Turns ids and reward tuples into the texts that screens show, by looking up table rows.
 * GetGoodsName first asks HeroOnCards and otherwise leaves the tuple to GetRewardName, which
 * GetGiftName also uses for resources, items and gems. Both forms of SetEquipmentSet end in
 * ShowSet and differ in how they decide which pieces are there; the set's bonus lines come from
 * SetEquipmentEffectInfo. Ids without a row mostly end as an empty or a placeholder text, so
 * callers need not check them first.
 */
#include "framework/item_texts.h"

#include <algorithm>

#include "data/player/player.h"
#include "data/rules/heroes.h"
#include "data/rules/indexes.h"
#include "data/rules/rewards.h"
#include "data/rules/stock.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/heroes.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/text/unicode.h"
#include "platform/ui/label.h"
#include "tables/city.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/common.h"

namespace UIHelper {

using GameAssets::NameOf;

namespace {

// SetItemInfo treats ids from here on as unknown even if the table has a row for them. The other
// item functions in this namespace look at the table alone.
constexpr int32_t kFirstItemWithoutTexts = 132;

// `has` tells whether the piece with a given id is there. A missing piece gets its own colour
// first, then the whole list gets the colour of the quality. An unknown set_kind leaves the list
// empty and the effect in the colour for missing.
template <class Has>
void ShowSet(ui::Label& set, ui::Label& effect, int32_t set_kind, int32_t quality, const Has& has) {
  const auto* kind = tables::EquipKindInfo::mapInfo.Find(set_kind);
  std::string pieces;
  bool complete = kind != nullptr;
  for (const int32_t id : kind ? kind->Set : tables::Ints()) {
    const std::string name = NameOf<tables::EquipInfo>(id);
    if (!pieces.empty()) pieces += '\n';
    pieces += has(id) ? name : Colored(kMissing, name);
    complete = complete && has(id);
  }
  set.SetText(Colored(QualityColor(quality), pieces));
  effect.SetText(Colored(complete ? kGain : kMissing, SetEquipmentEffectInfo(set_kind, quality)));
}

}  // namespace

std::string EquipmentNameLvl(int32_t equipId, int32_t quality, int32_t level) {
  return Colored(QualityColor(quality), fmt::format("{} ({})", NameOf<tables::EquipInfo>(equipId),
                                                    StringHelper::FormatLevel(level)));
}

std::string EquipmentName(const models::Equip& equip) {
  return EquipmentName(equip.EquipId(), equip.Quality());
}

// The slot type is the index into kNames, so their order must not change: 0 is the helmet, 2 the
// weapon, 6 the seal. Numbers outside 0 to 6 give an empty text.
std::string EquipmentType(int32_t slot_type) {
  constexpr const ClientText<0>* kNames[] = {
      &texts::SlotHelmet, &texts::SlotArmour, &texts::SlotWeapon, &texts::SlotRiding,
      &texts::SlotGloves, &texts::SlotBoots,  &texts::SlotSeal};
  return slot_type >= 0 && slot_type < std::ssize(kNames) ? (*kNames[slot_type])() : "";
}

std::string GemName(int32_t gemId) {
  return NameOf<tables::GemInfo>(gemId);
}

std::string GetRewardName(std::span<const int32_t> reward_tuple) {
  // A tuple starts with the kind, followed by the id; a shorter one can't be named.
  if (reward_tuple.size() < 2) return "";
  switch (reward_tuple[0]) {
    case reward::kResource:
      return ResourceName(reward_tuple[1]);
    case reward::kItem:
      return NameOf<tables::ItemInfo>(reward_tuple[1]);
    case reward::kEquipment:
      return NameOf<tables::EquipInfo>(reward_tuple[1]);
    case reward::kGem:
      return GemName(reward_tuple[1]);
    default:
      return "";
  }
}

int32_t HeroOnCards(std::span<const int32_t> reward_tuple) {
  if (reward_tuple.size() < 2 || reward_tuple[0] != reward::kCard) return 0;
  // The lookup takes the player's kingdom along with the card's id, so the player's index has to
  // be loaded for a right answer.
  return DataHelper::HeroOnCard(Player().Index().KingdomId(), reward_tuple[1]);
}

std::string GetGoodsName(std::span<const int32_t> reward_tuple) {
  const int32_t hero = HeroOnCards(reward_tuple);
  return hero == 0 ? GetRewardName(reward_tuple) : texts::HeroCard(NameOf<tables::HeroInfo>(hero));
}

// The order of the checks decides which entry names the gift: resources, items, gems, equipment,
// heroes, then cards. One with both an item and a gem is named after the item. Equipment goes
// through EquipmentName and not through a tuple, because a tuple of kind and id would lose the
// quality.
std::string GetGiftName(const models::Gift& gift) {
  const auto named = [](int32_t kind, int32_t id) {
    const int32_t reward[] = {kind, id};
    return GetRewardName(reward);
  };
  // Returns a reference into the gift, not a copy. It reads the first entry unchecked, so each
  // call comes after a test that the container isn't empty.
  const auto first = [](const auto& parts) -> const auto& { return (*parts.begin()).value; };
  if (!gift.Resources().empty()) {
    return named(reward::kResource, first(gift.Resources()).ResourceType());
  }
  if (!gift.Items().empty()) return named(reward::kItem, first(gift.Items()).ItemType());
  if (!gift.Gems().empty()) return named(reward::kGem, first(gift.Gems()).GemId());
  if (!gift.Equips().empty()) {
    const models::Equip& equip = first(gift.Equips());
    return EquipmentName(equip.EquipId(), equip.Quality());
  }
  if (!gift.Heroes().empty()) return NameOf<tables::HeroInfo>(gift.Heroes()[0].Id());
  if (gift.Cards().empty()) return "";
  return texts::HeroCard(NameOf<tables::HeroInfo>(first(gift.Cards()).HeroId()));
}

// Labels are filled in the order name, description, effect, and there may be at most three, as
// `texts` has no more entries. An unknown item still shows the first two with placeholder texts
// and hides the third. Item 140, for example, is past the limit of 132, so it does this and
// returns null.
const tables::ItemInfo* SetItemInfo(int32_t itemId, std::initializer_list<ui::Label*> labels) {
  const auto* item =
      itemId < kFirstItemWithoutTexts ? tables::ItemInfo::mapInfo.Find(itemId) : nullptr;
  const std::string texts[] = {
      item ? GameAssets::GetLocalizeText(item->Name) : texts::ItemUnknownName(),
      item ? GameAssets::GetLocalizeText(item->Description) : texts::ItemUnknownDescription(),
      item ? GameAssets::GetLocalizeText(item->EffectDetail) : ""};
  size_t i = 0;
  for (ui::Label* label : labels) {
    label->SetShown(i < 2 || item != nullptr);
    label->SetText(texts[i++]);
  }
  return item;
}

std::string NameAndUse(int32_t itemId) {
  const auto* item = tables::ItemInfo::mapInfo.Find(itemId);
  if (item == nullptr) return {};
  std::string name = GameAssets::GetLocalizeText(item->Name);
  // Without a positive text id for the effect there is no second line, only the name.
  if (item->EffectDetail <= 0) return name;
  return fmt::format("{}\n<size=20>{}</size>", name,
                     GameAssets::GetLocalizeText(item->EffectDetail));
}

std::string NameAndUse(std::span<const int32_t> reward_tuple) {
  // Only items have a use to show; other goods, cards included, get their name alone.
  if (reward_tuple.size() > 1 && reward_tuple[0] == reward::kItem) {
    return NameAndUse(reward_tuple[1]);
  }
  return GetGoodsName(reward_tuple);
}

bool CallsHeroes(int32_t itemId) {
  constexpr int32_t kLetter = 9, kSummons = 10;
  return itemId == kLetter || itemId == kSummons;
}

std::string UseOfGoods(int32_t itemId) {
  const auto* item = tables::ItemInfo::mapInfo.Find(itemId);
  return item && item->EffectDetail > 0 ? GameAssets::GetLocalizeText(item->EffectDetail) : "";
}

void SetItemUse(int32_t itemId, ui::Label& name, ui::Label& use) {
  const auto* item = tables::ItemInfo::mapInfo.Find(itemId);
  name.SetText(item ? GameAssets::GetLocalizeText(item->Name) : texts::ItemUnknownName());
  use.SetText(item ? GameAssets::GetLocalizeText(item->EffectDetail) : "");
}

void SetEquipmentSet(ui::Label& set, ui::Label& effect, int32_t set_kind,
                     DataHelper::Equips pieces) {
  int32_t quality = 0;
  for (const auto& piece : pieces) {
    // 0 stands for no piece seen yet, so the first piece sets the quality and later ones can only
    // lower it: qualities 3, 2, 4 give 3, 2, 2. Without pieces it stays 0.
    quality = quality == 0 ? piece->Quality() : std::min(quality, piece->Quality());
  }
  ShowSet(set, effect, set_kind, quality, [&](int32_t id) {
    return std::ranges::any_of(pieces, [id](const auto& piece) { return piece->EquipId() == id; });
  });
}

void SetEquipmentSet(ui::Label& set, ui::Label& effect, int32_t set_kind, int32_t equipId,
                     int32_t quality) {
  // Only this one piece counts as there, so a set of several different pieces is shown as
  // incomplete.
  ShowSet(set, effect, set_kind, quality, [equipId](int32_t id) { return id == equipId; });
}

std::string SetEquipmentEffectInfo(int32_t setId, int32_t quality) {
  using tables::SetEquipInfo;
  // Pairs each bonus column with the id under which the attribute's name is found. The lines
  // appear in this order.
  constexpr std::pair<int32_t SetEquipInfo::*, int32_t> kAttributes[] = {
      {&SetEquipInfo::MuuLuoc, 10},   {&SetEquipInfo::KhangMuuLuoc, 8},
      {&SetEquipInfo::ChienPhap, 9},  {&SetEquipInfo::KhangChienPhap, 7},
      {&SetEquipInfo::NeTranh, 5},    {&SetEquipInfo::ChinhXac, 6},
      {&SetEquipInfo::GiapChien, 11}, {&SetEquipInfo::SinhLuc, 4}};
  // The row id joins both numbers: set 3 in quality 4 is row 4003. The sum is made in 64 bits, so
  // a large quality can't overflow, and in_range turns away what doesn't fit before the cast.
  const int64_t row = setId + int64_t{quality} * 1000;
  const SetEquipInfo* bonus =
      std::in_range<int32_t>(row) ? SetEquipInfo::mapInfo.Find(static_cast<int32_t>(row)) : nullptr;
  std::string lines;
  for (const auto& [column, attribute] : kAttributes) {
    // A missing row skips every column and so gives an empty text; columns of zero or less get no
    // line.
    if (bonus == nullptr || bonus->*column <= 0) continue;
    if (!lines.empty()) lines += '\n';
    lines += fmt::format("{} <b>+{}</b>", NameOf<tables::AttibuteInfo>(attribute), bonus->*column);
  }
  return lines;
}

// Filters `choice` in place and then picks the worn piece; with a null `choice` it only picks.
// Pieces whose equipment row is missing are dropped as well. The result holds pointers obtained
// from the hero, not copies, so it should not be kept longer than the hero. A slot that matches no
// case gives two null pointers.
WornEquipment GetChangeEquipmentInfo(const models::Hero& hero, int32_t slot,
                                     DataHelper::Equips* choice) {
  if (choice != nullptr) {
    std::erase_if(*choice, [slot](const DataHelper::EquipPtr& piece) {
      const auto* row = tables::EquipInfo::mapInfo.Find(piece->EquipId());
      return row == nullptr || row->Type != slot;
    });
  }
  switch (static_cast<DataHelper::Slot>(slot)) {
    case DataHelper::Slot::Helmet:
      return {&hero.Helmet(), &hero.HelmetAtt()};
    case DataHelper::Slot::Armor:
      return {&hero.Armor(), &hero.ArmorAtt()};
    case DataHelper::Slot::Weapon:
      return {&hero.Weapon(), &hero.WeaponAtt()};
    case DataHelper::Slot::Riding:
      return {&hero.Riding(), &hero.RidingAtt()};
    case DataHelper::Slot::Gloves:
      return {&hero.Gloves(), &hero.GlovesAtt()};
    case DataHelper::Slot::Boots:
      return {&hero.Boots(), &hero.BootsAtt()};
    default:
      return {};
  }
}

}  // namespace UIHelper
