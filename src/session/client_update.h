#pragma once

#include <functional>

#include "framework/ui_controller.h"

// What the player is told of a newer build in the store.
// One that he may put off. It goes with its login.
void ShowUpdateClient(const Watched* login = nullptr, std::function<void()> then = nullptr);
void RequireClientUpdate();  // without it the server takes nobody
