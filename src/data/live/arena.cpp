#include "data/live/arena.h"

#include "data/player/player_model.h"
#include "messages/arena.h"
#include "models/arena.h"

namespace live {

Shared<models::ArenaSession>& ArenaSession(const PlayerModel& player) {
  return player.Part<Shared<models::ArenaSession>>();
}

void SyncArenaData(const ArenaFetchDataResponse& reply) {
  const auto& session = ArenaSession();
  if (reply.Success() && session && !reply.Data.IsNone()) Player().Merge(*session, reply.Data);
}

}  // namespace live
