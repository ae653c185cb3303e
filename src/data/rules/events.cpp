#include "data/rules/events.h"

#include <algorithm>
#include <iterator>
#include <set>

#include "data/live/chieu_hien.h"
#include "data/player/player_model.h"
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

// What the screens ask of an event. Each question has an answer for rows that are too short, too:
// nothing to claim, no time.
struct EventRule {
  int32_t first, last;  // ids
  int32_t (*hide)(int32_t id, const PlayerModel& player);
  bool (*claim)(int32_t id, const PlayerModel& player);       // none: never a dot of its own
  int64_t (*expires)(int32_t id, const PlayerModel& player);  // none: no time on its icon
};

template <class Event>
int32_t Hide(int32_t id, const PlayerModel& player) {
  return GetEventData<Event>(id, player).Hide();
}
template <class Event>
int64_t Expires(int32_t id, const PlayerModel& player) {
  return EventTime(GetEventData<Event>(id, player).ExpiredAt());
}
template <class Event>
bool RewardCash(int32_t id, const PlayerModel& player) {
  return GetEventData<Event>(id, player).CurrentRewardCash() > 0;
}

bool ClaimSevenDays(int32_t id, const PlayerModel& player) {
  const auto& days = GetEventData<Event7Days>(id, player);
  for (size_t day = 6; day <= 12 && day < days.size(); ++day) {
    if (days[day] == 1) return true;
  }
  return false;
}

bool ClaimChieuHien(int32_t id, const PlayerModel& player) {
  constexpr int32_t kUnknownPrice = 10000;
  const auto& event = GetEventData<EventChieuHien>(id, player);
  const int32_t one = event.size() >= 10 ? event.PriceChieuX1() : kUnknownPrice;
  const int32_t ten = event.size() >= 11 ? event.PriceChieuX10() : kUnknownPrice;
  if (player.Game().ChieuHienCard() >= std::min(one, ten)) return true;
  const auto& session = live::ChieuHienSession(player);
  return session && event.NumMilestone() >= session->ChestMilestone();
}

int64_t NextGift(int32_t id, const PlayerModel& player) {
  return EventTime(GetEventData<EventNewBie>(id, player).NextOpenGift());
}

constexpr EventRule kRules[] = {
    {kNewBie, kNewBie, Hide<EventNewBie>,
     [](int32_t id, const PlayerModel& p) { return ServerNow() >= NextGift(id, p); }, NextGift},
    {kSevenDays, kSevenDays, Hide<Event7Days>, ClaimSevenDays, nullptr},
    {kWeek, kWeek, Hide<EventWeek>,
     [](int32_t id, const PlayerModel& p) {
       return GetEventData<EventWeek>(id, p).TodayGot() == 0;
     },
     nullptr},
    {kVip, kVip, Hide<EventVip>,
     [](int32_t id, const PlayerModel& p) {
       return GetEventData<EventVip>(id, p).TodayStatus() == 1;
     },
     nullptr},
    {kFirstPurchase, kFirstPurchase, Hide<EventFirstPurchase>,
     [](int32_t id, const PlayerModel& p) {
       return GetEventData<EventFirstPurchase>(id, p).Status() != 0;
     },
     [](int32_t id, const PlayerModel& p) {
       return GetEventData<EventFirstPurchase>(id, p).Status() == 0
                  ? Expires<EventFirstPurchase>(id, p)
                  : int64_t{0};
     }},
    {kGoldEquip, kGoldEquip, Hide<EventGoldEquip>, nullptr, Expires<EventGoldEquip>},
    {kFirstLevelPack, kLastLevelPack, Hide<EventLevel>, nullptr, Expires<EventLevel>},
    {kChieuHien, kChieuHien, Hide<EventChieuHien>, ClaimChieuHien, Expires<EventChieuHien>},
    {kGoldenTime, kGoldenTime, Hide<EventGoldenTime>,
     [](int32_t id, const PlayerModel& p) {
       const auto& event = GetEventData<EventGoldenTime>(id, p);
       return event.NumOfGift() > event.NumOfOpenedGift();
     },
     Expires<EventGoldenTime>},
    {kFirstSpecialPack, kLastSpecialPack, Hide<EventLevelSpecial>, nullptr, nullptr},
    {kGeneralsEquip, kGeneralsEquip, Hide<EventGoldEquip>, nullptr, Expires<EventGoldEquip>},
    {kTopUpPromotion, kTopUpPromotion, Hide<EventTopUpPromotion>, RewardCash<EventTopUpPromotion>,
     Expires<EventTopUpPromotion>},
    {kTheLucMoi, kTheLucMoi, Hide<EventTheLucMoi>, nullptr, nullptr},
    {kNap1Tang1, kNap1Tang1, Hide<EventNap1Tang1>, RewardCash<EventNap1Tang1>, nullptr},
};
// Those that the server lists or the tables name.
constexpr EventRule kMonthly = {0, 0, Hide<Event30Days>,
                                [](int32_t id, const PlayerModel& p) {
                                  return GetEventData<Event30Days>(id, p).TodayStatus() == 1;
                                },
                                nullptr};
constexpr EventRule kMilestones = {0, 0, Hide<Event30Days2>,
                                   [](int32_t id, const PlayerModel& p) {
                                     const auto& event = GetEventData<Event30Days2>(id, p);
                                     return event.TodayStatus() == 1 || event.NumChest() > 0 ||
                                            event.FinalGiftStatus() == 1;
                                   },
                                   nullptr};

const EventRule* RuleOf(int32_t id, const PlayerModel& player) {
  for (const EventRule& rule : kRules) {
    if (id >= rule.first && id <= rule.last) return &rule;
  }
  if (player.Activity().Event30DaysList().Contains(id)) return &kMonthly;
  return DataHelper::IsMonthlyMilestoneEvent(id) ? &kMilestones : nullptr;
}

void TellOnce(int32_t id, const char* what) {
  static std::set<int32_t> told;
  if (told.insert(id).second) logging::Warning("Events", "event {}: {}", id, what);
}

// Rows come from the server in any length.
template <class Ask>
auto OrNothing(int32_t id, decltype(std::declval<Ask>()()) nothing, const Ask& ask) {
  try {
    return ask();
  } catch (const std::exception& error) {
    TellOnce(id, error.what());
    return nothing;
  }
}

bool IsNotifyGetRewardUpgradeTuongPhu(const PlayerModel& player) {
  const auto& event = player.Activity().EventUpgradeTuongphu();
  if (event.Status() == 0) return false;
  const auto* headquarters = player.Castle().Buildings().Find(DataHelper::building::kHeadquarters);
  for (const auto& [id, state] : event.StatusMileStones()) {
    const auto* milestone = tables::EventUpgradeTuongPhuInfo::mapInfo.Find(id);
    if (state == 0 && milestone != nullptr && headquarters != nullptr &&
        milestone->TuongPhuLevel <= headquarters->Level()) {
      return true;
    }
  }
  return false;
}

// Errands end with the festival; then nobody can claim them any more.
bool IsNotifyGetRewardApricotQuest(const PlayerModel& player) {
  const auto& festival = player.Activity().EventApricotBlossom();
  if (ServerNow() > festival.EventExpiredAt()) return false;
  for (const auto& [id, progress] : festival.Quests()) {
    const auto* quest = tables::EventApricotBlossomQuestInfo::mapInfo.Find(id);
    if (quest != nullptr && progress >= quest->NEED) return true;
  }
  return false;
}

}  // namespace

bool IsEventDeactived(int32_t eventId, const PlayerModel& player) {
  const auto* row = player.Activity().Events().Find(eventId);
  if (row == nullptr) {
    const auto& tuongphu = player.Activity().EventUpgradeTuongphu();
    const auto& heroes = player.Activity().EventAnhHungHoiTu();
    switch (eventId) {
      case kEnhanceSeal:
        return player.Activity().EventEnhanceSeal().Hide();
      case kApricotBlossom:
        return player.Activity().EventApricotBlossom().Hide();
      case kUpgradeTuongPhu:
        return tuongphu.Hide() > 0 || tuongphu.Id() == 0;
      case kAnhHungHoiTu:
        return heroes.Id() == 0 || heroes.Hide();
      default:
        return true;
    }
  }
  if (row->empty()) return true;
  const EventRule* rule = RuleOf(eventId, player);
  return rule != nullptr &&
         OrNothing(eventId, true, [&] { return rule->hide(eventId, player) > 0; });
}

bool IsNotifyGetReward(int32_t eventId, const PlayerModel& player) {
  const auto* row = player.Activity().Events().Find(eventId);
  if (row == nullptr) {
    switch (eventId) {
      case kEnhanceSeal:
        return player.Activity().EventEnhanceSeal().DailyShopReward();
      case kApricotBlossom:
        return IsNotifyGetRewardApricotQuest(player);
      case kUpgradeTuongPhu:
        return IsNotifyGetRewardUpgradeTuongPhu(player);
      default:
        return false;
    }
  }
  const EventRule* rule = eventId == kMonth ? &kMonthly : RuleOf(eventId, player);
  if (row->empty() || rule == nullptr || rule->claim == nullptr) return false;
  return OrNothing(eventId, false, [&] {
    return rule->hide(eventId, player) == 0 && rule->claim(eventId, player);
  });
}

static bool AnyEventToClaim(const PlayerModel& player,
                            bool (*counts)(const tables::EventInfo& event)) {
  // They have windows and signs of their own.
  constexpr int32_t kApart[] = {kChieuHien, kEnhanceSeal, kApricotBlossom, kAnhHungHoiTu};
  for (const auto& event : tables::EventInfo::mapInfo) {
    const bool apart = std::ranges::find(kApart, event.id) != std::end(kApart);
    if (!apart && counts(event) && IsNotifyGetReward(event.id, player)) return true;
  }
  return false;
}

bool IsNotifyGetRewards(const PlayerModel& player) {
  return AnyEventToClaim(player, [](const auto&) { return true; });
}
bool IsNotifyGetRewardEvents(const PlayerModel& player) {
  return AnyEventToClaim(player, [](const auto& event) { return event.Group <= 0; });
}
bool IsNotifyGetPaidEvents(const PlayerModel& player) {
  return AnyEventToClaim(player, [](const auto& event) { return event.Group == 1; });
}
bool IsNotifyGetMonthlyEvents(const PlayerModel& player) {
  return AnyEventToClaim(player, [](const auto& event) { return event.Group == 3; });
}

int64_t EventExpiredTime(int32_t eventId, const PlayerModel& player) {
  const auto* row = player.Activity().Events().Find(eventId);
  if (row == nullptr) {
    switch (eventId) {
      case kEnhanceSeal:
        return player.Activity().EventEnhanceSeal().ExpiredAt();
      case kApricotBlossom:
        return player.Activity().EventApricotBlossom().EventExpiredAt();
      case kAnhHungHoiTu:
        return player.Activity().EventAnhHungHoiTu().ExpiredAt();
      default:
        return 0;
    }
  }
  const EventRule* rule = row->empty() ? nullptr : RuleOf(eventId, player);
  if (rule == nullptr || rule->expires == nullptr) return 0;
  return OrNothing(eventId, int64_t{0}, [&] {
    return rule->hide(eventId, player) != 0 ? int64_t{0} : rule->expires(eventId, player);
  });
}

int32_t EnhanceSealBonusPercent(const PlayerModel& player) {
  const auto& event = player.Activity().EventEnhanceSeal();
  return event.Hide() ? 0 : event.BonusEnhancePercent();
}

}  // namespace events
