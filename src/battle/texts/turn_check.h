#pragma once

#include "battle/playback/script.h"

namespace battle {

// All that a turn's line, record and counts read is there and exists.
bool IsSound(const models::FightingScript& script, const Turn& turn);

}  // namespace battle
