/*
 * Answers, for an event id, whether the event is hidden, whether a reward waits, when it ends, and
 * which window and page show it. Find turns the id into an Event entry of function pointers, and
 * Ask calls one of them, with a fallback where there is none or it throws. Some events are read
 * from rows of numbers through typed views, others from models of their own in the player's
 * Activity. EventView puts such a view in place of a plain row, so reading an event may replace an
 * object in the player's data.
 */
#include "data/rules/events.h"

#include <algorithm>
#include <set>

#include "data/live/chieu_hien.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/buildings.h"
#include "data/rules/offers.h"
#include "models/activity.h"
#include "models/boss.h"
#include "models/city.h"
#include "models/events.h"
#include "models/player.h"
#include "platform/core/log.h"
#include "tables/events.h"

using namespace models;

namespace events {
namespace {

// AnyEventToClaim compares this by pointer, so an entry that belongs to the common window must use
// this constant and not a literal with the same text.
constexpr const char* kWindowOfAll = "EventRewardUI";

// All that the client knows of an event, or of several of a kind.
struct Event {
  // An entry that sets only `first` covers that single id; setting `last` makes it a range with
  // both ends included.
  int32_t first = 0, last = first;                                   // ids
  int32_t (*hide)(int32_t id, const PlayerState& player) = nullptr;  // above 0: it doesn't run
  // Whether something can be claimed; none: it never has a dot of its own.
  bool (*claim)(int32_t id, const PlayerState& player) = nullptr;
  int64_t (*expires)(int32_t id, const PlayerState& player) = nullptr;  // none: no time on its icon
  const char* page =
      nullptr;  // a template with a name of its own; else "event5" is that of event 5
  const char* window = kWindowOfAll;
};

bool HasRow(int32_t id, const PlayerState& player) {
  // An empty row counts as no row, so a view that EventView has just added doesn't make an event
  // appear.
  const auto* row = player.Activity().Events().Find(id);
  return row != nullptr && !row->empty();
}

// Of events that come as rows, by their views.
template <class View>
int32_t Hide(int32_t id, const PlayerState& player) {
  // Without a row the answer is hidden, and the row is checked before any view is asked for.
  return HasRow(id, player) ? GetEventData<View>(id, player).Hide() : 1;
}
template <class View, auto waits>
bool Claim(int32_t id, const PlayerState& player) {
  // Hide must be exactly 0 here, while IsEventDeactived looks for above 0. Testing it first also
  // keeps `waits` from reading an event that has no row.
  return Hide<View>(id, player) == 0 && waits(GetEventData<View>(id, player));
}
template <class View, auto time = [](const View& event) { return event.ExpiredAt(); }>
int64_t Expires(int32_t id, const PlayerState& player) {
  // `time` picks the field to show, ExpiredAt unless the entry names another. A hidden or missing
  // event gives 0.
  return Hide<View>(id, player) == 0 ? EventTime(time(GetEventData<View>(id, player))) : 0;
}
// Of events with a model of their own, by what it says.
template <class Answer, auto event, auto says>
Answer Own(int32_t, const PlayerState& player) {
  // Chains two member pointers: the first gets the model from Activity, the second asks it.
  // Neither the id nor the model's Hide is looked at, so a claim asked this way can be true for a
  // hidden event.
  return ((player.Activity().*event)().*says)();
}
constexpr auto kWaitingCash = [](const auto& event) { return event.CurrentRewardCash() > 0; };

bool ClaimChieuHien(int32_t id, const PlayerState& player) {
  constexpr int32_t kUnknownPrice = 10000;
  if (Hide<EventChieuHien>(id, player) != 0) return false;
  const auto& event = GetEventData<EventChieuHien>(id, player);
  // Each price needs a row long enough to hold it. With 10 numbers only the single price is read
  // and the other counts as 10000, so the smaller of the two is still the real one if it lies
  // below that.
  const int32_t one = event.size() >= 10 ? event.PriceChieuX1() : kUnknownPrice;
  const int32_t ten = event.size() >= 11 ? event.PriceChieuX10() : kUnknownPrice;
  // Enough cards for the cheaper choice light the dot: at prices 10 and 90, 10 cards will do.
  // Otherwise a milestone must have been reached, which can be judged only when there is a
  // session.
  if (player.Game().ChieuHienCard() >= std::min(one, ten)) return true;
  const auto& session = live::ChieuHienSession(player);
  return session && event.NumMilestone() >= session->ChestMilestone();
}

// Errands end with the festival; then nobody can claim them any more.
bool ClaimApricotQuest(int32_t, const PlayerState& player) {
  const auto& festival = player.Activity().EventApricotBlossom();
  // At the very second of expiry errands can still be claimed.
  if (ServerNow() > festival.EventExpiredAt()) return false;
  for (const auto& [id, progress] : festival.Quests()) {
    const auto* quest = tables::EventApricotBlossomQuestInfo::mapInfo.Find(id);
    // Progress on a quest that the table doesn't know is passed over.
    if (quest != nullptr && progress >= quest->NEED) return true;
  }
  return false;
}

bool ClaimUpgradeTuongPhu(int32_t, const PlayerState& player) {
  const auto& event = player.Activity().EventUpgradeTuongphu();
  if (event.Status() == 0) return false;
  const auto* headquarters = player.Castle().Buildings().Find(DataHelper::building::kHeadquarters);
  for (const auto& [id, state] : event.StatusMileStones()) {
    const auto* milestone = tables::EventUpgradeTuongPhuInfo::mapInfo.Find(id);
    // Needs a milestone still at state 0 whose level the headquarters has reached: at level 12,
    // one for level 10 counts and one for 15 doesn't. Without headquarters none counts.
    if (state == 0 && milestone != nullptr && headquarters != nullptr &&
        milestone->TuongPhuLevel <= headquarters->Level()) {
      return true;
    }
  }
  return false;
}

// Shared by the claim and the time on the icon, so the dot lights at the same moment the countdown
// runs to.
constexpr auto kNextGift = [](const EventNewBie& event) { return event.NextOpenGift(); };

// Find takes the first entry that fits, so ranges must not overlap. A question left out is
// answered by the fallback in Ask.
constexpr Event kEvents[] = {
    {.first = kNewBie,
     .hide = Hide<EventNewBie>,
     .claim = Claim<EventNewBie,
                    [](const auto& event) { return ServerNow() >= EventTime(kNextGift(event)); }>,
     .expires = Expires<EventNewBie, kNextGift>},
    {.first = kSevenDays,
     .hide = Hide<Event7Days>,
     .claim = Claim<Event7Days,
                    [](const auto& days) {
                      // The days' states stand at indices 6 to 12, and 1 marks one that can be
                      // claimed. The size check ends the search early in a short row.
                      for (size_t day = 6; day <= 12 && day < days.size(); ++day) {
                        if (days[day] == 1) return true;
                      }
                      return false;
                    }>},
    {.first = kWeek,
     .hide = Hide<EventWeek>,
     .claim = Claim<EventWeek, [](const auto& week) { return week.TodayGot() == 0; }>},
    {.first = kVip,
     .hide = Hide<EventVip>,
     .claim = Claim<EventVip, [](const auto& event) { return event.TodayStatus() == 1; }>},
    {.first = kFirstPurchase,
     .hide = Hide<EventFirstPurchase>,
     .claim = Claim<EventFirstPurchase, [](const auto& event) { return event.Status() != 0; }>,
     .expires =
         Expires<EventFirstPurchase,
                 [](const auto& event) { return event.Status() == 0 ? event.ExpiredAt() : 0; }>},
    {.first = kGoldEquip, .hide = Hide<EventGoldEquip>, .expires = Expires<EventGoldEquip>},
    {.first = kFirstLevelPack,
     .last = kLastLevelPack,
     .hide = Hide<EventLevel>,
     .expires = Expires<EventLevel>,
     .page = "eventLevel"},
    {.first = kChieuHien,
     .hide = Hide<EventChieuHien>,
     .claim = ClaimChieuHien,
     .expires = Expires<EventChieuHien>,
     .window = "ChieuHienEventUI"},
    {.first = kGoldenTime,
     .hide = Hide<EventGoldenTime>,
     .claim = Claim<EventGoldenTime,
                    [](const auto& event) { return event.NumOfGift() > event.NumOfOpenedGift(); }>,
     .expires = Expires<EventGoldenTime>},
    {.first = kEnhanceSeal,
     .hide = Own<int32_t, &Activity::EventEnhanceSeal, &EventEnhanceSeal::Hide>,
     .claim = Own<bool, &Activity::EventEnhanceSeal, &EventEnhanceSeal::DailyShopReward>,
     .expires = Own<int64_t, &Activity::EventEnhanceSeal, &EventEnhanceSeal::ExpiredAt>,
     .window = "EventSealEnhanceUI"},
    {.first = kApricotBlossom,
     .hide = Own<int32_t, &Activity::EventApricotBlossom, &EventApricotBlossom::Hide>,
     .claim = ClaimApricotQuest,
     .expires = Own<int64_t, &Activity::EventApricotBlossom, &EventApricotBlossom::EventExpiredAt>,
     .window = "ApricotBlossomEventUI"},
    {.first = kFirstSpecialPack,
     .last = kLastSpecialPack,
     .hide = Hide<EventLevelSpecial>,
     .page = "eventLevelSpecial"},
    {.first = kGeneralsEquip,
     .hide = Hide<EventGoldEquip>,
     .expires = Expires<EventGoldEquip>,
     .page = "event6"},
    {.first = kUpgradeTuongPhu,
     .hide = [](int32_t, const PlayerState& player) -> int32_t {
       const auto& event = player.Activity().EventUpgradeTuongphu();
       // The model exists even when there is no such event; Id 0 tells that, and then it counts as
       // hidden.
       return event.Id() == 0 ? 1 : event.Hide();
     },
     .claim = ClaimUpgradeTuongPhu,
     .page = "eventUpgradeTuongPhu"},
    {.first = kTopUpPromotion,
     .hide = Hide<EventTopUpPromotion>,
     .claim = Claim<EventTopUpPromotion, kWaitingCash>,
     .expires = Expires<EventTopUpPromotion>},
    {.first = kTheLucMoi, .hide = Hide<EventTheLucMoi>, .page = "eventTheLucMoi"},
    {.first = kAnhHungHoiTu,
     .hide = [](int32_t, const PlayerState& player) -> int32_t {
       const auto& event = player.Activity().EventAnhHungHoiTu();
       // The result is a truth value, so any Hide other than 0 becomes 1.
       return event.Id() == 0 || event.Hide();
     },
     .expires = Own<int64_t, &Activity::EventAnhHungHoiTu, &EventAnhHungHoiTu::ExpiredAt>,
     .window = "AnhHungHoiTuEventUI"},
    {.first = kNap1Tang1,
     .hide = Hide<EventNap1Tang1>,
     .claim = Claim<EventNap1Tang1, kWaitingCash>},
};
// Those that the server lists, and those that the tables name.
constexpr Event kMonthly = {
    .hide = Hide<Event30Days>,
    .claim = Claim<Event30Days, [](const auto& event) { return event.TodayStatus() == 1; }>,
    .page = "event30Days"};
constexpr Event kMilestones = {.hide = Hide<Event30Days2>,
                               .claim = Claim<Event30Days2,
                                              [](const auto& event) {
                                                // Any one of the three is enough: today's reward, a
                                                // chest or the final gift.
                                                return event.TodayStatus() == 1 ||
                                                       event.NumChest() > 0 ||
                                                       event.FinalGiftStatus() == 1;
                                              }>,
                               .page = "event30Days2"};
// One that only its server knows.
constexpr Event kUnknown = {
    .hide = [](int32_t id, const PlayerState& player) -> int32_t { return !HasRow(id, player); }};

// Fixed entries come first, then the server's monthly list, then the milestone check, so an id in
// the list is monthly even if it would pass that check. There is always an answer: kUnknown is
// hidden unless the server sent a row. The entries are constants, so the reference stays valid.
const Event& Find(int32_t id, const PlayerState& player) {
  for (const Event& event : kEvents) {
    if (id >= event.first && id <= event.last) return event;
  }
  if (player.Activity().Event30DaysList().Contains(id)) return kMonthly;
  return DataHelper::IsMonthlyMilestoneEvent(id) ? kMilestones : kUnknown;
}

void TellOnce(int32_t id, const char* what) {
  static std::set<int32_t> told;
  // One warning for each id as long as the program runs; a later, different error of the same
  // event is not logged.
  if (told.insert(id).second) logging::Warning("Events", "event {}: {}", id, what);
}

// Rows come from the server in any length: what a short one lacks counts for nothing.
template <class Answer>
Answer Ask(Answer (*question)(int32_t id, const PlayerState& player), int32_t id,
           const PlayerState& player, Answer nothing) {
  try {
    // The caller chooses what failure means: 1 for hiding, so an unreadable event stays out of
    // sight, and false or 0 for the others.
    return question ? question(id, player) : nothing;
  } catch (const std::exception& error) {
    TellOnce(id, error.what());
    return nothing;
  }
}

bool AnyEventToClaim(const PlayerState& player, bool (*counts)(const tables::EventInfo& event)) {
  return std::ranges::any_of(tables::EventInfo::mapInfo, [&](const tables::EventInfo& event) {
    const bool apart = Find(event.id, player).window != kWindowOfAll;  // with a sign of its own
    // The cheap tests come first, so the event's data is read only for those of the wanted group.
    return !apart && counts(event) && IsNotifyGetReward(event.id, player);
  });
}

}  // namespace

bool IsEventDeactived(int32_t eventId, const PlayerState& player) {
  return Ask(Find(eventId, player).hide, eventId, player, 1) > 0;
}

bool IsNotifyGetReward(int32_t eventId, const PlayerState& player) {
  // kMonth gets the monthly entry directly, even if the server's list doesn't hold it; the row
  // looked up is still the one under kMonth.
  const Event& event = eventId == kMonth ? kMonthly : Find(eventId, player);
  return Ask(event.claim, eventId, player, false);
}

bool IsNotifyGetRewards(const PlayerState& player) {
  return AnyEventToClaim(player, [](const auto&) { return true; });
}
bool IsNotifyGetRewardEvents(const PlayerState& player) {
  // Takes every group that is not positive. Groups above 3 show up only in IsNotifyGetRewards.
  return AnyEventToClaim(player, [](const auto& event) { return event.Group <= 0; });
}
bool IsNotifyGetPaidEvents(const PlayerState& player) {
  return AnyEventToClaim(player, [](const auto& event) { return event.Group == 1; });
}
bool IsNotifyGetSpecialEvents(const PlayerState& player) {
  return AnyEventToClaim(player, [](const auto& event) { return event.Group == 2; });
}
bool IsNotifyGetMonthlyEvents(const PlayerState& player) {
  return AnyEventToClaim(player, [](const auto& event) { return event.Group == 3; });
}

int64_t EventExpiredTime(int32_t eventId, const PlayerState& player) {
  return Ask(Find(eventId, player).expires, eventId, player, int64_t{0});
}

int32_t EnhanceSealBonusPercent(const PlayerState& player) {
  const auto& event = player.Activity().EventEnhanceSeal();
  return event.Hide() ? 0 : event.BonusEnhancePercent();
}

const char* WindowOf(int32_t eventId) {
  // Uses the current player, because the server's list of monthly events is part of what Find
  // looks at.
  return Find(eventId, Player()).window;
}

std::string PageOf(int32_t eventId) {
  const char* page = Find(eventId, Player()).page;
  // Without a page of its own, event 7 gets "event7".
  return page ? page : fmt::format("event{}", eventId);
}

const SyncClientObject& EventView(int32_t eventId, const std::type_info& type, SyncMaker make,
                                  const PlayerState& player) {
  using Row = SyncArrayPrimitive<int32_t>;
  auto& rows = player.Activity().Events();
  const Row* row = rows.Find(eventId);
  // The type must match exactly; a derived one doesn't count. Reading one id through two view
  // types would replace the object at each change of type.
  if (row != nullptr && typeid(*row) == type) return *row;
  const SharedBase made = make();
  // The cast is not checked at run time: `make` must produce an object derived from Row.
  const Shared<Row> view(static_cast<Row&>(const_cast<SyncClientObject&>(*made.Object())));
  if (row == nullptr) {
    // No numbers yet: an empty view takes the id, so the caller still gets an object of its type.
    rows.Add(eventId, view);
  } else {
    // Copied before Replace, while `row` still points to the entry that is about to be swapped
    // out.
    view->Copy(*row);  // the same numbers; listeners of the plain row hear nothing more
    rows.Replace(eventId, view);
  }
  return rows[eventId];
}

}  // namespace events
