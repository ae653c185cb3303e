// client_texts OUT TEXTS.tsv ...: the names of the client texts for code, a header for each file.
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
    for (const content::Sheet& sheet : sheets) {
      const std::string subject = std::filesystem::path(sheet.file).stem().string();
      content::WriteFile(fmt::format("{}/{}.h", argv[1], subject),
                         content::ClientTextsHeader(content::ReadClientTexts({sheet}, problems)));
    }
    return 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
