#pragma once

#include <string>

#include "platform/core/task.h"

// Brings the newest content, before the game is loaded. An unreachable server is no reason to wait,
// and whoever has content that can be read may play with it: after a failure, and when it takes
// long. `updated`: something came that the game has not read yet. `play`: he doesn't want to wait
// for more.
Task UpdateContent(bool& updated, bool& play);

// Says what has failed; the player tries again or plays with what there is.
Task AskWhetherToPlay(std::string problem, bool& play);
