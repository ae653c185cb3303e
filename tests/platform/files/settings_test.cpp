/*
 * Writes a settings file with mistakes in it, reads it through Settings and compares both the
 * values and the log. A value of the wrong kind costs one line and gives the caller's fallback,
 * while a missing key gives the fallback silently.
 */
#include "platform/files/settings.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "platform/core/log.h"
#include "platform/files/files.h"

TEST(Settings, LoseOnlyWhatCantBeRead) {
  // The process number keeps test runs at the same time out of each other's folder.
  const auto folder = std::filesystem::temp_directory_path() / fmt::format("settings{}", getpid());
  std::filesystem::create_directories(folder);
  std::ofstream(folder / "Game.json")
      << R"({"frames": "sixty", "names": ["admin", 7, "quan"], "open": true, "farmes": 60,
             "camp": {"at": [1, 2], "to": [1], "form": 3}})";
  files::SetFolders({folder.string()});
  logging::TakeRecent();
  {
    // The block matters: keys that nobody asked for are reported when game is destroyed, so its
    // end must come before the log is taken. They therefore stand last in the list.
    const resources::Settings game("Game");
    EXPECT_EQ(game["frames"].Int(30), 30);
    EXPECT_EQ(game["names"].Texts(), (std::vector<std::string>{"admin", "quan"}));
    EXPECT_TRUE(game["open"].Bool());
    EXPECT_EQ(game["camp"]["at"].Point(), (Vec2{1, 2}));
    EXPECT_EQ(game["camp"]["to"].Point({5, 6}), (Vec2{5, 6}));
    EXPECT_EQ(game["open"]["wide"].Text(), "");
    EXPECT_EQ(game["none"]["deeper"].Number(0.5F), 0.5F);
  }
  files::SetFolders({});
  std::filesystem::remove_all(folder);
  std::vector<std::string> told;
  for (const logging::Line& line : logging::TakeRecent()) told.push_back(line.text);
  EXPECT_EQ(told, (std::vector<std::string>{
                      "Game: frames: expected a whole number, found a text",
                      "Game: names.2: expected a text, found a whole number",
                      "Game: camp.to: expected two numbers",
                      "Game: open: expected an object, found yes or no",
                      "Game: farmes: nobody asks for this",
                      "Game: camp.form: nobody asks for this",
                  }));
}
