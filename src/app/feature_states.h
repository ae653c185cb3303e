#pragma once

#include "app/game_flow.h"

// The parts of the game that open from the castle: what each of these states does stands in one row
// of feature_states.cpp.
void OnFeatureState(GameFlow& game, GameFlow::GameState state, GSMachine::StateEvent event);

// Once after each: what the player sees of these parts asks for its news again.
void RefetchAfterLostLine(GameFlow& game, GameFlow::GameState state);

// The one that OpenStateScreen has opened went with its login.
void ForgetScreenAbove();
// Or it makes room for the state that comes after the castle, which may want the same news.
void EndScreenOverHome(GameFlow::GameState next);
