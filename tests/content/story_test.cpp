/*
 * Checks stories written in the tests against the game's real tables and pictures. The fixture
 * compiles the tables once for each test, and ReportsOn can then be called repeatedly, each time
 * with a fresh list of problems and fresh texts. Besides the reports it leaves the texts and the
 * JSON of the last story in the fixture for closer checks.
 */
#include "story.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "rules.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace content {

namespace {

// The game's own tables and pictures, with another story.
struct Stories : testing::Test {
  Stories() : compiler(tables::All(), problems) {
    for (Sheet& sheet : ReadFolder(CONTENT_SOURCE "/tables", problems)) {
      compiler.Add(std::move(sheet));
    }
    compiler.Compile();
    CheckRules(compiler);
    // Drops what was said about the tables, so that the reports concern the story alone.
    problems.clear();
  }
  // Two heads and one speaker take five lines, so the first row of a story is s:6.
  std::vector<std::string> ReportsOn(const std::string& rows) {
    problems.clear();
    std::string text =
        "table\tSpeaker\nid\tname\nelder\tGià làng\n"
        "table\tStory\nid\ttype\twho\tplace\ttext\tresume\tnext\tscreen\ttarget\n";
    std::istringstream lines_of(rows);
    for (std::string row; std::getline(lines_of, row);) {
      // Nine columns need eight tabs. The missing ones are added here, so a test can end a row
      // after its last filled cell; it must not have more than eight.
      text += row.append(static_cast<size_t>(8 - std::ranges::count(row, '\t')), '\t') + '\n';
    }
    // VI is the only language, so wording[0] is the Vietnamese text.
    texts = {.languages = {"VI"}, .texts = {}};
    json = Story(ReadSheets(text, "s", problems), CONTENT_SOURCE, compiler, texts, problems);
    std::vector<std::string> lines;
    for (const view::Problem& problem : problems) lines.push_back(problem.Line());
    return lines;
  }

  Problems problems;
  TableCompiler compiler;
  ClientTexts texts;
  std::string json;
};

}  // namespace

// Names in braces become numbered arguments, and their ids follow in the same order: 62 for {0},
// 61 for {1}.
TEST_F(Stories, TakeNamesFromTheirTexts) {
  EXPECT_THAT(ReportsOn("1\tSelectKingdom\n"
                        "2\tTalk\tCao Lỗ\triver\t{Trưng Nhị} và {Trưng Trắc} đã tới.\n"),
              IsEmpty());
  EXPECT_EQ(texts.texts.back().wording[0], "{0} và {1} đã tới.");
  EXPECT_NE(json.find("\"MsgParams\": [\n    62,\n    61\n   ]"), std::string::npos) << json;
}

// An empty next leads to the row below. In the second story step 1 jumps to 3, so nothing reaches
// 2.
TEST_F(Stories, AreFollowedToTheirEnd) {
  EXPECT_THAT(ReportsOn("1\tTalk\telder\triver\tMột\t\t2\n2\tTalk\telder\t\tHai\t\t1\n"),
              ElementsAre("s:6: the story comes back here for ever"));
  EXPECT_THAT(ReportsOn("1\tTalk\telder\triver\tMột\t\t3\n2\tTalk\telder\t\tHai\n3\tFadeOut\n"),
              ElementsAre("s:7: the story never comes here"));
  EXPECT_THAT(ReportsOn("1\tFadeOut\t\t\t\t\t9\n"), ElementsAre("s:6: there is no step 9"));
}

// Reports on single rows come first, in order of lines, then those found by following the story;
// hence s:6 again after s:10. Before SelectKingdom the player may belong to any kingdom, so a
// speaker has to exist in each.
TEST_F(Stories, AskForWhatIsThere) {
  EXPECT_THAT(
      ReportsOn("1\tTalk\tĐinh Bộ Lĩnh\tmoon\t{realm}\n"
                "2\tTalkk\n"
                "3\tSelectKingdom\t\t\t\t4\n"
                "4\tTalk\telder\t\tBốn\n"
                "5\tClickUIRect\t\t\t\t\t\tNobodyUI\t0\n"),
      ElementsAre("s:6: kingdom 2 has no Đinh Bộ Lĩnh", "s:6: kingdom 3 has no Đinh Bộ Lĩnh",
                  "s:6: kingdom 4 has no Đinh Bộ Lĩnh", "s:6: kingdom 5 has no Đinh Bộ Lĩnh",
                  "s:6: there is no picture Intro/moon",
                  "s:7: there is no type Talkk, did you mean Talk?",
                  "s:10: there is no screen NobodyUI", "s:6: the player has no kingdom yet",
                  "s:6: the realm has no name yet",
                  "s:8: step 4, with which the story then goes on, needs a place"));
}

}  // namespace content
