#pragma once

#include <cstdint>
#include <typeinfo>

#include "data/player/player.h"
#include "models/forward/activity.h"
#include "protocol/sync/sync_containers.h"

// Timed events come as rows of numbers, by the event's id. Each kind has its numbers' names in a
// view of its own.
namespace events {

enum Id : int32_t {
  kNewBie = 1,
  kSevenDays,
  kWeek,
  kVip,
  kFirstPurchase,
  kGoldEquip,
  kMonth,  // others of its kind are in Event30DaysList
  kFirstLevelPack,
  kLastLevelPack = 13,
  kChieuHien,
  kGoldenTime,
  kEnhanceSeal,
  kApricotBlossom,
  kFirstSpecialPack = 22,
  kLastSpecialPack = 33,
  kGeneralsEquip,
  kUpgradeTuongPhu,
  kTopUpPromotion,
  kTheLucMoi,
  kAnhHungHoiTu,
  kNap1Tang1
};

// So that the server's data lands in the views of the events above.
void AddViews(models::Activity& activity);

const SyncClientObject& EventView(int32_t eventId, const std::type_info& type, SyncMaker make,
                                  const PlayerModel& player);
// An error for an event of which no row has come.
template <class Event>
const Event& GetEventData(int32_t eventId, const PlayerModel& player = Player()) {
  return static_cast<const Event&>(EventView(eventId, typeid(Event), MakeSynced<Event>, player));
}

}  // namespace events
