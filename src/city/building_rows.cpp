#include "city/building_rows.h"

#include "data/player/player.h"
#include "data/rules/buildings.h"
#include "data/rules/capacities.h"
#include "data/rules/costs.h"
#include "data/rules/heroes.h"
#include "data/rules/production.h"
#include "data/rules/resources.h"
#include "framework/string_helper.h"
#include "models/city.h"
#include "tables/city.h"
#include "texts/city.h"
#include "texts/common.h"

namespace buildings {
namespace {

using DataHelper::Capacity;
using DataHelper::Good;
using models::Castle;

using Term = Breakdown::Term;

Term PerMille(int32_t bonus, int64_t amount) {
  return {static_cast<double>(bonus) / 10, amount};
}
Term Percent(int32_t bonus, int64_t amount) {
  return {static_cast<double>(bonus), amount};
}

// Something made by the hour.
template <Good good>
float Made(const Castle& castle, const PlayerState& player, int64_t workers, int64_t land) {
  const int64_t hands = good == Good::Pop ? land : workers;
  return static_cast<float>(DataHelper::PerHour(good, castle, player, hands));
}
template <Good good>
Breakdown OfGood(const Castle& castle, const PlayerState& player) {
  const DataHelper::Production made = DataHelper::ProductionOf(good, castle, player);
  return {.base = made.base,
          .chief = PerMille(made.chief.bonus, made.chief.amount),
          .staff = PerMille(made.staff.bonus, made.staff.amount),
          .level = Percent(made.level.bonus, made.level.amount),
          .research = Percent(made.research.bonus, made.research.amount),
          .vip = Percent(made.vip.bonus, made.vip.amount),
          .other = Percent(made.other.bonus, made.other.amount),
          .popularity = castle.Popularity(),
          .total = static_cast<float>(made.per_hour)};
}
// A factory's base is what its level gives, and no VIP adds to it.
template <Good good>
Breakdown OfFactory(const Castle& castle, const PlayerState& player) {
  Breakdown all = OfGood<good>(castle, player);
  all.level = all.vip = {};
  return all;
}

// Something that it holds.
template <Capacity capacity>
float Held(const Castle& castle, const PlayerState& player, int64_t, int64_t) {
  return static_cast<float>(DataHelper::CapacityOf(capacity, castle, player).total);
}
enum class Terms { Staff, Research, Guild };  // each with those before it
template <Capacity capacity, Terms terms>
Breakdown OfCapacity(const Castle& castle, const PlayerState& player) {
  const DataHelper::CapacityParts parts = DataHelper::CapacityOf(capacity, castle, player);
  return {
      .base = parts.base,
      .staff = PerMille(parts.staff_bonus, parts.staff),
      .research = terms >= Terms::Research ? Percent(parts.research_bonus, parts.research) : Term(),
      .other = terms >= Terms::Guild ? Percent(parts.guild_research_bonus, parts.guild_research)
                                     : Term(),
      .total = static_cast<float>(parts.total)};
}

float TimeSaved(const Castle& castle, const PlayerState& player, int64_t, int64_t) {
  return static_cast<float>(DataHelper::HQEffectBuildTime(castle, player));
}
Breakdown OfHeadquarters(const Castle& castle, const PlayerState& player) {
  return {.chief = PerMille(
              DataHelper::StaffBonus(DataHelper::building::kHeadquarters, castle, player), 0),
          .staff = {0},
          .popularity = castle.Popularity()};
}

float StudyTimeSaved(const Castle& castle, const PlayerState& player, int64_t, int64_t) {
  return static_cast<float>(DataHelper::ResearchTimeReduction(castle, player)) / 10;
}
Breakdown OfLab(const Castle& castle, const PlayerState& player) {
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
  return text(text::Format("<color=aside>({0})</color>", StringHelper::FormatLevel(level)));
}
template <const ClientText<1>& text>
std::string WithLevelBehind(const Row&, int32_t level) {
  return text(text::Format(" <color=aside>({0})</color>", StringHelper::FormatLevel(level)));
}
std::string OutputOfFactory(const Row& row, int32_t level) {
  const std::string name = GameAssets::NameOf<tables::BuildingInfo>(row.id);
  return texts::FactoryBase(
      row.effects[0].name(),
      text::Format(" {0} <color=aside>({1})</color>", name, StringHelper::FormatLevel(level)));
}

constexpr const char* kGain = "<color=gain>+{0}%</color>";
constexpr const char* kSaving = "<color=gain>-{0}%</color>";
constexpr const char* kMade = "<color=gain>+{0}/h</color>";
constexpr const char* kMore = "+{0}";

template <Good good>
Row Factory(int32_t id, ClientText<0> output, ClientText<1> value, int32_t research) {
  return {.id = id,
          .screen = "FactoryUI",
          .effects = {{output, kMade}},
          .value = Made<good>,
          .value_text = value,
          .breakdown = OfFactory<good>,
          .base_text = OutputOfFactory,
          .research_pos_id = research,
          .makes = resource::kShields + id - DataHelper::building::kShieldFactory};
}

std::vector<Row> MakeRows() {
  namespace building = DataHelper::building;
  using namespace tables;
  using namespace texts;
  return {
      {.id = building::kHeadquarters,
       .screen = "TuongPhuUI",
       .effects = {{BuildingTime, kSaving}},
       .value = TimeSaved,
       .value_text = BuildingTimeSaved,
       .breakdown = OfHeadquarters,
       .base_text = Nothing},
      {.id = building::kFarm,
       .screen = "FarmUI",
       .effects = {{FoodOutput, kGain}},
       .value = Made<Good::Food>,
       .value_text = FoodPerHour,
       .breakdown = OfGood<Good::Food>,
       .base_text = Plain<FarmWorkersOutput>,
       .research_pos_id = 44,
       .land = Land{LandFarm, {MostWorkers}}},
      {.id = building::kWorkshop,
       .screen = "WorkshopUI",
       .effects = {{GoldOutput, kGain}},
       .value = Made<Good::Gold>,
       .value_text = GoldPerHour,
       .breakdown = OfGood<Good::Gold>,
       .base_text = Plain<WorkshopWorkersOutput>,
       .research_pos_id = 43,
       .land = Land{LandWorkshop, {MostWorkers}}},
      {.id = building::kHouse,
       .screen = "HouseUI",
       .effects = {{PeopleGrowth, kGain}, {MorePeople, kMore}},
       .value = Made<Good::Pop>,
       .value_text = PeoplePerHour,
       .breakdown = OfGood<Good::Pop>,
       .base_text = Plain<HouseLandOutput>,
       .research_pos_id = 45,
       .land = Land{LandHouse, {MostPeople}}},
      {.id = building::kTrainingGround,
       .screen = "TrainingGroundUI",
       .effects = {{PeasantGrowth, kGain}, {MorePeasants, kMore}},
       .value = Made<Good::Peasant>,
       .value_text = PeasantsPerHour,
       .breakdown = OfGood<Good::Peasant>,
       .base_text = Plain<TrainingWorkersOutput>,
       .research_pos_id = 46,
       .land = Land{LandTraining, {MostWorkers, MostPeasants}}},
      {.id = building::kQuarry,
       .screen = "QuarryUI",
       .effects = {{StoneOutput, kGain}},
       .value = Made<Good::Stone>,
       .value_text = StonePerHour,
       .breakdown = OfGood<Good::Stone>,
       .base_text = Plain<QuarryWorkersOutput>,
       .research_pos_id = 55,
       .land = Land{LandQuarry, {MostWorkers}}},
      {.id = building::kBarracks,
       .screen = "BarrackUI",
       .effects = {{BarracksCapacity, kMore}},
       .value = Held<Capacity::BarrackSoliders>,
       .value_text = SoldiersRoom,
       .breakdown = OfCapacity<Capacity::BarrackSoliders, Terms::Staff>,
       .base_text = WithLevel<BarracksBase>,
       .total_format = kMore},
      {.id = building::kMilitaryAcademy,
       .screen = "MilitaryAcademyUI",
       .effects = {{AcademyMorale, kMore}},
       .value = Held<Capacity::MilitaryAcademyMorale>,
       .value_text = MoraleRoom,
       .breakdown = OfCapacity<Capacity::MilitaryAcademyMorale, Terms::Staff>,
       .base_text = WithLevel<AcademyBase>,
       .total_format = kMore},
      {.id = building::kLab,
       .screen = "LabUI",
       .effects = {{StudyTime, kSaving}},
       .value = StudyTimeSaved,
       .value_text = ResearchTimeSaved,
       .breakdown = OfLab,
       .base_text = WithLevelBehind<LabBase>,
       .total_format = "-{0}%",
       .research_pos_id = 1,
       .saves = true},
      {.id = building::kWarehouse,
       .screen = "WarehouseUI",
       .effects = {{WarehouseCapacity, kMore, true}},
       .value = Held<Capacity::Warehouse>,
       .value_text = WarehouseRoom,
       .breakdown = OfCapacity<Capacity::Warehouse, Terms::Guild>,
       .base_text = WithLevel<WarehouseBase>,
       .total_format = kMore,
       .research_pos_id = 53},
      {.id = building::kHiddenWarehouse,
       .screen = "HiddenWarehouseUI",
       .effects = {{HiddenWarehouseCapacity, kMore, true}},
       .value = Held<Capacity::HiddenWarehouseSafe>,
       .value_text = HiddenWarehouseRoom,
       .breakdown = OfCapacity<Capacity::HiddenWarehouseSafe, Terms::Guild>,
       .base_text = WithLevel<HiddenWarehouseBase>,
       .total_format = kMore,
       .research_pos_id = 54},
      {.id = building::kSpyCentre,
       .screen = "SpyCenterUI",
       .effects = {{SpyScore, kMore}},
       .value = Held<Capacity::SpyPoints>,
       .value_text = SpyPoints,
       .breakdown = OfCapacity<Capacity::SpyPoints, Terms::Research>,
       .base_text = WithLevel<SpyBase>,
       .total_format = kMore,
       .research_pos_id = 5},
      {.id = building::kTemple,
       .screen = "TempleUI",
       .effects = {{PopularityLimit, "{0}"}},
       .value = Held<Capacity::TemplePopularity>,
       .value_text = PopularityCap,
       .breakdown = OfCapacity<Capacity::TemplePopularity, Terms::Research>,
       .base_text = WithLevelBehind<TempleBase>,
       .total_format = kMore},
      Factory<Good::Shield>(building::kShieldFactory, ShieldOutput, ShieldsPerHour, 50),
      Factory<Good::Bow>(building::kBowFactory, BowOutput, BowsPerHour, 49),
      Factory<Good::Elephant>(building::kElephantFactory, ElephantOutput, ElephantsPerHour, 48),
      Factory<Good::Horse>(building::kHorseFactory, HorseOutput, HorsesPerHour, 47),
      Factory<Good::Sword>(building::kSwordFactory, SwordOutput, SwordsPerHour, 51),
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
