/*
 * Computes heroes' levels, stats, soldiers, loyalty costs and strategy chances, and the bonus they
 * bring to a building as staff. The functions read heroes and table rows and change neither. Stats
 * build up in steps: HeroDevStat scales growth by rebirths, HeroBaseStat multiplies it by levels,
 * and HeroLevelStat applies loyalty. A staff bonus likewise goes from a rule's weighted sum
 * through the ability to RealFuncEffect. HeroLevelFromExp and GloryLevel read lists that Init in
 * indexes.cpp fills, so it must have run first.
 */
#include "data/rules/heroes.h"

#include <algorithm>

#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/army.h"
#include "data/rules/buildings.h"
#include "data/rules/indexes.h"
#include "data/rules/numbers.h"
#include "models/heroes.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "tables/shops.h"
#include "texts/city.h"
#include "texts/common.h"

namespace DataHelper {
namespace {

// How a hero's figures become a bonus: their weighted sum, divided; and the ability that raises it.
struct StaffRule {
  int32_t building;
  int32_t strength, intelligence, agility;
  Real divisor;
  int32_t ability;     // 0 for none
  ClientText<0> name;  // of the bonus
};
constexpr StaffRule kStaffRules[] = {
    {building::kHeadquarters, 1, 1, 0, 5, 0, texts::GovernorBonus},
    {building::kFarm, 0, 10, 0, 15, 20, texts::FoodOutput},
    {building::kWorkshop, 0, 10, 0, 15, 21, texts::GoldOutput},
    {building::kHouse, 0, 10, 0, 15, 22, texts::PeopleGrowth},
    {building::kTrainingGround, 10, 0, 0, 45, 25, texts::PeasantGrowth},
    {building::kQuarry, 10, 0, 0, 45, 29, texts::StoneOutput},
    {building::kBarracks, 10, 0, 0, 9, 26, texts::BarracksCapacity},
    {building::kMilitaryAcademy, 10, 0, 0, 9, 30, texts::AcademyMorale},
    {building::kLab, 0, 1, 0, 100, 24, texts::ResearchTime},
    {building::kWarehouse, 10, 0, 0, 45, 27, texts::WarehouseCapacity},
    {building::kHiddenWarehouse, 10, 0, 0, 45, 31, texts::HiddenWarehouseCapacity},
    {building::kSpyCentre, 0, 0, 10, 45, 23, texts::SpyScore},
    {building::kTemple, 0, 1, 0, 5, 32, texts::PopularityLimit},
    {building::kShieldFactory, 1, 1, 0, 3, 28, texts::ShieldOutput},
    {building::kBowFactory, 1, 1, 0, 3, 28, texts::BowOutput},
    {building::kHorseFactory, 1, 1, 0, 3, 28, texts::HorseOutput},
    {building::kElephantFactory, 1, 1, 0, 3, 28, texts::ElephantOutput},
    {building::kSwordFactory, 1, 1, 0, 3, 28, texts::SwordOutput},
};

const StaffRule* StaffRuleOf(int32_t building) {
  for (const StaffRule& rule : kStaffRules) {
    if (rule.building == building) return &rule;
  }
  return nullptr;
}

int64_t ExpAt(int32_t level) {
  const auto* row = tables::HeroExpInfo::mapInfo.Find(level);
  return row ? row->Exp : 0;
}

}  // namespace

// Neighbouring ranges share a bound and the first match wins: if level 2 starts at 100, then 100
// is still level 1 and 101 is level 2. Whatever no range holds gets the highest level.
int32_t HeroLevelFromExp(int64_t heroExp) {
  for (const ValueRange& range : HeroExpRanges()) {
    if (heroExp >= range.Lower && heroExp <= range.Upper) return range.Id;
  }
  return kHighestHeroLevel;
}

// Level 0 is read as 1 here and in HeroExpUp, so both measure from the same start.
int64_t HeroExp(const models::Hero& hero) {
  return hero.Exp() - ExpAt(std::max(hero.Level(), 1));
}

int64_t HeroExpUp(const models::Hero& hero) {
  // There is no next level to measure, so both figures are made equal and progress reads as full.
  if (hero.Level() >= kHighestHeroLevel) return HeroExp(hero);
  const int32_t level = std::max(hero.Level(), 1);
  return ExpAt(level + 1) - ExpAt(level);
}

// Each rebirth adds a fifth of the original growth, not compounded: growth 2 after 3 rebirths is
// 3.2.
Real HeroDevStat(Real devInc, int32_t reborn) {
  return (static_cast<Real>(reborn) * Real{0.2f} + 1) * devInc;
}

// Level 1 has the table's stat alone; growth 3.2 at level 11 on a stat of 50 gives 82.
Real HeroBaseStat(Real devVal, int32_t level, int32_t stat) {
  return static_cast<Real>(level - 1) * devVal + static_cast<Real>(stat);
}

Real HeroBaseStat(const tables::HeroInfo& hero, Stat stat, int32_t level, int32_t reborn) {
  switch (stat) {
    case Stat::Strength:
      return HeroBaseStat(HeroDevStat(hero.DevStr, reborn), level, hero.Strength);
    case Stat::Intelligence:
      return HeroBaseStat(HeroDevStat(hero.DevIntel, reborn), level, hero.Intelligence);
    default:
      return HeroBaseStat(HeroDevStat(hero.DevAgi, reborn), level, hero.Agility);
  }
}

int32_t HeroLevelStat(const tables::HeroInfo& hero, Stat stat, int32_t level, int32_t reborn,
                      int32_t loyal) {
  // Loyalty is a percentage that may exceed 100. The fraction is dropped here and not in the steps
  // before: 82 at loyalty 90 is 73.8, so 73.
  return Trunc32(HeroBaseStat(hero, stat, level, reborn) * static_cast<Real>(loyal) / 100);
}

// Talent 2 gives 100 and talent 3 gives 200; below 2 the formula would reach 0 or less, hence the
// fixed 50.
int32_t HeroBaseSoldiers(int32_t talent) {
  return talent < 2 ? 50 : talent * 100 - 100;
}

int32_t HeroLevelSoldiers(const tables::HeroInfo& hero, int32_t level, int32_t reborn) {
  // The row of the present rebirth count holds the whole addition; rows of earlier rebirths are
  // not summed.
  const auto* row = reborn > 0 ? tables::RebornInfo::mapInfo.Find(reborn) : nullptr;
  return HeroBaseSoldiers(hero.Talent) + level * 10 + (row ? row->NumOfSoldier : 0);
}

// One unit for every ten missing points or part of them: from 85 to 110 is 25, which costs 3.
int32_t CostCashIncHeroLoyal(int32_t loyal) {
  return Ceil32(static_cast<Real>(kMostLoyal - loyal) / 10);
}

// Gold covers loyalty up to 100: at 85 it costs 15000.
int32_t CostGoldIncHeroLoyal(int32_t loyal) {
  return loyal < 100 ? 100000 - 1000 * loyal : 0;
}

// Rounds up: 66 at proficiency 50 is 66 * 0.75 = 49.5, so 50.
int32_t RealFuncEffect(int32_t maxEffect, int32_t proficiency) {
  return Ceil32((static_cast<Real>(proficiency) * Real{0.5f} / 100 + Real{0.5f}) *
                static_cast<Real>(maxEffect));
}

int32_t HeroProficiency(const models::Hero* hero) {
  if (hero == nullptr || hero->Job().empty() || hero->Job().Id() == 0) return 0;
  return hero->Job().Proficiency();
}

bool HeroHasAbility(const models::Hero& hero, int32_t abilityId) {
  const models::HAbilities& abilities = hero.Ability();
  for (size_t slot = 1; slot < abilities.size(); ++slot) {  // 0 is none
    if (abilities[slot] == abilityId) return true;
  }
  return false;
}

// The range must keep step with kStaffRules, whose abilities use the ids from 20 to 32.
bool IsManagementAbility(int32_t id) {
  return id >= 20 && id <= 32;
}

// On a farm, intelligence 90 gives 10 * 90 / 15 = 60; an ability of 10 percent makes it 66, and
// proficiency 50 leaves 50 of that.
int32_t StaffBonus(int32_t building, const models::Hero* hero, int32_t proficiency) {
  const StaffRule* rule = StaffRuleOf(building);
  if (hero == nullptr || rule == nullptr) return 0;
  const models::Attributes& has = hero->Attributes();
  if (has.empty()) return 0;
  const int64_t sum = int64_t{rule->strength} * has.Strength() +
                      int64_t{rule->intelligence} * has.Intelligence() +
                      int64_t{rule->agility} * has.Agility();
  int32_t bonus = Ceil32(static_cast<Real>(sum) / rule->divisor);
  // 0 must not reach HeroHasAbility, where an empty slot could match it.
  if (rule->ability != 0 && HeroHasAbility(*hero, rule->ability)) {
    const auto* ability = tables::HAbilityInfo::mapInfo.Find(rule->ability);
    if (ability != nullptr) bonus += static_cast<int32_t>(Percent(bonus, ability->BuffPercent));
  }
  return RealFuncEffect(bonus, proficiency);
}

int32_t StaffBonus(int32_t building, const models::Castle& castle, const PlayerState& player) {
  const models::Building* place = castle.Buildings().Find(building);
  if (place == nullptr) return 0;
  int32_t total = 0;
  for (const int32_t id : place->Staff()) {
    const models::Hero* hero = army::GetHero(id, player);
    if (hero != nullptr) {
      total += StaffBonus(building, hero, hero->Job().empty() ? 0 : hero->Job().Proficiency());
    }
    // Stops after the first entry even if its hero was not found; the overload below skips such
    // heroes and takes the first that it finds.
    if (building == building::kHeadquarters) break;
  }
  return total;
}

int32_t StaffBonus(int32_t building, const std::vector<int32_t>& staff, const PlayerState& player) {
  int32_t total = 0;
  for (const int32_t id : staff) {
    const models::Hero* hero = army::GetHero(id, player);
    if (hero == nullptr) continue;
    // A hero without a job has proficiency 0, and so still brings half of his effect.
    total += StaffBonus(building, hero, HeroProficiency(hero));
    if (building == building::kHeadquarters) break;
  }
  return total;
}

int32_t StaffBonusText(int32_t building) {
  const StaffRule* rule = StaffRuleOf(building);
  return rule ? rule->name.id : 0;
}

int32_t StrategyPoints(const tables::HeroInfo& hero, int32_t reborn) {
  const tables::Ints& points =
      tables::QualityInfo::mapInfo.OrUnknown(hero.Talent).RebornStrategyPoints;
  // A negative count turns into a huge index, which the bound check below answers with 0.
  const auto at = static_cast<size_t>(reborn);
  return at < points.size() ? points[at] : 0;
}

// A strategy costs as many points as its level: 10 in total with levels 3 and 2 leaves 5. A level
// beside an empty slot costs nothing.
int32_t AvailableBinhPhapPoints(const models::Hero& hero) {
  const models::HStrategies &learnt = hero.Strategy(), &levels = hero.StrategyLevel();
  if (levels.empty()) return 0;
  int32_t left = levels.TotalPoints();
  for (size_t slot = 1; slot <= 3; ++slot) {
    if (slot < learnt.size() && slot < levels.size() && learnt[slot] > 0) left -= levels[slot];
  }
  return left;
}

int32_t TenThousandths(float decimal) {
  return static_cast<int32_t>(std::lround(decimal * 10000));
}

// Works in ten-thousandths: a factor of 1.2 and a bonus of 0.1 at level 4 give (30000 - 12000 +
// 3000) / 300 = 70 percent. Level 1 gains nothing, and other kinds of level bonus leave the chance
// alone.
int32_t StrategyChance(int32_t strategy, int32_t level) {
  const tables::StrategyInfo& info = tables::StrategyInfo::mapInfo.OrUnknown(strategy);
  const int32_t difficulty =
      TenThousandths(tables::CPDifficultInfo::mapInfo.OrUnknown(info.Difficult).Factor);
  const int32_t gain =
      info.LevelBonus == kBetterChance ? TenThousandths(info.BonusFactor) * (level - 1) : 0;
  return (3 * 10000 - difficulty + gain) / (3 * 100);
}

// The first fitting row wins, so the table has to run from few rebirths to many.
int32_t RebirthsForPlace(int32_t place) {
  const auto opens = [place](const tables::RebornInfo& info) { return info.NumOfSkill >= place; };
  const auto found = std::ranges::find_if(tables::RebornInfo::mapInfo, opens);
  return found == tables::RebornInfo::mapInfo.end() ? kMostRebirths : (*found).id;
}

// A task whose end has passed no longer counts, even while its id is still set.
bool IsHeroBusy(const models::Hero* hero) {
  return hero != nullptr && hero->TaskId() > 0 && hero->TaskFinishedAt() > ServerNow();
}

bool IsActiveHeroCompanion(const models::Hero& hero, int32_t companionId) {
  return hero.ActiveCompanions().Contains(companionId);
}

// Titles run from most glory needed to least, so the first that fits is the highest.
int32_t GloryLevel(int64_t glory) {
  for (const tables::WarlordTitleInfo* title : WarlordTitlesByGlory()) {
    if (title->NeedGlory <= glory) return title->id;
  }
  return 1;
}

}  // namespace DataHelper
