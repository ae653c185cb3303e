/*
 * Works out what each good brings in an hour and keeps every term, so that a caller can show how
 * the total comes about. A rule table says, for each good, where the base comes from and which
 * bonuses apply. ProductionOf takes the base, adds each bonus as a share of that base alone, and
 * scales the sum by popularity at the end. Single precision and rounding up at each step are part
 * of the result, so steps must not be merged or reordered.
 */
#include "data/rules/production.h"

#include "data/player/player.h"
#include "data/rules/buildings.h"
#include "data/rules/heroes.h"
#include "data/rules/numbers.h"
#include "data/rules/research.h"
#include "data/rules/stock.h"
#include "data/rules/vip.h"
#include "models/player.h"
#include "tables/city.h"
#include "tables/rules.h"

namespace DataHelper {
namespace {

int64_t Workers(int64_t workers) {
  return workers;
}
int64_t ByLand(int64_t land) {
  // Rounded up, so a started hundred counts in full: 250 land gives 3.
  return Ceil(static_cast<Real>(land) / 100);
}
int64_t Half(int64_t workers) {
  return Ceil(static_cast<Real>(workers) * Real{0.5f});
}
int64_t Stones(int64_t workers) {
  return Ceil(static_cast<Real>(workers) / 5000);
}

// Each good's terms: the base from its workers or from its level; ids of the bonuses, 0 for none.
struct GoodRule {
  Good good;
  int64_t (*base)(int64_t workers);                                     // none: the level's profit
  int32_t (*at_level)(const models::Castle& castle, int32_t building);  // that profit, or percent
  int32_t research, vip, kingdom;
};
// ProductionOf uses the row it finds without a check, so each value of Good needs a row here. The
// order of the rows doesn't matter.
constexpr GoodRule kGoodRules[] = {
    {Good::Food, Workers, ColumnAtLevel<&tables::FarmInfo::IncFoodProfit>, 7, 2, 2},
    {Good::Gold, Workers, ColumnAtLevel<&tables::WorkshopInfo::IncGoldProfit>, 6, 3, 3},
    {Good::Pop, ByLand, ColumnAtLevel<&tables::PresidentInfo::IncPopProfit>, 8, 1, 1},
    {Good::Peasant, Half, ColumnAtLevel<&tables::TrainingGroupInfo::IncPeasantProfit>, 9, 4, 4},
    {Good::Stone, Stones, ColumnAtLevel<&tables::QuarryInfo::IncHoaCuongProfit>, 10, 0, 0},
    {Good::Shield, nullptr, ColumnAtLevel<&tables::ShieldFactoryInfo::Profit>, 14, 0, 13},
    {Good::Bow, nullptr, ColumnAtLevel<&tables::BowFactoryInfo::Profit>, 13, 0, 14},
    {Good::Elephant, nullptr, ColumnAtLevel<&tables::ElephantFactoryInfo::Profit>, 12, 0, 11},
    {Good::Horse, nullptr, ColumnAtLevel<&tables::HorseFactoryInfo::Profit>, 11, 0, 10},
    {Good::Sword, nullptr, ColumnAtLevel<&tables::SwordFactoryInfo::Profit>, 15, 0, 12},
};

int64_t WorkersOf(Good good, const models::Castle& castle) {
  if (good == Good::Pop) return castle.Land().empty() ? 0 : castle.Land().LandPresident();
  // The value of a Good is also the id of its building, here and wherever it is cast to a number
  // below.
  const models::Building* building = castle.Buildings().Find(static_cast<int32_t>(good));
  return building ? building->CurWorker() : 0;
}

}  // namespace

Production ProductionOf(Good good, const models::Castle& castle, const PlayerState& player,
                        std::optional<int64_t> workers) {
  const GoodRule& rule =
      *std::find_if(std::begin(kGoodRules), std::end(kGoodRules),
                    [good](const GoodRule& known) { return known.good == good; });
  Production made;
  const int32_t at_level = rule.at_level(castle, static_cast<int32_t>(good));
  // Goods without a base function take the level's profit as their base and ignore `workers`. For
  // the others at_level is a percentage, added further down.
  made.base = rule.base ? rule.base(workers ? *workers : WorkersOf(good, castle)) : at_level;

  const auto per_mille = [&](int32_t bonus) {
    // Every bonus is taken from the bare base, so bonuses add up and don't compound. Each is
    // rounded up by itself: 5 percent of 101 is 5.05 and counts as 6.
    return Production::Term{bonus, PerMille(made.base, bonus)};
  };
  const auto percent = [&](int32_t bonus) {
    return Production::Term{bonus, Percent(made.base, bonus)};
  };
  made.chief = per_mille(StaffBonus(building::kHeadquarters, castle, player));
  made.staff = per_mille(StaffBonus(static_cast<int32_t>(good), castle, player));
  // Without a base function the level's profit is already the base; a term here would count it
  // twice.
  if (rule.base) made.level = percent(at_level);
  made.research = percent(research::GetReserchEffect(rule.research, player));
  if (rule.vip != 0) made.vip = percent(vip::GetVIPBonus(rule.vip, player));
  if (rule.kingdom != 0) made.other = percent(KingdomResourceBonus(player, rule.kingdom));

  const int64_t sum = made.base + made.chief.amount + made.staff.amount + made.level.amount +
                      made.research.amount + made.vip.amount + made.other.amount;
  made.popularity = castle.Popularity();
  // Popularity acts on the whole sum, after the separate roundings: 90 percent of 1001 is 900.9
  // and gives 901.
  made.per_hour = Ceil(static_cast<Real>(made.popularity) / 100 * static_cast<Real>(sum));
  return made;
}

int64_t MilitaryEquipPerHour(int32_t type, const PlayerState& player) {
  constexpr Good kGoods[] = {Good::Shield, Good::Bow, Good::Elephant, Good::Horse, Good::Sword};
  if (type < 30 || type > 34) return 0;
  // The range check above keeps the index within the array, whose order follows the types: 32
  // takes index 2, the elephants.
  const Good good = kGoods[type - 30];
  const bool makes = LevelOf(player.Castle(), static_cast<int32_t>(good)) > 0;
  // With the building standing, the figure is computed here; at level 0 it is the profit recorded
  // in the castle's state.
  return makes ? PerHour(good, player.Castle(), player) : stock::GetProfit(type, player);
}

int32_t KingdomResourceBonus(const PlayerState& player, int32_t resourceType) {
  const auto* kingdom = tables::KingdomInfo::mapInfo.Find(player.Index().KingdomId());
  if (kingdom == nullptr) return 0;
  int32_t sum = 0;
  // Ids and values are paired by index, so a surplus in the longer list is ignored. An id that
  // occurs twice counts with both values.
  const size_t count = std::min(kingdom->BonusIds.size(), kingdom->BonusValues.size());
  for (size_t i = 0; i < count; ++i) {
    if (kingdom->BonusIds[i] == resourceType) sum += kingdom->BonusValues[i];
  }
  return sum;
}

}  // namespace DataHelper
