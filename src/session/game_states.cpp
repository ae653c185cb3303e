/*
 * Keeps the GameStates in force and falls back to a plain one.
 */
#include "session/game_states.h"

namespace {
GameStates* current = nullptr;
}

GameStates& GameStates::Instance() {
  static GameStates nowhere;
  return current ? *current : nowhere;
}

void GameStates::Set(GameStates* states) {
  current = states;
}
