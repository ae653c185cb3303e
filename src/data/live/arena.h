#pragma once

#include "data/player/player.h"
#include "models/forward/arena.h"
#include "protocol/sync/sync_object.h"

class ArenaFetchDataResponse;

namespace live {

// The arena's tournament, as its players are shown it. None until it is fetched.
Shared<models::ArenaSession>& ArenaSession(const PlayerState& player = Player());
// Refused answers, and those for which nothing has been prepared, change nothing.
void SyncArenaData(const ArenaFetchDataResponse& reply);

}  // namespace live
