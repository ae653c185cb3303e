#pragma once

#include <cstdint>
#include <string>
#include <typeinfo>

#include "data/player/player.h"
#include "ids/events.h"
#include "protocol/sync/sync_containers.h"

// Timed events, by their ids: content/tables/events.tsv has their names for code in its column
// `key`. What the client knows of each stands in one row of events.cpp.
namespace events {

bool IsEventDeactived(int32_t eventId, const PlayerState& player = Player());
// Something can be claimed now.
bool IsNotifyGetReward(int32_t eventId, const PlayerState& player = Player());
// The same for any event of the event window, or of one of its tabs. What has a window elsewhere
// is not listed there.
bool IsNotifyGetRewards(const PlayerState& player = Player());
bool IsNotifyGetRewardEvents(const PlayerState& player = Player());
bool IsNotifyGetPaidEvents(const PlayerState& player = Player());
bool IsNotifyGetSpecialEvents(const PlayerState& player = Player());
bool IsNotifyGetMonthlyEvents(const PlayerState& player = Player());

// A time in an event's row: 32 bits, which last until 2106. -1 has always passed.
constexpr int64_t EventTime(int32_t wire) {
  return wire == -1 ? int64_t{-1} : int64_t{static_cast<uint32_t>(wire)};
}

// The time on its icon; 0 for none.
int64_t EventExpiredTime(int32_t eventId, const PlayerState& player = Player());
int32_t EnhanceSealBonusPercent(const PlayerState& player = Player());

// The window that its icon opens, and the template of its page in the window of all events.
const char* WindowOf(int32_t eventId);
std::string PageOf(int32_t eventId);

// Most events come as rows of numbers, whose names a view has: GetEventData<models::EventWeek>(3).
// The server's news land in the view from then on.
const SyncClientObject& EventView(int32_t eventId, const std::type_info& type, SyncMaker make,
                                  const PlayerState& player);
template <class View>
const View& GetEventData(int32_t eventId, const PlayerState& player = Player()) {
  return static_cast<const View&>(EventView(eventId, typeid(View), MakeSynced<View>, player));
}

}  // namespace events
