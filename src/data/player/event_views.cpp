/*
 * Puts timed events' rows of numbers under types that name them. AddViews fills the activity's
 * events with a view for each id in kKinds, and EventView swaps a row of another type for the
 * wanted view when somebody asks.
 */
#include "data/player/event_views.h"

#include "data/player/player_model.h"
#include "models/activity.h"
#include "models/events.h"

namespace events {
namespace {

using Row = SyncArrayPrimitive<int32_t>;

// Both ends of the range count: 8 to 13 gives six EventLevel views, each an object of its own.
struct Kind {
  int32_t first, last;  // ids
  SyncMaker make;
};
constexpr Kind kKinds[] = {
    {kNewBie, kNewBie, MakeSynced<models::EventNewBie>},
    {kSevenDays, kSevenDays, MakeSynced<models::Event7Days>},
    {kWeek, kWeek, MakeSynced<models::EventWeek>},
    {kVip, kVip, MakeSynced<models::EventVip>},
    {kFirstPurchase, kFirstPurchase, MakeSynced<models::EventFirstPurchase>},
    {kGoldEquip, kGoldEquip, MakeSynced<models::EventGoldEquip>},
    {kMonth, kMonth, MakeSynced<models::Event30Days>},
    {kFirstLevelPack, kLastLevelPack, MakeSynced<models::EventLevel>},
    {kChieuHien, kChieuHien, MakeSynced<models::EventChieuHien>},
    {kGoldenTime, kGoldenTime, MakeSynced<models::EventGoldenTime>},
    {kGeneralsEquip, kGeneralsEquip, MakeSynced<models::EventGoldEquip>},
};

Shared<Row> MakeView(SyncMaker make) {
  const SharedBase made = make();
  // The cast is unchecked, so `make` has to yield a type derived from Row.
  return Shared<Row>(static_cast<Row&>(const_cast<SyncClientObject&>(*made.Object())));
}

}  // namespace

void AddViews(models::Activity& activity) {
  for (const Kind& kind : kKinds) {
    for (int32_t id = kind.first; id <= kind.last; ++id) {
      activity.Events().Add(id, MakeView(kind.make));
    }
  }
}

const SyncClientObject& EventView(int32_t eventId, const std::type_info& type, SyncMaker make,
                                  const PlayerModel& player) {
  auto& rows = player.Activity().Events();
  const SyncClientObject& row = rows[eventId];
  // The types must match exactly; a class derived from `type` is converted too.
  if (typeid(row) == type) return row;
  // The same numbers under their names. Listeners of the plain row hear nothing more.
  const Shared<Row> view = MakeView(make);
  // Copy before Replace: `row` refers to the entry that Replace puts out of the list.
  view->Copy(row);
  rows.Replace(eventId, view);
  return rows[eventId];
}

}  // namespace events
