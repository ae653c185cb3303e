// The program behind tools/template: prints a first template for a class of the game.
#include <cstdio>

#include "platform/core/world.h"
#include "platform/view/library.h"
#include "platform/view/names.h"

int main(int argc, char** argv) {
  if (argc != 2) {
    std::fprintf(stderr, "tools/template CLASS: prints a first template with all its fields\n");
    return 2;
  }
  World world;
  const Kind* kind = Kind::Find(argv[1]);
  if (kind == nullptr) {
    std::vector<std::string_view> known;
    for (const auto& [name, one] : Kind::All()) known.push_back(name);
    std::fprintf(stderr, "UI_BIND names no class \"%s\"%s\n", argv[1],
                 view::Hint(argv[1], known).c_str());
    return 1;
  }
  view::Library& library = view::Library::Instance();
  library.AllNames();
  std::fputs(view::Draft(*kind, library).c_str(), stdout);
  return 0;
}
