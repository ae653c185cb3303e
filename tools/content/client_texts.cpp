// client_texts OUT.h TEXTS.tsv ...: the names of the client texts, for code.
#include <fmt/format.h>

#include <exception>

#include "texts.h"

int main(int argc, char** argv) {
  if (argc < 3) {
    fmt::print(stderr, "client_texts OUT.h TEXTS.tsv ...\n");
    return 2;
  }
  try {
    content::Problems problems;
    std::vector<content::Sheet> sheets;
    for (int i = 2; i < argc; ++i) {
      for (auto& sheet : content::ReadSheets(content::ReadFile(argv[i]), argv[i], problems)) {
        if (sheet.table == "ClientText") sheets.push_back(std::move(sheet));
      }
    }
    const content::ClientTexts texts = content::ReadClientTexts(sheets, problems);
    for (const view::Problem& problem : problems) fmt::print(stderr, "{}\n", problem.Line());
    if (!problems.empty()) return 1;
    content::WriteFile(argv[1], content::ClientTextsHeader(texts));
    return 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}
