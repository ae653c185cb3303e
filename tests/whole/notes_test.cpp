#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <sstream>

namespace {

std::string ReadAll(const char* path) {
  std::ifstream file(path);
  return {std::istreambuf_iterator<char>(file), {}};
}

}  // namespace

// The example of docs/screens.md is taken from a screen that runs.
TEST(Notes, TheirExampleStandsInTheKit) {
  const std::string screen =
      "\n" + ReadAll("content/ui/kit/GiftsUI.view") + ReadAll("src/framework/gallery/gifts_ui.cpp");
  std::istringstream notes(ReadAll("docs/screens.md"));
  int lines = 0;
  bool inside = false;
  for (std::string line; std::getline(notes, line);) {
    inside = line.starts_with("    ") && (inside || line.find("GiftsUI time=") != line.npos);
    if (!inside && !line.starts_with("    UI_BIND(")) continue;
    ++lines;
    EXPECT_NE(screen.find("\n" + line.substr(4) + "\n"), screen.npos) << line;
  }
  EXPECT_GT(lines, 10);
}

// Whoever follows the notes through the game must find each place.
TEST(Notes, TheirRoadsLeadThroughFilesThatExist) {
  const std::string text = ReadAll("docs/roads.md");
  int places = 0;
  for (size_t at = text.find('`'); at != text.npos; at = text.find('`', at + 1)) {
    const size_t end = text.find('`', at + 1);
    const std::string word = text.substr(at + 1, end - at - 1);
    at = end;
    if (word.find('/') == word.npos) continue;
    ++places;
    EXPECT_TRUE(std::filesystem::exists(word) || std::filesystem::exists("src/" + word)) << word;
  }
  EXPECT_GT(places, 10);
}
