#pragma once

#include <cstdint>

namespace models {
class FightingScript;
}

namespace battle {

// What decided a battle while the loser's centre still stood; else it was fought out.
enum class Ending : uint8_t { FoughtOut, SupplyLost, Strategy, FromBehind };
Ending HowItEnded(const models::FightingScript& script);

}  // namespace battle
