#pragma once

#include <optional>
#include <string>

// Battles that somebody may want to see again, in the realm's folder: what is told of them lives
// longer than a run, too.
namespace realm {
struct FightingScript;
struct ScoutResult;
}  // namespace realm

namespace realm::chronicle {

void Keep(const std::string& folder, std::string_view kind, const FightingScript& script);
bool Knows(const std::string& folder, std::string_view kind, int32_t id);
// Refuses when nobody remembers it.
FightingScript Recall(const std::string& folder, std::string_view kind, int32_t id);

// What somebody's spies found stays as it was when they reported it.
void KeepFindings(const std::string& folder, const std::string& person, const ScoutResult& found);
std::optional<ScoutResult> Findings(const std::string& folder, const std::string& person,
                                    int32_t report);

}  // namespace realm::chronicle
