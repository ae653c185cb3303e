/*
 * Hands out the session kept in the player's state and merges fetched answers into it, once
 * someone has put an object there.
 */
#include "data/live/chieu_hien.h"

#include "data/player/player_model.h"
#include "messages/events.h"
#include "models/boss.h"

namespace live {

Shared<models::ChieuHienSession>& ChieuHienSession(const PlayerState& player) {
  return player.Part<Shared<models::ChieuHienSession>>();
}

void SyncChieuHienData(const ChieuhienFetchDataResponse& reply) {
  const auto& session = ChieuHienSession();
  if (reply.Success() && session) PlayerModel::Instance().Merge(*session, reply.Data);
}

}  // namespace live
