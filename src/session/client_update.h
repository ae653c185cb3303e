#pragma once

#include <functional>

#include "framework/ui_controller.h"

// What the player is told of a newer build in the store.
// Asks whether to update now. The question closes with `login`.
void ShowUpdateClient(const Watched* login = nullptr, std::function<void()> then = nullptr);
void RequireClientUpdate();  // the server takes no older build
