#pragma once

#include "app/game_flow.h"

// The state Battle: GameFlow::ShowBattle enters it on top of whatever runs.
void GameBattle(GameFlow& game, GSMachine::StateEvent event);
