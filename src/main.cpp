#include <SDL_main.h>

#include <cstdio>
#include <exception>

#include "platform/shell/shell.h"

int main(int argc, char** argv) {
  try {
    const shell::Options options = shell::ReadOptions({argv + 1, argv + argc});
    return options.drive ? shell::Drive(options) : shell::Play(options);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "sonha: %s\n", error.what());
    return 1;
  }
}
