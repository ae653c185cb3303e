/*
 * Looks for names of table rows that templates or client texts spell out, and gathers the rows
 * that templates refer to with @. NamesOf turns the loaded tables into a map from plain name to
 * reference; CheckLines walks a template's tree with it, and CheckNames does the same for the
 * cells of the client's sheets. Both compare whole pieces of text, so a name inside a longer
 * sentence is not reported.
 */
#include "names.h"

#include <fmt/format.h>

#include <filesystem>
#include <unordered_map>

#include "data/named_texts.h"
#include "data/tables/table_file.h"
#include "platform/text/layout.h"
#include "platform/text/unicode.h"

namespace content {

namespace {

// Those whose names mean the same thing wherever they stand.
constexpr std::string_view kNaming[] = {"AttibuteInfo", "BuildingInfo", "EventInfo",
                                        "ItemInfo",     "KingdomInfo",  "ResourceTypeInfo",
                                        "SoldierInfo"};

using Names = std::unordered_map<std::string, std::string>;  // "Vũ lực" is "AttibuteInfo/0"

Names NamesOf(const TableCompiler& compiler) {
  std::unordered_map<int, std::string_view> texts;
  for (const NumberedText& text : compiler.Texts()) texts[text.id] = text.text;
  Names names;
  for (const std::string_view name : kNaming) {
    const tables::Table& table = *tables::Find(name);
    // The first row with a name keeps it, so for equal names the order of kNaming decides which
    // reference is suggested. Each row begins with its number, which is why it can be read through
    // a plain pointer.
    table.rows->ForEach([&](const void* row) {
      // It may have a colour of its own.
      names.try_emplace(text::PlainText(texts[tables::NameOf(table, row)]),
                        fmt::format("{}/{}", name, *static_cast<const int32_t*>(row)));
    });
  }
  // Rows without a name would otherwise make every empty cell look like a written-out name.
  names.erase("");
  return names;
}

void CheckLines(const std::vector<view::Line>& lines, const Names& names,
                std::set<std::string>& rows, Problems& problems) {
  for (const view::Line& line : lines) {
    for (const view::Setting& setting : line.settings) {
      const auto report = [&](std::string text) {
        problems.push_back({std::string(setting.place.file), setting.place.line, std::move(text)});
      };
      for (const std::string_view name : view::NamedTexts(setting.value)) {
        if (!GameAssets::TextNamed(name)) report(fmt::format("there is no text or row @{}", name));
        // For "AttibuteInfo/0" the part before the slash is a table, so it is kept as a row. A
        // named text that belongs to no table is only checked.
        if (tables::Find(name.substr(0, name.find('/')))) rows.emplace(name);
      }
      // A setting can list several texts with | between them; each is compared by itself.
      for (const std::string_view part : view::SplitList(setting.value, '|')) {
        const auto found = names.find(text::Compose(part));
        if (found != names.end()) report(fmt::format("write @{} for {}", found->second, part));
      }
    }
    CheckLines(line.children, names, rows, problems);
  }
}

}  // namespace

std::set<std::string> CheckNames(const std::string& templates,
                                 const std::vector<Sheet>& client_texts,
                                 const TableCompiler& compiler, Problems& problems) {
  const Names names = NamesOf(compiler);
  std::set<std::string> rows;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(templates)) {
    // The generic form has forward slashes on any platform, which the search for "/gallery/"
    // relies on.
    const std::string path = entry.path().generic_string();
    // The gallery of widgets is shown without tables.
    if (entry.path().extension() != ".view" || path.find("/gallery/") != path.npos) continue;
    CheckLines(view::Read(ReadFile(path), path, problems), names, rows, problems);
  }
  for (const Sheet& sheet : client_texts) {
    for (const SheetRow& row : sheet.rows) {
      for (const std::string& cell : row.cells) {
        const auto found = names.find(cell);
        if (found == names.end()) continue;
        problems.push_back({sheet.file, row.line,
                            fmt::format("{} is the name of {}: ask NameOf", cell, found->second)});
      }
    }
  }
  return rows;
}

}  // namespace content
