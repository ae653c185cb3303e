#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>
#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

namespace {

std::string ReadAll(const std::filesystem::path& path) {
  std::string text(std::filesystem::file_size(path), '\0');
  std::ifstream(path, std::ios::binary)
      .read(text.data(), static_cast<std::streamsize>(text.size()));
  return text;
}

// Names in two parts or more, as classes and functions have them: LikeThis.
std::vector<std::string_view> NamesIn(std::string_view text) {
  std::vector<std::string_view> names;
  const auto is_small = [](char letter) { return letter >= 'a' && letter <= 'z'; };
  const auto is_capital = [](char letter) { return letter >= 'A' && letter <= 'Z'; };
  for (size_t at = 0; at < text.size(); ++at) {
    const size_t begin = at;
    int small = 0, capitals = 0;
    for (; at < text.size(); ++at) {
      if (is_small(text[at])) {
        ++small;
      } else if (is_capital(text[at])) {
        ++capitals;
      } else if (text[at] != '_' && (text[at] < '0' || text[at] > '9')) {
        break;
      }
    }
    const bool is_name = small > 1 && capitals > 1 && is_capital(text[begin]);
    if (is_name) names.push_back(text.substr(begin, at - begin));
  }
  return names;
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

// Whoever follows the notes must find what they name: files, classes, functions, settings. They
// stand in backticks; words in capitals only (`calls/SUBJECT.h`) are for the reader to fill in.
TEST(Notes, TheyNameOnlyWhatIsThere) {
  std::set<std::string> files;
  std::unordered_set<std::string> names;
  for (const char* folder :
       {"src", "schema", "realm", "tests", "tools", "bench", "content/ui", "content/settings"}) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
      if (!entry.is_regular_file()) continue;
      files.insert("/" + entry.path().generic_string());
      names.insert(entry.path().stem());
      const std::string text = ReadAll(entry.path());
      for (const std::string_view name : NamesIn(text)) names.emplace(name);
    }
  }
  // A header may be made of what the schema says.
  const auto is_there = [&](const std::string& path) {
    const std::string made = "/schema/" + path.substr(0, path.rfind('.')) + ".schema";
    return files.contains(made) || std::ranges::any_of(files, [&](const std::string& file) {
             return file.ends_with("/" + path);
           });
  };
  std::vector<std::filesystem::path> notes = {"README.md", "realm/README.md"};
  for (const auto& entry : std::filesystem::directory_iterator("docs")) {
    // The schema's notes add fields to it that nobody needs.
    if (entry.path().extension() == ".md" && entry.path().stem() != "schema") {
      notes.push_back(entry.path());
    }
  }
  int found = 0;
  for (const auto& note : notes) {
    SCOPED_TRACE(note);
    std::istringstream lines(ReadAll(note));
    for (std::string line; std::getline(lines, line);) {
      if (line.starts_with("    ")) continue;
      for (size_t at = line.find('`'); at != line.npos; at = line.find('`', at + 1)) {
        const size_t end = std::min(line.find('`', at + 1), line.size());
        const std::string named = line.substr(at + 1, end - at - 1);
        at = end;
        const std::string path = named.substr(named.rfind(' ') + 1);
        const std::string file = path.substr(path.rfind('/') + 1);
        if (file.ends_with(".h") || file.ends_with(".cpp") || file.ends_with(".view")) {
          const bool is_filled_in = std::ranges::any_of(file.substr(0, file.find('.')), islower);
          if (is_filled_in && ++found) EXPECT_TRUE(is_there(path)) << named;
          continue;
        }
        for (const std::string_view name : NamesIn(named)) {
          ++found;
          EXPECT_TRUE(names.contains(std::string(name))) << named;
        }
      }
    }
  }
  EXPECT_GT(found, 300);
}
