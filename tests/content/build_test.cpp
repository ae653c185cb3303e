#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "sheet.h"

namespace content {

// tools/publish would take what an earlier build has made. The next one must make it again, though
// nothing has changed since then.
TEST(Build, LeavesNothingToPublishWhenItFailsOrIsEnded) {
  namespace fs = std::filesystem;
  const fs::path folder = fs::temp_directory_path() / fmt::format("build{}", getpid());
  const fs::path play = folder / "build/play", made = play / "content/tables.made";
  fs::create_directories(folder / "content");
  fs::create_directories(folder / "tools");
  fs::copy("tools/build", folder / "tools/build");
  // The last one ends tools/build, which has called ninja, which has called it.
  WriteFile(play / "build.ninja",
            "rule call\n  command = $what\n"
            "build content/tables.made: call\n  what = touch content/tables.made\n"
            "build fails: call\n  what = false\n"
            "build ended: call\n  what = kill $$(cut -d ' ' -f 4 /proc/$$PPID/stat); sleep 60\n");
  const auto build = [&](std::string_view target) {
    const std::string call =
        fmt::format("{}/tools/build play {} >/dev/null 2>&1", folder.string(), target);
    return std::system(call.c_str()) == 0;
  };
  for (const char* other : {"fails", "ended"}) {
    EXPECT_TRUE(build("content/tables.made"));
    EXPECT_TRUE(fs::exists(made)) << other;
    EXPECT_FALSE(build(other));
    EXPECT_FALSE(fs::exists(made)) << other;
  }
  fs::remove_all(folder);
}

}  // namespace content
