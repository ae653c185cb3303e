#pragma once

#include <string>

#include "realm/forward.h"

// Battles that somebody may want to see again, in the realm's folder: what is told of them lives
// longer than a run, too.
namespace realm::chronicle {

void Keep(const std::string& folder, std::string_view kind, const FightingScript& script);
bool Knows(const std::string& folder, std::string_view kind, int32_t id);
// Refuses when nobody remembers it.
FightingScript Recall(const std::string& folder, std::string_view kind, int32_t id);

}  // namespace realm::chronicle
