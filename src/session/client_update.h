#pragma once

#include <functional>

#include "framework/ui_controller.h"

// What the player is told of a newer build in the store.
// One that he may put off.
void ShowUpdateClient(std::function<void(UIController& question)> onShown = nullptr);
void RequireClientUpdate();                                    // without it the server takes nobody
