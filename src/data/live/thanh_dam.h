#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "data/player/player.h"
#include "models/forward/tile_war.h"
#include "platform/core/event.h"
#include "protocol/sync/sync_object.h"

class TdcFetchRoomsResponse;
class TdcGetMapResponse;

// The rooms of the ThanhDam war, by their start.
struct TDCMatchData {
  int32_t JoinedMembers = 0;
  int64_t StartAt = 0;
  int32_t MatchId = 0;  // its place in the server's lists

  static constexpr int32_t kFull = 120;
  static constexpr int64_t kSeconds = 1800;  // that a war lasts
  int64_t SecondsLeft() const;               // until the war's end
};
struct TDCMatchesData {
  std::vector<TDCMatchData> Matches;  // none until they are fetched
  Event<> changed;
  void Sync(const std::vector<int64_t>& members, const std::vector<int64_t>& start);
  // The rooms that the player can choose: all but the earliest.
  std::span<const TDCMatchData> Offered() const;
};

namespace live {

// The ThanhDam war: the rooms, and the one on show.
struct ThanhDamWar {
  TDCMatchesData TDCMatchInfo;
  Shared<models::TileMap> MapTDC;
  int TDCRoomId = 0;
  bool IsViewTDC = false;
  std::deque<std::string> TDCNofityMsgs;

  // Call it before you ask for the map of a room; `init` forgets the last one.
  void SetupTDCMap(int roomId, bool init, bool viewOnly);
  // Takes the oldest text; returns how many are left.
  size_t PopTDCNotifyMessage(std::string& msg);
};
ThanhDamWar& ThanhDam(const PlayerState& player = Player());

void SyncTDCRooms(const TdcFetchRoomsResponse& reply);
void SyncTDCMap(const std::shared_ptr<TdcGetMapResponse>& reply);

}  // namespace live
