#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "sheet.h"
#include "tables.h"

namespace content {

// A text of a screen, which code asks for by name and with arguments.
struct ClientText {
  int id = 0;
  std::string name;                    // not_enough
  std::vector<std::string> arguments;  // what {0}, {1} ... are
  std::vector<std::string> wording;    // by language, as the sheet's columns have them
  int line = 0;
  std::string file;
};

struct ClientTexts {
  std::vector<std::string> languages;  // "VI", "EN"
  std::vector<ClientText> texts;
};

// Checks numbers, names and that every argument is used and known.
ClientTexts ReadClientTexts(const std::vector<Sheet>& sheets, Problems& problems);

// The C++ name of a text: not_enough is NotEnough.
std::string CodeName(std::string_view name);

// The header by which code names the texts: texts::NotEnough(resource).
std::string ClientTextsHeader(const ClientTexts& texts);

// The numbers n of all {n} in a text.
std::set<int> Placeholders(std::string_view text);

// The few texts that the game has before its content: {"Rows":[{"Id":...,"Values":[...]}]}.
std::string ExtraTexts(const Sheet& sheet, Problems& problems);

}  // namespace content
