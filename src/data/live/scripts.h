#pragma once

#include <cstdint>
#include <unordered_map>

#include "data/player/player.h"
#include "models/forward/fights.h"
#include "protocol/sync/sync_object.h"

namespace live {

// Fighting scripts that were fetched, by their ids in the place that they come from.
struct KnownScripts {
  using Scripts = std::unordered_map<int, Shared<models::FightingScript>>;
  Scripts FightingScripts, TDC_FightingScripts, CoLoa_FightingScripts, BinhLoan_FightingScripts;
};
KnownScripts& Scripts(const PlayerState& player = Player());

}  // namespace live
