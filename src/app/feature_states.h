#pragma once

#include "app/game_flow.h"

// The parts of the game that open from the castle: what each of these states does stands in one row
// of feature_states.cpp.
void OnFeatureState(GameFlow& game, GameFlow::GameState state, GSMachine::StateEvent event);

// Once after each lost line: the open parts ask for their news again.
void RefetchAfterLostLine(GameFlow& game, GameFlow::GameState state);

// Forgets the screen that OpenStateScreen has opened: it went with its login.
void ForgetScreenAbove();
// Ends the screen that OpenStateScreen has opened: the state after the castle may want its news.
void EndScreenOverHome(GameFlow::GameState next);
