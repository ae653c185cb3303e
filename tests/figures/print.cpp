// Prints all figures, a line for each number. With a number after the content's folder, the
// formulas of that line.
#include <cstdio>

#include "figures/figures.h"

int main(int argc, char** argv) {
  if (argc < 2) {
    std::fprintf(stderr, "%s CONTENT [LINE]\n", argv[0]);
    return 2;
  }
  const int only = argc > 2 ? std::atoi(argv[2]) : 0;
  figures::Prepare(argv[1]);
  figures::ForEach([&](const PlayerState& player, int number) {
    if (only != 0 && only != number) return;
    fmt::memory_buffer text;
    for (const auto& [of, value] : DataHelper::Compute(player, number)) {
      if (only == 0) {
        fmt::format_to(std::back_inserter(text), "{} ", value);
      } else {
        fmt::format_to(std::back_inserter(text), "{} = {}\n", of, value);
      }
    }
    text.push_back('\n');
    std::fwrite(text.data(), 1, text.size(), stdout);
  });
}
