#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace models {
class FightingScript;
}

namespace battle {

// The roles of an army whose troops were beaten, one after the other.
std::vector<int> Beaten(const models::FightingScript& script, bool of_attacker);

// What a battle's loser lacked at its end.
enum class Ending : uint8_t {
  Unfought,    // an army that could take the field
  CentreFell,  // the troops of his centre
  CampLost,    // the camp of his supply
  Untold,      // nothing that the turns tell of
};
Ending HowItEnded(const models::FightingScript& script);

// Whether the player only looks on.
bool IsOfOthers(const models::FightingScript& script);

// How the battle ended, in words for the player's side. Empty when the turns don't tell.
std::string TellEnding(const models::FightingScript& script);

}  // namespace battle
