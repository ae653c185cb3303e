#pragma once

#include "app/game_flow.h"

// The state Battle: GameFlow::ShowBattle enters it on top of whatever runs.
void OnBattleState(GameFlow& game, GSMachine::StateEvent event);
