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

// What decided a battle.
enum class Ending : uint8_t {
  Unfought,     // the loser couldn't take the field
  CentreFell,   // and with it whoever still stood
  CampLost,     // the loser's
  Strategy,     // of the winner, while the loser's centre still stood
  FromBehind,   // so did a blow at it
  Outnumbered,  // nothing of all that, but more men left
  Withdrawn,    // nor these
};
Ending HowItEnded(const models::FightingScript& script);

// The player only looks on.
bool IsOfOthers(const models::FightingScript& script);

// The same in words, to whoever watches from his side.
std::string TellEnding(const models::FightingScript& script);

}  // namespace battle
