/*
 * Registers the game and a sample battle as openings, before the options are read, then lets the
 * shell drive or play; a standard exception on the way is printed to stderr and gives exit code 1.
 */
#include <SDL_main.h>

#include <cstdio>
#include <exception>

#include "app/game_flow.h"
#include "battle/battle_scene.h"
#include "models/fights.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/shell/openings.h"
#include "platform/shell/shell.h"

int main(int argc, char** argv) {
  try {
    shell::RegisterOpening("", [](const auto&) { GameFlow::Launch(); });
    shell::RegisterOpening("battle", BattleScene::OpenSample);
    const shell::Options options = shell::ReadOptions({argv + 1, argv + argc});
    return options.drive ? shell::Drive(options) : shell::Play(options);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "sonha: %s\n", error.what());
    return 1;
  }
}
