#pragma once

#include "data/player/player.h"
#include "models/forward/boss.h"
#include "protocol/sync/sync_object.h"

class BinhloanFetchDataResponse;

namespace live {

// The rebels' boss. None until he is fetched.
Shared<models::BossBinhLoanSession>& BinhLoanSession(const PlayerState& player = Player());
// Refused answers, and those for which nothing has been prepared, change nothing.
void SyncBinhLoanData(const BinhloanFetchDataResponse& reply);

}  // namespace live
