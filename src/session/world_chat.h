#pragma once

#include <string>

#include "platform/core/component.h"

// What a button says to everybody in the player's name: one line in ten minutes, whatever the
// button. Where no chat is open, a toast over `from` tells that it was heard.
void SayToWorld(const std::string& line, const Component* from = nullptr);
