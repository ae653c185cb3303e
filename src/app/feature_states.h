#pragma once

#include "app/game_flow.h"

// The parts of the game that open from the castle: what each of these states does stands in one row
// of feature_states.cpp.
void OnFeatureState(GameFlow& game, GameFlow::GameState state, GSMachine::StateEvent event);

// The one that OpenStateScreen has opened went with its login.
void ForgetScreenAbove();
