/*
 * Keeps the arena's session as a part of the player's state and merges successful answers into it.
 */
#include "data/live/arena.h"

#include "data/player/player_model.h"
#include "messages/arena.h"
#include "models/arena.h"

namespace live {

Shared<models::ArenaSession>& ArenaSession(const PlayerState& player) {
  return player.Part<Shared<models::ArenaSession>>();
}

void SyncArenaData(const ArenaFetchDataResponse& reply) {
  const auto& session = ArenaSession();
  // A successful answer can still carry no session; the known one then stays.
  if (reply.Success() && session && !reply.Data.IsNone())
    PlayerModel::Instance().Merge(*session, reply.Data);
}

}  // namespace live
