#pragma once

#include <optional>

#include "realm/server/facts/facts.h"

namespace realm {

// What whoever asks for its hour hears while the castle is fought for.
std::optional<std::string> WhileFought(const Talk& talk);
// Whether the asker stands in it now.
bool FightsForCastle(const Talk& talk);

}  // namespace realm
