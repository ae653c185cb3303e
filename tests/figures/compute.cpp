// Built twice into the tests: as the client is, and with a number that takes every step by itself.
#include <bit>

#include "data/player/player.h"
#include "data/rules/army.h"
#include "data/rules/capacities.h"
#include "data/rules/costs.h"
#include "data/rules/equipment.h"
#include "data/rules/forces.h"
#include "data/rules/heroes.h"
#include "data/rules/indexes.h"
#include "data/rules/offers.h"
#include "data/rules/production.h"
#include "data/rules/stock.h"
#include "figures/figures.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/fights.h"
#include "models/heroes.h"
#include "models/player.h"
#include "tables/heroes.h"
#include "tables/rules.h"

namespace DataHelper {
namespace {

// To the last bit, of a real too.
template <class Result>
int64_t Exactly(Result result) {
  // A real is compared by its 32 bits, which tell apart even values that compare equal, such as 0
  // and -0. The cast to float gives both builds the same form, whatever type Real is.
  if constexpr (std::is_same_v<Result, Real>) {
    return std::bit_cast<int32_t>(static_cast<float>(result));
  } else {
    return result;
  }
}

// Int() includes both of its bounds, so the last row can be drawn too. The table must have rows:
// an empty one would give the range 0 to -1. The reference points into the table itself.
template <class Row>
const Row& Any(figures::Draws& draws) {
  auto row = Row::mapInfo.begin();
  std::advance(row, draws.Int(0, static_cast<int32_t>(Row::mapInfo.size()) - 1));
  return *row;
}

}  // namespace

// The text of the formula becomes the figure's name, and the formula is evaluated once, so it may
// hold a draw. It needs a vector named into in scope. In a loop a name repeats, and only the order
// tells those figures apart.
#define FIGURE(formula) into.push_back({#formula, Exactly(formula)})

// The player and the number decide the whole result, so two builds given the same pair can be
// compared figure by figure. The draws form one sequence: a draw added or moved changes the inputs
// of those after it.
std::vector<figures::Figure> Compute(const PlayerState& player, int number) {
  std::vector<figures::Figure> into;
  into.reserve(100);
  figures::Draws draws(static_cast<uint64_t>(number));
  const models::Castle& castle = player.Castle();
  // These are drawn from left to right. Two draws among the arguments of one call would have no
  // such fixed order and could differ between the builds, so a call takes one at most.
  const int64_t amount = draws.Wide(40), other = draws.Wide(40), seconds = draws.Wide(31);
  const int32_t percent = draws.Int(0, 130), level = draws.Int(1, 120), few = draws.Int(0, 9);
  const auto hundreds = static_cast<int32_t>(draws.Wide(12));
  // Hundredths from 0 to 10, most of which a binary float cannot hold exactly, so rounding comes
  // into play.
  const auto step = static_cast<float>(draws.Int(0, 1000)) / 100;

  constexpr Good kGoods[] = {Good::Food,   Good::Gold, Good::Pop,      Good::Peasant, Good::Stone,
                             Good::Shield, Good::Bow,  Good::Elephant, Good::Horse,   Good::Sword};
  const Good good = kGoods[draws.Int(0, 9)];
  const Production made = ProductionOf(good, castle, player, amount);
  FIGURE(made.chief.amount);
  FIGURE(made.staff.amount);
  FIGURE(made.level.amount);
  FIGURE(made.research.amount);
  FIGURE(made.vip.amount);
  FIGURE(made.other.amount);
  FIGURE(made.per_hour);
  FIGURE(PerHour(good, castle, player));

  // The draw is made before the check, so leaving out 9 drops three figures but does not shift
  // later draws.
  const auto capacity = static_cast<Capacity>(draws.Int(7, 13));
  if (capacity != Capacity{9}) {  // the lab
    const CapacityParts parts = CapacityOf(capacity, castle, player);
    FIGURE(parts.staff);
    FIGURE(parts.research);
    FIGURE(parts.total);
  }
  FIGURE(WarehouseCapacityStone(amount));
  FIGURE(WarehouseCapacityEquipment(amount));
  FIGURE(PercentBuildingLands(castle, few));

  FIGURE(CostGoldUpgradeBuilding(amount, player));
  FIGURE(CostTimeUpgradeBuilding(seconds, castle, player));
  FIGURE(ResearchTimeReduction(castle, player));
  FIGURE(CostTimeResearch(seconds, player));
  FIGURE(CashToSkipUpgradeBuilding(seconds));
  FIGURE(CashToSkipDelayQuest(seconds));
  FIGURE(CashToSkipArenaChallenge(seconds));
  FIGURE(TileBattleCostRebornGold(seconds, few));
  FIGURE(TileBattleCostRebornCash(seconds));
  FIGURE(CoLoa_CostRebornGold(seconds, few));
  FIGURE(CoLoa_CostRebornCash(seconds));
  FIGURE(HeroWorkingTime(seconds, player));
  FIGURE(HeroJobExp(amount, player));
  FIGURE(TurnToRecruitSoldiers(amount, other));
  FIGURE(NumRecruitSoldiersFromTurns(percent, other));
  FIGURE(TurnToIncreaseMorale(hundreds, level));
  FIGURE(NumMoraleIncreasedFromTurn(percent, hundreds));
  FIGURE(TurnToExploreLand(amount, other));
  const tables::SoldierInfo& soldier = Any<tables::SoldierInfo>(draws);
  FIGURE(FoodCostRecruitSoldiers(amount, soldier, player));
  FIGURE(NumRecruitSoldiersFromFood(amount, soldier, player));
  FIGURE(SoldierDmg(soldier.id, few, player));
  FIGURE(SoldierHP(soldier.id, few, player));

  const tables::HeroInfo& row = Any<tables::HeroInfo>(draws);
  FIGURE(HeroDevStat(step, few));
  FIGURE(HeroBaseStat(step, level, hundreds));
  for (const Stat stat : {Stat::Strength, Stat::Intelligence, Stat::Agility}) {
    FIGURE(HeroBaseStat(row, stat, level, few));
    FIGURE(HeroLevelStat(row, stat, level, few, percent));
  }
  FIGURE(HeroLevelSoldiers(row, level, few));
  FIGURE(HeroLevelFromExp(amount));
  FIGURE(CostCashIncHeroLoyal(percent));
  // 1 + few keeps the second number above the first and so never at 0.
  FIGURE(StrategyChance(few, 1 + few));
  FIGURE(RealFuncEffect(hundreds, percent));
  const models::Hero* hero = army::GetHero(draws.Int(1, 12), player);
  FIGURE(PopularityEffectCostFoodOfHero(hero));
  FIGURE(MaxRecruitSoldiersOfHero(hero, amount));
  FIGURE(MaxIncreaseMoraleOfHero(hero, hundreds));
  FIGURE(MaxExploreLandOfHero(hero, player));
  FIGURE(StaffBonus(draws.Int(1, 18), hero, percent));

  FIGURE(EquipmentAttribute(hundreds, step, level, few));
  FIGURE(SealAttribute(hundreds, step, percent, level, few, amount % 2 == 0));
  FIGURE(CostGoldUpgradeEquipment(amount, player));
  FIGURE(CostGoldUpgradeSeal(seconds, player));
  // The functions below take a reference, so a piece that is not found is left out with its five
  // figures. The length of the list therefore depends on the player and the number.
  if (const models::Equip* piece = stock::GetEquip(draws.Int(1, 12), 0, player)) {
    FIGURE(EquipmentAttribute(*piece, Attribute::Strength));
    FIGURE(SealAttribute(*piece, Attribute::Intelligence, few, level));
    FIGURE(EquipmentMinPrice(*piece));
    FIGURE(EquipLimitBreakMaterialExp(*piece));
    FIGURE(SealUpgradeLevelMaterialEquipExp(*piece));
  }
  return into;
}

}  // namespace DataHelper
