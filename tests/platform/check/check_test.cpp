/*
 * Feeds small invented templates, sources and folders to the checks of the view library and
 * compares the problems they report. The folder tests write their files below the temporary
 * directory, run one check on them and remove them before the first ASSERT, which would leave the
 * test at once and skip the removal.
 */
#include "platform/check/check.h"

#include <fmt/format.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "platform/core/world.h"
#include "platform/files/files.h"
#include "platform/view/bind.h"
#include "platform/view/templates.h"

namespace {

// Both operations are bound, but no template in these tests calls them.
class Bridge : public Component {
 public:
  void Cross() {}
  void Guard() {}
  Ref<Object> gate;
};
UI_BIND(Bridge, gate, Cross, Guard)

}  // namespace

TEST(Check, FindsTagsThatAreNotClosed) {
  const struct {
    const char* text;
    const char* problem;
  } cases[] = {
      {"<b>Nỏ <color=#C8402E>Liên Châu</color></b> <sprite=2> a<b", ""},
      {"<b>Nỏ", "<b> is never closed"},
      {"<b><i>Nỏ</b></i>", "</b> closes nothing that is open there"},
      {"3 < 4 > 2", ""},
      {"<color=ember>Nỏ</color>", "there is no colour ember"},
  };
  // An empty problem means that the text passes, as it does for a < that opens no tag.
  for (const auto& row : cases) EXPECT_EQ(view::MarkupProblem(row.text), row.problem) << row.text;
}

TEST(Check, FindsFieldsThatTheBindingForgotAndOperationsWithoutAUser) {
  World world;
  view::SetTemplateText("Bridge", "Box Bridge\n  Box gate\n  Box guard\n    Box lamp\n");
  // The process number in the name keeps test runs side by side out of each other's files.
  const auto folder = std::filesystem::temp_directory_path() / fmt::format("check{}", getpid());
  std::filesystem::create_directories(folder);
  // Only lamp is both a field here and a name in the template without being bound or filled. The
  // word guard is a mere parameter, and own, taken and found get their values in bridge.cpp. There
  // lamp is compared, which doesn't count as filling it.
  std::ofstream(folder / "bridge.h") << "class Bridge : public Component {\n"
                                        "  Ref<Object> gate;\n"
                                        "  Maybe<Label> lamp, own;\n"
                                        "  Ref<Label> taken, found;\n"
                                        "  Ref<Object> Find(int guard);\n"
                                        "};\n";
  std::ofstream(folder / "bridge.cpp") << "void Bridge::Open() { own = Find(1); Use(lamp == own); }"
                                          "Bridge::Bridge() : taken(Find(2)), found{nullptr} {}";
  const std::vector<view::Problem> problems = view::CheckForgottenFields(folder.string());
  std::filesystem::remove_all(folder);
  ASSERT_EQ(problems.size(), 1u);
  EXPECT_EQ(problems[0].line, 3);
  EXPECT_EQ(problems[0].text, "UI_BIND(Bridge) forgot \"lamp\": nothing fills it");
  EXPECT_EQ(view::UncalledOperations(),
            (std::vector<std::string>{"Bridge::Cross", "Bridge::Guard"}));
}

TEST(Check, FindsPathsThatLeadNowhere) {
  World world;
  view::SetTemplateText("Bridge", "Box Bridge\n");
  const auto folder = std::filesystem::temp_directory_path() / fmt::format("paths{}", getpid());
  std::filesystem::create_directories(folder / "Sounds");
  std::ofstream(folder / "Sounds/horn.ogg") << "";
  // The first line has to pass: a template by its name, a sound without its ending, and a path
  // with a gap that is filled at run time. In the second, Sounds/ passes as a folder, and the
  // other two lead nowhere.
  std::ofstream(folder / "bridge.cpp") << "Open(\"UI/Bridge\", \"Sounds/horn\", \"art/{}.png\");\n"
                                          "Open(\"UI/Brigde\", \"Sounds/\", \"art/bridge\");\n";
  files::SetFolders({folder.string()});
  const std::vector<view::Problem> problems = view::CheckPaths(folder.string());
  // The folders are a setting outside this test, so they are put back before a check can end it.
  files::SetFolders({});
  std::filesystem::remove_all(folder);
  ASSERT_EQ(problems.size(), 2u);
  EXPECT_TRUE(problems[0].Line().ends_with("bridge.cpp:2: there is no \"UI/Brigde\""));
  EXPECT_EQ(problems[1].text, "there is no \"art/bridge\"");
}
