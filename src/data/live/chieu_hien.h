#pragma once

#include "data/player/player.h"
#include "models/forward/boss.h"
#include "protocol/sync/sync_object.h"

class ChieuhienFetchDataResponse;

namespace live {

// The gathering of heroes. None until it is fetched.
Shared<models::ChieuHienSession>& ChieuHienSession(const PlayerState& player = Player());
// Refused answers, and those for which nothing has been prepared, change nothing.
void SyncChieuHienData(const ChieuhienFetchDataResponse& reply);

}  // namespace live
