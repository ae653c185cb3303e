/*
 * Computes the prices, durations and yields of the player's actions: upgrades, research, skipped
 * waits, rebirths, recruiting, morale and land. Base values come from the caller or the tables,
 * and the bonuses of research, VIP, kingdom and staff are then applied to them. Shared formulas
 * stand in the unnamed namespace, and the public functions supply their numbers. Rounding differs
 * by purpose, so a change from up to down shifts results by one. Turns and FromTurns convert
 * between an amount and tenths of a maximum, and should be changed together.
 */
#include "data/rules/costs.h"

#include "data/player/player.h"
#include "data/rules/buildings.h"
#include "data/rules/capacities.h"
#include "data/rules/heroes.h"
#include "data/rules/numbers.h"
#include "data/rules/production.h"
#include "data/rules/research.h"
#include "data/rules/vip.h"
#include "models/battle.h"
#include "models/heroes.h"
#include "tables/city.h"
#include "tables/rules.h"

namespace DataHelper {
namespace {

// Ids of the bonuses that change costs and times.
enum Research {
  kLandExploration = 16,
  kJobExperience = 19,
  kWorkingTime = 20,
  kResearchTime = 22,
  kUpgradeGold = 24,
  kUpgradeTime = 25,
  kRecruitFood = 26
};
// The same number selects the bonus in both vip::GetVIPBonus and KingdomResourceBonus.
constexpr int32_t kBuildTime = 8;  // of VIP and kingdom
constexpr int32_t kStudyTime = 9;

int32_t CashFor(int64_t seconds, int32_t seconds_for_one) {
  // Each period begun costs one, and the least is 1 even when no time is left: 301 seconds at 300
  // for one cost 2.
  return std::max(1, Ceil32(static_cast<Real>(seconds) / static_cast<Real>(seconds_for_one)));
}

// Gold for each second and some more; beginners pay no more than a limit.
int64_t RebornGold(int64_t seconds, int32_t level, int64_t each, int64_t more, int64_t limit) {
  constexpr int32_t kBeginner = 9;
  // In a tile battle 600 seconds make 600 * 100 + 20,000 = 80,000. A player of level 8 pays the
  // limit of 50,000, one of level 9 the whole sum.
  const int64_t gold = seconds * each + more;
  return level < kBeginner ? std::min(gold, limit) : gold;
}

int64_t PartOfRange(const models::Hero* hero, int64_t range) {
  if (hero == nullptr || hero->Attributes().empty()) return 0;
  // Each point of strength is worth 2 per mille of the range: strength 50 gives 100 per mille, so
  // 200 of a range of 2000.
  const Real share = RoundedUp(static_cast<Real>(int64_t{hero->Attributes().Strength()} * 10) / 5);
  return Ceil(share / 1000 * static_cast<Real>(range));
}

int64_t Turns(int64_t part, int64_t whole) {
  if (whole == 0) return 0;
  // A turn is a tenth of the whole, and one begun counts: 250 of 1000 is 2.5, so 3 turns.
  return Ceil(static_cast<Real>(part) * 10 / static_cast<Real>(whole));
}

int64_t FromTurns(int32_t turn, int64_t whole) {
  // Rounds down where Turns rounds up, so the way back gives the same turn: 3 turns of 1005 are
  // 301, and 301 of 1005 is 3 turns again.
  return Whole<int32_t>(RoundedDown(static_cast<Real>(turn * whole) / 10));
}

// What one soldier of a type eats at the level that it has been trained to.
Real FoodOfOne(const tables::SoldierInfo& soldier, const PlayerState& player) {
  const auto& levels = player.Battle().SoldierLevel();
  const auto type = static_cast<size_t>(soldier.id);
  const int32_t level = type < levels.size() ? levels[type] : 0;
  // Level 1 eats the table's amount and each further level adds three tenths of it, so level 3
  // eats 1.6 times as much.
  return (static_cast<Real>(int64_t{level} - 1) * Real{0.3f} + 1) * static_cast<Real>(soldier.Food);
}

// The factor that remains after a reduction: an effect of 15 percent gives 0.85. MoreOf is its
// counterpart for increases and gives 1.15.
Real LeftOf(const PlayerState& player, Research effect) {
  return 1 - static_cast<Real>(research::GetReserchEffect(effect, player)) / 100;
}
Real MoreOf(const PlayerState& player, Research effect) {
  return 1 + static_cast<Real>(research::GetReserchEffect(effect, player)) / 100;
}

}  // namespace

int64_t CostGoldUpgradeBuilding(int64_t gold, const PlayerState& player) {
  return gold - Percent(gold, research::GetReserchEffect(kUpgradeGold, player));
}

int64_t CostTimeUpgradeBuilding(int64_t seconds, const models::Castle& castle,
                                const PlayerState& player) {
  // Both reductions are taken from the full time, not one after the other: 10 and 20 percent off
  // 1000 seconds leave 700, not 720.
  return seconds - Percent(seconds, research::GetReserchEffect(kUpgradeTime, player)) -
         Percent(seconds, HQEffectBuildTime(castle, player));
}

int32_t HQEffectBuildTime(const models::Castle& castle, const PlayerState& player) {
  return AtLevel(castle, building::kHeadquarters, &tables::HQBuildingInfo::ReduceBuildTime) +
         HQBuildTimeVIPBonus(player) + HQBuildTimeOtherBonus(player);
}

int32_t HQBuildTimeVIPBonus(const PlayerState& player) {
  return vip::GetVIPBonus(kBuildTime, player);
}
int32_t HQBuildTimeOtherBonus(const PlayerState& player) {
  return KingdomResourceBonus(player, kBuildTime);
}

// The result is per mille. The first four are percentages and are multiplied by 10 to match the
// staff's bonus: 15 percent together and 25 per mille of staff make 175.
int32_t ResearchTimeReduction(const models::Castle& castle, const PlayerState& player) {
  return (LabBase(castle) + ResearchTimeReseachBonus(player) + ResearchTimeVIPBonus(player) +
          ResearchTimeOtherBonus(player)) *
             10 +
         StaffBonus(building::kLab, castle, player);
}

int64_t CostTimeResearch(int64_t seconds, const PlayerState& player) {
  // Back to percent with one decimal: 175 becomes 17.5, which takes 175 seconds off 1000.
  const Real percent = static_cast<Real>(ResearchTimeReduction(player.Castle(), player)) / 10;
  return seconds - Whole<int64_t>(percent * static_cast<Real>(seconds) / 100);
}

int32_t ResearchTimeReseachBonus(const PlayerState& player) {
  return research::GetReserchEffect(kResearchTime, player);
}
int32_t ResearchTimeVIPBonus(const PlayerState& player) {
  return vip::GetVIPBonus(kStudyTime, player);
}
int32_t ResearchTimeOtherBonus(const PlayerState& player) {
  return KingdomResourceBonus(player, kStudyTime);
}

// Goes from the research to its type, and through the type's cells to the one that lists it as a
// child. The result is 0 when the research, its type or such a cell isn't found.
int32_t ResearchPosIdFromResearchId(int32_t researchId) {
  const auto* research = tables::ResearchInfo::mapInfo.Find(researchId);
  const auto* type = research ? tables::ResearchTypeInfo::mapInfo.Find(research->Type) : nullptr;
  if (type == nullptr) return 0;
  int32_t found = 0;
  for (const int32_t cell : type->Cells) {
    const auto* place = tables::ResearchPosInfo::mapInfo.Find(cell);
    if (place == nullptr) continue;
    const auto& children = place->Child;
    // The loop goes on after a match, so the last matching cell wins.
    if (std::find(children.begin(), children.end(), researchId) != children.end()) found = cell;
  }
  return found;
}

int32_t CashToSkipUpgradeBuilding(int64_t seconds) {
  return CashFor(seconds, 300);
}
int32_t CashToSkipDelayQuest(int64_t seconds) {
  return CashFor(seconds, 300);
}
int32_t CashToSkipArenaChallenge(int64_t seconds) {
  return CashFor(seconds, 60);
}

int64_t TileBattleCostRebornGold(int64_t seconds, int32_t level) {
  return RebornGold(seconds, level, 100, 20'000, 50'000);
}
int32_t TileBattleCostRebornCash(int64_t seconds) {
  // The fixed 5 is due even for no time at all: 100 seconds cost 3 + 5 = 8.
  return Limited32(Ceil(static_cast<Real>(seconds) / 40) + 5);
}
int64_t CoLoa_CostRebornGold(int64_t seconds, int32_t level) {
  return RebornGold(seconds, level, 1000, 100'000, 200'000);
}
int32_t CoLoa_CostRebornCash(int64_t seconds) {
  // Dearer than in a tile battle: 100 seconds cost 7 + 10 = 17.
  return Limited32(Ceil(static_cast<Real>(seconds) / 15) + 10);
}

int64_t HeroWorkingTime(int64_t seconds, const PlayerState& player) {
  // A duration rounds up, while the experience below rounds down.
  return Ceil(LeftOf(player, kWorkingTime) * static_cast<Real>(seconds));
}
int64_t HeroJobExp(int64_t exp, const PlayerState& player) {
  return Floor(MoreOf(player, kJobExperience) * static_cast<Real>(exp));
}

int64_t FoodCostIncreasePoppularity(const PlayerState& player) {
  return player.Castle().Pop();
}

Real PopularityEffectCostFoodOfHero(const models::Hero* hero) {
  if (hero == nullptr || hero->Attributes().empty()) return 0;
  const int64_t intelligence = hero->Attributes().Intelligence();
  // A fraction, not a percentage. Intelligence 101 gives 50.5, rounded up to 51, so 0.051; the cap
  // of 0.5 is reached at 1000.
  return std::min(RoundedUp(static_cast<Real>(intelligence * 10) / 20), Real{500}) / 1000;
}

int64_t MaxRecruitSoldiersOfHero(const models::Hero* hero, int64_t range) {
  return PartOfRange(hero, range);
}
int64_t MaxIncreaseMoraleOfHero(const models::Hero* hero, int64_t range) {
  return PartOfRange(hero, range);
}
int64_t MaxExploreLandOfHero(const models::Hero* hero, const PlayerState& player) {
  if (hero == nullptr || hero->Attributes().empty()) return 0;
  // The hero's intelligence is itself the amount of land, raised by the research bonus.
  return Whole<int64_t>(MoreOf(player, kLandExploration) *
                        static_cast<Real>(hero->Attributes().Intelligence()));
}

int64_t TurnToRecruitSoldiers(int64_t realSoliders, int64_t maxSoldiers) {
  return Turns(realSoliders, maxSoldiers);
}
int64_t NumRecruitSoldiersFromTurns(int32_t turn, int64_t maxSoldiers) {
  return FromTurns(turn, maxSoldiers);
}
int64_t MoraleInOneGo(const models::Hero* hero, int64_t range, const PlayerState& player) {
  constexpr int64_t kLeast = 10;
  const int64_t staff =
      CapacityOf(Capacity::MilitaryAcademyMorale, player.Castle(), player).staff_bonus;
  // Adding 999 before the division rounds the staff's share up in whole numbers: 5 per mille of
  // 100 counts as 1.
  const int64_t raised =
      range + (range * staff + 999) / 1000 + MaxIncreaseMoraleOfHero(hero, range);
  const models::SoldierQuantity& soldiers = player.Game().Soldiers();
  const auto army = static_cast<double>(soldiers.empty() ? 0 : soldiers.Total());
  // Small armies gain much more than large ones. With 999 soldiers the factor is 1999 / 1000, so
  // 105 raised becomes 210; for a very large army it nears 1. The 1 added below the line keeps an
  // empty army from dividing by zero.
  return std::max(kLeast, static_cast<int64_t>(
                              std::ceil((army + 1000) / (army + 1) * static_cast<double>(raised))));
}
int64_t TurnToIncreaseMorale(int64_t realMorale, int64_t maxMorale) {
  return Turns(realMorale, maxMorale);
}
int64_t NumMoraleIncreasedFromTurn(int32_t turn, int64_t maxMorale) {
  return FromTurns(turn, maxMorale);
}
int64_t TurnToExploreLand(int64_t realModifyValue, int64_t maxModifyValue) {
  return Turns(realModifyValue, maxModifyValue);
}

int64_t FoodCostRecruitSoldiers(int64_t soldiers, const tables::SoldierInfo& soldier,
                                const PlayerState& player) {
  // Rounds once, on the total, so fractions of food for single soldiers aren't lost.
  return Floor(LeftOf(player, kRecruitFood) *
               (FoodOfOne(soldier, player) * static_cast<Real>(soldiers)));
}

int64_t NumRecruitSoldiersFromFood(int64_t food, const tables::SoldierInfo& soldier,
                                   const PlayerState& player) {
  const Real each = LeftOf(player, kRecruitFood) * FoodOfOne(soldier, player);
  // The reverse of FoodCostRecruitSoldiers: how many whole soldiers the food pays for. When a
  // soldier costs nothing the division has no meaning, and the answer is 0.
  return each <= 0 ? 0 : Whole<int32_t>(RoundedDown(static_cast<Real>(food) / each));
}

}  // namespace DataHelper
