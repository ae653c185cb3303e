// client_texts OUT TEXTS.tsv ...: the names of the client texts for code, a header for each file,
// and for templates, all in names.h.
#include <fmt/format.h>

#include <exception>
#include <filesystem>

#include "texts.h"

int main(int argc, char** argv) {
  if (argc < 3) {
    fmt::print(stderr, "client_texts OUT TEXTS.tsv ...\n");
    return 2;
  }
  try {
    content::Problems problems;
    std::vector<content::Sheet> sheets;
    for (int i = 2; i < argc; ++i) {
      for (auto& sheet : content::ReadSheets(content::ReadFile(argv[i]), argv[i], problems)) {
        sheets.push_back(std::move(sheet));
      }
    }
    content::ReadClientTexts(sheets, problems);
    for (const view::Problem& problem : problems) fmt::print(stderr, "{}\n", problem.Line());
    if (!problems.empty()) return 1;
    std::string names;
    for (const content::Sheet& sheet : sheets) {
      const std::string subject = std::filesystem::path(sheet.file).stem().string();
      const content::ClientTexts texts = content::ReadClientTexts({sheet}, problems);
      content::WriteFile(fmt::format("{}/{}.h", argv[1], subject),
                         content::ClientTextsHeader(texts));
      for (const content::ClientText& text : texts.texts) {
        if (!text.arguments.empty()) continue;
        names += fmt::format("    {{\"{}/{}\", {}}},\n", subject, text.name, text.id);
      }
    }
    content::WriteFile(
        fmt::format("{}/names.h", argv[1]),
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
