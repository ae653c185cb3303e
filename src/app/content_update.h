#pragma once

#include "platform/core/task.h"

// Brings the newest data, before the game reads it. An unreachable server is no reason to wait, and
// who doesn't want to wait plays with what he has. `updated`: something came that the game has not
// read yet.
Task UpdateDynamicData(bool& updated);
