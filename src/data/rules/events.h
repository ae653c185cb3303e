#pragma once

#include <cstdint>

#include "data/player/event_views.h"

// What screens ask of timed events, by their ids. Rows are of any length: what a short one lacks
// counts for nothing.
namespace events {

bool IsEventDeactived(int32_t eventId, const PlayerModel& player = Player());
// Something can be claimed now.
bool IsNotifyGetReward(int32_t eventId, const PlayerModel& player = Player());
// The same for any event of the event window, or of one of its tabs. What has a window elsewhere
// is not listed there.
bool IsNotifyGetRewards(const PlayerModel& player = Player());
bool IsNotifyGetRewardEvents(const PlayerModel& player = Player());
bool IsNotifyGetPaidEvents(const PlayerModel& player = Player());
bool IsNotifyGetMonthlyEvents(const PlayerModel& player = Player());

// A time in an event's row: 32 bits, which last until 2106. -1 has always passed.
constexpr int64_t EventTime(int32_t wire) {
  return wire == -1 ? int64_t{-1} : int64_t{static_cast<uint32_t>(wire)};
}

// The time on its icon; 0 for none.
int64_t EventExpiredTime(int32_t eventId, const PlayerModel& player = Player());
int32_t EnhanceSealBonusPercent(const PlayerModel& player = Player());

}  // namespace events
