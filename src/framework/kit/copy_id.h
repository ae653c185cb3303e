#pragma once

#include <string>

#include "platform/core/component.h"

// Puts a player's id on the clipboard and says so above `beside`.
void CopyPlayerId(const std::string& userId, const Component& beside);
