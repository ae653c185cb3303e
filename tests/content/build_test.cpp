#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "sheet.h"

namespace content {

namespace fs = std::filesystem;

// A folder with tools/build and what ninja is to do there.
struct Builds : testing::Test {
  const fs::path folder = fs::temp_directory_path() / fmt::format("build{}", getpid());
  const fs::path play = folder / "build/play", made = play / "content/tables.made";

  void Prepare(std::string_view rules) {
    fs::create_directories(folder / "content");
    fs::create_directories(folder / "tools");
    fs::copy("tools/build", folder / "tools/build");
    WriteFile(play / "build.ninja", fmt::format("rule call\n  command = $what\n{}", rules));
  }
  bool Build(std::string_view target) const {
    const std::string call =
        fmt::format("{}/tools/build play {} >/dev/null 2>&1", folder.string(), target);
    return std::system(call.c_str()) == 0;
  }
  void TearDown() override { fs::remove_all(folder); }
};

// tools/publish would take what an earlier build has made. The next one must make it again, though
// nothing has changed since then.
TEST_F(Builds, LeaveNothingToPublishWhenTheyFailOrAreEnded) {
  // The last one ends tools/build, which has called ninja, which has called it.
  Prepare(
      "build content/tables.made: call\n  what = touch content/tables.made\n"
      "build fails: call\n  what = false\n"
      "build ended: call\n  what = kill $$(cut -d ' ' -f 4 /proc/$$PPID/stat); sleep 60\n");
  for (const char* other : {"fails", "ended"}) {
    EXPECT_TRUE(Build("content/tables.made"));
    EXPECT_TRUE(fs::exists(made)) << other;
    EXPECT_FALSE(Build(other));
    EXPECT_FALSE(fs::exists(made)) << other;
  }
}

TEST_F(Builds, MakeWhatIsGoneOrCameBackOrBelongsElsewhere) {
  Prepare(
      "build content/tables.made: call ../../content/price\n"
      "  what = cp ../../content/price content/tables.made\n"
      "build restored: call content/tables.made\n  what = mv ../../before ../../content/price\n");
  WriteFile(folder / "before", "5");
  fs::last_write_time(folder / "before", fs::file_time_type::clock::now() - std::chrono::hours(1));
  WriteFile(folder / "content/price", "777");
  EXPECT_TRUE(Build("restored"));  // while the build still runs
  EXPECT_EQ(ReadFile(made), "777");
  EXPECT_TRUE(Build("content/tables.made"));
  EXPECT_EQ(ReadFile(made), "5");

  fs::remove_all(play / "content");
  EXPECT_TRUE(Build("content/tables.made"));
  EXPECT_EQ(ReadFile(made), "5");

  const fs::path link = folder / "link", learnt = play / "corpus/learnt";
  fs::create_directory_symlink(folder, link);
  WriteFile(learnt, "");
  WriteFile(play / "CMakeCache.txt", "CMAKE_HOME_DIRECTORY:INTERNAL=" + link.string());
  EXPECT_TRUE(Build("content/tables.made"));
  WriteFile(play / "CMakeCache.txt", "CMAKE_HOME_DIRECTORY:INTERNAL=/elsewhere");
  EXPECT_FALSE(Build("content/tables.made"));  // there is nothing here to make it from
  EXPECT_FALSE(fs::exists(made));
  EXPECT_TRUE(fs::exists(learnt));
}

}  // namespace content
