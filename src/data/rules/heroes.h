#pragma once

#include <cstdint>
#include <vector>

#include "data/rules/real.h"
#include "models/forward/city.h"
#include "models/forward/heroes.h"

class PlayerState;
namespace tables {
struct HeroInfo;
}

// What heroes can do: levels, growth, loyalty, and what they add to a building they work in.
namespace DataHelper {

// Experience. Levels run to 119; experience equal to a level's start still counts for the level
// below.
inline constexpr int32_t kHighestHeroLevel = 119, kMostRebirths = 6;
int32_t HeroLevelFromExp(int64_t heroExp);
int64_t HeroExp(const models::Hero& hero);    // within the present level
int64_t HeroExpUp(const models::Hero& hero);  // that the present level takes

// A hero's own figures at a level, after so many rebirths.
enum class Stat { Strength, Intelligence, Agility };
Real HeroDevStat(Real devInc, int32_t reborn);
Real HeroBaseStat(Real devVal, int32_t level, int32_t stat);
Real HeroBaseStat(const tables::HeroInfo& hero, Stat stat, int32_t level, int32_t reborn);
int32_t HeroLevelStat(const tables::HeroInfo& hero, Stat stat, int32_t level, int32_t reborn,
                      int32_t loyal);
int32_t HeroBaseSoldiers(int32_t talent);
int32_t HeroLevelSoldiers(const tables::HeroInfo& hero, int32_t level, int32_t reborn);

inline constexpr int32_t kWarlordTitle = 13;
inline constexpr int32_t kFirstNpc = 138;  // heroes from this id on lead only computers' armies

inline constexpr int32_t kMostLoyal = 110;
int32_t CostCashIncHeroLoyal(int32_t loyal);
int32_t CostGoldIncHeroLoyal(int32_t loyal);

// Half of an effect at proficiency 0, all of it at 100.
int32_t RealFuncEffect(int32_t maxEffect, int32_t proficiency);
int32_t HeroProficiency(const models::Hero* hero);
bool HeroHasAbility(const models::Hero& hero, int32_t abilityId);
bool IsManagementAbility(int32_t id);

// What staff adds to its building, in per mille: one hero at a proficiency; the staff of the
// castle; or a choice of heroes. At headquarters only the first counts.
int32_t StaffBonus(int32_t building, const models::Hero* hero, int32_t proficiency);
int32_t StaffBonus(int32_t building, const models::Castle& castle, const PlayerState& player);
int32_t StaffBonus(int32_t building, const std::vector<int32_t>& staff, const PlayerState& player);
int32_t StaffBonusText(int32_t building);  // the client text that names it; 0 for none

// What a hero has learnt in a place, counted from 0; the lists begin with another number.
template <class List>
int32_t InPlace(const List& learnt, int place) {
  const auto at = static_cast<size_t>(place) + 1;
  return at < learnt.size() ? learnt[at] : 0;
}

// A hero's points for training strategies after so many rebirths, before he has spent any.
int32_t StrategyPoints(const tables::HeroInfo& hero, int32_t reborn);
int32_t AvailableBinhPhapPoints(const models::Hero& hero);

// A share as a whole number: as floats, three times 10 % would be 29 %.
int32_t TenThousandths(float decimal);
inline constexpr int32_t kBetterChance = 1;  // what a strategy's levels may bring: its LevelBonus
// In percent, how often a strategy works at a level, counted from 1.
int32_t StrategyChance(int32_t strategy, int32_t level);

// How many rebirths open a place for strategies, counted from 1.
int32_t RebirthsForPlace(int32_t place);

bool IsHeroBusy(const models::Hero* hero);
bool IsActiveHeroCompanion(const models::Hero& hero, int32_t companionId);

inline constexpr int32_t kTopLordLevel = 15;
int32_t GloryLevel(int64_t glory);  // the WarlordTitleInfo that it earns
constexpr bool IsTeacher(int32_t level) {
  return level >= 8;
}
constexpr bool IsStudent(int32_t level) {
  return level < 8;
}

}  // namespace DataHelper
