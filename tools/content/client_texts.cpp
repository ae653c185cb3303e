// client_texts OUT SHEET.tsv ...: what code calls the client texts, in a header for each file, and
// the events that have a key, by which it knows their ids. Templates have all texts in names.h.
#include <fmt/format.h>

#include <algorithm>
#include <exception>
#include <filesystem>
#include <map>
#include <set>
#include <span>

#include "texts.h"

namespace {

// events::kWeek is 3.
std::string EventIds(const std::vector<content::Sheet>& sheets) {
  std::string ids;
  for (const content::Sheet& sheet : sheets) {
    // Column is negative for a missing column, but main passes only sheets that have this one.
    const auto key = static_cast<size_t>(sheet.Column("key"));
    for (const content::SheetRow& row : sheet.rows) {
      // A row without a key gets no name in code. The first cell of the others is their id.
      if (row.cells[key].empty()) continue;
      ids += fmt::format("  k{} = {},\n", content::CodeName(row.cells[key]), row.cells[0]);
    }
  }
  return fmt::format(
      "// Made from the table EventInfo.\n#pragma once\n\n#include <cstdint>\n\n"
      "namespace events {{\n\nenum Id : int32_t {{\n{}}};\n\n}}  // namespace events\n",
      ids);
}

// NotEnough stands as not_enough in its sheet.
std::string SheetName(std::string_view code) {
  // Each capital gets its own underscore, except at the start: HPBar becomes h_p_bar.
  std::string name;
  for (const char c : code) {
    const bool is_capital = c >= 'A' && c <= 'Z';
    if (is_capital && !name.empty()) name += '_';
    name += is_capital ? static_cast<char>(c - 'A' + 'a') : c;
  }
  return name;
}

// Remarks become blanks, so that all else keeps its line.
std::string WithoutRemarks(std::string code) {
  // Stops at each quote or slash. A quoted text is skipped whole, with a backslash taking the next
  // character along, so that a // within it stays. A lone slash is simply passed.
  for (size_t at = 0; (at = code.find_first_of("\"/", at)) < code.size(); ++at) {
    const std::string_view all = code, before = all.substr(0, at), rest = all.substr(at);
    if (rest.starts_with("//") || rest.starts_with("/*")) {
      const std::string_view mark = rest[1] == '/' ? "\n" : "*/";
      const size_t end = std::min(rest.find(mark, 2), rest.size());
      const auto in_line = [](char c) { return c != '\n'; };
      std::ranges::replace_if(std::span(code).subspan(at, end), in_line, ' ');
      // Lands on the last character of the mark, and the loop steps past it. In "a // b\nc" the
      // remark is at 2 and 4 long, so at becomes 6, the line break.
      at += end + mark.size() - 1;
    } else if (rest[0] == '"' && !before.ends_with('\'') && !before.ends_with('\\')) {
      // What a text says is no remark. The letter '"' begins none.
      while (++at < code.size() && code[at] != '"' && code[at] != '\n') at += code[at] == '\\';
    }
  }
  return code;
}

using Headers = std::map<std::string, std::string>;  // by their place, "texts/shop.h"

// What code asks for and no sheet has: the compiler would tell of the code alone.
void CheckCode(const Headers& headers, const std::set<std::string>& texts,
               content::Problems& problems) {
  // Headers that code includes and no sheet makes. A set, so that each is told once, with the
  // first file found to need it.
  std::set<std::string> gone;
  content::Problems unknown;
  // The path is relative, so the program has to be started in the folder that holds src.
  for (const auto& entry : std::filesystem::recursive_directory_iterator("src")) {
    const std::string file = entry.path().generic_string();
    if (!entry.is_regular_file() || !(file.ends_with(".cpp") || file.ends_with(".h"))) continue;
    const std::string code = WithoutRemarks(content::ReadFile(file));
    // Calls check with the name that follows each mark and its line, counted from 1. Line breaks
    // survive WithoutRemarks, so the line is that of the file. At the end of the code the string
    // gives a null character, which ends the name.
    const auto each = [&code](std::string_view mark, const auto& check) {
      for (size_t at = code.find(mark); at != code.npos; at = code.find(mark, at)) {
        at += mark.size();
        size_t end = at;
        while (std::isalnum(static_cast<unsigned char>(code[end])) || code[end] == '_') ++end;
        check(code.substr(at, end - at), std::ranges::count(code.substr(0, at), '\n') + 1);
      }
    };
    for (const std::string_view folder : {"texts", "ids"}) {
      each(fmt::format("#include \"{}/", folder), [&](const std::string& subject, auto) {
        const std::string header = fmt::format("{}/{}.h", folder, subject);
        // A header that is made leaves before the insert, so gone holds only missing ones.
        if (headers.contains(header) || !gone.insert(header).second) return;
        if (folder == "texts") {
          problems.push_back({fmt::format("content/texts/screens/{}.tsv", subject), 0,
                              fmt::format("this file is gone, and {} needs it", file)});
        } else {
          problems.push_back({"content/tables", 0,
                              fmt::format("no EventInfo here has a key, and {} needs it", file)});
        }
      });
    }
    each("texts::", [&](const std::string& name, auto line) {
      // Names with a small k, such as kNames, belong to the headers themselves and are no texts.
      if (name.starts_with('k') || texts.contains(name)) return;
      unknown.push_back(
          {"content/texts/screens", 0,
           fmt::format("no text is named {}, and {}:{} needs it", SheetName(name), file, line)});
    });
  }
  // With a whole sheet gone, all its texts would be unknown too and would bury the real cause.
  // They are told only when every header is there.
  if (gone.empty()) problems.insert(problems.end(), unknown.begin(), unknown.end());
}

// Whether there are none.
bool Tell(const content::Problems& problems) {
  // Prints all problems, not just the first, so that one run shows them together.
  for (const view::Problem& problem : problems) fmt::print(stderr, "{}\n", problem.Line());
  return problems.empty();
}

}  // namespace

// Gives 2 for wrong arguments and 1 for problems or an exception. All headers are built in memory
// and written only when nothing was found.
int main(int argc, char** argv) {
  if (argc < 3) {
    fmt::print(stderr, "client_texts OUT SHEET.tsv ...\n");
    return 2;
  }
  try {
    content::Problems problems;
    std::vector<content::Sheet> sheets, events;
    Headers headers;
    for (int i = 2; i < argc; ++i) {
      // Kept apart for each file, since only then is it known which tables it holds. A file that
      // yields no sheet at all has its problems told as well.
      content::Problems found;
      auto read = content::ReadSheets(content::ReadFile(argv[i]), argv[i], found);
      // What is wrong with other tables holds up no code: their own compiler tells it.
      if (read.empty() || std::ranges::any_of(read, [](const content::Sheet& sheet) {
            return sheet.table == "ClientText" || sheet.table == "EventInfo";
          })) {
        problems.insert(problems.end(), found.begin(), found.end());
      }
      for (auto& sheet : read) {
        if (sheet.table == "ClientText") {
          sheets.push_back(std::move(sheet));
        } else if (sheet.table == "EventInfo" && sheet.Column("key") >= 0) {
          events.push_back(std::move(sheet));
        }
      }
    }
    if (!events.empty()) headers["ids/events.h"] = EventIds(events);
    // Reads all sheets together for the problems alone. The texts are read again below, one sheet
    // at a time, as each gets its own header.
    content::ReadClientTexts(sheets, problems);
    if (!Tell(problems)) return 1;
    std::string names;
    std::set<std::string> known;
    for (const content::Sheet& sheet : sheets) {
      // A sheet shop.tsv becomes texts/shop.h.
      const std::string subject = std::filesystem::path(sheet.file).stem().string();
      const content::ClientTexts texts = content::ReadClientTexts({sheet}, problems);
      headers[fmt::format("texts/{}.h", subject)] = content::ClientTextsHeader(texts);
      for (const content::ClientText& text : texts.texts) {
        known.insert(content::CodeName(text.name));
        // A text with arguments is known to the check of the code but stays out of names.h.
        if (!text.arguments.empty()) continue;
        names += fmt::format("    {{\"{}/{}\", {}}},\n", subject, text.name, text.id);
      }
    }
    headers["texts/names.h"] =
        "// Made from content/texts/screens: what templates can name.\n#pragma once\n\n"
        "#include <string_view>\n#include <utility>\n\nnamespace texts {\n\n"
        "inline constexpr std::pair<std::string_view, int> kNames[] = {\n" +
        names + "};\n\n}  // namespace texts\n";
    // Needs the full set of headers, names.h included, as it looks up each include among them.
    CheckCode(headers, known, problems);
    if (!Tell(problems)) return 1;
    for (const auto& [place, text] : headers) {
      content::WriteFile(fmt::format("{}/{}", argv[1], place), text);
    }
    // Reached only after every header is written; a run with problems leaves before.
    content::RemoveOthers(argv[1]);
    return 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
