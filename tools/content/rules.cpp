/*
 * Checks what single cells can't show: that rows fit each other and what the game's code expects
 * of them. CheckRules loads the compiled tables into the global ones and prepares DataHelper, then
 * Rules walks through them group by group and reports to the compiler. CheckTexts reads the same
 * loaded tables and compares placeholders with the arguments that are passed, so it must come
 * after CheckRules. RowsOfCode writes the demands of code down as text. Problems are collected
 * rather than thrown, so one run can show many of them.
 */
#include "rules.h"

#include <fmt/format.h>

#include <algorithm>
#include <functional>
#include <map>
#include <set>

#include "battle/strategies/strategies.h"
#include "data/rules/books.h"
#include "data/rules/buildings.h"
#include "data/rules/heroes.h"
#include "data/rules/indexes.h"
#include "data/rules/offers.h"
#include "data/rules/quests.h"
#include "data/rules/rewards.h"
#include "tables/battles.h"
#include "tables/city.h"
#include "tables/equipment.h"
#include "tables/events.h"
#include "tables/guild.h"
#include "tables/heroes.h"
#include "tables/quests.h"
#include "tables/rules.h"
#include "tables/shops.h"
#include "texts.h"

namespace content {

namespace {

using namespace tables;

// The rows that code names. Whoever names a further one adds it here: downloads that lack it are
// then not for his game.
struct Required {
  // Both ends belong to the run. A table whose needed rows have gaps appears several times, once
  // for each run.
  std::string_view table;
  int from, to;
};
constexpr Required kRequired[] = {
    {"HeroExpInfo", 1, 119},
    {"RebornInfo", 0, 6},
    {"AttibuteInfo", 0, 11},
    {"GeneralTitleInfo", 13, 13},
    {"HAbilityInfo", 1, 32},
    {"BuildingInfo", 1, 18},
    {"JobInfo", 1, 18},
    {"SpyCenterLevelInfo", 1, 14},
    {"SeasonInfo", 1, 4},
    {"KingdomInfo", 1, 5},
    {"WarlordTitleInfo", 1, DataHelper::kTopLordLevel},
    {"VipInfo", 1, 15},
    {"CBRoleInfo", 0, 6},
    {"SoldierInfo", 1, 6},
    {"SoldierDetailInfo", 62, 62},
    {"HeroInfo", 145, 145},
    {"PvECastleInfo", 21, 21},
    {"BinhLoanBuffItemInfo", 1, 2},
    {"QualityInfo", 1, 5},
    {"SealQualityInfo", 1, 5},
    {"BreakthroughInfo", 50, 60},
    {"EquipLevelInfo", 1, 60},
    {"MinimumPriceByLevelInfo", 1, 60},
    {"MinimumPriceBySocketInfo", 0, 3},
    {"GemSocketInfo", 1, 3},
    {"SealExtraRowInfo", 1, 3},
    {"SealEnchantInfo", 0, 30},
    {"SealExpTreeInfo", 1, 50},
    {"DacCheLevelInfo", 0, 10},
    {"ResourceTypeInfo", 2, 5},
    {"ResourceTypeInfo", 24, 24},
    {"ResourceTypeInfo", 30, 34},
    {"ResourceTypeInfo", 39, 42},
    {"ResourceTypeInfo", 44, 48},
    {"ItemInfo", 6, 10},
    {"ItemInfo", 52, 55},
    {"ItemInfo", 61, 64},
    {"ItemInfo", 66, 68},
    {"ItemInfo", 75, 78},
    {"ItemInfo", 80, 85},
    {"ItemInfo", 87, 91},
    {"GuildFuncInfo", 1, 3},
    {"TileInfo", 0, 90},
    {"TileTypeInfo", 1, 8},
    {"TileBattleLogInfo", 1, 10},
    {"EventInfo", 1, 39},
    {"GameConstValuesInfo", 11, 12},
    {"TaskInfo", 6, 6},
    {"ShopInfo", 2, 11},
    {"ShopInfo", 42, 44},
    {"ShopInfo", 49, 52},
    {"ShopInfo", 55, 55},
};

// The client gives these quests the kingdom's soldiers or hero, and so much to each line of the
// tile war's chronicle.
constexpr int kQuestsOfKingdoms[] = {12, 13, 22};
constexpr int kWarLog[] = {4, 4, 4, 4, 6, 4, 2, 2, 2, 2};

using DataHelper::building::kHeadquarters, DataHelper::building::kWarehouse;

// The goods of an offer, as the client shows them.
Ints FirstOf(const Ints& reward) {
  // The two overloads let CheckGoods treat shops with a single reward and shops with a list of
  // them alike. An empty list gives an empty reward, which then counts as selling nothing.
  return reward;
}
Ints FirstOf(const IntLists& rewards) {
  return rewards.empty() ? Ints() : rewards[0];
}

// One pass over the loaded tables. It holds only a reference to the compiler, and keeps two things
// between checks: where each research level stands, and whether rows are lacking that later checks
// count on.
class Rules {
 public:
  explicit Rules(TableCompiler& compiler) : compiler_(compiler) {}

  void Run() {
    CheckRequired();
    CheckStrategies();
    if (missing_) return;  // what follows would only repeat it
    for (const BuildingInfo& building : BuildingInfo::mapInfo) CheckLevels(building);
    CheckResearch();
    CheckHeroes();
    CheckCardChests();
    CheckGifts();
    CheckEquipment();
    CheckQuests();
    CheckShops();
    CheckRealm();
  }

 private:
  // Takes the table's name and the row's number from the row itself, so callers give just the
  // column and the message. Where no row exists, the compiler is told directly.
  template <class Row, class... Args>
  void Report(const Row& row, std::string_view column, fmt::format_string<Args...> text,
              Args&&... args) {
    compiler_.Report(Row::Describe().name, row.id, column,
                     fmt::format(text, std::forward<Args>(args)...));
  }

  void CheckRequired() {
    for (const Required& need : kRequired) {
      for (int id = need.from; id <= need.to; ++id) {
        // The table is used without a test, so a name in kRequired must be that of a real table.
        if (Find(need.table)->rows->Find(id)) continue;
        compiler_.Report(need.table, id, "id", "the client needs this row");
        missing_ = true;
      }
    }
  }

  // Battles show exactly those of the table, and each book teaches one.
  void CheckStrategies() {
    // Strategies are numbered from 1 without gaps in the battle code, so counting up reaches each
    // of them. The loop after this one looks the other way, for rows that no battle knows.
    for (int id = 1; id <= battle::CountStrategies(); ++id) {
      if (StrategyInfo::mapInfo.Find(id)) continue;
      compiler_.Report("StrategyInfo", id, "id", "a battle can show it: it needs a row");
      missing_ = true;
    }
    for (const StrategyInfo& strategy : StrategyInfo::mapInfo) {
      if (battle::FindStrategy(strategy.id) != nullptr) continue;
      Report(strategy, "id", "no battle can show it: it has no row in strategies.cpp");
    }
    for (const int32_t id : DataHelper::StrategyBooks()) {
      const ItemInfo* book = ItemInfo::mapInfo.Find(id);
      // The tests build on each other: the book must exist and have a parameter before its first
      // one can be looked up as a strategy. A book without a row is reported here as well.
      if (book && !book->Params.empty() && StrategyInfo::mapInfo.Find(book->Params[0])) continue;
      compiler_.Report("ItemInfo", id, "Params", "it is a strategy's book: it must name one");
    }
  }

  // What the warehouse holds once the headquarters has this level.
  static int StorageAt(int headquarters) {
    // Takes the largest capacity that is allowed instead of the last one, so the order of the rows
    // doesn't matter. If no warehouse level is open yet, the result is 0.
    int most = 0;
    for (const WarehouseInfo& level : WarehouseInfo::mapInfo) {
      if (level.HQLevel <= headquarters) most = std::max(most, level.Capacity);
    }
    return most;
  }

  void CheckLevels(const BuildingInfo& building) {
    const std::string_view levels = DataHelper::LevelTableOf(building.id);
    // Goes up from level 1 and stops at the first level without a row, so a gap gives one message
    // instead of one for each level above it.
    for (int level = 1; level <= building.MaxLv; ++level) {
      const auto row = DataHelper::FindBuildingLevel(building.id, level);
      const auto report = [&](std::string_view column, std::string text) {
        compiler_.Report(levels, level, column, std::move(text));
      };
      if (!row) {
        report("id", fmt::format("{} can reach level {}, but there is no row for {}", levels,
                                 building.MaxLv, level));
        return;
      }
      const bool is_headquarters = building.id == kHeadquarters;
      // The headquarters can't ask for themselves at the level being built; level 5 is built while
      // they have level 4. Other buildings say in their row what they need.
      const int needs = is_headquarters ? level - 1 : row->require_headquarters;
      if (needs > BuildingInfo::mapInfo[kHeadquarters].MaxLv) {
        report("HQLevel", fmt::format("headquarters never reach level {}", needs));
      }
      if (row->require_lord > DataHelper::kTopLordLevel) {
        report("NeedWarlordLv",
               fmt::format("no lord gets beyond level {}", DataHelper::kTopLordLevel));
      }
      // If the building opens at headquarters 3 but its first level asks for 5, players would see
      // it open and be unable to build it.
      if (level == 1 && !is_headquarters && needs > building.RequireHQLevel) {
        report("HQLevel",
               fmt::format("the building opens at headquarters {}, its first level at {}",
                           building.RequireHQLevel, needs));
      }
      // The first levels come with the city.
      if (level == 1 && building.RequireHQLevel <= 1) continue;
      // The next warehouse level must be paid from what the present one holds, so level 4 is
      // measured against the capacity of level 3. Other buildings are measured against the best
      // warehouse that their headquarters allow. The least level is 1, as the first headquarters
      // would otherwise ask for 0.
      const int storage = building.id == kWarehouse
                              ? WarehouseInfo::mapInfo.OrUnknown(level - 1).Capacity
                              : StorageAt(std::max(needs, 1));
      // Stone has a tenth of the room: with a storage of 5000, gold and food may cost up to 5000
      // each, stone up to 500. A cost that fills the storage exactly is still possible.
      for (const auto& [column, cost, room] : {std::tuple("CostGold", row->cost_gold, storage),
                                               {"CostFood", row->cost_food, storage},
                                               {"CostHoaCuong", row->cost_stone, storage / 10}}) {
        if (cost > room) {
          report(column, fmt::format("costs {}, but no storage of that time holds more than {}",
                                     cost, room));
        }
      }
    }
  }

  // The order of the loops matters: the cells first note which levels they list, and CanOpen then
  // uses this to get from a required level to its cell.
  void CheckResearch() {
    for (const ResearchTypeInfo& category : ResearchTypeInfo::mapInfo) {
      for (const int cell : category.Cells) {
        if (const ResearchPosInfo* found = ResearchPosInfo::mapInfo.Find(cell);
            found && found->Type != category.id) {
          Report(category, "Cells", "{} belongs to category {}", cell, found->Type);
        }
      }
    }
    for (const ResearchPosInfo& cell : ResearchPosInfo::mapInfo) {
      // A cell lists its levels in order, so the one at index 0 must say Level 1, the one at index
      // 1 Level 2, and all must be of the cell's category.
      for (size_t i = 0; i < cell.Child.size(); ++i) {
        const ResearchInfo* level = ResearchInfo::mapInfo.Find(cell.Child[i]);
        if (!level) continue;  // reported with its cell
        cell_of_[level->id] = cell.id;
        if (level->Level != static_cast<int>(i) + 1 || level->Type != cell.Type) {
          Report(*level, "Level", "level {} of category {} was expected, as {} lists it", i + 1,
                 cell.Type, cell.id);
        }
      }
    }
    for (const ResearchPosInfo& cell : ResearchPosInfo::mapInfo) {
      if (!CanOpen(cell.id, {})) {
        Report(cell, "NeedAtleastOne", "can never open: it waits for itself");
      }
    }
    for (const ResearchInfo& level : ResearchInfo::mapInfo) {
      if (!cell_of_.contains(level.id)) Report(level, "id", "no cell lists this level");
      // The two lists are read in pairs, building i with level i. If their lengths differ, the
      // pairs mean nothing and the rest of the row is skipped.
      if (level.RequireBuildings.size() != level.RequireBuildingLevels.size()) {
        Report(level, "RequireBuildingLevels", "{} buildings have {} levels",
               level.RequireBuildings.size(), level.RequireBuildingLevels.size());
        continue;
      }
      // Finds the headquarters level that a player must have reached by the time all required
      // buildings stand. If one building needs headquarters 6 and the headquarters themselves are
      // wanted at 4, the result is 6, and the storage of that level must hold the cost.
      int headquarters = 1;
      for (size_t i = 0; i < level.RequireBuildings.size(); ++i) {
        const int wanted = level.RequireBuildingLevels[i];
        const BuildingInfo* building = BuildingInfo::mapInfo.Find(level.RequireBuildings[i]);
        if (!building) continue;
        if (wanted > building->MaxLv) {
          Report(level, "RequireBuildingLevels", "building {} ends at level {}, not {}",
                 building->id, building->MaxLv, wanted);
          continue;
        }
        const auto level_of = DataHelper::FindBuildingLevel(building->id, wanted);
        if (!level_of) continue;  // reported with its building
        const int needs = building->id == kHeadquarters ? wanted : level_of->require_headquarters;
        headquarters = std::max(headquarters, needs);
      }
      const int storage = StorageAt(headquarters);
      // Gold and food are each compared with the full storage, so looking at the larger of the two
      // is enough.
      if (std::max(level.NeedGold, level.NeedFood) > storage) {
        Report(level, "NeedGold", "costs {}, but no storage of that time holds more than {}",
               std::max(level.NeedGold, level.NeedFood), storage);
      }
    }
  }

  // Follows the requirements of a cell back to cells that have none. The set is passed by value,
  // so it holds just the cells on the way to this one: two branches may need the same cell, but a
  // cell that is met again on its own way waits for itself. If A needs B and B needs A, the second
  // visit to A gives false.
  bool CanOpen(int cell, std::set<int> waiting) {
    const ResearchPosInfo* row = ResearchPosInfo::mapInfo.Find(cell);
    if (!row || row->Child.empty() || !waiting.insert(cell).second) return false;
    // A cell is open once its first level can be researched, so requirements of higher levels
    // don't count here.
    const ResearchInfo* first = ResearchInfo::mapInfo.Find(row->Child[0]);
    if (first && first->RequireOtherResearch > 0) {
      const int other = cell_of_[first->RequireOtherResearch];
      if (!CanOpen(other, waiting)) return false;
    }
    // One open cell of the list is enough, and an empty list asks for nothing. This comes on top
    // of the research that the first level requires.
    return row->NeedAtleastOne.empty() ||
           std::any_of(row->NeedAtleastOne.begin(), row->NeedAtleastOne.end(),
                       [&](int other) { return CanOpen(other, waiting); });
  }

  void CheckHeroes() {
    std::map<int, std::set<int>> people;  // by kingdom
    for (const HeroInfo& hero : HeroInfo::mapInfo) {
      // Heroes without a positive SubID are no persons and take no part in these checks.
      if (hero.SubID <= 0) continue;
      people[hero.Kingdom].insert(hero.SubID);
      if (hero.SubID == 1) Report(hero, "SubID", "other lands never see who is person 1");
      if (hero.id > 137) Report(hero, "id", "portraits end at 137");
    }
    // Heroes are told apart by kingdom, so a link between two persons has to work in each kingdom
    // that has the first. If kingdom 2 has person 10 but not 12, a bond of 10 with 12 can't be
    // completed there. Kingdoms without the first person are passed over.
    const auto everywhere = [&](int person, int other, const auto& row, std::string_view column) {
      for (const auto& [kingdom, known] : people) {
        if (known.contains(person) && !known.contains(other)) {
          Report(row, column, "kingdom {} has person {}, but not {}", kingdom, person, other);
        }
      }
    };
    for (const CompanionInfo& bond : CompanionInfo::mapInfo) {
      if (bond.RequireHeroes.empty()) Report(bond, "RequireHeroes", "a bond needs somebody");
      for (const int other : bond.RequireHeroes)
        everywhere(bond.Hero, other, bond, "RequireHeroes");
    }
    for (const HeroSubIDInfo& person : HeroSubIDInfo::mapInfo) {
      // Someone who can be combined needs a list of materials, and each person in it must exist
      // wherever the result does.
      if (person.KetHop > 0 && person.MaterialID.empty()) {
        Report(person, "MaterialID", "can be combined, but of whom?");
      }
      for (const int other : person.MaterialID) everywhere(person.id, other, person, "MaterialID");
    }
    for (const HeroExpInfo& level : HeroExpInfo::mapInfo) {
      const HeroExpInfo* before = HeroExpInfo::mapInfo.Find(level.id - 1);
      // The experience must grow strictly; equal values are reported, too. The lowest level has
      // none below it and passes.
      if (before && before->Exp >= level.Exp)
        Report(level, "Exp", "is no more than one level below");
    }
  }

  void CheckCardChests() {
    for (const ItemInfo& chest : ItemInfo::mapInfo) {
      const bool great = chest.UseHandler == 31;  // without 13 and 16: events bring them
      if (!great && chest.UseHandler != 32) continue;
      // Collects the kingdoms that have at least one hero whom this chest can give, by the talent
      // in its first parameter. Kingdoms left out of the set would have a chest with nobody in it.
      std::set<int> lands;
      for (const HeroInfo& hero : HeroInfo::mapInfo) {
        if (hero.SubID <= 0 || (great && (hero.SubID == 13 || hero.SubID == 16))) continue;
        if (hero.Talent == chest.Params.ValueOr(0, 0)) lands.insert(hero.Kingdom);
      }
      for (const KingdomInfo& land : KingdomInfo::mapInfo) {
        if (lands.contains(land.id)) continue;
        Report(chest, "Params", "offers nobody of kingdom {}", land.id);
      }
    }
  }

  // Whatever is given or sold. Seals are on no market: without a gift nobody has one.
  void CheckGifts() {
    bool seals = false;
    // A gift begins with its kind and what is given; missing numbers count as 0. Seals have to be
    // noted before the return, since that line leaves for whatever is no card.
    const auto check = [&](const Table& table, int id, std::string_view column, const Ints& gift) {
      const int kind = gift.ValueOr(0, 0), what = gift.ValueOr(1, 0);
      seals |= kind == reward::kEquipment && EquipInfo::mapInfo.OrUnknown(what).Type == 6;
      if (kind != reward::kCard) return;
      for (const KingdomInfo& land : KingdomInfo::mapInfo) {
        // A card names a person, not a hero, and each kingdom has its own hero for that person.
        // The answer 0 means that this kingdom has none.
        if (DataHelper::HeroOnCard(land.id, what) != 0) continue;
        compiler_.Report(table.name, id, column,
                         fmt::format("kingdom {} has no person {} for this card", land.id, what));
      }
    };
    // Reward columns are found by their description, so a new table or column that is marked as a
    // reward is covered without a change here.
    for (const Table& table : All()) {
      for (const Column& column : table.columns) {
        if (column.meaning != Column::Reward) continue;
        table.rows->ForEach([&](const void* row) {
          const int id = *static_cast<const int32_t*>(row);
          // The cell is found by the column's offset from the start of the row. Its type must
          // agree with the column's kind: Ints holds one gift, and whatever else is marked as a
          // reward is read as a list of them.
          const void* cell = static_cast<const char*>(row) + column.offset;
          if (column.kind == Column::Ints) {
            return check(table, id, column.name, *static_cast<const Ints*>(cell));
          }
          for (const Ints& gift : *static_cast<const IntLists*>(cell)) {
            check(table, id, column.name, gift);
          }
        });
      }
    }
    if (!seals) compiler_.Report("EquipInfo", 37, "Type", "no table gives a seal");
  }

  void CheckEquipment() {
    for (const EquipInfo& piece : EquipInfo::mapInfo) {
      const bool seal = piece.Type == 6;
      if (seal != (piece.Kind > 6)) Report(piece, "Kind", "sets are 1 to 6, seals from 7 on");
      for (int star = 0; star <= (seal ? 0 : 5); ++star) {
        // Sets take six rows each, for 0 to 5 stars: kind 1 has rows 0 to 5, and kind 2 with 3
        // stars is row 9. Seals have a single row without stars, so kind 7 is row 46. The row's
        // own Kind and Star must say the same.
        const int id = seal ? piece.Kind + 39 : star + piece.Kind * 6 - 6;
        const StarInfo* row = StarInfo::mapInfo.Find(id);
        if (!row || row->Kind != piece.Kind || row->Star != star) {
          Report(piece, "Kind", "StarInfo {} must be its row with {} stars", id, star);
        }
      }
    }
    for (const QualityInfo& quality : QualityInfo::mapInfo) {
      if (quality.SellItemQuantity.size() != 4) {
        Report(quality, "SellItemQuantity", "four irons were expected");
      }
      // The list is read by the number of rebirths, from 0 to 6, so it needs at least seven
      // entries.
      if (quality.RebornStrategyPoints.size() < 7) {
        Report(quality, "RebornStrategyPoints", "0 to 6 rebirths were expected");
      }
    }
  }

  void CheckQuests() {
    for (const QuestInfo& quest : QuestInfo::mapInfo) {
      // What the first parameter means depends on the action: a building, a person or something
      // that isn't checked here. Without parameters it is 0.
      const int first = quest.Params.empty() ? 0 : quest.Params[0];
      const bool of_building =
          quest.Action == quest_action::kBuildingLevel || quest.Action == quest_action::kWorkers;
      if (of_building && !BuildingInfo::mapInfo.Contains(first)) {
        Report(quest, "Params", "BuildingInfo has no row {}", first);
      }
      if (quest.Action == quest_action::kHero && !HeroSubIDInfo::mapInfo.Contains(first)) {
        Report(quest, "Params", "HeroSubIDInfo has no row {}", first);
      }
      // The known actions are given as runs with both ends included; an action outside all of them
      // is one the code has no task for.
      if (std::ranges::none_of(quest_action::kAll, [&](const auto& run) {
            return run.first <= quest.Action && quest.Action <= run.second;
          })) {
        Report(quest, "Action", "there is no task {}", quest.Action);
      }
      if (quest.Need < 1) Report(quest, "Need", "a task asks for 1 at least");
      const int most = BuildingInfo::mapInfo.OrUnknown(first).MaxLv;
      // A building that doesn't exist has no highest level, and the test for more than 0 keeps it
      // from being reported a second time.
      if (quest.Action == quest_action::kBuildingLevel && quest.Need > most && most > 0) {
        Report(quest, "Need", "building {} ends at level {}, not {}", first, most, quest.Need);
      }
      CheckRing(quest);
    }
  }

  // A task that comes back after others is told once, where the lowest of them stands.
  void CheckRing(const QuestInfo& quest) {
    const auto& all = QuestInfo::mapInfo;
    const QuestInfo* next = all.Find(quest.Next);
    std::string others;
    // The walk goes on only while the numbers are above the quest's own, so of a ring just the
    // lowest member gets back to itself. For 3, 7, 5 and back to 3, quest 3 reports "leads to
    // itself, after 7, 5", while 5 and 7 stop early. The count ends a walk that falls into a ring
    // which the quest isn't part of.
    for (size_t i = 0; i < all.size() && next != nullptr && next->id > quest.id; ++i) {
      others += fmt::format("{} {}", others.empty() ? ", after" : ",", next->id);
      next = all.Find(next->Next);
    }
    if (next == &quest) Report(quest, "Next", "leads to itself{}", others);
  }

  // What is paid for must bring something. Rows that no screen shows may wait without.
  void CheckShops() {
    std::set<int32_t> shown;
    // ShopInfo also has rows that no screen offers; these lists from DataHelper are the ones whose
    // rows must sell something.
    for (const auto& ids : {DataHelper::ShopSpecialItems(), DataHelper::ShopResourceItems(),
                            DataHelper::ShopUpgradeItems(), DataHelper::VipAddTimeItems(),
                            DataHelper::VipAddExpItems(), DataHelper::SkipTimeItems(),
                            DataHelper::HeroAddExpItems()}) {
      shown.insert(ids.begin(), ids.end());
    }
    CheckGoods(ShopInfo::mapInfo, [&](int32_t id) { return shown.contains(id); });
    // Four places in the shop of each war.
    CheckGoods(TileBattleShopInfo::mapInfo, [](int32_t id) { return id <= 8; });
    CheckGoods(SaleOffInfo::mapInfo);
    CheckGoods(ExchangePetalShopInfo::mapInfo);
    CheckGoods(ExchangeBlossomShopInfo::mapInfo);
    CheckGoods(ChieuHienShopInfo::mapInfo);
    CheckGoods(LMShopInfo::mapInfo);
    CheckGoods(ArenaShopInfo::mapInfo);
    CheckGoods(ShopBinhLoanInfo::mapInfo);
    CheckGoods(EventTheLucMoiInfo::mapInfo);
    // Rewards of events are judged only if the event costs cash. Its first reward entry is the
    // number of a row in EventRewardInfo.
    std::set<int32_t> packs;
    for (const EventInfo& event : EventInfo::mapInfo) {
      if (event.NeedCash > 0) packs.insert(event.Rewards.ValueOr(0, 0));
    }
    CheckGoods(EventRewardInfo::mapInfo, [&](int32_t id) { return packs.contains(id); });
  }

  template <class Row>
  void CheckGoods(
      const Rows<Row>& shop,
      const std::function<bool(int32_t)>& is_shown = [](int32_t) { return true; }) {
    for (const Row& offer : shop) {
      // The third number of a reward is the amount. A missing one counts as 0, so a reward with
      // only a kind and a thing is reported. Of a list, just the first reward is looked at.
      if (is_shown(offer.id) && FirstOf(offer.Reward).ValueOr(2, 0) < 1) {
        Report(offer, "Reward", "sells nothing");
      }
    }
  }

  void CheckRealm() {
    for (const KingdomInfo& kingdom : KingdomInfo::mapInfo) {
      // Bonus i has value i, so the two lists must be equally long.
      if (kingdom.BonusIds.size() != kingdom.BonusValues.size()) {
        Report(kingdom, "BonusValues", "{} bonuses have {} values", kingdom.BonusIds.size(),
               kingdom.BonusValues.size());
      }
      if (kingdom.SoldierBonus.size() != 2) {
        Report(kingdom, "SoldierBonus", "a kind of soldiers and a percentage were expected");
      }
    }
    for (const WarlordTitleInfo& title : WarlordTitleInfo::mapInfo) {
      if (title.id > DataHelper::kTopLordLevel) {
        Report(title, "id", "no lord gets beyond level {}", DataHelper::kTopLordLevel);
      }
    }
    for (const EventInfo& pack : EventInfo::mapInfo) {
      if (pack.NeedLevel > DataHelper::kTopLordLevel) {
        Report(pack, "NeedLevel", "no lord gets beyond level {}", DataHelper::kTopLordLevel);
      }
    }
    // If distinct numbers all lie between 1 and the count of rows, there can be no gap: with 288
    // rows, a number 289 would mean that one below it is missing.
    const int count = static_cast<int>(LMResearchInfo::mapInfo.size());
    for (const LMResearchInfo& level : LMResearchInfo::mapInfo) {
      if (level.id < 1 || level.id > count || level.Type < 1 || level.Type > 18 ||
          level.Level < 0 || level.Level > 15) {
        Report(level, "id", "18 kinds at levels 0 to 15 must be numbered without a gap");
      }
    }
  }

  TableCompiler& compiler_;
  std::map<int, int> cell_of_;  // by research
  // Set when a row that code or battles need is lacking; Run then ends before the checks that
  // would trip over it.
  bool missing_ = false;
};

}  // namespace

void CheckRules(TableCompiler& compiler) {
  // All tables are loaded before DataHelper is prepared and before the first rule runs, since both
  // look from one table into others. The bytes are the same that Compile writes for the client, so
  // the checks see what the game will read.
  for (const Table& table : All()) {
    const std::string bytes = compiler.Bytes(table.name);
    ReadFile(table, {reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()});
  }
  DataHelper::Init();
  Rules(compiler).Run();
}

void CheckTexts(TableCompiler& compiler) {
  std::map<int, std::string_view> texts;
  for (const NumberedText& text : compiler.Texts()) texts[text.id] = text.text;
  // Arguments count from 0, so the highest placeholder must be below their number: with two
  // arguments, {2} is one too many. The set is sorted, which makes its last element the highest.
  // Callers use the returned set to look for arguments that the text leaves out.
  const auto check = [&](const auto& row, std::string_view column, int text, int arguments) {
    const std::set<int> used = Placeholders(texts[text]);
    if (!used.empty() && *used.rbegin() >= arguments) {
      compiler.Report(
          row.Describe().name, row.id, column,
          fmt::format("has no argument {{{}}}, it is given {}", *used.rbegin(), arguments));
    }
    return used;
  };

  for (const QuestInfo& quest : QuestInfo::mapInfo) {
    const bool special = std::ranges::count(kQuestsOfKingdoms, quest.id) > 0;
    // For the quests of kingdoms the client puts in one argument of its own, whatever the row
    // lists.
    const int given = special ? 1 : static_cast<int>(quest.DesParams.size());
    const std::set<int> used = check(quest, "Des", quest.Des, given);
    // A text that leaves out an argument hides something from the player. Achievements are allowed
    // to do so.
    if (static_cast<int>(used.size()) < given && quest.Line != quest_line::kAchievements) {
      compiler.Report("QuestInfo", quest.id, "Des",
                      fmt::format("shows {} of {} arguments", used.size(), given));
    }
  }
  for (const StrategyInfo& strategy : StrategyInfo::mapInfo) {
    const battle::Strategy* shown = battle::FindStrategy(strategy.id);
    // CheckStrategies has reported this row already.
    if (shown == nullptr) continue;
    int given = 0;
    for (const battle::Word word : shown->words) given += battle::ArgumentsOf(word);
    const std::set<int> used = check(strategy, "Effect", strategy.Effect, given);
    // A word that was added without its text would give all others a wrong number.
    int next = 0;
    for (const battle::Word word : shown->words) {
      // Each word takes the next numbers for its arguments. Words with 1, 0 and 2 arguments get
      // the ranges {0}, none, and {1} to {2}.
      const int first = std::exchange(next, next + battle::ArgumentsOf(word));
      // The two bounds differ if the text uses some number of the word's range. One of them is
      // enough, and words without arguments have nothing to show.
      if (used.lower_bound(first) != used.lower_bound(next) || first == next) continue;
      compiler.Report("StrategyInfo", strategy.id, "Effect",
                      fmt::format("doesn't tell what is given as {{{}}}", first));
    }
  }
  for (const TileBattleLogInfo& line : TileBattleLogInfo::mapInfo) {
    // The range keeps the index within kWarLog; lines with other numbers are not checked.
    if (line.id >= 1 && line.id <= 10) check(line, "text", line.text, kWarLog[line.id - 1]);
  }
}

// Writes down what the code expects: the runs of required rows, the words of each strategy with
// their argument counts, and the special quests and log lines. A change to any of these changes
// the text, while a change to the tables' figures does not.
std::string RowsOfCode() {
  std::string rows;
  for (const Required& need : kRequired) {
    rows += fmt::format("{} {}..{}\n", need.table, need.from, need.to);
  }
  for (int id = 1; id <= battle::CountStrategies(); ++id) {
    rows += fmt::format("StrategyInfo {}", id);
    // The strategy is used without a test, which relies on the battle code having one for each
    // number up to its count.
    for (const battle::Word word : battle::FindStrategy(id)->words) {
      rows += fmt::format(" {}/{}", static_cast<int>(word), battle::ArgumentsOf(word));
    }
    rows += '\n';
  }
  return rows + fmt::format("QuestInfo {}\nTileBattleLogInfo {}\n",
                            fmt::join(kQuestsOfKingdoms, " "), fmt::join(kWarLog, " "));
}

}  // namespace content
