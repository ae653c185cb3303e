/*
 * Answers what a thing is good for: where an item is sold, found or used, which heroes would gain
 * from a piece, and which other sizes a gem has. Item questions are settled by searching tables
 * and fixed ranges. Piece questions rest on StrengthOf, a sum of three attributes by which
 * WearersOf and ComparedWithStore weigh one piece against another. The results are texts, or rows
 * that the list classes show.
 */
#include "items/inventory/store_advice.h"

#include <algorithm>

#include "data/player/player_model.h"
#include "data/rules/equipment.h"
#include "data/rules/rewards.h"
#include "data/rules/stock.h"
#include "data/sprites.h"
#include "framework/dialogs.h"
#include "framework/item_texts.h"
#include "framework/kit/tab_strip.h"
#include "framework/string_helper.h"
#include "framework/ui_controller.h"
#include "framework/ui_helper.h"
#include "framework/windows.h"
#include "heroes/hero_detail_ui.h"
#include "heroes/hero_execute_list.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/text/unicode.h"
#include "tables/battles.h"
#include "tables/equipment.h"
#include "tables/events.h"
#include "tables/guild.h"
#include "tables/heroes.h"
#include "tables/shops.h"
#include "texts/city.h"
#include "texts/common.h"
#include "texts/items.h"

UI_BIND(WearerRow, face, heroName, change, worn, nothing)
UI_BIND(Wearers, list, rowTemplate, ShowHero)
UI_BIND(GemSizeRow, gem)
UI_BIND(GemSizes, list, rowTemplate)

using StringHelper::FormatNumber, StringHelper::FormatNumberDecimal;

namespace {

// Looks upwards for the controller around the store and then down for its tab strip, so `store`
// has to lie within a screen that has one.
void GoToGear(const Object& store) {
  constexpr int kEquipment = 0;
  store.GetAbove<UIController>()->GetObject().GetBelow<TabStrip>()->Show(kEquipment);
}
void GoToTasks(const Object&) {
  OpenWindow("QuestUI");
}
void GoToHeroes(const Object&) {
  OpenOwnHeroDetail();
}
void GoToHire(const Object&) {
  OpenWindow("HeroRecruitUI");
}

int32_t KingdomOf(const models::Hero& hero) {
  return tables::HeroInfo::mapInfo.OrUnknown(hero.Id()).Kingdom;
}

// What a piece gives to a hero of this kingdom.
int32_t StrengthOf(const models::Equip& piece, int32_t kingdom) {
  using DataHelper::Attribute;
  // An empty slot counts as 0, so a piece compared with it gains its whole strength.
  if (piece.empty()) return 0;
  const bool seal = EquipFigures::Of(piece).IsSeal();
  int32_t strength = 0;
  for (const Attribute attribute :
       {Attribute::Strength, Attribute::Intelligence, Attribute::Agility}) {
    // A seal's share depends on the hero's kingdom and the enchant level; the kingdom plays no
    // part for other equipment.
    strength += seal
                    ? DataHelper::SealAttribute(piece, attribute, kingdom, piece.SealEnchantLevel())
                    : DataHelper::EquipmentAttribute(piece, attribute);
  }
  return strength;
}

// A reward begins with its kind, then the id; the size test covers empty and short rows.
bool Gives(const tables::Ints& reward, int32_t itemId) {
  return reward.size() > 1 && reward[0] == reward::kItem && reward[1] == itemId;
}
// What a row sells comes first among what it gives.
bool Gives(const tables::IntLists& rewards, int32_t itemId) {
  return !rewards.empty() && Gives(rewards[0], itemId);
}
// Works for a table whose rows have a Reward, as the overloads of Gives take a single reward or a
// list. Each instance is a plain function that WhereSold can keep in its array.
template <class Offer>
bool Sells(int32_t itemId) {
  for (const Offer& offer : Offer::mapInfo) {
    if (Gives(offer.Reward, itemId)) return true;
  }
  return false;
}

// The market's page that sells it; none when it isn't sold, or only where it is used.
struct MarketPage {
  int32_t handler;
  const char* window;
  ClientText<0> name;
};
// The first matching offer in table order decides. kPages is static, so the pointer stays valid in
// the callback that TellWhereFound leaves behind.
const MarketPage* PageOf(int32_t itemId) {
  static constexpr MarketPage kPages[] = {{2, "ShopUI.upgrade", texts::UpgradeLevelTitle},
                                          {3, "ShopUI.resources", texts::ResourcesTitle},
                                          {4, "ShopUI.special", texts::ShopSpecial}};
  for (const tables::ShopInfo& offer : tables::ShopInfo::mapInfo) {
    const auto* page = std::ranges::find(kPages, offer.Handler, &MarketPage::handler);
    // An offer with another handler or without a Cash price is passed over, even if it gives the
    // item.
    if (page != std::end(kPages) && offer.Cash > 0 && Gives(offer.Reward, itemId)) return page;
  }
  return nullptr;
}

}  // namespace

std::string WhereSold(int32_t itemId) {
  static constexpr struct {
    bool (*sells)(int32_t itemId);
    ClientText<0> name;
  } kShops[] = {{Sells<tables::ArenaShopInfo>, texts::ShopArena},
                {Sells<tables::LMShopInfo>, texts::ShopGuild},
                {Sells<tables::ShopBinhLoanInfo>, texts::ShopRebels},
                {Sells<tables::ChieuHienShopInfo>, texts::ShopGathering}};
  const MarketPage* page = PageOf(itemId);
  std::string names = page ? texts::ShopMarketPage(page->name()) : "";
  for (const auto& shop : kShops) {
    if (shop.sells(itemId)) names += (names.empty() ? "" : ", ") + shop.name();
  }
  // Nothing sold stays an empty string, for which `tell` adds no line.
  return names.empty() ? names : texts::SoldAt(names);
}

void TellWhereFound(int32_t itemId, int64_t needed) {
  // With 10 needed and 4 held, 6 are missing; at 0 or below the text says that there is enough.
  const int64_t missing = needed - stock::GetItemCount(itemId);
  const std::string name = GameAssets::NameOf<tables::ItemInfo>(itemId);
  std::string told = missing > 0 ? texts::MaterialMissing(FormatNumber(missing), text::Lower(name))
                                 : texts::MaterialEnough();
  // Adds each source on a line of its own, so the order of the calls is the order in the text.
  const auto tell = [&told](const std::string& source) {
    if (!source.empty()) told += "\n" + source;
  };
  tell(WhereSold(itemId));
  // Looks through all gifts of a chest, not just the first as in a list of shop rewards.
  const bool in_chests = std::ranges::any_of(tables::PvEChestInfo::mapInfo, [&](const auto& chest) {
    return std::ranges::any_of(chest.Gift, [&](const auto& gift) { return Gives(gift, itemId); });
  });
  if (in_chests) tell(texts::MaterialFromChests());
  const auto parts = DataHelper::BreakGift().Parts();
  if (std::ranges::find(parts, itemId, &DataHelper::BreakGift::Part::item) != parts.end()) {
    tell(texts::MaterialFromGear());
  }
  // A market page turns the message into a question whose yes leads there; the other sources are
  // only named.
  const MarketPage* page = PageOf(itemId);
  if (page == nullptr) {
    ShowMessage(name, told);
  } else {
    Ask({.title = name, .message = told, .yes = texts::WayTo(texts::ShopMarket())},
        [page] { OpenWindow(page->window); });
  }
}

void WearerRow::Show(const Wearer& wearer) {
  const models::Hero& hero = *wearer.hero;
  face->SetSprite(GameAssets::GetHeroAvatar(hero.Id()));
  heroName->SetText(UIHelper::HeroName(hero.Id()));
  const bool wears = wearer.worn && !wearer.worn->empty();
  worn->SetShown(wears);
  nothing->SetActive(!wears);
  if (wears) worn->ShowEquipOverview(*wearer.worn, hero.Id());
  // The wording carries the sign, so a gain of -12 is told as weaker by 12.
  const std::string by = FormatNumberDecimal(std::abs(wearer.gain));
  // A level still to be reached is told first and hides the comparison.
  change->SetText(wearer.from_level > 0 ? texts::WornFromLevel(wearer.from_level)
                  : wearer.gain > 0     ? UIHelper::Colored("gain", texts::StrongerBy(by))
                  : wearer.gain < 0     ? texts::WeakerBy(by)
                                        : texts::AsStrong());
}

// Lists the heroes with the change in strength that this piece would bring in place of the worn
// one. A piece worth 80 against one worth 50 gives 30. A locked seal still lists them, with the
// level it needs.
std::vector<Wearer> WearersOf(const models::Equip& piece) {
  const auto slot =
      static_cast<DataHelper::Slot>(tables::EquipInfo::mapInfo.OrUnknown(piece.EquipId()).Type);
  const bool locked =
      slot == DataHelper::Slot::Seal && Player().Game().PeakLevel() < DataHelper::kSealsFromLevel;
  // 0 means that no level is in the way, which is what WearerRow::Show tests.
  const int32_t from_level = locked ? DataHelper::kSealsFromLevel : 0;
  std::vector<Wearer> wearers;
  for (const HeroPtr& hero : HeroesByPower()) {
    const models::Equip& worn = DataHelper::EquipIn(*hero, slot);
    const int32_t gain = StrengthOf(piece, KingdomOf(*hero)) - StrengthOf(worn, KingdomOf(*hero));
    wearers.push_back({hero, Shared<const models::Equip>(worn), gain, from_level});
  }
  // Stable, so heroes with the same gain stay in the order of HeroesByPower.
  std::ranges::stable_sort(wearers, std::greater(), &Wearer::gain);
  return wearers;
}

std::string ComparedWithStore(const models::Equip& piece) {
  const int32_t own_kingdom = Player().Index().KingdomId();
  const auto place = [](const models::Equip& equip) {
    return tables::EquipInfo::mapInfo.OrUnknown(equip.EquipId()).Type;
  };
  const models::Equip* best = nullptr;
  // Starts at the piece's own strength, so weaker ones drop out. For a piece of 50 and a store
  // with 40, 60 and 60, the first 60 is taken and the later tie doesn't replace it.
  int32_t most = StrengthOf(piece, own_kingdom);
  for (const auto& [id, owned] : Player().Inventory().Equips()) {
    if (owned.empty() || place(owned) != place(piece)) continue;
    const int32_t strength = StrengthOf(owned, own_kingdom);
    if (strength < most || (strength == most && best != nullptr)) continue;
    most = strength;
    best = &owned;
  }
  if (best == nullptr) return texts::NothingBetterInStore();
  return texts::BetterInStore(
      UIHelper::EquipmentNameLvl(best->EquipId(), best->Quality(), best->Level()),
      FormatNumberDecimal(most), FormatNumberDecimal(StrengthOf(piece, own_kingdom)));
}

void Wearers::ShowHero(const WearerRow& row) {
  // Collected in the order of the rows, so that the line of the tapped row also finds its hero in
  // this list.
  std::vector<HeroPtr> heroes;
  heroes.reserve(static_cast<size_t>(rows_.Count()));
  for (int i = 0; i < rows_.Count(); ++i) heroes.push_back(rows_.At(i).hero);
  OpenHeroDetail(std::move(heroes), list->LineOf(row));
}

// Both ends of a range belong to it, and the ranges don't overlap, so their order is free. Item 12
// lies in 11 to 14 and is used on work; item 9 lies in none and gives null.
const PlaceOfUse* PlaceOf(int32_t itemId) {
  static constexpr PlaceOfUse kPlaces[] = {{2, 7, "flat-forge", texts::UsedOnGear, GoToGear},
                                           {8, 8, "flat-decree", texts::UsedOnTasks, GoToTasks},
                                           {11, 14, "flat-time", texts::UsedOnWork},
                                           {15, 18, "flat-heroes", texts::UsedToTeach},
                                           {52, 52, "flat-heroes", texts::UsedOnHeroes, GoToHeroes},
                                           {53, 54, "flat-people", texts::UsedToHire, GoToHire},
                                           {55, 55, "flat-heroes", texts::UsedOnHeroes, GoToHeroes},
                                           {61, 64, "flat-battle", texts::UsedInTileWar},
                                           {66, 68, "flat-forge", texts::UsedOnGear, GoToGear},
                                           {75, 78, "flat-forge", texts::UsedOnGear, GoToGear},
                                           {80, 83, "flat-battle", texts::UsedInCastleWar},
                                           {84, 85, "flat-festival", texts::UsedAtFeasts}};
  const auto* place = std::ranges::find_if(kPlaces, [itemId](const PlaceOfUse& use) {
    return itemId >= use.first && itemId <= use.last;
  });
  return place == std::end(kPlaces) ? nullptr : place;
}

void GemSizes::OnCreated() {
  rows_.Bind(*list, *rowTemplate, [](GemSizeRow& row, int32_t gem) {
    const int32_t held = stock::GetGemCount(gem);
    row.gem->ShowGem(gem, held);
    const int32_t needed = tables::GemInfo::mapInfo.OrUnknown(gem).NeedMaterial;
    // A size that isn't held tells how many gems it is joined from instead of a count of 0. A need
    // of 0 keeps the plain count.
    if (held == 0 && needed > 0) row.gem->quanlity->SetText(texts::JoinedFrom(needed));
  });
}

void GemSizes::Show(int32_t gemId) {
  const tables::GemInfo& chosen = tables::GemInfo::mapInfo.OrUnknown(gemId);
  std::vector<const tables::GemInfo*> others;
  for (const tables::GemInfo& gem : tables::GemInfo::mapInfo) {
    const bool larger = gem.Lv > chosen.Lv;
    // A gem that can grow lists the larger ones of its type, one that can't lists the smaller
    // ones. With levels 1 to 5, level 3 gives 4 and 5, while level 5 gives 4 down to 1.
    if (gem.Type == chosen.Type && gem.Lv != chosen.Lv && larger == (chosen.UpgradeTo > 0)) {
      others.push_back(&gem);
    }
  }
  // Sorted by distance, so the nearest size comes first in both directions.
  std::ranges::sort(others, {},
                    [&](const tables::GemInfo* gem) { return std::abs(gem->Lv - chosen.Lv); });
  std::vector<int32_t> ids;
  ids.reserve(others.size());
  for (const tables::GemInfo* gem : others) ids.push_back(gem->id);
  rows_.Show(std::move(ids));
}
