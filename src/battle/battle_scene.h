#pragma once

#include <functional>
#include <string>
#include <vector>

#include "models/forward/fights.h"
#include "protocol/sync/sync_object.h"

// A battle with all its screens, from the first row to the report.
namespace BattleScene {

// The ways out. One of them is called, once.
struct Ways {
  std::function<void()> leave;
  std::function<void()> revenge = {};  // none: the report does not offer it
};

// Opens the screen over the scene "battle", which must stand, and plays the script in it.
void Play(const Shared<models::FightingScript>& script, Ways ways);

// Closes all screens of the battle, once the view is covered.
void Release();

// A sample of content/battles without the game around it. Leaving plays it again.
void OpenSample(const std::vector<std::string>& words);

}  // namespace BattleScene
