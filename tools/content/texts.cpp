/*
 * Reads sheets of texts into checked records and writes them out as a C++ header or as JSON.
 * ReadClientTexts gathers the records from several sheets, and ClientTextsHeader turns its result
 * into constants; ExtraTexts goes from one sheet straight to JSON. Both readers split argument
 * lists at white space and let CheckArguments compare them with the placeholders of each wording.
 * Mistakes are added to the caller's list while the work goes on, so the output may still hold
 * faulty rows, and only that list tells whether it is good to use.
 */
#include "texts.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <map>
#include <nlohmann/json.hpp>
#include <sstream>

#include "data/texts.h"

namespace content {

namespace {

// The test for an empty name has to come first, since name[0] is read right after it. not_enough
// and a2 pass; 2a, _a and Not don't.
bool IsName(std::string_view name) {
  return !name.empty() && name[0] >= 'a' && name[0] <= 'z' &&
         std::all_of(name.begin(), name.end(), [](char c) {
           return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '_';
         });
}

// Compares both ways. With two arguments, the wording "{0} of {2}" is reported twice: {2} has
// nothing to fill it, and {1} is never shown.
void CheckArguments(const ClientText& text, std::string_view wording, std::string_view file,
                    Problems& problems) {
  const std::set<int> used = Placeholders(wording);
  const int count = static_cast<int>(text.arguments.size());
  for (const int number : used) {
    if (number < count) continue;
    problems.push_back(
        {std::string(file), text.line,
         fmt::format("{} has no argument {{{}}}, it is given {}", text.name, number, count)});
  }
  for (int i = 0; i < count; ++i) {
    const std::string& argument = text.arguments[static_cast<size_t>(i)];
    // A question mark at the end of an argument's name marks it as one that a wording may leave
    // out.
    if (used.contains(i) || argument.ends_with('?')) continue;
    problems.push_back(
        {std::string(file), text.line,
         fmt::format("{} has lost its argument {{{}}}, {} (write {}? if it may be left out)",
                     text.name, i, argument, argument)});
  }
}

// The largest id of all sheets, so that one more is free in each of them. atoi makes 0 of a cell
// that doesn't begin with a number, which leaves the maximum as it is.
int LastId(const std::vector<Sheet>& sheets) {
  int last = 0;
  for (const Sheet& sheet : sheets) {
    const int id = sheet.Column("id");
    if (id < 0) continue;
    for (const SheetRow& row : sheet.rows) {
      last = std::max(last, std::atoi(row.cells[static_cast<size_t>(id)].c_str()));
    }
  }
  return last;
}

}  // namespace

// An underscore is dropped and raises the letter after it. A digit in that place stays as it is
// and uses up the raise: level_2_up gives Level2Up, but a_2b gives A2b.
std::string CodeName(std::string_view name) {
  std::string code;
  bool upper = true;
  for (const char c : name) {
    if (c == '_') {
      upper = true;
    } else {
      code += upper && c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c;
      upper = false;
    }
  }
  return code;
}

// Counts {0} and {0:...}, but neither {} nor {name}. "{1:d} of {12} and {1}" gives 1 and 12, as
// the set merges repeats.
std::set<int> Placeholders(std::string_view text) {
  std::set<int> numbers;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] != '{') continue;
    int number = 0;
    size_t end = i + 1;
    // The bound keeps the number at 9999 or less, so it can't overflow. Of {12345} only 1234 is
    // read; the 5 then stands where a brace or colon is needed, and nothing is counted.
    while (end < text.size() && text[end] >= '0' && text[end] <= '9' && number < 1000) {
      number = number * 10 + (text[end++] - '0');
    }
    if (end > i + 1 && end < text.size() && (text[end] == '}' || text[end] == ':')) {
      numbers.insert(number);
    }
  }
  return numbers;
}

ClientTexts ReadClientTexts(const std::vector<Sheet>& sheets, Problems& problems) {
  ClientTexts read;
  // Both maps outlive the loop over the sheets, so that a number or name used twice is found
  // across files too.
  std::map<int, std::string> ids;  // and where they stand
  std::map<std::string, std::string> names;
  for (const Sheet& sheet : sheets) {
    const auto report = [&](int line, std::string text) {
      problems.push_back({sheet.file, line, std::move(text)});
    };
    const int id = sheet.Column("id"), name = sheet.Column("name");
    // Every column from VI to the right is taken for a language, so the others must stand to its
    // left.
    const int arguments = sheet.Column("arguments"), first = sheet.Column("VI");
    if (id < 0 || name < 0 || arguments < 0 || first < 0) {
      report(sheet.line + 1, "the columns id, name, arguments and VI were expected");
      continue;
    }
    const std::vector<std::string> languages(sheet.columns.begin() + first, sheet.columns.end());
    // The first sheet with the expected columns sets the languages. Later ones need the same in
    // the same order, because a wording is known only by its position.
    if (read.languages.empty()) read.languages = languages;
    if (read.languages != languages) {
      report(sheet.line + 1, "other languages than in the files before");
      continue;
    }
    for (const SheetRow& row : sheet.rows) {
      const auto cell = [&](int column) { return row.cells[static_cast<size_t>(column)]; };
      ClientText text;
      text.line = row.line;
      text.file = sheet.file;
      text.name = cell(name);
      std::istringstream number(cell(id));
      // The number must fill the cell: "12" is read up to its end, while "12a" stops early. Zero,
      // negative numbers and those too large for an int are refused as well.
      if (!(number >> text.id) || text.id <= 0 || !number.eof()) {
        report(row.line, fmt::format("\"{}\" is no number of a text", cell(id)));
        continue;
      }
      if (!IsName(text.name)) {
        report(row.line, fmt::format("\"{}\" is no name; write it like_this", text.name));
        continue;
      }
      const std::string place = fmt::format("{}:{}", sheet.file, row.line);
      // try_emplace leaves an earlier entry alone, so each repeat is told where the first one
      // stands. If 5 and 9 are the ids and 5 comes again, 10 is offered. The row is kept all the
      // same.
      if (const auto [at, fresh] = ids.try_emplace(text.id, place); !fresh) {
        report(row.line, fmt::format("text {} stands already in {}; {} is free", text.id,
                                     at->second, LastId(sheets) + 1));
      }
      if (const auto [at, fresh] = names.try_emplace(text.name, place); !fresh) {
        report(row.line, fmt::format("{} is already the name of {}", text.name, at->second));
      }
      std::istringstream words(cell(arguments));
      for (std::string word; words >> word;) text.arguments.push_back(word);
      text.wording.assign(row.cells.begin() + first, row.cells.end());
      // Only the first language must have a wording. Empty ones in other languages are passed over
      // below, or each would be said to have lost its arguments.
      if (cell(first).empty()) report(row.line, fmt::format("{} has no wording", text.name));
      for (const std::string& wording : text.wording) {
        if (!wording.empty()) CheckArguments(text, wording, sheet.file, problems);
      }
      read.texts.push_back(std::move(text));
    }
  }
  std::ranges::sort(read.texts, {}, &ClientText::id);
  return read;
}

// Text 7 named not_enough with the argument resource becomes: inline constexpr ClientText<1>
// NotEnough{7};  // resource
std::string ClientTextsHeader(const ClientTexts& texts) {
  std::string out =
      "// Made from content/texts/screens.\n"
      "#pragma once\n\n#include \"data/client_text.h\"\n\nnamespace texts {\n\n";
  for (const ClientText& text : texts.texts) {
    std::string arguments;
    for (const std::string& each : text.arguments) {
      // Cuts the question mark off for the remark. Without one, find gives npos and substr keeps
      // the whole name.
      arguments += (arguments.empty() ? "" : ", ") + each.substr(0, each.find('?'));
    }
    out += fmt::format("inline constexpr ClientText<{}> {}{{{}}};", text.arguments.size(),
                       CodeName(text.name), text.id);
    out += arguments.empty() ? "\n" : fmt::format("  // {}\n", arguments);
  }
  return out + "\n}  // namespace texts\n";
}

std::string ExtraTexts(const Sheet& sheet, Problems& problems) {
  nlohmann::ordered_json rows = nlohmann::ordered_json::array();
  std::map<std::string, int> keys;
  for (const SheetRow& row : sheet.rows) {
    const std::string& key = row.cells[0];
    if (const auto [at, fresh] = keys.try_emplace(key, row.line); !fresh) {
      problems.push_back(
          {sheet.file, row.line, fmt::format("{} stands already in line {}", key, at->second)});
    }
    const int arguments = sheet.Column("arguments");
    // Made only so that CheckArguments can be used, which needs the name, the arguments and the
    // line.
    ClientText text{0, key, {}, {}, row.line};
    std::istringstream words(arguments < 0 ? "" : row.cells[static_cast<size_t>(arguments)]);
    for (std::string word; words >> word;) text.arguments.push_back(word);
    nlohmann::ordered_json values = nlohmann::ordered_json::array();
    // The order of kLanguages decides the order of the values, not that of the sheet's columns. A
    // missing column counts as an empty wording and still gets its place, so later values don't
    // move up.
    for (const std::string_view language : kLanguages) {
      const int column = sheet.Column(language);
      const std::string wording = column < 0 ? "" : row.cells[static_cast<size_t>(column)];
      if (wording.empty()) {
        problems.push_back(
            {sheet.file, row.line, fmt::format("{} has no wording in {}", key, language)});
      }
      CheckArguments(text, wording, sheet.file, problems);
      values.push_back(wording);
    }
    rows.push_back({{"Id", key}, {"Values", values}});
  }
  return nlohmann::ordered_json{{"Rows", rows}}.dump(1) + "\n";
}

}  // namespace content
