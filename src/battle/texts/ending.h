#pragma once

#include <cstdint>
#include <string>

namespace models {
class FightingScript;
}

namespace battle {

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

// The same in words, to whoever watches from his side.
std::string TellEnding(const models::FightingScript& script);

}  // namespace battle
