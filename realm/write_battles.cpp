// Writes the sample battles into a folder: build/test/write_battles content/battles

#include <cstdio>
#include <fstream>

#include "realm/battles.h"

int main(int argc, char** argv) {
  if (argc != 2) {
    std::fputs("write_battles FOLDER\n", stderr);
    return 1;
  }
  for (const std::string_view name : realm::BattleNames()) {
    std::ofstream(fmt::format("{}/{}.json", argv[1], name)) << WriteBattle(realm::Fight(name));
  }
}
