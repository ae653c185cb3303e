#include "city/building_rows.h"

#include "data/player/player.h"
#include "data/rules/buildings.h"
#include "data/rules/capacities.h"
#include "data/rules/costs.h"
#include "data/rules/heroes.h"
#include "data/rules/production.h"
#include "models/city.h"
#include "tables/city.h"
#include "texts/city.h"
#include "texts/common.h"

namespace buildings {
namespace {

using DataHelper::Capacity;
using DataHelper::Good;
using models::Castle;

template <class Table, int32_t Table::*... columns>
std::optional<LevelInfo> Levels(int32_t level) {
  const Table* row = Table::mapInfo.Find(level);
  if (row == nullptr) return std::nullopt;
  LevelInfo info{row->CostGold, row->CostFood, 0, row->BuildTime, 0, {row->*columns...}};
  if constexpr (requires { row->CostHoaCuong; }) info.costStone = row->CostHoaCuong;
  if constexpr (requires { row->HQLevel; }) {
    info.requireLevel = row->HQLevel;
  } else {
    info.requireLevel = row->NeedWarlordLv;
  }
  return info;
}

using Term = Breakdown::Term;

Term PerMille(int32_t bonus, int64_t amount) {
  return {static_cast<double>(bonus) / 10, amount};
}
Term Percent(int32_t bonus, int64_t amount) {
  return {static_cast<double>(bonus), amount};
}

// Something made by the hour.
template <Good good>
float Made(const Castle& castle, const PlayerModel& player, int64_t workers, int64_t land) {
  const int64_t hands = good == Good::Pop ? land : workers;
  return static_cast<float>(DataHelper::PerHour(good, castle, player, hands));
}
template <Good good>
Breakdown OfGood(const Castle& castle, const PlayerModel& player) {
  const DataHelper::Production made = DataHelper::ProductionOf(good, castle, player);
  return {.base = made.Base,
          .chief = PerMille(made.Chief.bonus, made.Chief.amount),
          .staff = PerMille(made.Staff.bonus, made.Staff.amount),
          .level = Percent(made.Level.bonus, made.Level.amount),
          .research = Percent(made.Research.bonus, made.Research.amount),
          .vip = Percent(made.VIP.bonus, made.VIP.amount),
          .other = Percent(made.Other.bonus, made.Other.amount),
          .popularity = castle.Popularity(),
          .total = static_cast<float>(made.PerHour)};
}
// A factory's base is what its level gives, and no VIP adds to it.
template <Good good>
Breakdown OfFactory(const Castle& castle, const PlayerModel& player) {
  Breakdown all = OfGood<good>(castle, player);
  all.level = all.vip = {};
  return all;
}

// Something that it holds.
template <Capacity capacity>
float Held(const Castle& castle, const PlayerModel& player, int64_t, int64_t) {
  return static_cast<float>(DataHelper::CapacityOf(capacity, castle, player).Total);
}
enum class Terms { Staff, Research, Guild };  // each with those before it
template <Capacity capacity, Terms terms>
Breakdown OfCapacity(const Castle& castle, const PlayerModel& player) {
  const DataHelper::CapacityParts parts = DataHelper::CapacityOf(capacity, castle, player);
  return {
      .base = parts.Base,
      .staff = PerMille(parts.StaffBonus, parts.Staff),
      .research = terms >= Terms::Research ? Percent(parts.ResearchBonus, parts.Research) : Term(),
      .other =
          terms >= Terms::Guild ? Percent(parts.GuildResearchBonus, parts.GuildResearch) : Term(),
      .total = static_cast<float>(parts.Total)};
}

float TimeSaved(const Castle& castle, const PlayerModel& player, int64_t, int64_t) {
  return static_cast<float>(DataHelper::HQEffectBuildTime(castle, player));
}
Breakdown OfHeadquarters(const Castle& castle, const PlayerModel& player) {
  return {.chief = PerMille(
              DataHelper::StaffBonus(DataHelper::building::kHeadquarters, castle, player), 0),
          .staff = {0},
          .popularity = castle.Popularity()};
}

float StudyTimeSaved(const Castle& castle, const PlayerModel& player, int64_t, int64_t) {
  return static_cast<float>(DataHelper::ResearchTimeReduction(castle, player)) / 10;
}
Breakdown OfLab(const Castle& castle, const PlayerModel& player) {
  return {.base = DataHelper::LabBase(castle),
          .staff = PerMille(DataHelper::StaffBonus(DataHelper::building::kLab, castle, player), 0),
          .research = Percent(DataHelper::ResearchTimeReseachBonus(player), 0),
          .vip = Percent(DataHelper::ResearchTimeVIPBonus(player), 0),
          .other = Percent(DataHelper::ResearchTimeOtherBonus(player), 0),
          .total = StudyTimeSaved(castle, player, 0, 0)};
}

// How the base is called. `kWithLevel` are those whose text names the building itself.
std::string Nothing(const Row&, int32_t) {
  return "";
}
template <const ClientText<0>& text>
std::string Plain(const Row&, int32_t) {
  return text();
}
template <const ClientText<1>& text>
std::string WithLevel(const Row&, int32_t level) {
  return text(text::Format("- <i><color=aside>Lv.{0}</color></i>", level));
}
template <const ClientText<1>& text>
std::string WithLevelBehind(const Row&, int32_t level) {
  return text(text::Format(" <i><color=aside>(Lv.{0})</color></i>", level));
}
std::string OutputOfFactory(const Row& row, int32_t level) {
  const std::string name = GameAssets::NameOf<tables::BuildingInfo>(row.id);
  return texts::FactoryBase(row.effects[0].name(),
                            text::Format(" {0} <i><color=aside>(Lv.{1})</color></i>", name, level));
}

constexpr const char* kGain = "<color=gain>+{0}%</color>";
constexpr const char* kSaving = "<color=gain>-{0}%</color>";
constexpr const char* kMade = "<color=gain>+{0}/h</color>";
constexpr const char* kMore = "+{0}";

template <class Table, Good good>
Row Factory(int32_t id, ClientText<0> output, ClientText<1> value, int32_t research) {
  return {.id = id,
          .screen = "BuildingUI",
          .levelInfo = Levels<Table, &Table::Profit>,
          .effects = {{output, kMade}},
          .value = Made<good>,
          .valueText = value,
          .breakdown = OfFactory<good>,
          .baseText = OutputOfFactory,
          .researchPosId = research};
}

std::vector<Row> MakeRows() {
  namespace building = DataHelper::building;
  using namespace tables;
  using namespace texts;
  return {
      {.id = building::kHeadquarters,
       .screen = "TuongPhuUI",
       .levelInfo = Levels<HQBuildingInfo, &HQBuildingInfo::ReduceBuildTime>,
       .effects = {{BuildingTime, kSaving}},
       .value = TimeSaved,
       .valueText = BuildingTimeSaved,
       .breakdown = OfHeadquarters,
       .baseText = Nothing},
      {.id = building::kFarm,
       .screen = "FarmUI",
       .levelInfo = Levels<FarmInfo, &FarmInfo::IncFoodProfit>,
       .effects = {{FoodOutput, kGain}},
       .value = Made<Good::Food>,
       .valueText = FoodPerHour,
       .breakdown = OfGood<Good::Food>,
       .baseText = Plain<FarmWorkersOutput>,
       .researchPosId = 44,
       .land = Land{LandFarm, {MostWorkers}}},
      {.id = building::kWorkshop,
       .screen = "WorkshopUI",
       .levelInfo = Levels<WorkshopInfo, &WorkshopInfo::IncGoldProfit>,
       .effects = {{GoldOutput, kGain}},
       .value = Made<Good::Gold>,
       .valueText = GoldPerHour,
       .breakdown = OfGood<Good::Gold>,
       .baseText = Plain<WorkshopWorkersOutput>,
       .researchPosId = 43,
       .land = Land{LandWorkshop, {MostWorkers}}},
      {.id = building::kHouse,
       .screen = "HouseUI",
       .levelInfo =
           Levels<PresidentInfo, &PresidentInfo::IncPopProfit, &PresidentInfo::BonusMaxPop>,
       .effects = {{PeopleGrowth, kGain}, {MorePeople, kMore}},
       .value = Made<Good::Pop>,
       .valueText = PeoplePerHour,
       .breakdown = OfGood<Good::Pop>,
       .baseText = Plain<HouseLandOutput>,
       .researchPosId = 45,
       .land = Land{LandHouse, {MostPeople}}},
      {.id = building::kTrainingGround,
       .screen = "TrainingGroundUI",
       .levelInfo = Levels<TrainingGroupInfo, &TrainingGroupInfo::IncPeasantProfit,
                           &TrainingGroupInfo::BonusMaxPeasant>,
       .effects = {{PeasantGrowth, kGain}, {MorePeasants, kMore}},
       .value = Made<Good::Peasant>,
       .valueText = PeasantsPerHour,
       .breakdown = OfGood<Good::Peasant>,
       .baseText = Plain<TrainingWorkersOutput>,
       .researchPosId = 46,
       .land = Land{LandTraining, {MostWorkers, MostPeasants}}},
      {.id = building::kQuarry,
       .screen = "QuarryUI",
       .levelInfo = Levels<QuarryInfo, &QuarryInfo::IncHoaCuongProfit>,
       .effects = {{StoneOutput, kGain}},
       .value = Made<Good::Stone>,
       .valueText = StonePerHour,
       .breakdown = OfGood<Good::Stone>,
       .baseText = Plain<QuarryWorkersOutput>,
       .researchPosId = 55,
       .land = Land{LandQuarry, {MostWorkers}}},
      {.id = building::kBarracks,
       .screen = "BarrackUI",
       .levelInfo = Levels<BarracksInfo, &BarracksInfo::SoldierProfit>,
       .effects = {{BarracksCapacity, kMore}},
       .value = Held<Capacity::BarrackSoliders>,
       .valueText = SoldiersRoom,
       .breakdown = OfCapacity<Capacity::BarrackSoliders, Terms::Staff>,
       .baseText = WithLevel<BarracksBase>,
       .totalFormat = kMore},
      {.id = building::kMilitaryAcademy,
       .screen = "MilitaryAcademyUI",
       .levelInfo = Levels<MilitaryAcademyInfo, &MilitaryAcademyInfo::NhietHuyetProfit>,
       .effects = {{AcademyMorale, kMore}},
       .value = Held<Capacity::MilitaryAcademyMorale>,
       .valueText = MoraleRoom,
       .breakdown = OfCapacity<Capacity::MilitaryAcademyMorale, Terms::Staff>,
       .baseText = WithLevel<AcademyBase>,
       .totalFormat = kMore},
      {.id = building::kLab,
       .screen = "LabUI",
       .levelInfo = Levels<LapInfo, &LapInfo::ReduceResearchTime>,
       .effects = {{ResearchTime, kSaving}},
       .value = StudyTimeSaved,
       .valueText = ResearchTimeSaved,
       .breakdown = OfLab,
       .baseText = WithLevelBehind<LabBase>,
       .totalFormat = "-{0}%",
       .researchPosId = 1,
       .saves = true},
      {.id = building::kWarehouse,
       .screen = "WarehouseUI",
       .levelInfo = Levels<WarehouseInfo, &WarehouseInfo::Capacity>,
       .effects = {{WarehouseCapacity, kMore, true}},
       .value = Held<Capacity::Warehouse>,
       .valueText = WarehouseRoom,
       .breakdown = OfCapacity<Capacity::Warehouse, Terms::Guild>,
       .baseText = WithLevel<WarehouseBase>,
       .totalFormat = kMore,
       .researchPosId = 53},
      {.id = building::kHiddenWarehouse,
       .screen = "HiddenWarehouseUI",
       .levelInfo = Levels<HiddenWarehouseInfo, &HiddenWarehouseInfo::SafeCapacity>,
       .effects = {{HiddenWarehouseCapacity, kMore, true}},
       .value = Held<Capacity::HiddenWarehouseSafe>,
       .valueText = HiddenWarehouseRoom,
       .breakdown = OfCapacity<Capacity::HiddenWarehouseSafe, Terms::Guild>,
       .baseText = WithLevel<HiddenWarehouseBase>,
       .totalFormat = kMore,
       .researchPosId = 54},
      {.id = building::kSpyCentre,
       .screen = "SpyCenterUI",
       .levelInfo = Levels<SpyCenterInfo, &SpyCenterInfo::SpyScore>,
       .effects = {{SpyScore, kMore}},
       .value = Held<Capacity::SpyPoints>,
       .valueText = SpyPoints,
       .breakdown = OfCapacity<Capacity::SpyPoints, Terms::Research>,
       .baseText = WithLevel<SpyBase>,
       .totalFormat = kMore,
       .researchPosId = 5},
      {.id = building::kTemple,
       .screen = "TempleUI",
       .levelInfo = Levels<TemplesInfo, &TemplesInfo::MaxPopularity>,
       .effects = {{PopularityLimit, "{0}"}},
       .value = Held<Capacity::TemplePopularity>,
       .valueText = PopularityCap,
       .breakdown = OfCapacity<Capacity::TemplePopularity, Terms::Research>,
       .baseText = WithLevelBehind<TempleBase>,
       .totalFormat = kMore},
      Factory<ShieldFactoryInfo, Good::Shield>(building::kShieldFactory, ShieldOutput,
                                               ShieldsPerHour, 50),
      Factory<BowFactoryInfo, Good::Bow>(building::kBowFactory, BowOutput, BowsPerHour, 49),
      Factory<ElephantFactoryInfo, Good::Elephant>(building::kElephantFactory, ElephantOutput,
                                                   ElephantsPerHour, 48),
      Factory<HorseFactoryInfo, Good::Horse>(building::kHorseFactory, HorseOutput, HorsesPerHour,
                                             47),
      Factory<SwordFactoryInfo, Good::Sword>(building::kSwordFactory, SwordOutput, SwordsPerHour,
                                             51),
  };
}

}  // namespace

const std::vector<Row>& All() {
  static const std::vector<Row> rows = MakeRows();
  return rows;
}

const Row* Find(int32_t id) {
  const std::vector<Row>& rows = All();
  return id < 1 || id > static_cast<int32_t>(rows.size()) ? nullptr : &rows[id - 1];
}

}  // namespace buildings
