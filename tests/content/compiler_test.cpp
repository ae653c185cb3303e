/*
 * Compiles small sheets written in the tests, and altered copies of the real content, and compares
 * the reports and the loaded values with what is expected. In the tests on sheets, one list of
 * problems goes from reading through compiling to the later checks, so slips come out in the order
 * in which those steps find them. Values are read after Load from the static mapInfo of a table,
 * which outlives a single test. The tests that start built tools do so through the shell, in
 * folders of their own under the temporary directory.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "form.h"
#include "names.h"
#include "rules.h"
#include "tables.h"
#include "tables/city.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "tables/shops.h"
#include "texts.h"

namespace content {

namespace {

// Compiles sheets written in a test, as if they were a file "t".
struct Compiled {
  // Reading comes first and may already add problems. The sheets are added one by one, and Compile
  // runs once after the last, so that a row can name one from a later sheet.
  explicit Compiled(std::string_view text) : compiler(tables::All(), problems) {
    for (Sheet& sheet : ReadSheets(text, "t", problems)) compiler.Add(std::move(sheet));
    compiler.Compile();
  }
  // Every table with what the client reads from its file.
  void Load() {
    // Goes through the tables that the game knows, not the sheets of the test, so a table without
    // a sheet must give readable bytes too.
    for (const tables::Table& table : tables::All()) {
      // Keeps the string alive for the call below, which gets only a view of its bytes.
      const std::string bytes = compiler.Bytes(table.name);
      EXPECT_TRUE(
          tables::ReadFile(table, {reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()}));
    }
  }
  std::vector<std::string> Lines() const {
    std::vector<std::string> lines;
    for (const view::Problem& problem : problems) lines.push_back(problem.Line());
    return lines;
  }
  // An unknown id gives an empty string, so a comparison with the wanted wording fails instead of
  // ending the test run.
  std::string Text(int id) const {
    for (const NumberedText& text : compiler.Texts()) {
      if (text.id == id) return text.text;
    }
    return "";
  }

  // Stands before the compiler because members are constructed in this order and the compiler is
  // given this list.
  Problems problems;
  TableCompiler compiler;
};

// Vàng is on purpose both resource 4 and item 8, so its bare name is ambiguous. These sheets take
// 14 lines, so what a test appends begins at t:15; a row added here moves the line numbers in the
// reports expected below.
constexpr std::string_view kGoods =
    "table\tResourceTypeInfo\nid\tName\n3\tGạo\n4\tVàng\n"
    "table\tItemInfo\nid\tName\n7\tTrà\n8\tVàng\n"
    "table\tEquipInfo\nid\tName\n5\tNón lá\n"
    "table\tHeroSubIDInfo\nid\tkey\n2\tYê\u0301t Kiêu\n";  // as some keyboards write ế

}  // namespace

// The row * gives defaults for cells that the other rows leave empty, and adds no row itself.
TEST(ContentCompiler, FillsRunsOfRowsByFormula) {
  Compiled compiled(
      "table\tFarmInfo\n"
      "id\tCostGold\tCostFood\tBuildTime\tIncFoodProfit\n"
      "*\t\t=CostGold / 2\t9\t0\n"
      "1..3\t=nice(1234 * id)\t\t=prev + i * 10\t\n"
      "4..8/4\t100\t7\t\t\n");
  ASSERT_EQ(compiled.Lines(), std::vector<std::string>());
  compiled.Load();
  const auto& farm = tables::FarmInfo::mapInfo;
  // 1..3 gives three rows and 4..8/4 gives 4 and 8, in steps of 4.
  ASSERT_EQ(farm.size(), 5u);
  // 1234 * 2 is 2468, which nice rounds to 2500. The default formula for CostFood then halves the
  // rounded price: 1250.
  EXPECT_EQ(farm[2].CostGold, 2500);
  EXPECT_EQ(farm[2].CostFood, 1250);
  // Here i counts from 0 and prev starts at 0, so the run gives 0, then 0 + 10, then 10 + 20.
  EXPECT_EQ(farm[3].BuildTime, 30);
  // A cell of the row itself wins over the formula in *, which would give 100 / 2 = 50.
  EXPECT_EQ(farm[8].CostFood, 7);
  EXPECT_EQ(farm[8].BuildTime, 9);
  EXPECT_EQ(farm[8].IncFoodProfit, 0);
}

// Names match however their accents are encoded: the reward writes Trà with a combining accent
// where the table has one letter, and Yết Kiêu the other way round.
TEST(ContentCompiler, TakesTextsRowsAndRewardsByName) {
  Compiled compiled(
      std::string(kGoods) +
      "table\tShopInfo\nid\tName\tReward\n"
      "9\tTúi [id + 1]\t5 resource Vàng; 2 Tra\u0300; Nón lá q3 l10 s2; 4 card Yết Kiêu\n"
      "table\tTeacherGiftInfo\nid\tResType\tResValue\n1\tGạo\t50\n");
  ASSERT_EQ(compiled.Lines(), std::vector<std::string>());
  compiled.Load();
  const tables::ShopInfo& bag = tables::ShopInfo::mapInfo[9];
  // The formula in brackets is computed for the row, here 9 + 1, and becomes part of the text.
  EXPECT_EQ(compiled.Text(bag.Name), "Túi 10");
  std::vector<std::vector<int>> rewards;
  for (const tables::Ints& reward : bag.Reward) rewards.emplace_back(reward.begin(), reward.end());
  // A reward begins with its kind, then the row, then the amount: 5 of resource 4 is {1, 4, 5}.
  // Equipment has no amount; its q, l and s follow the row instead, as in {3, 5, 3, 10, 2}.
  EXPECT_EQ(rewards,
            (std::vector<std::vector<int>>{{1, 4, 5}, {2, 7, 2}, {3, 5, 3, 10, 2}, {11, 2, 4}}));
  EXPECT_EQ(tables::TeacherGiftInfo::mapInfo[1].ResType, 3);
}

// The id of a text must depend on its table, row and column, not on its wording or its place in
// the list. The second sheet puts a row and a column before the same cell and rewords it, and the
// id taken from the first must still find it.
TEST(ContentCompiler, KeepsTheNumberOfATextWhenRowsAndWordsChange) {
  Compiled before("table\tItemInfo\nid\tName\n7\tTrà\n");
  Compiled after("table\tItemInfo\nid\tDescription\tName\n1\tMới\tLúa\n7\tThơm\tTrà xanh\n");
  EXPECT_EQ(after.Text(before.compiler.Texts()[0].id), "Trà xanh");
}

TEST(ContentCompiler, ReportsAllSlipsInOneRun) {
  Compiled compiled(std::string(kGoods) +
                    "table\tFarmInf\nid\n"
                    "table\tFarmInfo\nid\tCostGolt\tCostFood\tBuildTime\n"
                    "1\t\t3000000000\t=CostFod\n"
                    "1\t\t\t\n"
                    "x\t\t\t\n"
                    "2\t\t0\t=BuildTime + 1\n"
                    "3\t\t12a\t0\n"
                    "table\tTeacherGiftInfo\nid\tResType\n1\tGao\n2\t77\n"
                    "table\tShopInfo\nid\tReward\n1\t5 Vàng\n2\t1 Trá\n"
                    "table\tHeroSubIDInfo\nid\tMaterialID\n9\t" +
                    [] {
                      // One entry and 255 more make 256, the shortest list beyond the limit of
                      // 255.
                      std::string list = "2";
                      for (int i = 0; i < 255; ++i) list += ",2";
                      return list;
                    }() +
                    "\n");
  EXPECT_EQ(compiled.Lines(),
            (std::vector<std::string>{
                "t:15: there is no table FarmInf, did you mean \"FarmInfo\"?",
                "t:18: FarmInfo has no column CostGolt, did you mean \"CostGold\"?",
                "t:20: row 1 of FarmInfo stands already in t:19",
                "t:21: \"x\" is no id; 7, 1..30, 5..50/5 or * were expected",
                "t:19: FarmInfo 1, CostFood: 3000000000 does not fit 32 bits",
                "t:19: FarmInfo 1, BuildTime: formula \"CostFod\": nothing is named CostFod",
                "t:22: FarmInfo 2, BuildTime: BuildTime is computed from itself",
                "t:23: FarmInfo 3, CostFood: \"12a\" is no whole number",
                "t:34: HeroSubIDInfo 9, MaterialID: a list has at most 255 entries, this one has "
                "256",
                "t:30: ShopInfo 1, Reward: Vàng can be a row of ResourceTypeInfo or ItemInfo: "
                "write \"5 item Vàng\"",
                "t:31: ShopInfo 2, Reward: nothing that can be given is named Trá, did you mean "
                "\"Trà\"?",
                "t:26: TeacherGiftInfo 1, ResType: ResourceTypeInfo has no row named Gao, did you "
                "mean \"Gạo\"?",
                "t:27: TeacherGiftInfo 2, ResType: ResourceTypeInfo has no row 77",
            }));
}

// The head has three columns, so a row needs exactly two tabs, even where its last cells are
// empty. A tab too few or too many is reported at the last column that the row reaches or should
// end with.
TEST(ContentCompiler, ReadsNoFileWithALineInAnotherForm) {
  const struct {
    // An empty report means that the row is accepted.
    std::string_view rows, report;
  } slips[] = {
      {"1\t5\t9", ""},
      {"1\t9", "t:3: FarmInfo 1, CostGold: the row ends here, with 1 tabs in place of 2"},
      {"1\t5\t9\t",
       "t:3: FarmInfo 1, CostFood: the row doesn't end here, with 3 tabs in place of 2"},
      {"1\t5\t\xE1", "t:3: this is no UTF-8: save the file in that form"},
  };
  for (const auto& slip : slips) {
    Problems problems;
    ReadSheets(fmt::format("\xEF\xBB\xBFtable\tFarmInfo\nid\tCostGold\tCostFood\n{}\n", slip.rows),
               "t", problems);
    EXPECT_EQ(problems.empty() ? "" : problems[0].Line(), slip.report);
  }
}

// Also where it has saved the whole file so, with its remarks and heads.
TEST(ContentCompiler, ReadsQuotesAsASpreadsheetMeansThem) {
  // Outer quotes go only if they enclose the whole cell. Within them a doubled quote stands for
  // one, tabs and line breaks belong to the cell, and \r\n becomes \n. With text behind the
  // closing quote, or with no closing quote, the cell stays as written.
  const std::pair<std::string_view, std::string_view> cells[] = {
      {R"("Một, hai")", "Một, hai"},
      {R"("Nói ""có"" là được")", R"(Nói "có" là được)"},
      {"\"Một\tHai\r\nBa\"", "Một\tHai\nBa"},
      {R"("")", ""},
      {R"("Có" là được)", R"("Có" là được)"},
      {R"(<link="a">"Có"</link>)", R"(<link="a">"Có"</link>)"},
      {R"("Có)", R"("Có)"},
  };
  for (const auto& [written, read] : cells) {
    Problems problems;
    const auto sheets = ReadSheets(
        fmt::format("\"# Có, và không\"\n\"table\"\t\"T\"\r\n\"id\"\tName\n1\t{}\r\n\"2\"\tx\n",
                    written),
        "t", problems);
    ASSERT_EQ(sheets.size(), 1u);
    ASSERT_EQ(sheets[0].rows.size(), 2u) << written;
    EXPECT_EQ(sheets[0].rows[0].cells[1], read);
    EXPECT_EQ(sheets[0].rows[1].line, 5 + std::ranges::count(written, '\n'));
  }
}

// The shop asks for Trà, which no row is called any more. Only the empty name is reported, as the
// failed search merely follows from it.
TEST(ContentCompiler, BlamesNobodyForNamingARowThatLostItsName) {
  const Compiled compiled(
      "table\tItemInfo\nid\tName\n7\t\ntable\tShopInfo\nid\tReward\n1\t2 Trà\n");
  EXPECT_EQ(compiled.Lines(), std::vector<std::string>{"t:3: ItemInfo 7, Name: has no text"});
}

// Everything that names the lost item would be wrong, too.
TEST(ContentCompiler, EndsWithWhatIsReallyWrong) {
  namespace fs = std::filesystem;
  // The process id keeps test runs at the same time out of each other's folder.
  const fs::path folder = fs::temp_directory_path() / fmt::format("slip{}", getpid());
  fs::create_directories(folder);
  // With -s, cp makes symbolic links to the source files instead of copies. The path to look is
  // relative, so the test has to be started in the folder that holds tools.
  const std::string copy = fmt::format("cp -rs '{0}' {1}/content && tools/content/look {1}/out",
                                       CONTENT_SOURCE, folder.string());
  ASSERT_EQ(std::system(copy.c_str()), 0);
  // Gives back what the compiler writes to its error output. On the way it checks that tables.made
  // is there exactly when the run has succeeded, so a failed run leaves nothing that could be
  // taken for a result.
  const auto compile = [&] {
    const std::string call =
        fmt::format("cd {} && '{}' out 2>said", folder.string(), CONTENT_COMPILER);
    const bool worked = std::system(call.c_str()) == 0;
    EXPECT_EQ(fs::exists(folder / "out/tables.made"), worked);
    return ReadFile(folder / "said");
  };
  // What is written in a file in place of something else, or of all; without both the file is gone.
  const struct {
    std::string_view file, right, wrong, report;
  } slips[] = {
      {"tables/items.tsv", "\n1\t", "\n1", "content/tables/items.tsv:"},
      {"tables/quests.tsv", "QuestInfo", "\xFF\xFE", "content/tables/quests.tsv:"},
      {"tables/quests.tsv", "", "", "content/tables: no file here has the table QuestInfo\n"},
      {"story/intro.tsv", "", "", "content/story: no file here has the table Speaker, Story\n"},
      {"texts/help.tsv", "", "", "content/texts: no file here has the table Help\n"},
      {"art/names.tsv", "", "table\tPicture\nid\tname\tpicture\n*\titem1\ttea\n",
       "content/art/names.tsv:1: the table Picture has no rows\n"},
      {"art/out/items.json", "{", "", "content/art/out/items.json:"},
      {"tutorial/tutorial_quests.json", "{", "", "content/tutorial/tutorial_quests.json:"},
      {"ui/Theme.view", "gold-light=#F", "gold-light=#", "content/ui/Theme.view:"},
      {"texts/screens/shop.tsv", "\tMua hàng", "\tMua 🎉", "content/texts/screens/shop.tsv:"},
      {"tables/shops.tsv", "Thêm 10 điểm", "Thêm 🎉", "content/tables/shops.tsv:"},
  };
  for (const auto& slip : slips) {
    const fs::path file = folder / "content" / slip.file;
    std::string text = ReadFile(file);
    // Moves the link away before anything is written. Writing to the file in place would follow
    // the link and change the source content itself.
    fs::rename(file, folder / "right");
    if (!slip.right.empty() || !slip.wrong.empty()) {
      ASSERT_NE(text.find(slip.right), text.npos) << slip.right;
      // An empty string is found at 0, and with the length npos the replacement then takes the
      // whole text. Otherwise only the first place where it is found changes.
      const size_t length = slip.right.empty() ? text.npos : slip.right.size();
      WriteFile(file, text.replace(text.find(slip.right), length, slip.wrong));
    }
    const std::string said = compile();
    // A single line shows that the slip has brought no further reports with it.
    EXPECT_EQ(std::ranges::count(said, '\n'), 1) << said;
    EXPECT_TRUE(said.starts_with(slip.report)) << said;
    // Puts the link back over the altered file, so that the next slip is again the only one.
    fs::rename(folder / "right", file);
  }
  // Two views of the same name clash even in different folders and even if one is empty.
  WriteFile(folder / "content/ui/old/ShopUI.view", "");
  EXPECT_EQ(compile(),
            "content/ui/shop/ShopUI.view: ShopUI stands already in content/ui/old/ShopUI.view\n");
  fs::remove_all(folder / "content/ui/old");
  // No source makes this file. A run that succeeds must remove it from the output, and say
  // nothing.
  WriteFile(folder / "out/Settings/Former.json", "{}");
  EXPECT_EQ(compile(), "");
  EXPECT_FALSE(fs::exists(folder / "out/Settings/Former.json"));
  fs::remove_all(folder);
}

// Else nothing that is published would reach an installed game, or it would be misread there.
TEST(ContentForm, ChangesWithWhatCodeKnowsAndWithNothingElse) {
  // Builds the form from the three inputs that vary here and keeps the others fixed. It also
  // checks that they compile without a report, so that a case doesn't differ merely because it is
  // broken.
  const auto form = [](const std::string& events, const std::string& texts,
                       std::string_view guide) {
    Compiled compiled("table\tEventInfo\nid\tkey\tName\tNeedCash\n" + events);
    const auto sheets =
        ReadSheets("table\tClientText\nid\tname\targuments\tVI\n" + texts, "t", compiled.problems);
    const ClientTexts client = ReadClientTexts(sheets, compiled.problems);
    EXPECT_EQ(compiled.Lines(), std::vector<std::string>());
    return Form(compiled.compiler, {}, client, "{}", "", guide);
  };
  const std::string event = "3\tweek\tTuần\t5\n5\tyear\tNăm\t5\n",
                    text = "7\tpay\tname price\t{0}: {1}\n",
                    guide = R"({"Quests": [{"Id": 1, "Steps": [2]}]})";
  const struct {
    std::string events, texts, guide;
    // The first case reorders rows and JSON keys, changes wordings and prices, makes an argument
    // optional and adds an event without a key: the form stays. A new id for a key, another order
    // of arguments, a further text or another step in the guide changes it.
    bool same;
  } cases[] = {
      {"5\tyear\tNăm\t5\n3\tweek\tMỗi tuần\t9\n4\t\tTháng\t5\n", "7\tpay\tname? price\t{1} vàng\n",
       "{\"Quests\":\r\n[{\"Steps\": [ 2 ], \"Id\": 1}]}\r\n", true},
      {"4\tweek\tTuần\t5\n5\tyear\tNăm\t5\n", text, guide, false},
      {event, "7\tpay\tprice name\t{1}: {0}\n", guide, false},
      {event, "8\tpay\tname price\t{0}: {1}\n", guide, false},
      {event, text + "8\tfree\t\tBiếu\n", guide, false},
      {event, text, R"({"Quests": [{"Id": 1, "Steps": [3]}]})", false},
  };
  for (const auto& one : cases) {
    EXPECT_EQ(form(one.events, one.texts, one.guide) == form(event, text, guide), one.same)
        << one.texts << one.guide;
  }
}

// A text is reported if the whole of it is a name, with colour tags in the table left out of
// account. Trả vàng merely contains one and passes.
TEST(ClientTexts, AreNoNamesWrittenOutWhateverTheirColour) {
  Compiled compiled("table\tResourceTypeInfo\nid\tName\n3\tGạo\n4\t<color=gold>Vàng</color>\n");
  compiled.Load();
  const auto texts =
      ReadSheets("table\tClientText\nid\tname\tVI\n1\tfood\tGạo\n2\tpay\tTrả vàng\n3\tgold\tVàng\n",
                 "texts", compiled.problems);
  CheckNames(CONTENT_SOURCE "/ui/gallery", texts, compiled.compiler, compiled.problems);
  EXPECT_EQ(compiled.Lines(), (std::vector<std::string>{
                                  "texts:3: Gạo is the name of ResourceTypeInfo/3: ask NameOf",
                                  "texts:5: Vàng is the name of ResourceTypeInfo/4: ask NameOf",
                              }));
}

// Wherever the table stands, and whoever else has a key there.
TEST(ClientTexts, ComeWithTheIdsOfEvents) {
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / fmt::format("ids{}", getpid());
  WriteFile(folder / "src/a.cpp", "#include \"ids/events.h\"");
  WriteFile(folder / "a.tsv",
            "table\tEventInfo\nid\tkey\n3\tweek\ntable\tEventRewardInfo\nid\tkey\n1\tpack\n");
  WriteFile(folder / "b.tsv", "table\tEventInfo\nid\tkey\n5\tyear\n");
  WriteFile(folder / "c.tsv", "table\tShopInfo\nid\tCash\n1\n");  // a slip, for another to tell
  const std::string call =
      fmt::format("cd {} && '{}' out a.tsv b.tsv c.tsv", folder.string(), CLIENT_TEXTS);
  EXPECT_EQ(std::system(call.c_str()), 0);
  // The braces are part of what is sought, so the key pack from EventRewardInfo would fail the
  // test if it got in between them.
  EXPECT_THAT(ReadFile(folder / "out/ids/events.h"),
              testing::HasSubstr("{\n  kWeek = 3,\n  kYear = 5,\n}"));
  std::filesystem::remove_all(folder);
}

// Also behind what only looks like a remark.
TEST(ClientTexts, AreMissedWhereCodeAsksForThem) {
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / fmt::format("code{}", getpid());
  WriteFile(folder / "t.tsv", "table\tClientText\nid\tname\targuments\tVI\n1\tfree\t\tx\n");
  WriteFile(folder / "src/a.cpp.orig", "texts::InACopy");
  WriteFile(
      folder / "src/a.cpp",
      "// texts::InARemark \"\n/* texts::InAnother\n */ Say('\"', \"//\", texts::NotThere());\n");
  // The ! turns the failure of the tool into success, so 0 below means that it has refused.
  const std::string call =
      fmt::format("cd {} && ! '{}' out t.tsv 2>said", folder.string(), CLIENT_TEXTS);
  EXPECT_EQ(std::system(call.c_str()), 0);
  EXPECT_EQ(ReadFile(folder / "said"),
            "content/texts/screens: no text is named not_there, and src/a.cpp:3 needs it\n");
  std::filesystem::remove_all(folder);
}

// Each language is checked by itself: lost has {1} in EN, as {1:00}, but not in VI. In free, name?
// may be missing, so {1} alone is enough. The free id offered is 5, because 1 to 4 are in use,
// even by rows further down.
TEST(ClientTexts, NeedTheArgumentsThatTheyAreGiven) {
  Problems problems;
  const auto sheets = ReadSheets(
      "table\tClientText\nid\tname\targuments\tVI\tEN\n"
      "1\tlost\tname count\t{0}\t{0} {1:00}\n"
      "2\textra\tname\t{0} {1}\t\n"
      "2\tlost\t\tx\t\n"
      "3\tfree\tname? count\t{1}\t\n"
      "4\tBad Name\t\tx\t\n",
      "t", problems);
  // The texts themselves don't matter here, only the problems found on the way.
  ReadClientTexts(sheets, problems);
  std::vector<std::string> lines;
  for (const view::Problem& problem : problems) lines.push_back(problem.Line());
  EXPECT_EQ(lines, (std::vector<std::string>{
                       "t:3: lost has lost its argument {1}, count (write count? if it may be "
                       "left out)",
                       "t:4: extra has no argument {1}, it is given 1",
                       "t:5: text 2 stands already in t:4; 5 is free",
                       "t:5: lost is already the name of t:3",
                       "t:7: \"Bad Name\" is no name; write it like_this",
                   }));
}

}  // namespace content
