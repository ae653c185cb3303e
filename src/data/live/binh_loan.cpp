/*
 * Holds the session of this boss in the player's state; answers are merged into the object already
 * there, and none is made here.
 */
#include "data/live/binh_loan.h"

#include "data/player/player_model.h"
#include "messages/boss.h"
#include "models/boss.h"

namespace live {

Shared<models::BossBinhLoanSession>& BinhLoanSession(const PlayerState& player) {
  return player.Part<Shared<models::BossBinhLoanSession>>();
}

void SyncBinhLoanData(const BinhloanFetchDataResponse& reply) {
  const auto& session = BinhLoanSession();
  if (reply.Success() && session) PlayerModel::Instance().Merge(*session, reply.Data);
}

}  // namespace live
