#pragma once

#include <functional>

// What the player is told of a newer build in the store.
void ShowUpdateClient(std::function<void()> onShown = [] {});  // one that he may put off
void RequireClientUpdate();                                    // without it the server takes nobody
