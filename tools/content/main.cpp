// content OUT [SOURCE]: checks the game's content and packs it as the client reads it.
#include <fmt/format.h>

#include <exception>
#include <filesystem>
#include <map>
#include <set>

#include "form.h"
#include "help.h"
#include "letters.h"
#include "names.h"
#include "pictures.h"
#include "platform/check/check.h"
#include "platform/core/geometry.h"
#include "platform/json/json.h"
#include "platform/view/look.h"
#include "rules.h"
#include "story.h"
#include "tables.h"
#include "texts.h"

namespace content {

namespace {

// Texts by number, in every language that the sheet has. What isn't translated stays as it is.
void WriteTexts(const ClientTexts& texts, const std::string& name, const std::string& out) {
  for (size_t i = 0; i < texts.languages.size(); ++i) {
    std::vector<NumberedText> list;
    for (const ClientText& text : texts.texts) {
      // The first language is the fallback: where wording i is empty, wording 0 is written. Each
      // language's file therefore holds the same numbers.
      list.push_back({text.id, text.wording[text.wording[i].empty() ? 0 : i], {}, 0});
    }
    WriteFile(fmt::format("{}/Texts/{}_{}.bytes", out, name, texts.languages[i]), TextTable(list));
  }
}

// The text that says which letters can be typed and shown.
void AddLetters(ClientTexts& client, const TableCompiler& compiler, const std::string& fonts,
                Problems& problems) {
  constexpr int kSupportedCharacters = 179;
  std::vector<NumberedText> texts = compiler.Texts();
  for (const ClientText& text : client.texts) {
    // Wordings of all languages are looked through, together with the texts of the tables, so a
    // letter used in one translation alone is covered, too.
    for (const std::string& wording : text.wording) {
      texts.push_back({text.id, wording, text.file, text.line});
    }
  }
  ClientText letters;
  letters.id = kSupportedCharacters;
  letters.wording = {Letters(fonts, texts, problems)};
  // The wordings for further languages stay empty, so WriteTexts puts the same letters into each
  // language's file. This needs AddLetters to run before WriteTexts.
  letters.wording.resize(client.languages.size());
  client.texts.push_back(std::move(letters));
}

void CopySettings(const std::string& from, const std::string& to, Problems& problems) {
  for (const auto& entry : std::filesystem::directory_iterator(from)) {
    if (entry.path().extension() != ".json") continue;  // an editor's own
    const std::string text = ReadFile(entry.path().string());
    try {
      // The parsed value is dropped: parsing only shows whether the file is well formed. The text
      // is copied as it was written, and a bad file doesn't keep the others from being checked.
      json::Parse(text);
    } catch (const json::Error& error) {
      problems.push_back({entry.path().string(), 0, error.what()});
    }
    WriteFile(fmt::format("{}/{}", to, entry.path().filename().string()), text);
  }
}

// What the game reads, and no file has any more.
void CheckMissing(const std::vector<Sheet>& sheets, std::vector<std::string_view> wanted,
                  const std::string& folder, Problems& problems) {
  for (const Sheet& sheet : sheets) {
    // A row "*" holds defaults for others and is no row by itself. A table is crossed off once one
    // of its sheets has a real row.
    const auto is_row = [](const SheetRow& row) { return row.cells[0] != "*"; };
    if (std::ranges::any_of(sheet.rows, is_row)) std::erase(wanted, sheet.table);
  }
  for (const Sheet& sheet : sheets) {
    // What is still wanted here has no rows in any sheet. Erasing it reports an empty table once,
    // at its first sheet, and leaves for the last message those that have no sheet at all.
    if (std::erase(wanted, sheet.table) == 0) continue;
    problems.push_back(
        {sheet.file, sheet.line, fmt::format("the table {} has no rows", sheet.table)});
  }
  if (wanted.empty()) return;
  problems.push_back(
      {folder, 0, fmt::format("no file here has the table {}", fmt::join(wanted, ", "))});
}

// The game knows a screen by its name alone: of two it would show the one that the disk names last.
void CheckCopies(const std::string& templates, Problems& problems) {
  std::map<std::string, std::set<std::string>> places;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(templates)) {
    const std::filesystem::path& path = entry.path();
    if (path.extension() == ".view") places[path.stem().string()].insert(path.string());
  }
  for (const auto& [name, files] : places) {
    // The paths are sorted, so the message stands at the last one and names the first. Three files
    // of one name still give one message.
    if (files.size() == 1) continue;
    problems.push_back(
        {*files.rbegin(), 0, fmt::format("{} stands already in {}", name, *files.begin())});
  }
}

// Every text that names one would be wrong, too.
bool CheckColors(const std::vector<view::Line>& theme, Problems& problems) {
  // Problems found earlier must not count against the theme, so the result compares the length of
  // the list before and after.
  const size_t known = problems.size();
  for (const view::Line& line : theme) {
    for (const view::Setting& named : line.settings) {
      if (line.kind != "Colors" || Color::Parse(named.value)) continue;
      problems.push_back({std::string(named.place.file), named.place.line,
                          fmt::format("{}={} is no colour", named.word, named.value)});
    }
  }
  return problems.size() == known;
}

// Tags and colours of all texts, wherever they stand.
void CheckMarkup(const std::vector<Sheet>& sheets, Problems& problems) {
  for (const Sheet& sheet : sheets) {
    for (const SheetRow& row : sheet.rows) {
      for (size_t i = 0; i < row.cells.size(); ++i) {
        const std::string problem = view::MarkupProblem(row.cells[i]);
        if (problem.empty()) continue;
        problems.push_back(
            {sheet.file, row.line,
             fmt::format("{} {}, {}: {}", sheet.table, row.cells[0], sheet.columns[i], problem)});
      }
    }
  }
}

// Whether there are none.
bool Tell(Problems& problems) {
  // The checks report in the order they happen to run. Sorting brings the messages of a file
  // together, by line, and makes the output the same from run to run.
  std::ranges::sort(problems, [](const auto& a, const auto& b) {
    return std::tie(a.file, a.line, a.text) < std::tie(b.file, b.line, b.text);
  });
  for (const view::Problem& problem : problems) fmt::print(stderr, "{}\n", problem.Line());
  return problems.empty();
}

// A slip makes what is read after it look wrong, too: each step needs all before it to be right.
bool Compile(const std::string& out, const std::string& source) {
  Problems problems;
  std::vector<Sheet> rows = ReadFolder(source + "/tables", problems);
  const std::vector<Sheet> texts = ReadFolder(source + "/texts", problems);
  const std::vector<Sheet> art = ReadFolder(source + "/art", problems);
  const std::vector<Sheet> story = ReadFolder(source + "/story", problems);
  std::vector<std::string_view> loaded;
  for (const tables::Table& table : tables::All()) {
    if (table.loaded) loaded.push_back(table.name);
  }
  if (problems.empty()) {  // else a file that can't be read would seem to be gone
    CheckMissing(rows, std::move(loaded), source + "/tables", problems);
    CheckMissing(texts, {"ClientText", "ExtraText", "Help"}, source + "/texts", problems);
    CheckMissing(art, {"Picture"}, source + "/art", problems);
    CheckMissing(story, {"Speaker", "Story"}, source + "/story", problems);
  }
  CheckCopies(source + "/ui", problems);
  const std::string theme = source + "/ui/Theme.view";
  const std::vector<view::Line> look = view::Read(ReadFile(theme), theme, problems);
  if (!CheckColors(look, problems)) return Tell(problems);
  // The theme's colours are made known before any markup is checked, since texts may name them in
  // their tags.
  view::NameColors(look);
  CheckMarkup(rows, problems);
  CheckMarkup(texts, problems);
  CheckMarkup(story, problems);
  TableCompiler compiler(tables::All(), problems);
  // The sheets are moved into the compiler, so whatever else reads them, as CheckMarkup does, has
  // to come before this.
  for (Sheet& sheet : rows) compiler.Add(std::move(sheet));
  if (!Tell(problems)) return false;

  compiler.Compile();
  std::vector<Sheet> client, help, extra;
  for (const Sheet& sheet : texts) {
    // Sheets that are neither ExtraText nor Help count as client texts.
    auto& kind = sheet.table == "ExtraText" ? extra : sheet.table == "Help" ? help : client;
    kind.push_back(sheet);
  }
  ClientTexts client_texts = ReadClientTexts(client, problems);
  if (!Tell(problems)) return false;

  for (const tables::Table& table : tables::All()) {
    const std::string bytes = compiler.Bytes(table.name);
    // A table that isn't marked as loaded may be empty and then gets no file. A loaded one is
    // written in any case.
    if (!table.loaded && bytes.empty()) continue;
    WriteFile(fmt::format("{}/Excels/{}.bytes", out, table.name), bytes);
  }
  // This fills the global tables from the compiled bytes. CheckTexts, CheckNames and PictureNames
  // read those tables, so they have to follow it.
  CheckRules(compiler);
  CheckTexts(compiler);
  const auto named_rows = CheckNames(source + "/ui", client, compiler, problems);

  WriteFile(out + "/pictures.json", PictureNames(compiler, art, source + "/art/out", problems));
  const std::string steps = Story(story, source, compiler, client_texts, problems);
  WriteFile(out + "/Intro/steps.json", steps);
  CopySettings(source + "/settings", out + "/Settings", problems);
  CopySettings(source + "/tutorial", out + "/Tutorial", problems);
  // Pictures, story and settings are checked together, so their messages come out in one go. The
  // texts are written only if none of them had a problem.
  if (!Tell(problems)) return false;

  // The fonts are read from the output folder, so they have to be there before this program runs.
  AddLetters(client_texts, compiler, out + "/fonts", problems);
  WriteTexts(client_texts, "ClientText", out);
  std::string topics;
  for (const Sheet& sheet : help) {
    const Help pages = ReadHelp(sheet, problems);
    topics += pages.topics;
    WriteFile(out + "/Help/help.json", pages.topics);
    WriteFile(out + "/Texts/HelpText_VI.bytes", TextTable(pages.texts));
  }
  const std::string guide = ReadFile(source + "/tutorial/tutorial_quests.json");
  // The form is made after AddLetters, so the client texts it is given include the one with the
  // letters.
  WriteFile(out + "/form.txt", Form(compiler, named_rows, client_texts, steps, topics, guide));
  WriteFile(out + "/Excels/localization_vi.bytes", TextTable(compiler.Texts()));
  for (const Sheet& sheet : extra) {
    WriteFile(out + "/Texts/extra_texts.json", ExtraTexts(sheet, problems));
  }

  RemoveOthers(out);
  // Letters, help pages and extra texts can still have reported something since the last check.
  // The files are written by then, but a false result keeps main from making its mark.
  return Tell(problems);
}

}  // namespace

}  // namespace content

int main(int argc, char** argv) {
  if (argc < 2 || argc > 3) {
    fmt::print(stderr, "content OUT [SOURCE]\n");
    return 2;
  }
  try {
    // This file is there while the folder holds whole content: tools/publish takes no other.
    const std::string made = std::string(argv[1]) + "/tables.made";
    // The mark goes before anything is written, so a run that stops halfway leaves none. On a
    // first run there is nothing to remove, which is no error.
    std::filesystem::remove(made);
    if (!content::Compile(argv[1], argc > 2 ? argv[2] : "content")) return 1;
    content::WriteFile(made, "");
    return 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
