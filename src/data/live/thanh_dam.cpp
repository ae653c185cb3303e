/*
 * Keeps the rooms and the map of the ThanhDam war in the player's state. Room answers rebuild the
 * sorted list and raise its event; map answers are merged into the object that SetupTDCMap made
 * beforehand.
 */
#include "data/live/thanh_dam.h"

#include "data/live/notes.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "messages/tile_war.h"
#include "models/tile_war.h"

void TDCMatchesData::Sync(const std::vector<int64_t>& members, const std::vector<int64_t>& start) {
  Matches.clear();
  // The two lists run in parallel; should one be longer, its surplus is ignored.
  for (size_t i = 0; i < std::min(members.size(), start.size()); ++i) {
    // The index is noted before sorting, as the place in Matches no longer tells it afterwards.
    Matches.push_back({static_cast<int32_t>(members[i]), start[i], static_cast<int32_t>(i)});
  }
  std::sort(Matches.begin(), Matches.end(),
            [](const auto& a, const auto& b) { return a.StartAt < b.StartAt; });
  changed();
}

int64_t TDCMatchData::SecondsLeft() const {
  // A war starting in 600 seconds gives 2400, one begun 600 seconds ago 1200; once it is over the
  // result is negative.
  return StartAt - ServerNow() + kSeconds;
}

std::span<const TDCMatchData> TDCMatchesData::Offered() const {
  // subspan(1) on an empty span would be undefined.
  return Matches.empty() ? std::span<const TDCMatchData>() : std::span(Matches).subspan(1);
}

namespace live {

void ThanhDamWar::SetupTDCMap(int roomId, bool init, bool viewOnly) {
  if (init) MapTDC = Shared<models::TileMap>::Make();
  TDCRoomId = roomId;
  IsViewTDC = viewOnly;
  TDCNofityMsgs.clear();
}

size_t ThanhDamWar::PopTDCNotifyMessage(std::string& msg) {
  return TakeOldest(TDCNofityMsgs, msg);
}

ThanhDamWar& ThanhDam(const PlayerState& player) {
  return player.Part<ThanhDamWar>();
}

void SyncTDCRooms(const TdcFetchRoomsResponse& reply) {
  if (!reply.Success()) return;
  ThanhDam().TDCMatchInfo.Sync(reply.NumOfMembers->CopyValues(), reply.NumOfTime->CopyValues());
}

void SyncTDCMap(const std::shared_ptr<TdcGetMapResponse>& reply) {
  const auto& map = ThanhDam().MapTDC;
  if (reply->Success() && map) PlayerModel::Instance().Merge(*map, reply->Map);
}

}  // namespace live
