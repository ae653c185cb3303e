#pragma once

#include <functional>

#include "models/fights.h"

// What the state Battle asks of those who show battles; they fill it in.
namespace BattleScene {

// The ways out. One of them is called, once.
struct Ways {
  std::function<void()> leave;
  std::function<void()> revenge = {};  // none: the report does not offer it
};

// Opens the screen over the scene "battle", which must stand, and plays the script in it.
inline std::function<void(Shared<models::FightingScript> script, Ways ways)> Play;

// Closes all screens of the battle, once the view is covered.
inline std::function<void()> Release;

}  // namespace BattleScene
