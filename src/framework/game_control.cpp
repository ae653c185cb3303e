/*
 * Hands out the registered control, held by bare pointer and not owned, or a default one while
 * that pointer is null.
 */
#include "framework/game_control.h"

namespace {
GameControl* current = nullptr;
}

GameControl& GameControl::Instance() {
  static GameControl at_rest;
  return current ? *current : at_rest;
}

void GameControl::Set(GameControl* control) {
  current = control;
}
