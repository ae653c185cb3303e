#pragma once

#include <cstdint>

#include "data/rules/real.h"
#include "models/forward/city.h"
#include "models/forward/heroes.h"

class PlayerState;
namespace tables {
struct SoldierInfo;
}

// What things cost and how long they take. The server charges; these are its figures.
namespace DataHelper {

// Buildings.
int64_t CostGoldUpgradeBuilding(int64_t gold, const PlayerState& player);
int64_t CostTimeUpgradeBuilding(int64_t seconds, const models::Castle& castle,
                                const PlayerState& player);
int32_t HQEffectBuildTime(const models::Castle& castle, const PlayerState& player);  // percent
int32_t HQBuildTimeVIPBonus(const PlayerState& player);
int32_t HQBuildTimeOtherBonus(const PlayerState& player);

// Research.
int32_t ResearchTimeReduction(const models::Castle& castle,
                              const PlayerState& player);  // per mille
int64_t CostTimeResearch(int64_t seconds, const PlayerState& player);
int32_t ResearchTimeReseachBonus(const PlayerState& player);
int32_t ResearchTimeVIPBonus(const PlayerState& player);
int32_t ResearchTimeOtherBonus(const PlayerState& player);
int32_t ResearchPosIdFromResearchId(int32_t researchId);  // 0 when it has no place

// Cash to skip a wait; never less than 1.
int32_t CashToSkipUpgradeBuilding(int64_t seconds);
int32_t CashToSkipDelayQuest(int64_t seconds);
int32_t CashToSkipArenaChallenge(int64_t seconds);

// Coming back to life in the guild wars.
int64_t TileBattleCostRebornGold(int64_t seconds, int32_t level);
int32_t TileBattleCostRebornCash(int64_t seconds);
int64_t CoLoa_CostRebornGold(int64_t seconds, int32_t level);
int32_t CoLoa_CostRebornCash(int64_t seconds);

// Heroes at work. A hero sets how much one turn brings; turns count in tenths of that.
int64_t HeroWorkingTime(int64_t seconds, const PlayerState& player);
int64_t HeroJobExp(int64_t exp, const PlayerState& player);
inline int32_t TurnToIncreasePopularity(int32_t incPopularity) {
  return incPopularity;
}
int64_t FoodCostIncreasePoppularity(const PlayerState& player);
Real PopularityEffectCostFoodOfHero(const models::Hero* hero);
int64_t MaxRecruitSoldiersOfHero(const models::Hero* hero, int64_t range);
int64_t MaxIncreaseMoraleOfHero(const models::Hero* hero, int64_t range);
int64_t MaxExploreLandOfHero(const models::Hero* hero, const PlayerState& player);
int64_t TurnToRecruitSoldiers(int64_t realSoliders, int64_t maxSoldiers);
int64_t NumRecruitSoldiersFromTurns(int32_t turn, int64_t maxSoldiers);
// By how much a hero raises it in one go where the academy raises it by `range`. A small army is
// easily roused.
int64_t MoraleInOneGo(const models::Hero* hero, int64_t range, const PlayerState& player);
int64_t TurnToIncreaseMorale(int64_t realMorale, int64_t maxMorale);
int64_t NumMoraleIncreasedFromTurn(int32_t turn, int64_t maxMorale);
int64_t TurnToExploreLand(int64_t realModifyValue, int64_t maxModifyValue);
int64_t FoodCostRecruitSoldiers(int64_t soldiers, const tables::SoldierInfo& soldier,
                                const PlayerState& player);
int64_t NumRecruitSoldiersFromFood(int64_t food, const tables::SoldierInfo& soldier,
                                   const PlayerState& player);

}  // namespace DataHelper
