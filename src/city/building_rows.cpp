/*
 * Holds the table from which the building screens take their texts, figures and breakdowns. A row
 * carries plain function pointers, and the templates here turn a good, a capacity or a text into a
 * function of the wanted signature, so that a screen can call any row in the same way. The
 * calculations themselves are left to DataHelper; this code chooses which parts a building shows
 * and brings their units to percent. The table is built at the first call of All and not changed
 * afterwards. Find uses the id as a place in it, so the order of the rows has to follow the ids.
 */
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

// For bonuses counted in tenths of a percent: 125 becomes 12.5. Dividing a double keeps the
// fraction, which an integer division would lose. The amount passes through unchanged.
Term PerMille(int32_t bonus, int64_t amount) {
  return {static_cast<double>(bonus) / 10, amount};
}
// For bonuses that are whole percentages already: 20 stays 20. Choosing the wrong one of these two
// helpers puts a bonus out by a factor of ten.
Term Percent(int32_t bonus, int64_t amount) {
  return {static_cast<double>(bonus), amount};
}

// Something made by the hour.
template <Good good>
float Made(const Castle& castle, const PlayerState& player, int64_t workers, int64_t land) {
  // People grow with the land and the other goods with the workers. With 50 workers and 200 land,
  // Pop is computed from 200 and Food from 50. The value that is not used is ignored.
  const int64_t hands = good == Good::Pop ? land : workers;
  return static_cast<float>(DataHelper::PerHour(good, castle, player, hands));
}
// Asks for the production once and spreads its parts over the breakdown. The chief and the staff
// are in tenths of a percent, the others in whole percent, hence the two helpers.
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
  // An empty Term has -1 percent, which hides its line in the dialog; 0 would leave it there with
  // no bonus. The base and the total stay as they were computed.
  all.level = all.vip = {};
  return all;
}

// Something that it holds.
template <Capacity capacity>
float Held(const Castle& castle, const PlayerState& player, int64_t, int64_t) {
  // The two nameless parameters are the workers and the land. A capacity depends on neither, but
  // the signature has to fit Row::value.
  return static_cast<float>(DataHelper::CapacityOf(capacity, castle, player).total);
}
// The order carries meaning, because OfCapacity compares with >=. A new kind has to stand behind
// all those whose terms it includes.
enum class Terms { Staff, Research, Guild };  // each with those before it
// The second parameter says how far the terms go. Staff gives the staff alone, Research adds the
// research, and Guild also fills `other` with the guild's research.
template <Capacity capacity, Terms terms>
Breakdown OfCapacity(const Castle& castle, const PlayerState& player) {
  const DataHelper::CapacityParts parts = DataHelper::CapacityOf(capacity, castle, player);
  // The chief, the level, VIP and popularity are not named, so they keep their defaults below 0
  // and their lines are hidden. Term() does the same for a research or guild bonus that the
  // building does not have, even if DataHelper supplies a number for it.
  return {
      .base = parts.base,
      .staff = PerMille(parts.staff_bonus, parts.staff),
      .research = terms >= Terms::Research ? Percent(parts.research_bonus, parts.research) : Term(),
      .other = terms >= Terms::Guild ? Percent(parts.guild_research_bonus, parts.guild_research)
                                     : Term(),
      .total = static_cast<float>(parts.total)};
}

// Unlike the laboratory's function below, this takes the number as it comes, without dividing it.
// Workers and land play no part.
float TimeSaved(const Castle& castle, const PlayerState& player, int64_t, int64_t) {
  return static_cast<float>(DataHelper::HQEffectBuildTime(castle, player));
}
// The chief's bonus has no amount of its own, so 0 goes with the percentage. The staff gets {0},
// not Term(): 0 percent keeps the line with the names visible, where the default of -1 would hide
// it.
Breakdown OfHeadquarters(const Castle& castle, const PlayerState& player) {
  return {.chief = PerMille(
              DataHelper::StaffBonus(DataHelper::building::kHeadquarters, castle, player), 0),
          .staff = {0},
          .popularity = castle.Popularity()};
}

// The reduction comes in tenths of a percent, so 155 gives 15.5. The cast stands before the
// division, which would otherwise drop the fraction.
float StudyTimeSaved(const Castle& castle, const PlayerState& player, int64_t, int64_t) {
  return static_cast<float>(DataHelper::ResearchTimeReduction(castle, player)) / 10;
}
// The bonuses are known as percentages only, so their amounts are 0. The total comes from
// StudyTimeSaved, the same function that the row has as its value, so both screens show one
// number; the two zeros are the workers and the land, which it ignores.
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
  // For a row whose base has no caption. The pointer still has to be set, because the dialog calls
  // it without a test.
  return "";
}
// The text is a template argument by reference, so every text makes a function of its own that
// fits the plain pointer in Row. This works only with texts that have static storage, not with
// local ones.
template <const ClientText<0>& text>
std::string Plain(const Row&, int32_t) {
  return text();
}
// The level is coloured and bracketed here, and the text decides where it goes. The spaces around
// it are left to the text.
template <const ClientText<1>& text>
std::string WithLevel(const Row&, int32_t level) {
  return text(text::Format("<color=aside>({0})</color>", StringHelper::FormatLevel(level)));
}
// Differs from WithLevel in the space before the bracket, which is supplied here. Swapping the two
// would double or lose that space.
template <const ClientText<1>& text>
std::string WithLevelBehind(const Row&, int32_t level) {
  return text(text::Format(" <color=aside>({0})</color>", StringHelper::FormatLevel(level)));
}
// Reads the first effect of the row for the name of the product, so a row that uses this needs at
// least one effect. The building's name and level go in as one piece, again with the space in
// front.
std::string OutputOfFactory(const Row& row, int32_t level) {
  const std::string name = GameAssets::NameOf<tables::BuildingInfo>(row.id);
  return texts::FactoryBase(
      row.effects[0].name(),
      text::Format(" {0} <color=aside>({1})</color>", name, StringHelper::FormatLevel(level)));
}

// In these patterns {0} is the bare number; sign, unit and colour come from the pattern. The first
// two are percentages, the third is an hourly output.
constexpr const char* kGain = "<color=gain>+{0}%</color>";
constexpr const char* kSaving = "<color=gain>-{0}%</color>";
constexpr const char* kMade = "<color=gain>+{0}/h</color>";
// Has no colour and no unit. It also serves as total_format where the default "+{0}/h" would be
// wrong, as with the room in a warehouse.
constexpr const char* kMore = "+{0}";

// The factories differ in their good, texts and research, so the rest of the row is written once
// here. The arms are found by counting from the shields: the bow factory comes one id after the
// shield factory and so makes kShields + 1. The ids of the factories and of the arms must
// therefore run in the same order.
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

// A new building goes to the place that its id demands, counted from 1: the headquarters come
// first and the shield factory is the 14th. Inserting a row in the middle shifts all those behind
// it, and Find would then return the wrong ones.
std::vector<Row> MakeRows() {
  namespace building = DataHelper::building;
  using namespace tables;
  // Members that a row leaves out keep the defaults of Row: an hourly total, no research, no arms
  // and no land. Where a row has two effects, as the house does, their order matters as much as
  // their texts.
  return {
      {.id = building::kHeadquarters,
       .screen = "TuongPhuUI",
       .effects = {{texts::BuildingTime, kSaving}},
       .value = TimeSaved,
       .value_text = texts::BuildingTimeSaved,
       .breakdown = OfHeadquarters,
       .base_text = Nothing},
      {.id = building::kFarm,
       .screen = "FarmUI",
       .effects = {{texts::FoodOutput, kGain}},
       .value = Made<Good::Food>,
       .value_text = texts::FoodPerHour,
       .breakdown = OfGood<Good::Food>,
       .base_text = Plain<texts::FarmWorkersOutput>,
       .research_pos_id = 44,
       .land = Land{texts::LandFarm, {texts::MostWorkers}}},
      {.id = building::kWorkshop,
       .screen = "WorkshopUI",
       .effects = {{texts::GoldOutput, kGain}},
       .value = Made<Good::Gold>,
       .value_text = texts::GoldPerHour,
       .breakdown = OfGood<Good::Gold>,
       .base_text = Plain<texts::WorkshopWorkersOutput>,
       .research_pos_id = 43,
       .land = Land{texts::LandWorkshop, {texts::MostWorkers}}},
      {.id = building::kHouse,
       .screen = "HouseUI",
       .effects = {{texts::PeopleGrowth, kGain}, {texts::MorePeople, kMore}},
       .value = Made<Good::Pop>,
       .value_text = texts::PeoplePerHour,
       .breakdown = OfGood<Good::Pop>,
       .base_text = Plain<texts::HouseLandOutput>,
       .research_pos_id = 45,
       .land = Land{texts::LandHouse, {texts::MostPeople}}},
      {.id = building::kTrainingGround,
       .screen = "TrainingGroundUI",
       .effects = {{texts::PeasantGrowth, kGain}, {texts::MorePeasants, kMore}},
       .value = Made<Good::Peasant>,
       .value_text = texts::PeasantsPerHour,
       .breakdown = OfGood<Good::Peasant>,
       .base_text = Plain<texts::TrainingWorkersOutput>,
       .research_pos_id = 46,
       .land = Land{texts::LandTraining, {texts::MostWorkers, texts::MostPeasants}}},
      {.id = building::kQuarry,
       .screen = "QuarryUI",
       .effects = {{texts::StoneOutput, kGain}},
       .value = Made<Good::Stone>,
       .value_text = texts::StonePerHour,
       .breakdown = OfGood<Good::Stone>,
       .base_text = Plain<texts::QuarryWorkersOutput>,
       .research_pos_id = 55,
       .land = Land{texts::LandQuarry, {texts::MostWorkers}}},
      {.id = building::kBarracks,
       .screen = "BarrackUI",
       .effects = {{texts::BarracksCapacity, kMore}},
       .value = Held<Capacity::BarrackSoliders>,
       .value_text = texts::SoldiersRoom,
       .breakdown = OfCapacity<Capacity::BarrackSoliders, Terms::Staff>,
       .base_text = WithLevel<texts::BarracksBase>,
       .total_format = kMore},
      {.id = building::kMilitaryAcademy,
       .screen = "MilitaryAcademyUI",
       .effects = {{texts::AcademyMorale, kMore}},
       .value = Held<Capacity::MilitaryAcademyMorale>,
       .value_text = texts::MoraleRoom,
       .breakdown = OfCapacity<Capacity::MilitaryAcademyMorale, Terms::Staff>,
       .base_text = WithLevel<texts::AcademyBase>,
       .total_format = kMore},
      {.id = building::kLab,
       .screen = "LabUI",
       .effects = {{texts::StudyTime, kSaving}},
       .value = StudyTimeSaved,
       .value_text = texts::ResearchTimeSaved,
       .breakdown = OfLab,
       .base_text = WithLevelBehind<texts::LabBase>,
       .total_format = "-{0}%",
       .research_pos_id = 1,
       .saves = true},
      {.id = building::kWarehouse,
       .screen = "WarehouseUI",
       .effects = {{texts::WarehouseCapacity, kMore, true}},
       .value = Held<Capacity::Warehouse>,
       .value_text = texts::WarehouseRoom,
       .breakdown = OfCapacity<Capacity::Warehouse, Terms::Guild>,
       .base_text = WithLevel<texts::WarehouseBase>,
       .total_format = kMore,
       .research_pos_id = 53},
      {.id = building::kHiddenWarehouse,
       .screen = "HiddenWarehouseUI",
       .effects = {{texts::HiddenWarehouseCapacity, kMore, true}},
       .value = Held<Capacity::HiddenWarehouseSafe>,
       .value_text = texts::HiddenWarehouseRoom,
       .breakdown = OfCapacity<Capacity::HiddenWarehouseSafe, Terms::Guild>,
       .base_text = WithLevel<texts::HiddenWarehouseBase>,
       .total_format = kMore,
       .research_pos_id = 54},
      {.id = building::kSpyCentre,
       .screen = "SpyCenterUI",
       .effects = {{texts::SpyScore, kMore}},
       .value = Held<Capacity::SpyPoints>,
       .value_text = texts::SpyPoints,
       .breakdown = OfCapacity<Capacity::SpyPoints, Terms::Research>,
       .base_text = WithLevel<texts::SpyBase>,
       .total_format = kMore,
       .research_pos_id = 5},
      {.id = building::kTemple,
       .screen = "TempleUI",
       .effects = {{texts::PopularityLimit, "{0}"}},
       .value = Held<Capacity::TemplePopularity>,
       .value_text = texts::PopularityCap,
       .breakdown = OfCapacity<Capacity::TemplePopularity, Terms::Research>,
       .base_text = WithLevelBehind<texts::TempleBase>,
       .total_format = kMore},
      Factory<Good::Shield>(building::kShieldFactory, texts::ShieldOutput, texts::ShieldsPerHour,
                            50),
      Factory<Good::Bow>(building::kBowFactory, texts::BowOutput, texts::BowsPerHour, 49),
      Factory<Good::Elephant>(building::kElephantFactory, texts::ElephantOutput,
                              texts::ElephantsPerHour, 48),
      Factory<Good::Horse>(building::kHorseFactory, texts::HorseOutput, texts::HorsesPerHour, 47),
      Factory<Good::Sword>(building::kSwordFactory, texts::SwordOutput, texts::SwordsPerHour, 51),
  };
}

}  // namespace

// The static local is built once, at the first call, even if several threads come at the same
// time. Since the vector is constant, references to it and pointers to its rows stay valid until
// the program ends.
const std::vector<Row>& All() {
  static const std::vector<Row> rows = MakeRows();
  return rows;
}

// The id is the place plus one: with 18 rows, 1 gives rows[0] and 18 gives rows[17], while 0, 19
// and negative ids give null. The size is cast to a signed type so that both sides of the
// comparison are signed. The caller does not own the row.
const Row* Find(int32_t id) {
  const std::vector<Row>& rows = All();
  return id < 1 || id > static_cast<int32_t>(rows.size()) ? nullptr : &rows[id - 1];
}

}  // namespace buildings
