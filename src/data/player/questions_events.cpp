/*
 * Answers whether a timed event is hidden, has something to claim, and when it runs out. An event
 * with a row is judged by its EventRule, whose functions read the row through a typed view; some
 * events without a row have objects of their own in Activity. OrNothing turns a row that can't be
 * read into a harmless answer, and the group questions run the claim question over the event
 * table.
 */
#include <set>

#include "data/player/player_model.h"
#include "data/rules/buildings.h"
#include "data/rules/offers.h"
#include "models/activity.h"
#include "models/boss.h"
#include "models/city.h"
#include "models/events.h"
#include "models/player.h"
#include "platform/core/log.h"
#include "protocol/wire/field_writer.h"
#include "tables/events.h"

using namespace models;

namespace {

// What the screens ask of an event. Each question has an answer for rows that are too short, too:
// nothing to claim, no time.
struct EventRule {
  // Both ends count. The two rules outside kRules have 0, 0 here, because RuleOf picks them by
  // other means.
  int32_t first, last;  // ids
  // 0 means shown. Required in each rule: the callers use it without a check for null.
  int32_t (*hide)(PlayerModel& player, int32_t id);
  bool (*claim)(PlayerModel& player, int32_t id);       // none: never a dot of its own
  int64_t (*expires)(PlayerModel& player, int32_t id);  // none: no time on its icon
};

// May throw on a short row, so rules are run inside OrNothing.
template <class Event>
int32_t Hide(PlayerModel& player, int32_t id) {
  return player.GetEventData<Event>(id).Hide();
}
template <class Event>
int64_t Expires(PlayerModel& player, int32_t id) {
  // Through unsigned, so that a time past the signed 32-bit range doesn't turn negative: a stored
  // -2147483648 reads as 2147483648.
  return static_cast<uint32_t>(player.GetEventData<Event>(id).ExpiredAt());
}
template <class Event>
bool RewardCash(PlayerModel& player, int32_t id) {
  return player.GetEventData<Event>(id).CurrentRewardCash() > 0;
}

// The days' states stand at indices 6 to 12, and 1 marks one to claim. A row of nine numbers is
// searched at 6, 7 and 8 and no further.
bool ClaimSevenDays(PlayerModel& player, int32_t id) {
  const auto& days = player.GetEventData<Event7Days>(id);
  for (size_t day = 6; day <= 12 && day < days.size(); ++day) {
    if (days[day] == 1) return true;
  }
  return false;
}

bool ClaimChieuHien(PlayerModel& player, int32_t id) {
  constexpr int32_t kUnknownPrice = 10000;
  const auto& event = player.GetEventData<EventChieuHien>(id);
  // A price that the row is too short for counts as 10000, so that the smaller one wins. With ten
  // numbers the first price is read and the second is taken as 10000.
  const int32_t one = event.size() >= 10 ? event.PriceChieuX1() : kUnknownPrice;
  const int32_t ten = event.size() >= 11 ? event.PriceChieuX10() : kUnknownPrice;
  if (player.Game().ChieuHienCard() >= std::min(one, ten)) return true;
  // The session may be missing; then the milestone gives no reason to claim.
  return player.ChieuHienSession &&
         event.NumMilestone() >= player.ChieuHienSession->ChestMilestone();
}

// Serves event 1 twice: as the time on its icon, and as the moment from which its gift can be
// claimed.
int64_t NextGift(PlayerModel& player, int32_t id) {
  return static_cast<uint32_t>(player.GetEventData<EventNewBie>(id).NextOpenGift());
}

// The ranges don't overlap, so their order doesn't matter. Event 7 is not among them, nor are 16,
// 17, 35 and 38, which are answered from their own objects when they have no row.
constexpr EventRule kRules[] = {
    {1, 1, Hide<EventNewBie>,
     [](PlayerModel& p, int32_t id) { return PlayerModel::ServerNow() >= NextGift(p, id); },
     NextGift},
    {2, 2, Hide<Event7Days>, ClaimSevenDays, nullptr},
    {3, 3, Hide<EventWeek>,
     [](PlayerModel& p, int32_t id) { return p.GetEventData<EventWeek>(id).TodayGot() == 0; },
     nullptr},
    {4, 4, Hide<EventVip>,
     [](PlayerModel& p, int32_t id) { return p.GetEventData<EventVip>(id).TodayStatus() == 1; },
     nullptr},
    {5, 5, Hide<EventFirstPurchase>,
     [](PlayerModel& p, int32_t id) {
       // The opposite of the test for the time below: at status 0 the event shows its time and has
       // nothing to claim, at another status it can be claimed and shows no time.
       return p.GetEventData<EventFirstPurchase>(id).Status() != 0;
     },
     [](PlayerModel& p, int32_t id) {
       return p.GetEventData<EventFirstPurchase>(id).Status() == 0
                  ? Expires<EventFirstPurchase>(p, id)
                  : int64_t{0};
     }},
    {6, 6, Hide<EventGoldEquip>, nullptr, Expires<EventGoldEquip>},
    {8, 13, Hide<EventLevel>, nullptr, Expires<EventLevel>},
    {14, 14, Hide<EventChieuHien>, ClaimChieuHien, Expires<EventChieuHien>},
    {15, 15, Hide<EventGoldenTime>,
     [](PlayerModel& p, int32_t id) {
       const auto& event = p.GetEventData<EventGoldenTime>(id);
       // With 3 gifts and 2 opened there is one to claim; with 3 and 3 there is none.
       return event.NumOfGift() > event.NumOfOpenedGift();
     },
     Expires<EventGoldenTime>},
    {22, 33, Hide<EventLevelSpecial>, nullptr, nullptr},
    {34, 34, Hide<EventGoldEquip>, nullptr, Expires<EventGoldEquip>},
    {36, 36, Hide<EventTopUpPromotion>, RewardCash<EventTopUpPromotion>,
     Expires<EventTopUpPromotion>},
    {37, 37, Hide<EventTheLucMoi>, nullptr, nullptr},
    {39, 39, Hide<EventNap1Tang1>, RewardCash<EventNap1Tang1>, nullptr},
};
// Those that the server lists or the tables name.
constexpr EventRule kMonth = {
    0, 0, Hide<Event30Days>,
    [](PlayerModel& p, int32_t id) { return p.GetEventData<Event30Days>(id).TodayStatus() == 1; },
    nullptr};
// One of three reasons is enough: today's status is 1, a chest is left, or the final gift's status
// is 1.
constexpr EventRule kMilestones = {0, 0, Hide<Event30Days2>,
                                   [](PlayerModel& p, int32_t id) {
                                     const auto& event = p.GetEventData<Event30Days2>(id);
                                     return event.TodayStatus() == 1 || event.NumChest() > 0 ||
                                            event.FinalGiftStatus() == 1;
                                   },
                                   nullptr};

// The fixed ranges go first, then the server's monthly list, then the tables. Null means no rule:
// IsEventDeactived takes such an event as active if its row has numbers, while the other questions
// answer false or 0.
const EventRule* RuleOf(const PlayerModel& player, int32_t id) {
  for (const EventRule& rule : kRules) {
    if (id >= rule.first && id <= rule.last) return &rule;
  }
  if (player.Activity().Event30DaysList().Contains(id)) return &kMonth;
  return DataHelper::IsMonthlyMilestoneEvent(id) ? &kMilestones : nullptr;
}

void TellOnce(int32_t id, const char* what) {
  // Kept by id alone and for as long as the program runs: a second, different error of the same
  // event is not logged, nor is one after a new login.
  static std::set<int32_t> told;
  if (told.insert(id).second) logging::Warning("Events", "event {}: {}", id, what);
}

// Rows come from the server in any length.
template <class Ask>
auto OrNothing(int32_t id, decltype(std::declval<Ask>()()) nothing, const Ask& ask) {
  // `nothing` has the type that `ask` returns, so both ways out agree. Exceptions not derived from
  // std::exception pass through.
  try {
    return ask();
  } catch (const std::exception& error) {
    TellOnce(id, error.what());
    return nothing;
  }
}

// Events that can be answered without a row, from objects of their own in Activity.
constexpr int32_t kSeals = 16, kApricot = 17, kTuongPhu = 35, kHeroes = 38;

// Left out of the group questions below. IsNotifyGetReward still answers for them when asked by
// id.
bool HasOwnWindow(int32_t id) {
  return id == 14 || id == kSeals || id == kApricot || id == kHeroes;
}

}  // namespace

const SyncClientObject* PlayerModel::EventView(int32_t eventId, const std::type_info& type,
                                               SharedBase (*make)()) {
  const auto& row = Activity().Events()[eventId];
  // An exact match of types. Asking for one id as two types in turn makes a new view at each
  // change.
  if (typeid(row) == type) return &row;
  // The same numbers under their names. Listeners of the plain row hear nothing more.
  const SharedBase made = make();
  auto& view =
      static_cast<SyncArrayPrimitive<int32_t>&>(const_cast<SyncClientObject&>(*made.Object()));
  // Has to precede Replace, because `row` refers to the entry being replaced.
  view.Copy(row);
  Activity().Events().Replace(eventId, Shared<SyncArrayPrimitive<int32_t>>(view));
  // Read from the list again, so the caller gets the entry that now stands there.
  return &Activity().Events()[eventId];
}

// Hidden is the answer in doubt: for an unknown event without a row, an empty row, and a row too
// short to read. An event that has numbers but no rule is active.
bool PlayerModel::IsEventDeactived(int32_t eventId) {
  const auto* row = Activity().Events().Find(eventId);
  if (row == nullptr) {
    const auto& tuongphu = Activity().EventUpgradeTuongphu();
    const auto& heroes = Activity().EventAnhHungHoiTu();
    switch (eventId) {
      case kSeals:
        return Activity().EventEnhanceSeal().Hide();
      case kApricot:
        return Activity().EventApricotBlossom().Hide();
      case kTuongPhu:
        // An Id of 0 counts as deactivated whatever Hide says; the same goes for kHeroes.
        return tuongphu.Hide() > 0 || tuongphu.Id() == 0;
      case kHeroes:
        return heroes.Id() == 0 || heroes.Hide();
      default:
        return true;
    }
  }
  if (row->empty()) return true;
  const EventRule* rule = RuleOf(*this, eventId);
  // Above 0 hides, whereas claims and times need exactly 0. A negative value would leave the event
  // active, with nothing to claim and no time.
  return rule != nullptr &&
         OrNothing(eventId, true, [&] { return rule->hide(*this, eventId) > 0; });
}

bool PlayerModel::IsNotifyGetReward(int32_t eventId) {
  const auto* row = Activity().Events().Find(eventId);
  if (row == nullptr) {
    switch (eventId) {
      case kSeals:
        return Activity().EventEnhanceSeal().DailyShopReward();
      case kApricot:
        return IsNotifyGetRewardApricotQuest();
      case kTuongPhu:
        return IsNotifyGetRewardUpgradeTuongPhu();
      default:
        return false;
    }
  }
  // 7 is in no range of kRules, so it gets the monthly rule here without having to be in
  // Event30DaysList.
  constexpr int32_t kFirstMonth = 7;
  const EventRule* rule = eventId == kFirstMonth ? &kMonth : RuleOf(*this, eventId);
  if (row->empty() || rule == nullptr || rule->claim == nullptr) return false;
  return OrNothing(eventId, false,
                   [&] { return rule->hide(*this, eventId) == 0 && rule->claim(*this, eventId); });
}

bool PlayerModel::IsNotifyGetRewardUpgradeTuongPhu() const {
  const auto& event = Activity().EventUpgradeTuongphu();
  if (event.Status() == 0) return false;
  const auto* headquarters = Castle().Buildings().Find(DataHelper::building::kHeadquarters);
  for (const auto& [id, state] : event.StatusMileStones()) {
    const auto* milestone = tables::EventUpgradeTuongPhuInfo::mapInfo.Find(id);
    // A milestone counts while its state is 0 and the headquarters are high enough: one for level
    // 10 counts at level 12, not at 9. Ids missing from the table are passed over, and without
    // headquarters none counts.
    if (state == 0 && milestone != nullptr && headquarters != nullptr &&
        milestone->TuongPhuLevel <= headquarters->Level()) {
      return true;
    }
  }
  return false;
}

// Progress of 5 with a NEED of 5 is enough. Quests missing from the table are skipped.
bool PlayerModel::IsNotifyGetRewardApricotQuest() const {
  for (const auto& [id, progress] : Activity().EventApricotBlossom().Quests()) {
    const auto* quest = tables::EventApricotBlossomQuestInfo::mapInfo.Find(id);
    if (quest != nullptr && progress >= quest->NEED) return true;
  }
  return false;
}

template <class Test>
bool PlayerModel::AnyEventToClaim(const Test& counts) {
  // Goes through the table rather than the server's rows, so views that are replaced on the way
  // don't disturb the loop. An event missing from the table isn't counted.
  for (const auto& event : tables::EventInfo::mapInfo) {
    // The group test comes first, as the last one may build a view or log a warning.
    if (counts(event) && !HasOwnWindow(event.id) && IsNotifyGetReward(event.id)) return true;
  }
  return false;
}

// Takes in groups above 3 too, which none of the questions below covers.
bool PlayerModel::IsNotifyGetRewards() {
  return AnyEventToClaim([](const auto&) { return true; });
}
bool PlayerModel::IsNotifyGetRewardEvents() {
  return AnyEventToClaim([](const auto& event) { return event.Group <= 0; });
}
bool PlayerModel::IsNotifyGetPaidEvents() {
  return AnyEventToClaim([](const auto& event) { return event.Group == 1; });
}
bool PlayerModel::IsNotifyGetSpecialEvents() {
  return AnyEventToClaim([](const auto& event) { return event.Group == 2; });
}
bool PlayerModel::IsNotifyGetMonthlyEvents() {
  return AnyEventToClaim([](const auto& event) { return event.Group == 3; });
}

// 0 means no time to show: unknown, hidden, unreadable or without a time of its own. Events
// answered from their own objects give their time without a look at Hide, and kTuongPhu has none.
int64_t PlayerModel::EventExpiredTime(int32_t eventId) {
  const auto* row = Activity().Events().Find(eventId);
  if (row == nullptr) {
    switch (eventId) {
      case kSeals:
        return Activity().EventEnhanceSeal().ExpiredAt();
      case kApricot:
        return Activity().EventApricotBlossom().EventExpiredAt();
      case kHeroes:
        return Activity().EventAnhHungHoiTu().ExpiredAt();
      default:
        return 0;
    }
  }
  // An empty row is sorted out before a rule is sought, as no rule could read it.
  const EventRule* rule = row->empty() ? nullptr : RuleOf(*this, eventId);
  if (rule == nullptr || rule->expires == nullptr) return 0;
  return OrNothing(eventId, int64_t{0}, [&] {
    return rule->hide(*this, eventId) != 0 ? int64_t{0} : rule->expires(*this, eventId);
  });
}

// 0 while the event is hidden, even if a percentage is still stored.
int32_t PlayerModel::EnhanceSealBonusPercent() const {
  const auto& event = Activity().EventEnhanceSeal();
  return event.Hide() ? 0 : event.BonusEnhancePercent();
}
