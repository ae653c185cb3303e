/*
 * Puts one wrong cell into the game's real tables and expects the rules to report it. ReportsOn
 * reads the tables anew for each slip, changes the cell, compiles and then runs both checks, so
 * slips don't affect each other. The expected reports contain ids and limits from the real
 * content, so a change there can call for a change here.
 */
#include "rules.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tables/city.h"

namespace content {

namespace {

// The game's own tables, with one slip.
struct Slip {
  std::string_view table;
  int row;  // the first row that begins with this id
  std::string_view column;
  std::string_view cell;
  std::string_view report;
};

// Gives back the reports without file and line, so rows may move within the tables without
// breaking the test.
std::vector<std::string> ReportsOn(const Slip& slip) {
  Problems problems;
  TableCompiler compiler(tables::All(), problems);
  bool made = false;
  for (Sheet& sheet : ReadFolder(CONTENT_SOURCE "/tables", problems)) {
    // -1 stands both for another table and for a column that this sheet lacks; its rows are then
    // left alone.
    const int column = sheet.table == slip.table ? sheet.Column(slip.column) : -1;
    for (SheetRow& row : sheet.rows) {
      const auto run = ReadRun(row.cells[0]);
      // Only the first match changes. A run counts by its first id: for FarmInfo 1 the formula
      // goes into whatever run begins with 1, and the report can then name row 7.
      if (made || column < 0 || !run || run->from != slip.row) continue;
      // Has to happen before the sheet is moved into the compiler.
      row.cells[static_cast<size_t>(column)] = slip.cell;
      made = true;
    }
    compiler.Add(std::move(sheet));
  }
  // Tells a slip that has found no cell from a rule that has kept silent.
  EXPECT_TRUE(made) << slip.table;
  compiler.Compile();
  CheckRules(compiler);
  CheckTexts(compiler);
  std::vector<std::string> lines;
  for (const view::Problem& problem : problems) lines.push_back(problem.text);
  return lines;
}

}  // namespace

// The tables named in a report are often not those with the slip: a changed Talent in HeroInfo
// shows up at an item that then offers nobody.
TEST(ContentRules, FindWhatLeadsNowhere) {
  const Slip slips[] = {
      {"FarmInfo", 1, "CostGold", "=if(id == 7, 900000, 1)",
       "FarmInfo 7, CostGold: costs 900000, but no storage of that time holds more than 600000"},
      {"HQBuildingInfo", 1, "NeedWarlordLv", "=id",
       "HQBuildingInfo 16, NeedWarlordLv: no lord gets beyond level 15"},
      {"WarlordTitleInfo", 15, "id", "15..16",
       "WarlordTitleInfo 16, id: no lord gets beyond level 15"},
      {"BuildingInfo", 6, "MaxLv", "26",
       "QuarryInfo 26, id: QuarryInfo can reach level 26, but there is no row for 26"},
      {"ResearchPosInfo", 44, "NeedAtleastOne", "44",
       "ResearchPosInfo 44, NeedAtleastOne: can never open: it waits for itself"},
      {"HeroInfo", 66, "SubID", "Phùng Hưng",
       "CompanionInfo 1, RequireHeroes: kingdom 1 has person 61, but not 62"},
      {"HeroSubIDInfo", 2, "id", "1", "HeroInfo 2, SubID: other lands never see who is person 1"},
      {"HeroInfo", 50, "Talent", "4", "ItemInfo 21, Params: offers nobody of kingdom 5"},
      {"ChieuHienShopInfo", 2, "Reward", "1 card Yết Kiêu",
       "ChieuHienShopInfo 2, Reward: kingdom 1 has no person 34 for this card"},
      {"PvEChestInfo", 18, "Gift", "1 Vàng", "EquipInfo 37, Type: no table gives a seal"},
      {"EventInfo", 13, "NeedLevel", "16", "EventInfo 13, NeedLevel: no lord gets beyond level 15"},
      {"GuildFuncInfo", 3, "id", "4", "GuildFuncInfo 3, id: the client needs this row"},
      {"StrategyInfo", 7, "Effect", "{0}: {1} còn {2}, mất {3}. {5}",
       "StrategyInfo 7, Effect: doesn't tell what is given as {4}"},
      {"QuestInfo", 1, "Des", "Nâng lên cấp {1}.",
       "QuestInfo 1, Des: has no argument {1}, it is given 1"},
      {"QuestInfo", 1, "Des", "", "QuestInfo 1, Des: has no text"},
      {"QuestInfo", 1, "Next", "914", "QuestInfo 1, Next: QuestInfo has no row 914"},
      {"QuestInfo", 1, "Params", "99", "QuestInfo 1, Params: BuildingInfo has no row 99"},
      {"QuestInfo", 28, "Next", "28", "QuestInfo 28, Next: leads to itself"},
      {"QuestInfo", 14, "Next", "3", "QuestInfo 3, Next: leads to itself, after 14"},
      {"QuestInfo", 1, "Action", "99", "QuestInfo 1, Action: there is no task 99"},
      {"QuestInfo", 1, "Need", "31", "QuestInfo 1, Need: building 2 ends at level 30, not 31"},
      {"QuestInfo", 1, "Need", "0", "QuestInfo 1, Need: a task asks for 1 at least"},
      {"ShopInfo", 20, "Cash", "", "ShopInfo 20, Cash: is empty: write 0 for none"},
      {"ShopInfo", 20, "Cash", "-5", "ShopInfo 20, Cash: -5 is less than nothing"},
      {"ShopInfo", 20, "Reward", "0 Lục thiết", "ShopInfo 20, Reward: sells nothing"},
      {"LMShopInfo", 1, "Reward", "", "LMShopInfo 1, Reward: sells nothing"},
      {"EventRewardInfo", 54, "Reward", "", "EventRewardInfo 54, Reward: sells nothing"},
      {"HeroInfo", 1, "Kingdom", "0", "HeroInfo 1, Kingdom: KingdomInfo has no row 0"},
  };
  for (const Slip& slip : slips) {
    // One wrong cell can break several rules, so other reports are allowed beside the expected
    // one.
    EXPECT_THAT(ReportsOn(slip), testing::Contains(slip.report)) << slip.table;
  }
}

}  // namespace content
