// client_texts OUT SHEET.tsv ...: what code calls the client texts, in a header for each file, and
// rows of tables that have a key, by which it knows their ids. Templates have all texts in names.h.
#include <fmt/format.h>

#include <exception>
#include <filesystem>

#include "texts.h"

namespace {

// events::kWeek is 3.
std::string Ids(const content::Sheet& sheet, std::string_view subject) {
  const auto key = static_cast<size_t>(sheet.Column("key"));
  std::string ids;
  for (const content::SheetRow& row : sheet.rows) {
    if (row.cells[key].empty()) continue;
    ids += fmt::format("  k{} = {},\n", content::CodeName(row.cells[key]), row.cells[0]);
  }
  return fmt::format(
      "// Made from {}.\n#pragma once\n\n#include <cstdint>\n\nnamespace {} {{\n\n"
      "enum Id : int32_t {{\n{}}};\n\n}}  // namespace {}\n",
      sheet.file, subject, ids, subject);
}

}  // namespace

int main(int argc, char** argv) {
  if (argc < 3) {
    fmt::print(stderr, "client_texts OUT SHEET.tsv ...\n");
    return 2;
  }
  try {
    content::Problems problems;
    std::vector<content::Sheet> sheets;
    for (int i = 2; i < argc; ++i) {
      for (auto& sheet : content::ReadSheets(content::ReadFile(argv[i]), argv[i], problems)) {
        const std::string subject = std::filesystem::path(sheet.file).stem().string();
        if (sheet.table == "ClientText") {
          sheets.push_back(std::move(sheet));
        } else if (sheet.Column("key") >= 0) {
          content::WriteFile(fmt::format("{}/ids/{}.h", argv[1], subject), Ids(sheet, subject));
        }
      }
    }
    content::ReadClientTexts(sheets, problems);
    for (const view::Problem& problem : problems) fmt::print(stderr, "{}\n", problem.Line());
    if (!problems.empty()) return 1;
    std::string names;
    for (const content::Sheet& sheet : sheets) {
      const std::string subject = std::filesystem::path(sheet.file).stem().string();
      const content::ClientTexts texts = content::ReadClientTexts({sheet}, problems);
      content::WriteFile(fmt::format("{}/texts/{}.h", argv[1], subject),
                         content::ClientTextsHeader(texts));
      for (const content::ClientText& text : texts.texts) {
        if (!text.arguments.empty()) continue;
        names += fmt::format("    {{\"{}/{}\", {}}},\n", subject, text.name, text.id);
      }
    }
    content::WriteFile(
        fmt::format("{}/texts/names.h", argv[1]),
        "// Made from content/texts/screens: what templates can name.\n#pragma once\n\n"
        "#include <string_view>\n#include <utility>\n\nnamespace texts {\n\n"
        "inline constexpr std::pair<std::string_view, int> kNames[] = {\n" +
            names + "};\n\n}  // namespace texts\n");
    return 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
