#pragma once

#include <functional>

#include "heroes/hero_execute_list.h"

class UIController;

// For a dialog about one of the player's heroes, once it has drawn him: `redraw` runs when he or
// the store has changed, also on another phone or by an answer that was lost. When he has gone, the
// dialog closes.
void FollowHero(UIController& dialog, const HeroPtr& hero, std::function<void()> redraw = [] {});
