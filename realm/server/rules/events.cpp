/*
 * Runs the events that a player claims from or buys. Most of their state lies in Activity->Events
 * as arrays of thirteen numbers, with the event's id in slot 0 and the KEY_ constants naming other
 * slots. Pass moves time on: it seeds the map once a player has a name, plays missed days through
 * NewDay, offers packs and hides what has run out. The request handlers fetch an array by
 * reference, mostly through Running, check it, change it in place and pay out through Hand. The
 * headquarters event lives outside the map, so neither days nor expiry touch it.
 */
#include <algorithm>

#include "data/rules/buildings.h"
#include "data/rules/indexes.h"
#include "data/rules/offers.h"
#include "data/rules/rewards.h"
#include "ids/events.h"
#include "realm/messages/common.h"
#include "realm/messages/events.h"
#include "realm/models/activity.h"
#include "realm/models/city.h"
#include "realm/models/events.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/server/people.h"
#include "realm/server/rules/equipment.h"
#include "tables/events.h"

// Events that are claimed and bought through a page of their own.
namespace realm {
namespace {

namespace building = DataHelper::building;
using enum events::Id;
using Numbers = std::vector<int32_t>;

constexpr int64_t kHour = 3600, kDay = 24 * kHour;
constexpr int32_t kCards[] = {kMonth, kFoodMonth, kArmsMonth};
constexpr int32_t kMilestoneCards[] = {kLandsMonth, kRiversMonth};
// The length of a card also bounds how many missed days Pass plays through.
constexpr int32_t kDaysOfCard = 30, kDaysToChest = 7;
// The states of a gift, stored as plain numbers in the arrays. kNothing must stay 0, because fresh
// and regrown slots are filled with zeros.
enum Today { kNothing, kClaimable, kClaimed };

// Times sit in 32-bit slots. Going through uint32_t keeps the low bits, so 2147483648, in January
// 2038, is stored as -2147483648 and HasPassed reads it back as the same moment; this holds until
// 2106.
int32_t Time(int64_t time) {
  return static_cast<int32_t>(static_cast<uint32_t>(time));
}
// Undoes the cast made by Time before comparing. A time of 0 counts as long past, and the very
// second of expiry counts as passed.
bool HasPassed(int32_t time, int64_t now) {
  return static_cast<uint32_t>(time) <= now;
}

bool IsAmong(const auto& events, int32_t id) {
  return std::ranges::find(events, id) != std::end(events);
}
bool IsLevelPack(int32_t id) {
  return id >= kFirstLevelPack && id <= kLastLevelPack;
}
bool IsSpecialPack(int32_t id) {
  return id >= kFirstSpecialPack && id <= kLastSpecialPack;
}

// --- What runs ---

constexpr size_t kNumbers = 13;

// An order may have shortened it, to see what clients make of that.
Numbers& Whole(Numbers& event) {
  // This can lengthen an array but not cut one, and the slots it adds are 0. Code that indexes by
  // a fixed KEY_ relies on it.
  event.resize(std::max(event.size(), kNumbers));
  return event;
}

// Slots that aren't listed stay 0, which reads as not hidden, nothing to claim and no time set.
// Slot 0 must hold the id, since Claim, PriceOf, Waits and others tell by it which event they
// have.
Numbers Event(int32_t id, std::initializer_list<std::pair<int, int32_t>> numbers) {
  Numbers event(kNumbers);
  event[0] = id;
  for (const auto& [at, number] : numbers) event[static_cast<size_t>(at)] = number;
  return event;
}

// An active card looks as if DayOfCard had run on it fourteen times: 30 - 14 = 16 days left, two
// chests earned at one in seven days, one of them opened and one waiting. The slot for the chest's
// id leads ChestsOf to its row in the table.
Numbers MilestoneCard(int32_t id, bool active) {
  return Event(id, {{Event30Days2::KEY_REMAIN_DAY, active ? 16 : 0},
                    {Event30Days2::KEY_TODAY_STATUS, active ? kClaimable : kNothing},
                    {Event30Days2::KEY_DAYS_RECEIVE_CHEST, kDaysToChest},
                    {Event30Days2::KEY_OPENED_CHEST, active ? 1 : 0},
                    {Event30Days2::KEY_NUM_CHEST, active ? 1 : 0},
                    {Event30Days2::KEY_CHEST_EVENT_ID, id - 17}});
}

// For a lord who has bought jade just before he came. None is sold here, so they don't return.
void GoldenHours(Activity& activity, int64_t now) {
  constexpr int32_t kBought = 500;
  // A gift falls due for each NeedCash spent, so a price of 100 would make 500 / 100 = 5 gifts,
  // four of them still closed. The max keeps a price of 0 from dividing.
  activity.Events[kGoldenTime] =
      Event(kGoldenTime,
            {{EventGoldenTime::KEY_EXPIRED_AT, Time(NextMidnight(now))},
             {EventGoldenTime::KEY_NUM_OF_GIFT,
              kBought / std::max(1, tables::EventInfo::mapInfo.OrUnknown(kGoldenTime).NeedCash)},
             {EventGoldenTime::KEY_NUM_OF_OPENED_GIFT, 1},
             {EventGoldenTime::KEY_PURCHASE_CASH, kBought}});
  for (const std::vector<int32_t>& reward :
       std::vector<std::vector<int32_t>>{{reward::kResource, resource::kHungBao, 50},
                                         {reward::kItem, 9, 3},
                                         {reward::kItem, 10, 1},
                                         {reward::kGem, 12, 2},
                                         {reward::kResource, resource::kGold, 200000}}) {
    // This appends, so a second call would double the list from which Claim picks.
    Fill(activity.GoldenTimeSaleOffGift.emplace_back(), reward);
  }
}

// A lord of some weeks has bought jade before, and finds some of his cards running.
void Begin(Person& person, int64_t now) {
  Player& player = person.player;
  // Strictly more than seven days since the account was created. This one flag decides which
  // numbers and which events the player starts with.
  const bool lord = now - player.Index->CreateAt > 7 * kDay;
  auto& events = player.Activity->Events;
  events[kWeek] = Event(kWeek, {});
  events[kVip] = Event(kVip, {});
  events[kFirstPurchase] =
      Event(kFirstPurchase, {{EventFirstPurchase::KEY_EXPIRED_AT, Time(now + 3 * kDay)},
                             {EventFirstPurchase::KEY_STATUS, lord ? 1 : 0}});
  for (const int32_t id : {kGoldEquip, kGeneralsEquip}) {
    // Adding the id in hours sets the two endings apart by as many hours as the ids differ.
    events[id] = Event(id, {{EventLevel::KEY_EXPIRED_AT, Time(now + 2 * kDay + id * kHour)},
                            {EventLevel::KEY_CAN_BUY, 1}});
  }
  player.Activity->Event30DaysList = {std::begin(kCards), std::end(kCards)};
  for (const int32_t id : kCards) events[id] = Event(id, {});
  for (const int32_t id : kMilestoneCards)
    events[id] = MilestoneCard(id, lord && id == kMilestoneCards[0]);
  // This event has a structure of its own. Activate and TakeMilestone work on it directly, without
  // Running.
  player.Activity->EventUpgradeTuongphu = {.Id = kUpgradeTuongPhu, .Status = lord ? 1 : 0};
  for (const auto& milestone : tables::EventUpgradeTuongPhuInfo::mapInfo) {
    // Each milestone in the table gets its entry; a lord has already taken the first, so
    // TakeMilestone will refuse him that one.
    player.Activity->EventUpgradeTuongphu.StatusMileStones[milestone.id] =
        lord && milestone.id == 1;
  }
  // The lord's numbers agree with each other: of 1250 spent, six full steps of 200 make 1200, and
  // 15 percent of that is 180, of which 120 has been received and 60 waits for TakePromotion.
  events[kTopUpPromotion] =
      Event(kTopUpPromotion, {{EventTopUpPromotion::KEY_EXPIRED_AT, Time(now + 5 * kDay)},
                              {EventTopUpPromotion::KEY_PURCHASE_CASH, lord ? 1250 : 0},
                              {EventTopUpPromotion::KEY_NEED_MILESTONE_CASH, 200},
                              {EventTopUpPromotion::KEY_PERCENT_PROMOTION, 15},
                              {EventTopUpPromotion::KEY_MAX_CASH_PROMOTION, 5000},
                              {EventTopUpPromotion::KEY_PROCEED_CASH, lord ? 1200 : 0},
                              {EventTopUpPromotion::KEY_PROMOTION_CASH, lord ? 120 : 0},
                              {EventTopUpPromotion::KEY_CURRENT_REWARD_CASH, lord ? 60 : 0}});
  if (lord) {
    GoldenHours(*player.Activity, now);
    // Overwrites the empty card made in the loop above, so it has to come after it. The NewDay
    // that follows Begin brings the 12 days down to 11.
    events[kCards[0]][Event30Days::KEY_REMAIN_DAY] = 12;
    events[kCards[0]][Event30Days::KEY_TODAY_STATUS] = kClaimable;
    // 100 percent of 300 is 300, and it has been received in full. The slot for a waiting reward
    // stays 0, so a claim is refused.
    events[kNap1Tang1] = Event(kNap1Tang1, {{EventNap1Tang1::KEY_PURCHASE_CASH, 300},
                                            {EventNap1Tang1::KEY_NEED_MILESTONE_CASH, 100},
                                            {EventNap1Tang1::KEY_PERCENT_PROMOTION, 100},
                                            {EventNap1Tang1::KEY_MAX_CASH_PROMOTION, 1000},
                                            {EventNap1Tang1::KEY_PROCEED_CASH, 300},
                                            {EventNap1Tang1::KEY_PROMOTION_CASH, 300}});
    // The events below are for newcomers alone. A lord has no entry for them, and Running refuses
    // him as if they were over.
    return;
  }
  // Opening at this very moment lets the first gift be claimed at once.
  events[kNewBie] = Event(kNewBie, {{EventNewBie::KEY_NEXT_OPEN_GIFT, Time(now)}});
  events[kSevenDays] = Event(kSevenDays, {});
  // The days of these packs are counted from when Begin ran, which BuyNewLordsPack reads back from
  // this slot.
  events[kTheLucMoi] = Event(kTheLucMoi, {{EventTheLucMoi::KEY_EXPIRED_AT, Time(now + 10 * kDay)},
                                          {EventTheLucMoi::KEY_CREATE_CHAR_AT, Time(now)}});
}

// Packs come with the player's level.
void OfferPacks(Person& person, int64_t now) {
  auto& events = person.player.Activity->Events;
  for (const tables::EventInfo& pack : tables::EventInfo::mapInfo) {
    const bool special = IsSpecialPack(pack.id);
    if (!special && !IsLevelPack(pack.id)) continue;
    // A pack that was bought or has expired keeps its entry in the map, and contains then stops it
    // from being offered a second time.
    if (pack.NeedLevel > person.player.Game->Level || events.contains(pack.id)) continue;
    // A level pack can be bought at once; a special one waits until Unlock sees the purchase it
    // asks for.
    events[pack.id] = Event(pack.id, {{EventLevel::KEY_EXPIRED_AT, Time(now + 3 * kDay)},
                                      {EventLevel::KEY_CAN_BUY, special ? 0 : 1}});
    if (special) {
      // Rows for special packs are numbered from 1: the first special pack gives 1, the next 2.
      // Unlock uses the same formula, so the two must change together.
      events[pack.id][EventLevelSpecial::KEY_SPECIAL_EVENT_ID] = pack.id - kFirstSpecialPack + 1;
      events[pack.id][EventLevelSpecial::KEY_CAN_ACTIVE_SALE_OFF] = 1;
    }
  }
}

// Moves a card on by one day. A gift not taken yesterday is lost, because today's state simply
// replaces it. Bought with 30 days and a gift on the spot, a card gives 29 more before it reaches
// 0, thirty in all.
void DayOfCard(Numbers& card, bool milestones) {
  int32_t& left = card[Event30Days::KEY_REMAIN_DAY];
  int32_t& today = card[Event30Days::KEY_TODAY_STATUS];
  // A card that isn't running is left alone, so its days can't fall below 0 and the last gift
  // isn't granted again on later days.
  if (today == kNothing) return;
  today = --left > 0 ? kClaimable : kNothing;
  if (!milestones) return;
  if (left == 0) card[Event30Days2::KEY_FINAL_GIFT_STATUS] = kClaimable;
  // Starting at 7, the counter reaches 0 on the seventh call and begins again, so thirty days
  // bring chests on the 7th, 14th, 21st and 28th.
  if (--card[Event30Days2::KEY_DAYS_RECEIVE_CHEST] > 0) return;
  card[Event30Days2::KEY_DAYS_RECEIVE_CHEST] = kDaysToChest;
  ++card[Event30Days2::KEY_NUM_CHEST];
}

// Brings the daily state up to one day. Pass calls it once for each day missed, with today
// counting up while now stays the present moment.
void NewDay(Person& person, int64_t today, int64_t now) {
  constexpr int64_t kThursday = 3;  // the first day that was ever counted
  auto& events = person.player.Activity->Events;
  // This must come first, since the fixed slots below may lie beyond the end of a shortened array.
  for (auto& [id, event] : events) Whole(event);
  // Monday is 0: day 0 gives (0 + 3) % 7 = 3, a Thursday, and day 4 gives 0. Claim uses the number
  // to pick the day's reward set.
  events[kWeek][EventWeek::KEY_DAY_OF_WEEK] = static_cast<int32_t>((today + kThursday) % 7);
  events[kWeek][EventWeek::KEY_TODAY_GOT] = 0;
  // Judged by the present moment even for a missed day, so what counts is whether the privilege
  // runs now.
  const bool privileged = !HasPassed(person.player.Game->Vip.ExpireAt, now);
  events[kVip][EventVip::KEY_TODAY_STATUS] = privileged ? kClaimable : kNothing;
  for (const int32_t id : kCards) DayOfCard(events[id], false);
  for (const int32_t id : kMilestoneCards) DayOfCard(events[id], true);
  const auto seven = events.find(kSevenDays);
  if (seven == events.end()) return;
  // Days already opened are claimable or claimed, both other than 0, so the first 0 is the next
  // day to open. Earlier days that weren't claimed stay claimable, unlike the gifts of cards.
  const auto day = std::find(seven->second.begin() + Event7Days::KEY_DAY_1, seven->second.end(), 0);
  if (day != seven->second.end()) *day = kClaimable;
  seven->second[Event7Days::KEY_NEXT_OPEN_GIFT] = Time(NextMidnight(now));
}

// What was earned stays until it is taken, also when its event is over.
bool Waits(const Numbers& event) {
  // The status stays positive after the gift is taken, but Claim then hides the event itself.
  if (event[0] == kFirstPurchase) return event[EventFirstPurchase::KEY_STATUS] > 0;
  return event[0] == kGoldenTime &&
         event[EventGoldenTime::KEY_NUM_OF_GIFT] > event[EventGoldenTime::KEY_NUM_OF_OPENED_GIFT];
}

void Pass(Realm&, Person& person, int64_t now) {
  // Nothing begins before the player has a name; the first pass after that runs Begin.
  if (person.player.Index->UserName.empty()) return;
  auto& events = person.player.Activity->Events;
  const int64_t today = DataHelper::findServerDay(now);
  int64_t& known = person.notes["day of events"];
  if (!events.contains(kWeek)) {
    Begin(person, now);
    // Yesterday, so that the loop below runs NewDay exactly once for the day on which the events
    // begin.
    known = today - 1;
  }
  // After 100 days away known is lifted to today - 30 and thirty days are played, enough to run
  // out a full card. If known is already today or later, nothing happens.
  for (known = std::max(known, today - kDaysOfCard); known < today;) NewDay(person, ++known, now);
  OfferPacks(person, now);
  for (auto& [id, event] : events) {
    // The other events have no end here. Those listed are read through EventLevel's keys, which
    // relies on their keeping expiry and the hidden mark in the same slots.
    const bool ends = id == kFirstPurchase || id == kGoldEquip || id == kGoldenTime ||
                      id == kGeneralsEquip || IsLevelPack(id) || IsSpecialPack(id);
    // An array of another length is passed over, as its slots can't be relied on; NewDay or
    // Running fills up a short one later.
    if (ends && event.size() == kNumbers && HasPassed(event[EventLevel::KEY_EXPIRED_AT], now) &&
        !Waits(event))
      event[EventLevel::KEY_HIDE] = 1;
  }
}

// --- What the player asks ---

Gift Hand(Player& player, const tables::IntLists& rewards) {
  // The gift is settled once and then both given and returned, so the answer shows what the player
  // received.
  const Gift gift = Promised(player, rewards);
  Give(player, gift);
  return gift;
}

// Two steps lead to a reward: the event's row lists ids of reward sets, and which picks one by
// position, from 0. The range is checked before the cast, as a negative number would turn into a
// huge index.
const tables::IntLists& SetOf(int32_t event, int32_t which = 0) {
  const tables::Ints& sets = RowOf<tables::EventInfo>(event).Rewards;
  Turn::Require(which >= 0 && static_cast<size_t>(which) < sets.size(),
                "Sự kiện không có quà này.");
  return RowOf<tables::EventRewardInfo>(sets[static_cast<size_t>(which)]).Reward;
}

// Takes what can be claimed; refuses when it can't.
void TakeOff(int32_t& state) {
  // This shares its name with the function in equipment.h that takes a piece off a hero; the
  // arguments tell them apart.
  Turn::Require(state == kClaimable, "Chưa có quà để nhận.");
  state = kClaimed;
}

void PayEvent(Player& player, int32_t event, int32_t price) {
  Pay(player,
      RowOf<tables::EventInfo>(event).UseCashOrHungBao > 0 ? resource::kCash : resource::kHungBao,
      price);
}

// An ordinary pack costs NeedCash, and so does a special one once its sale is active. Until then
// the special pack costs DefaultSaleOffCash from its own row.
int32_t PriceOf(const Numbers& event) {
  const tables::EventInfo& info = RowOf<tables::EventInfo>(event[0]);
  if (!IsSpecialPack(event[0]) || event[EventLevelSpecial::KEY_SALE_OFF_ACTIVE] > 0)
    return info.NeedCash;
  return RowOf<tables::LevelEventSpecialInfo>(event[EventLevelSpecial::KEY_SPECIAL_EVENT_ID])
      .DefaultSaleOffCash;
}

// Who has bought a pack may buy those that asked for it, and pays less for some.
void Unlock(Activity& activity, int32_t bought) {
  for (auto& [id, event] : activity.Events) {
    if (!IsSpecialPack(id)) continue;
    const auto& special = RowOf<tables::LevelEventSpecialInfo>(id - kFirstSpecialPack + 1);
    // The two conditions are independent: one purchase may open a pack, lower its price, or do
    // both.
    if (special.RequireShopEventId == bought) event[EventLevelSpecial::KEY_CAN_BUY] = 1;
    if (special.NeedSaleOffLevelEventId == bought) {
      event[EventLevelSpecial::KEY_SALE_OFF_ACTIVE] = 1;
      event[EventLevelSpecial::KEY_CAN_ACTIVE_SALE_OFF] = 0;
    }
  }
}

Gift BuyPack(Player& player, Numbers& event, const std::vector<int32_t>& asked) {
  const int32_t price = PriceOf(event);
  Turn::Require(event[EventLevel::KEY_CAN_BUY] > 0, "Gói này không mua được nữa.");
  // The client sends the price it showed. If a sale has changed it meanwhile, the purchase is
  // refused before anything is paid.
  Turn::Require(!asked.empty() && asked[0] == price, "Giá đã đổi.");
  PayEvent(player, event[0], price);
  event[EventLevel::KEY_CAN_BUY] = 0;
  // A special pack disappears once bought; a level pack stays in view until it expires, but can't
  // be bought again.
  if (IsSpecialPack(event[0])) event[EventLevel::KEY_HIDE] = 1;
  Unlock(*player.Activity, event[0]);
  return Hand(player, SetOf(event[0]));
}

Gift TakePromotion(Player& player, Numbers& event, int received, int waiting) {
  // Emptying the slot first keeps a reward from being paid twice, and a refusal changes nothing,
  // because the slot was then 0 already. With 60 waiting and 120 received, this leaves 0 and 180.
  const int32_t cash = std::exchange(event[static_cast<size_t>(waiting)], 0);
  Turn::Require(cash > 0, "Chưa có thưởng.");
  event[static_cast<size_t>(received)] += cash;
  Gift gift;
  Fill(gift, std::array{reward::kResource, resource::kHungBao, cash});
  Give(player, gift);
  return gift;
}

Gift Claim(Player& player, Numbers& event, const std::vector<int32_t>& asked, int64_t now) {
  switch (event[0]) {
    case kNewBie: {
      const int32_t which = event[EventNewBie::KEY_GIFT_INDEX];
      Turn::Require(HasPassed(event[EventNewBie::KEY_NEXT_OPEN_GIFT], now), "Quà chưa mở.");
      // The set is looked up before the index moves on, so an index past the last set is refused
      // with the state unchanged.
      const tables::IntLists& gift = SetOf(kNewBie, which);
      const auto next = static_cast<size_t>(++event[EventNewBie::KEY_GIFT_INDEX]);
      // From when this one opened: whoever comes late finds what has opened meanwhile.
      const int64_t opened = static_cast<uint32_t>(event[EventNewBie::KEY_NEXT_OPEN_GIFT]);
      // The wait grows with the index just raised: 300 seconds after the first gift, 600 after the
      // second, 900 after the third.
      event[EventNewBie::KEY_NEXT_OPEN_GIFT] =
          Time(opened + int64_t{300} * event[EventNewBie::KEY_GIFT_INDEX]);
      // With four sets, the fourth claim raises the index to 4 and hides the event.
      event[EventNewBie::KEY_HIDE] = next >= tables::EventInfo::mapInfo[kNewBie].Rewards.size();
      return Hand(player, gift);
    }
    case kSevenDays: {
      const int32_t day = asked.empty() ? 0 : asked[0];
      // The client sends the slot of the day, not a count from 1. The check keeps it from reaching
      // any other slot of the array.
      Turn::Require(day >= Event7Days::KEY_DAY_1 && day <= Event7Days::KEY_DAY_7,
                    "Không có ngày này.");
      TakeOff(event[static_cast<size_t>(day)]);
      return Hand(player, SetOf(kSevenDays, day - Event7Days::KEY_DAY_1));
    }
    case kWeek:
      Turn::Require(std::exchange(event[EventWeek::KEY_TODAY_GOT], 1) == 0, "Hôm nay đã nhận.");
      return Hand(player, SetOf(kWeek, event[EventWeek::KEY_DAY_OF_WEEK]));
    case kVip:
      TakeOff(event[EventVip::KEY_TODAY_STATUS]);
      // Level 1 has the set at position 0; level 0 is treated as level 1, so the position can't be
      // negative.
      return Hand(player, SetOf(kVip, std::max(1, player.Game->Vip.Level) - 1));
    case kFirstPurchase:
      Turn::Require(event[EventFirstPurchase::KEY_STATUS] > 0, "Ngài chưa nạp ngọc.");
      event[EventFirstPurchase::KEY_HIDE] = 1;
      return Hand(player, SetOf(kFirstPurchase));
    case kGoldenTime: {
      int32_t& opened = event[EventGoldenTime::KEY_NUM_OF_OPENED_GIFT];
      const auto& gifts = player.Activity->GoldenTimeSaleOffGift;
      Turn::Require(opened < event[EventGoldenTime::KEY_NUM_OF_GIFT] && !gifts.empty(),
                    "Chưa có quà để mở.");
      // The count before this opening plus the clock picks the gift: with five gifts, one opened
      // and a clock ending in 4, (1 + 4) % 5 = 0 is the first. The check for an empty list above
      // also keeps the remainder from dividing by 0.
      const Gift gift = gifts[static_cast<size_t>(opened++ + now) % gifts.size()];
      Give(player, gift);
      return gift;
    }
    case kTopUpPromotion:
      return TakePromotion(player, event, EventTopUpPromotion::KEY_PROMOTION_CASH,
                           EventTopUpPromotion::KEY_CURRENT_REWARD_CASH);
    case kNap1Tang1:
      return TakePromotion(player, event, EventNap1Tang1::KEY_PROMOTION_CASH,
                           EventNap1Tang1::KEY_CURRENT_REWARD_CASH);
    default:
      break;
  }
  if (IsAmong(kCards, event[0]) || IsAmong(kMilestoneCards, event[0])) {
    TakeOff(event[Event30Days::KEY_TODAY_STATUS]);
    return Hand(player, SetOf(event[0]));
  }
  // What is left is taken for a pack, with the price the client saw as the first parameter.
  return BuyPack(player, event, asked);
}

Numbers& Running(Turn& turn, int32_t id) {
  auto& events = turn.player().Activity->Events;
  const auto event = events.find(id);
  // These three keep their hidden mark in slot 1. A missing event is refused before Whole is
  // applied, and the reference returned leads into the player's own data, so changes by the caller
  // last.
  const bool early =
      id == kTopUpPromotion || id == kNap1Tang1 || id == kTheLucMoi;  // of their numbers
  Turn::Require(
      event != events.end() && Whole(event->second)[early ? 1 : EventLevel::KEY_HIDE] == 0,
      "Sự kiện đã kết thúc.");
  return event->second;
}

void Receive(Turn& turn, const ask::ReceiveEventReward& asked) {
  Numbers& event = Running(turn, asked.event_id);
  turn.Answer(ReceiveEventRewardResponse{
      .Reward = Claim(turn.player(), event, asked.event_params, turn.realm.Clock())});
}

void Activate(Turn& turn, const ask::ActiveEvent& asked) {
  Player& player = turn.player();
  const int32_t price = RowOf<tables::EventInfo>(asked.event_id).NeedCash;
  Turn::Require(asked.cash == price, "Giá đã đổi.");
  if (asked.event_id == kUpgradeTuongPhu) {
    EventUpgradeTuongPhu& headquarters = player.Activity->EventUpgradeTuongphu;
    // The exchange marks and tests in one step, so a second activation is refused before it is
    // paid for.
    Turn::Require(std::exchange(headquarters.Status, 1) == 0, "Đã kích hoạt.");
    return PayEvent(player, kUpgradeTuongPhu, price);
  }
  Numbers& card = Running(turn, asked.event_id);
  Turn::Require(IsAmong(kCards, card[0]) || IsAmong(kMilestoneCards, card[0]), "Không có thẻ này.");
  // A card whose gift was claimed today still runs; it can be bought again once DayOfCard has
  // brought it back to kNothing.
  Turn::Require(card[Event30Days::KEY_TODAY_STATUS] == kNothing, "Thẻ còn hạn.");
  PayEvent(player, card[0], price);
  card[Event30Days::KEY_REMAIN_DAY] = kDaysOfCard;
  card[Event30Days::KEY_TODAY_STATUS] = kClaimable;
}

const tables::ChestEventInfo& ChestsOf(const Numbers& card) {
  // Other cards have no chests, so the slot read below is used for the milestone cards alone.
  Turn::Require(IsAmong(kMilestoneCards, card[0]), "Thẻ này không có rương.");
  return RowOf<tables::ChestEventInfo>(card[Event30Days2::KEY_CHEST_EVENT_ID]);
}

void OpenChest(Turn& turn, const ask::OpenDaysMilestoneEventChest& asked) {
  Numbers& card = Running(turn, asked.event_id);
  const auto& chests = ChestsOf(card);
  Turn::Require(card[Event30Days2::KEY_NUM_CHEST] > 0, "Chưa có rương.");
  // A chest moves from waiting to opened. The state of the day isn't asked, so chests earned
  // earlier can still be opened when the card has ended.
  --card[Event30Days2::KEY_NUM_CHEST];
  ++card[Event30Days2::KEY_OPENED_CHEST];
  turn.Answer(
      OpenDaysMilestoneEventChestResponse{.Reward = Hand(turn.player(), chests.ChestReward)});
}

void TakeLastGift(Turn& turn, const ask::ReceiveFinalChestOfEvent& asked) {
  Numbers& card = Running(turn, asked.event_id);
  const auto& chests = ChestsOf(card);
  // DayOfCard makes this claimable when the last day is used up.
  TakeOff(card[Event30Days2::KEY_FINAL_GIFT_STATUS]);
  turn.Answer(ReceiveFinalChestOfEventResponse{.Reward = Hand(turn.player(), chests.FinalReward)});
}

void TakeMilestone(Turn& turn, const ask::ReceiveTuongPhuLevelReward& asked) {
  Player& player = turn.player();
  EventUpgradeTuongPhu& event = player.Activity->EventUpgradeTuongphu;
  const auto* milestone = tables::EventUpgradeTuongPhuInfo::mapInfo.Find(asked.milestone_id);
  Turn::Require(event.Status > 0 && milestone != nullptr, "Chưa kích hoạt.");
  Turn::Require(player.Castle->Buildings[building::kHeadquarters].Level >= milestone->TuongPhuLevel,
                "Chưa đạt mốc.");
  // A milestone without an entry counts as not taken. Marking it comes after the check of the
  // level, so a claim made too early doesn't use it up.
  Turn::Require(std::exchange(event.StatusMileStones[milestone->id], 1) == 0, "Đã nhận.");
  turn.Answer(GiftResponse{.Reward = Hand(player, milestone->Reward)});
}

void BuyNewLordsPack(Turn& turn, const ask::BuyEventTheLucMoiPack& asked) {
  Numbers& event = Running(turn, kTheLucMoi);
  const auto* pack = tables::EventTheLucMoiInfo::mapInfo.Find(asked.pack_id);
  // The slot starts at 0, so the pack that requires 0 opens the chain. Each purchase writes its
  // own id there, which lets the next one through.
  Turn::Require(pack && pack->RequireBoughtPackId == event[EventTheLucMoi::KEY_LAST_BOUGHT_PACK_ID],
                "Xin mua lần lượt từng gói.");
  // A pack with FromDay 2 opens 172800 seconds after the start, and one with 0 opens at once.
  const int64_t opens = event[EventTheLucMoi::KEY_CREATE_CHAR_AT] + pack->FromDay * kDay;
  Turn::Require(turn.realm.Clock() >= opens, "Gói này chưa mở.");
  Turn::Require(asked.cash == pack->SaleCash, "Giá đã đổi.");
  Pay(turn.player(), resource::kHungBao, pack->SaleCash);
  event[EventTheLucMoi::KEY_LAST_BOUGHT_PACK_ID] = pack->id;
  turn.Answer(GiftResponse{.Reward = Hand(turn.player(), pack->Reward)});
}

// Initialising this constant is what hooks the handlers and Pass into the server; Pass is
// registered only if Register returns true.
const bool kRules =
    Register({Receive, Activate, OpenChest, TakeLastGift, TakeMilestone, BuyNewLordsPack}) &&
    RegisterPassing(Pass);

}  // namespace
}  // namespace realm
