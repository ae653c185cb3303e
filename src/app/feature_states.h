#pragma once

#include <functional>

#include "app/game_flow.h"
#include "framework/ui_controller.h"

// The parts of the game that open from the castle. What each state does stands in one row of
// feature_states.cpp; how its screen is filled is told by the feature that has it:
//
//   const bool shown = RegisterStateScreen<ArenaUI>(
//       GameFlow::Arena, [](ArenaUI& arena, auto onClose) { arena.Show(std::move(onClose)); });
//
// A state without a screen can't be entered and has no entry in the castle.
using ShowStateScreen = std::function<void(UIController& screen, std::function<void()> onClose)>;
bool RegisterStateScreen(GameFlow::GameState state, ShowStateScreen show);
template <class Screen, class Show>
bool RegisterStateScreen(GameFlow::GameState state, Show show) {
  return RegisterStateScreen(state, [show](UIController& screen, std::function<void()> onClose) {
    show(static_cast<Screen&>(screen), std::move(onClose));
  });
}
bool HasStateScreen(GameFlow::GameState state);

// From the castle, which stays to be seen behind screens that open over a picture of it.
void EnterFromHome(GameFlow::GameState state);
// Its screen over the present one. The state stays, and closing the screen comes back to it.
void OpenStateScreen(GameFlow::GameState state);
