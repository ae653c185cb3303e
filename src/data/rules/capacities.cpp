/*
 * Works out what the castle's buildings hold and how its land is shared out. CapacityOf looks up a
 * rule in kCapacityRules, takes the base from the building's level table and adds the bonuses of
 * staff, research and guild research, keeping the parts apart for the caller. The land functions
 * read the castle's land areas, turn them into whole percentages, or tell what a given amount of
 * land would allow. Buildings are named by the same ids throughout, and a Capacity's value is the
 * id of its building.
 */
#include "data/rules/capacities.h"

#include "data/player/player.h"
#include "data/rules/buildings.h"
#include "data/rules/features.h"
#include "data/rules/heroes.h"
#include "data/rules/numbers.h"
#include "data/rules/research.h"
#include "models/guild.h"
#include "tables/city.h"

namespace DataHelper {
namespace {

// Where a capacity comes from: a function that reads the base at the building's present level, and
// the effects that raise it.
struct CapacityRule {
  Capacity capacity;
  int32_t (*base)(const models::Castle& castle, int32_t building);
  int32_t research;  // effect ids, 0 for none
  int32_t guild_research;
};
// Each value of Capacity needs a row here, because CapacityOf uses the search result without a
// test for a miss.
constexpr CapacityRule kCapacityRules[] = {
    {Capacity::BarrackSoliders, ColumnAtLevel<&tables::BarracksInfo::SoldierProfit>, 0, 0},
    {Capacity::MilitaryAcademyMorale, ColumnAtLevel<&tables::MilitaryAcademyInfo::NhietHuyetProfit>,
     0, 0},
    {Capacity::Warehouse, ColumnAtLevel<&tables::WarehouseInfo::Capacity>, 17, 17},
    {Capacity::HiddenWarehouseSafe, ColumnAtLevel<&tables::HiddenWarehouseInfo::SafeCapacity>, 18,
     18},
    {Capacity::SpyPoints, ColumnAtLevel<&tables::SpyCenterInfo::SpyScore>, 23, 0},
    {Capacity::TemplePopularity, ColumnAtLevel<&tables::TemplesInfo::MaxPopularity>, 0, 0},
};

}  // namespace

int64_t GuildResearchEffect(const PlayerState& player, int32_t effect) {
  const int32_t own = player.Communication().GuildId();
  const models::Guild& guild = player.GuildData();
  // Guild data may belong to another guild than the player's present one, or not have arrived,
  // which version 0 tells. Effects from such data must not count.
  if (own <= 0 || guild.Version() == 0 || guild.Id() != own) return 0;
  const auto& effects = guild.ResearchEffects();
  const auto at = static_cast<size_t>(effect);
  // The sign is tested on the original number, since a negative effect becomes a huge index after
  // the cast.
  return effect >= 0 && at < effects.size() ? effects[at] : 0;
}

// The bonuses are each taken from the base and then added up, so they don't compound. A base of
// 1000 with 50 per mille from staff, 10 percent from research and 20 percent from guild research
// gives 1000 + 50 + 100 + 200 = 1350.
CapacityParts CapacityOf(Capacity capacity, const models::Castle& castle,
                         const PlayerState& player) {
  const CapacityRule& rule =
      *std::find_if(std::begin(kCapacityRules), std::end(kCapacityRules),
                    [&](const CapacityRule& known) { return known.capacity == capacity; });
  const auto building = static_cast<int32_t>(capacity);
  CapacityParts parts;
  parts.base = rule.base(castle, building);
  parts.staff_bonus = StaffBonus(building, castle, player);
  parts.staff = PerMille(parts.base, parts.staff_bonus);
  if (rule.research != 0) parts.research_bonus = research::GetReserchEffect(rule.research, player);
  parts.research = Percent(parts.base, parts.research_bonus);
  if (rule.guild_research != 0) {
    parts.guild_research_bonus =
        static_cast<int32_t>(GuildResearchEffect(player, rule.guild_research));
  }
  parts.guild_research = Percent(parts.base, parts.guild_research_bonus);
  parts.total = parts.base + parts.staff + parts.research + parts.guild_research;
  return parts;
}

// A tenth, rounded up: a capacity of 1005 holds 101.
int64_t WarehouseCapacityStone(int64_t capacity) {
  return Ceil(static_cast<Real>(capacity) / 10);
}
// A fiftieth, rounded up: a capacity of 1020 holds 21 of a kind.
int64_t WarehouseCapacityEquipment(int64_t capacity) {
  return Ceil(static_cast<Real>(capacity) / 50);
}

int32_t LabBase(const models::Castle& castle) {
  return AtLevel(castle, building::kLab, &tables::LapInfo::ReduceResearchTime);
}

// Searches from the top, so the first row whose Point is reached is the highest level earned.
// Missing rows are passed over, and 1 is the level when none from 2 to 14 is reached.
int32_t SpyPointLevel(int32_t point) {
  for (int32_t level = 14; level >= 2; --level) {
    const auto* row = tables::SpyCenterLevelInfo::mapInfo.Find(level);
    if (row != nullptr && row->Point <= point) return level;
  }
  return 1;
}

int64_t BuildingLands(const models::Castle& castle, int32_t buildingType) {
  const models::LandType& land = castle.Land();
  if (land.empty()) return 0;
  switch (buildingType) {
    case building::kFarm:
      return land.LandFarm();
    case building::kWorkshop:
      return land.LandWorkshop();
    case building::kHouse:
      return land.LandPresident();
    case building::kTrainingGround:
      return land.LandTrainingGroup();
    case building::kQuarry:
      return land.LandQuarry();
    default:
      return 0;
  }
}

int64_t PercentBuildingLands(const models::Castle& castle, int32_t buildingType) {
  const models::LandType& land = castle.Land();
  const int64_t total = land.empty() ? 0 : land.LandTotal();
  const auto part = [&](int32_t type) {
    // Division drops the fraction, so the shares can add up to less than 100.
    return total == 0 ? 0 : BuildingLands(castle, type) * 100 / total;
  };
  int64_t sum = 0;
  // Relies on the ids of the five kinds of land following one another, from kFarm to kQuarry.
  for (int32_t type = building::kFarm; type <= building::kQuarry; ++type) sum += part(type);
  // Waste land takes whatever the others leave instead of its own rounded share. If farm, workshop
  // and waste have 100 each of 300, the first two get 33 and the waste gets 34.
  const int64_t waste = land.empty() || land.LandWaste() == 0 ? 0 : 100 - sum;
  if (buildingType == 0) return waste;
  // What rounding leaves over is the waste land's, or else the farm's.
  const int64_t rest = buildingType == building::kFarm && waste == 0 && sum < 100 ? 100 - sum : 0;
  // Without waste land, three equal parts of 33 leave 1 over, and the farm shows 34.
  return part(buildingType) + rest;
}

// The amount comes from the caller and not from the castle, so a division of land can be tried
// before it is made. At the training ground workers come first and peasants second; other
// buildings without land give an empty list.
std::vector<int64_t> BuildingLandEffect(const models::Castle& castle, int32_t buildingType,
                                        int64_t land) {
  switch (buildingType) {
    case building::kFarm:
    case building::kWorkshop:
    case building::kQuarry:
      return {MaxWorkersOfBuilding(land)};
    case building::kHouse:
      return {HouseMaxPop(castle, land)};
    case building::kTrainingGround:
      return {MaxWorkersOfBuilding(land), TrainingGroundMaxPeasant(castle, land)};
    default:
      return {};
  }
}

int64_t MaxWorkersOfBuilding(int64_t land) {
  return land / 10;
}

int64_t HouseMaxPop(const models::Castle& castle, int64_t land) {
  return land + AtLevel(castle, building::kHouse, &tables::PresidentInfo::BonusMaxPop);
}

int64_t TrainingGroundMaxPeasant(const models::Castle& castle, int64_t land) {
  return land +
         AtLevel(castle, building::kTrainingGround, &tables::TrainingGroupInfo::BonusMaxPeasant);
}

// A building without a row counts as locked, and a castle without headquarters has level 0 there.
// The spy centre needs its game feature unlocked as well as the headquarters' level.
bool IsBuildingUnlocked(int32_t buildingId, const PlayerState& player) {
  const auto* info = tables::BuildingInfo::mapInfo.Find(buildingId);
  if (info == nullptr) return false;
  if (LevelOf(player.Castle(), building::kHeadquarters) < info->RequireHQLevel) return false;
  return buildingId != building::kSpyCentre ||
         !feature::IsGameFeatureLocked(feature::kSpies, player);
}

}  // namespace DataHelper
