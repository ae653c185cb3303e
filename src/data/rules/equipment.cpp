/*
 * Derives the figures of equipment and seals from a piece's own state and the static tables:
 * attributes, level caps, experience as material, prices and what breaking returns. Single figures
 * mostly come through Cell, where a missing row counts as 0 and drops out of a sum. Sorting goes
 * through SortKeepingOrder with keys compared by Before, and FastHeroEquip builds on
 * SortEquipmentsValue to fill a hero's empty places. Nothing here changes a piece, a hero or the
 * inventory; only a list passed in for sorting is reordered.
 */
#include "data/rules/equipment.h"

#include "data/player/player.h"
#include "data/rules/numbers.h"
#include "data/rules/research.h"
#include "models/heroes.h"
#include "tables/equipment.h"

namespace DataHelper {
namespace {

constexpr int32_t kUpgradeCost = 5;  // research effect
constexpr int32_t kLimit = 50;       // levels beyond it must be broken through

// A computed id may be too large for any row.
template <class Row>
int32_t Cell(int64_t id, int32_t Row::* column) {
  const Row* row =
      std::in_range<int32_t>(id) ? Row::mapInfo.Find(static_cast<int32_t>(id)) : nullptr;
  // A caller can't tell a missing row from a row that holds 0.
  return row ? row->*column : 0;
}

const tables::EquipInfo* InfoOf(const models::Equip& equip) {
  return equip.empty() ? nullptr : tables::EquipInfo::mapInfo.Find(equip.EquipId());
}
int32_t TypeOf(const models::Equip& equip) {
  const auto* info = InfoOf(equip);
  // -1 and not 0, because 0 is the type of a helmet.
  return info ? info->Type : -1;
}
int32_t KindOf(const models::Equip& equip) {
  const auto* info = InfoOf(equip);
  return info ? info->Kind : 0;
}

// Counts the sockets that hold exactly 0: gems 0, 0 and 12 give 2. A negative id is not counted.
int32_t OpenSockets(const models::Equip& equip) {
  return (equip.Gem1() == 0) + (equip.Gem2() == 0) + (equip.Gem3() == 0);
}

int32_t BaseOf(const tables::EquipInfo& info, Attribute attribute) {
  switch (attribute) {
    case Attribute::Strength:
      return info.Strength;
    case Attribute::Intelligence:
      return info.Intelligence;
    default:
      return info.Agility;
  }
}

bool IsSeal(const models::Equip& equip) {
  return TypeOf(equip) == static_cast<int32_t>(Slot::Seal);
}

// Larger first; the first difference decides.
bool Before(std::initializer_list<std::pair<int64_t, int64_t>> keys) {
  // Keys equal throughout give false, as a strict order needs. To put the smaller value first, a
  // caller swaps the two sides of that pair.
  for (const auto& [a, b] : keys) {
    if (a != b) return a > b;
  }
  return false;
}

// std::stable_sort asks for memory in a way the library itself has given up.
template <class Less>
void SortKeepingOrder(Equips& equips, const Less& before) {
  // Each piece is paired with its old position, which decides between equals, so std::sort gives a
  // stable result. The list holds moved-from handles until the last loop, so `before` must look
  // only at its two arguments. Every handle must point to a piece, since it is dereferenced.
  std::vector<std::pair<size_t, EquipPtr>> numbered;
  numbered.reserve(equips.size());
  for (size_t i = 0; i < equips.size(); ++i) numbered.emplace_back(i, std::move(equips[i]));
  std::sort(numbered.begin(), numbered.end(), [&](const auto& a, const auto& b) {
    if (before(*a.second, *b.second)) return true;
    return !before(*b.second, *a.second) && a.first < b.first;
  });
  for (size_t i = 0; i < equips.size(); ++i) equips[i] = std::move(numbered[i].second);
}

}  // namespace

const models::Equip& EquipIn(const models::Hero& hero, Slot slot) {
  switch (slot) {
    case Slot::Helmet:
      return hero.Helmet();
    case Slot::Armor:
      return hero.Armor();
    case Slot::Weapon:
      return hero.Weapon();
    case Slot::Riding:
      return hero.Riding();
    case Slot::Gloves:
      return hero.Gloves();
    case Slot::Boots:
      return hero.Boots();
    default:
      return hero.Seal();
  }
}

namespace {
// The places without the seal. FastHeroEquip returns its pieces in this order.
constexpr Slot kWorn[] = {Slot::Helmet, Slot::Armor, Slot::Gloves,
                          Slot::Weapon, Slot::Boots, Slot::Riding};
}

bool IsNoEquipment(const models::Hero& hero) {
  return std::all_of(std::begin(kWorn), std::end(kWorn),
                     [&](Slot slot) { return EquipIn(hero, slot).empty(); });
}
// Not the opposite of IsNoEquipment: with two of the six places filled, both are false.
bool IsFullEquipments(const models::Hero& hero) {
  return std::none_of(std::begin(kWorn), std::end(kWorn),
                      [&](Slot slot) { return EquipIn(hero, slot).empty(); });
}
bool IsNoProperties(const models::Hero& hero) {
  return hero.Seal().empty() && IsNoEquipment(hero);
}

int32_t EquipmentLevelMax(const models::Equip& equip) {
  return EquipmentLevelMax(equip.Level(), equip.Quality(), equip.BreakThroughExp());
}

// Below level 50 the cap depends on quality alone. From 50 on quality no longer matters: the level
// climbs while totalExp reaches the Exp of the next row. That Exp is compared with the whole
// total, not subtracted from it, so at level 50 a total that meets rows 51 and 52 but not 53 gives
// 52. The climb ends at kTopEquipLevel or at the first missing row.
int32_t EquipmentLevelMax(int32_t level, int32_t quality, int32_t totalExp) {
  if (level < kLimit) return Cell(quality, &tables::QualityInfo::MaxLevel);
  while (level < kTopEquipLevel) {
    const auto* next = tables::BreakthroughInfo::mapInfo.Find(level + 1);
    if (next == nullptr || totalExp < next->Exp) break;
    ++level;
  }
  return level;
}

int32_t SealLevelMax(int32_t quality) {
  return Cell(quality, &tables::SealQualityInfo::MaxLevel);
}

int32_t EquipLimitBreakMaterialExp(const models::Equip& equip) {
  const auto* star = GetEquipStarInfo(equip);
  int32_t exp = (star ? star->BreakthroughExp : 0) +
                Cell(equip.Quality(), &tables::QualityInfo::BreakthroughExp);
  // Level 50 itself adds nothing. Beyond it the row is that of the level the piece may reach, not
  // the one it has: level 52 with experience enough for 55 counts as 55.
  if (equip.Level() > kLimit) {
    exp += Cell(EquipmentLevelMax(equip), &tables::BreakthroughInfo::BreakthroughExp);
  }
  if (const int32_t open = OpenSockets(equip); open > 0) {
    exp += Cell(open, &tables::GemSocketInfo::BreakthroughExp);
  }
  return exp;
}

// Built like EquipLimitBreakMaterialExp, but from the ReceiveSealExp columns, and with the level's
// share taken from EquipLevelInfo instead of BreakthroughInfo.
int32_t SealUpgradeLevelMaterialEquipExp(const models::Equip& equip) {
  const auto* star = GetEquipStarInfo(equip);
  int32_t exp = (star ? star->ReceiveSealExp : 0) +
                Cell(equip.Quality(), &tables::QualityInfo::ReceiveSealExp);
  if (equip.Level() > kLimit) {
    exp += Cell(EquipmentLevelMax(equip), &tables::EquipLevelInfo::ReceiveSealExp);
  }
  if (const int32_t open = OpenSockets(equip); open > 0) {
    exp += Cell(open, &tables::GemSocketInfo::ReceiveSealExp);
  }
  return exp;
}

int32_t SealUpgradeLevelMaterialSealExp(const models::Equip& seal) {
  return Cell(seal.Level(), &tables::SealExpTreeInfo::ReceiveSealExp) +
         Cell(seal.Quality(), &tables::SealQualityInfo::ReceiveSealExp);
}

int32_t EquipmentAttribute(int32_t baseVal, Real devVal, int32_t level, int32_t bonusVal) {
  // A piece without the attribute doesn't get it through the quality bonus either.
  if (baseVal == 0) return 0;
  // Level 1 is the base, so growth counts from level - 1. Base 100, growth 2.5, level 4 and bonus
  // 10 make 7.5 + 100 + 10 = 117.5 before Trunc32.
  return Trunc32(static_cast<Real>(int64_t{level} - 1) * devVal + static_cast<Real>(baseVal) +
                 static_cast<Real>(bonusVal));
}

int32_t EquipmentAttribute(const models::Equip& equip, Attribute attribute) {
  const auto* info = InfoOf(equip);
  const auto* star = GetEquipStarInfo(equip);
  if (info == nullptr || star == nullptr) return 0;
  return EquipmentAttribute(BaseOf(*info, attribute), star->DevPoint, equip.Level(),
                            Cell(equip.Quality(), &tables::QualityInfo::Bonus));
}

int32_t SealAttribute(int32_t baseVal, Real devVal, int32_t bonusPercent, int32_t level,
                      int32_t bonusVal, bool activeKingdomBonus) {
  int64_t value = EquipmentAttribute(baseVal, devVal, level, bonusVal);
  // The kingdom's 10 percent comes first and the enchantment works on the raised value, so the two
  // compound: 200 becomes 220, and 20 percent more makes 264, not 260. The sums stay in 64 bits
  // until Limited32.
  if (activeKingdomBonus) value += Percent(value, 10);
  return Limited32(value + Percent(value, bonusPercent));
}

// The kingdom bonus applies only when the seal's kingdom equals ownerKingdomId.
int32_t SealAttribute(const models::Equip& seal, Attribute attribute, int32_t ownerKingdomId,
                      int32_t enchant_level) {
  const auto* info = InfoOf(seal);
  const auto* star = GetEquipStarInfo(seal);
  if (info == nullptr || star == nullptr) return 0;
  return SealAttribute(BaseOf(*info, attribute), star->DevPoint,
                       Cell(enchant_level, &tables::SealEnchantInfo::BonusPercent), seal.Level(),
                       Cell(seal.Quality(), &tables::SealQualityInfo::Bonus),
                       seal.SealKingdom() == ownerKingdomId);
}

const tables::StarInfo* GetEquipStarInfo(const models::Equip& equip) {
  const auto* info = InfoOf(equip);
  return info ? GetEquipStarInfo(*info, equip.Star()) : nullptr;
}

const tables::StarInfo* GetEquipStarInfo(const tables::EquipInfo& info, int32_t star) {
  // Six stars for each set of equipment; a seal's set has one row.
  const bool seal = info.Type == static_cast<int32_t>(Slot::Seal);
  // Sets count from 1 and stars from 0: set 1 takes rows 0 to 5, and set 3 with 2 stars is row 2 +
  // 18 - 6 = 14. Seals of set 1 use row 40 whatever their stars.
  const int64_t row = seal ? info.Kind + 39 : int64_t{star} + int64_t{info.Kind} * 6 - 6;
  return tables::StarInfo::mapInfo.Find(static_cast<int32_t>(row));
}

int32_t EquipGemValue(const models::Equip& equip) {
  int32_t value = 0;
  for (const int32_t gem : {equip.Gem1(), equip.Gem2(), equip.Gem3()}) {
    if (gem > 0) value += Cell(gem, &tables::GemInfo::Lv);
  }
  return value;
}

int32_t GetLastOpenExtraId(const models::Equip& seal) {
  // 1 is also the answer when no extra has an id; the first one is not looked at.
  return seal.SealExtra3Id() > 0 ? 3 : seal.SealExtra2Id() > 0 ? 2 : 1;
}

// Sums the rows above levelFrom up to and including levelTo: from 3 to 5 pays for 4 and 5. When
// levelTo is not above levelFrom the result is 0.
int64_t GoldUpgradeLevelEquipment(int32_t levelFrom, int32_t levelTo) {
  int64_t gold = 0;
  for (const tables::EquipLevelInfo& level : tables::EquipLevelInfo::mapInfo) {
    if (level.id > levelFrom && level.id <= levelTo) gold += level.NeedGold;
  }
  return gold;
}

int64_t CostGoldUpgradeEquipment(int64_t gold, const PlayerState& player) {
  return gold - Percent(gold, research::GetReserchEffect(kUpgradeCost, player));
}

int64_t CostGoldUpgradeSeal(int64_t exp, const PlayerState& player) {
  constexpr int64_t kGoldForOne = 900;
  // Experience of 10 costs 9000; a research effect of 15 saves 1350 and leaves 7650.
  const int64_t gold = exp * kGoldForOne;
  const int64_t saved = gold * research::GetReserchEffect(kUpgradeCost, player);
  return gold - Whole<int64_t>(static_cast<Real>(saved) / 100);  // cut, where equipment rounds up
}

int64_t EquipmentMinPrice(const models::Equip& equip) {
  const auto* star = GetEquipStarInfo(equip);
  // From level 50 on the price follows the level that the break-through experience allows, not the
  // present one.
  const int32_t level = equip.Level() < kLimit ? equip.Level() : EquipmentLevelMax(equip);
  int64_t price = int64_t{Cell(level, &tables::MinimumPriceByLevelInfo::Cash)} +
                  Cell(OpenSockets(equip), &tables::MinimumPriceBySocketInfo::Cash) +
                  Cell(equip.Quality(), &tables::QualityInfo::MinimunMarketPrice) +
                  (star ? star->MinimunMarketPrice : 0);
  if (equip.PerHeroId() != 0) {
    price += Cell(equip.PerLevel(), &tables::DacCheLevelInfo::MinPrice);
    // Each effect has a block of 1000 ids: effect 2 with value 35 is row 3035. The 64-bit sum lets
    // Cell turn down an id too large for a row.
    price += Cell(1000 * (int64_t{equip.PerEffectId()} + 1) + equip.PerEffectValue(),
                  &tables::DacCheMinPriceInfo::MinPrice);
  }
  return price;
}

// Gems must be out before a piece is broken. Null and an empty piece pass as well, so true doesn't
// mean that there is something to break.
bool EquipmentCanBreak(const models::Equip* equip) {
  return equip == nullptr || equip->empty() ||
         (equip->Gem1() <= 0 && equip->Gem2() <= 0 && equip->Gem3() <= 0);
}

BreakGift EquipmentBreakGift(const models::Equip& equip) {
  const auto* star = GetEquipStarInfo(equip);
  const auto* quality = tables::QualityInfo::mapInfo.Find(equip.Quality());
  // The list of quantities may be shorter than the four kinds asked for; what it lacks counts as
  // 0.
  const auto iron = [&](size_t index) {
    return quality && index < quality->SellItemQuantity.size() ? quality->SellItemQuantity[index]
                                                               : 0;
  };
  return {.Gold = Cell(equip.Level(), &tables::EquipLevelInfo::SellGold),
          .HacThach = star ? star->SellHachThach : 0,
          .LucThiet = iron(0),
          .HoangThiet = iron(1),
          .XichThiet = iron(2),
          .TuThiet = iron(3),
          .TinhSa = Cell(equip.PerLevel(), &tables::DacCheLevelInfo::ReceiveTinhSa),
          .DacCheNgan = equip.PerEffectId() != 0 ? 4 : 0};
}

int32_t GetFilterSortEquipmentTypeWeight(int32_t type, int32_t activeFilter) {
  // Types 0 to 7 weigh 7 down to 0 and others 0. The filter is compared with this weight, not with
  // the type: filter 5 lifts type 2 above all the rest with 8.
  const int32_t weight = type >= 0 && type <= 7 ? 7 - type : 0;
  return weight == activeFilter ? 8 : weight;
}

void SortEquipmentByType(Equips& listEquipments, int32_t activeFilter) {
  SortKeepingOrder(listEquipments, [activeFilter](const models::Equip& a, const models::Equip& b) {
    const auto weight = [activeFilter](const models::Equip& equip) {
      // Without a filter type must not count at all; otherwise pieces of weight 0 would match
      // filter 0 and rise to 8.
      return activeFilter == 0 ? 0 : GetFilterSortEquipmentTypeWeight(TypeOf(equip), activeFilter);
    };
    return Before({{weight(a), weight(b)},
                   {a.Quality(), b.Quality()},
                   {a.Star(), b.Star()},
                   {a.Level(), b.Level()},
                   {b.EquipId(), a.EquipId()}});
  });
}

void SortEquipmentsByAttribute(Equips& listEquipments, int32_t filterAtt) {
  // An unknown filter leaves the list as it is.
  if (filterAtt < 0 || filterAtt > 3) return;
  const auto strength = [filterAtt](const models::Equip& equip) {
    // With filter 0 strengths are equal, so quality decides.
    if (filterAtt == 0) return 0;
    const auto attribute = static_cast<Attribute>(filterAtt - 1);
    return IsSeal(equip) ? SealAttribute(equip, attribute, 0)
                         : EquipmentAttribute(equip, attribute);
  };
  SortKeepingOrder(listEquipments, [&](const models::Equip& a, const models::Equip& b) {
    // Empty pieces go to the front. Two empty ones count as equal and keep their order.
    if (a.empty() || b.empty()) return a.empty() && !b.empty();
    return Before({{strength(a), strength(b)},
                   {a.Quality(), b.Quality()},
                   {a.Star(), b.Star()},
                   {a.Level(), b.Level()},
                   {b.EquipId(), a.EquipId()}});
  });
}

// Gem levels only decide between pieces of the same quality and level; stars are not compared.
static bool IsBetter(const models::Equip& a, const models::Equip& b) {
  return Before(
      {{a.Quality(), b.Quality()}, {a.Level(), b.Level()}, {EquipGemValue(a), EquipGemValue(b)}});
}

EquipPtr SortEquipmentsValue(Equips& allEquips, const models::Equip* sample) {
  if (allEquips.empty()) return nullptr;
  // Without a sample the best piece is only looked up and the list keeps its order; with one the
  // list is sorted and its front returned.
  if (sample == nullptr) {
    EquipPtr best = allEquips.front();
    for (const EquipPtr& equip : allEquips) {
      if (!IsBetter(*best, *equip)) best = equip;  // the last of equal ones
    }
    return best;
  }
  const int32_t set = KindOf(*sample);
  SortKeepingOrder(allEquips, [&](const models::Equip& a, const models::Equip& b) {
    const bool a_fits = KindOf(a) == set, b_fits = KindOf(b) == set;
    // Belonging to the sample's set outweighs everything else: a piece of that set with quality 2
    // comes before one of another set with quality 5.
    if (a_fits != b_fits) return a_fits;
    return IsBetter(a, b);
  });
  return allEquips.front();
}

Equips FastHeroEquip(const models::Hero& hero, const models::Inventory& inventory) {
  const auto stock = [&](int32_t type) {
    Equips found;
    for (const auto& [id, equip] : inventory.Equips()) {
      if (type < 0 || TypeOf(equip) == type) found.emplace_back(equip);
    }
    return found;
  };
  // The best piece worn sets the sample, whose set then steers the choice for each empty place. A
  // hero with nothing on takes the best of the whole inventory as sample, and if that is empty
  // too, nothing is chosen.
  Equips candidates;
  for (const Slot slot : kWorn) {
    if (!EquipIn(hero, slot).empty()) candidates.emplace_back(EquipIn(hero, slot));
  }
  if (candidates.empty()) candidates = stock(-1);
  Equips chosen;
  const EquipPtr sample = SortEquipmentsValue(candidates, nullptr);
  if (!sample) return chosen;
  for (const Slot slot : kWorn) {
    if (!EquipIn(hero, slot).empty()) continue;
    Equips fitting = stock(static_cast<int32_t>(slot));
    // Null here means that the inventory has no piece of this type, and the place is left out of
    // the result.
    if (const EquipPtr best = SortEquipmentsValue(fitting, sample.Get())) chosen.push_back(best);
  }
  return chosen;
}

}  // namespace DataHelper
