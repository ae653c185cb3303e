/*
 * Plans and schedules the reminders that the device shows while the game is away. Going away leads
 * from Hear to ProcessAppPaused, which clears what is scheduled and, with a loaded role, lets Plan
 * collect new reminders for ScheduleNotifications to hand to the device. Plan walks through a
 * table of small functions, each tied to a player's setting, and these write into one shared
 * Planner. The Planner turns times of the server's clock into times of the device's clock. Coming
 * back only clears.
 */
#include "app/local_notifications.h"

#include <ctime>

#include "data/live/arena.h"
#include "data/live/thanh_dam.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/player_settings.h"
#include "data/rules/arena.h"
#include "data/rules/costs.h"
#include "data/rules/events.h"
#include "data/rules/research.h"
#include "data/texts.h"
#include "framework/game_control.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/boss.h"
#include "models/city.h"
#include "models/events.h"
#include "models/heroes.h"
#include "models/player.h"
#include "models/quests.h"
#include "models/tile_war.h"
#include "platform/core/clock.h"
#include "platform/core/guard.h"
#include "platform/device/desktop_services.h"
#include "platform/device/device.h"
#include "platform/shell/openings.h"
#include "tables/city.h"
#include "tables/rules.h"

namespace {

constexpr const char* kTag = "Notifications";
constexpr const char* kChannel = "VX4";
constexpr int64_t kMinute = 60, kHour = 3600;

// Collects the reminders of one run. Both clocks are read once, when it is made, so all reminders
// are worked out from the same moment.
class Planner {
 public:
  Planner(PlayerState& model, int64_t device_now)
      : player(model), now_(device_now), server_now_(ServerNow()) {}

  // At a time of the server's clock; what has passed needs no reminder.
  void At(int64_t when, std::string text) {
    // At least one second ahead. A zero, as for something that is not running, counts as long past
    // and is dropped too, so callers need not check for it.
    if (when - server_now_ >= 1) AtAnyTime(when, std::move(text));
  }
  void AtAnyTime(int64_t when, std::string text) {
    // Keeps the time left and not the time of day, as the two clocks may differ. With 1000 on the
    // device, 1300 on the server and an event at 1900, 600 seconds are left and the reminder fires
    // at 1600.
    Add(now_ + when - server_now_, std::move(text), 0);
  }
  int64_t Until(int64_t when) const { return when - server_now_; }

  // Every so many days at this hour of the device's clock, first `days` from today.
  void Repeat(int days, int hour, int every, std::string text) {
    std::tm local = Today();
    // The day may leave the month or even be negative; mktime carries it over into the right date.
    local.tm_mday += days;
    local.tm_hour = hour;
    int64_t first = std::mktime(&local);
    // This hour has gone by, so the first reminder comes one period later. For a daily one at 8,
    // planned at 9, that is tomorrow at 8. The date is built anew from Today, because mktime has
    // changed the fields.
    if (first <= now_) {
      local = Today();
      local.tm_mday += days + every;
      local.tm_hour = hour;
      first = std::mktime(&local);
    }
    Add(first, std::move(text), every);
  }
  int Weekday() const { return Today().tm_wday; }

  PlayerState& player;
  std::vector<Notification> planned;

 private:
  std::tm Today() const {  // its midnight
    const std::time_t now = now_;
    std::tm local{};
    localtime_r(&now, &local);
    local.tm_hour = local.tm_min = local.tm_sec = 0;
    // Lets mktime find out whether summer time holds on the day that results, which may differ
    // from today.
    local.tm_isdst = -1;
    return local;
  }
  // A repeat of 0 days means a single reminder.
  void Add(int64_t at, std::string text, int repeat_days) {
    planned.push_back({.title = "Sơn Hà",
                       .text = std::move(text),
                       .small_icon = "icon_small",
                       .large_icon = "icon_large",
                       .fire_at = at,
                       .repeat_days = repeat_days});
  }

  int64_t now_;
  int64_t server_now_;
};

using GameAssets::GetExtraText;
using GameAssets::GetLocalizeText;

void Buildings(Planner& plan) {
  for (const auto& [id, building] : plan.player.Castle().Buildings()) {
    const auto* row = tables::BuildingInfo::mapInfo.Find(id);
    // A building without a row in the table has no name to show and is left out.
    if (row == nullptr) continue;
    plan.At(building.FinishedUpgradeAt(),
            GetExtraText("noti_building_finished", GetLocalizeText(row->Name)));
  }
}

void Research(Planner& plan) {
  constexpr size_t kAnnounced = 2;
  const models::Activity& activity = plan.player.Activity();
  std::vector<int32_t> running;
  research::FillResearchingIds(running, plan.player);
  // A negative number cast to size_t would become huge and no longer limit anything, hence the
  // zero below it.
  const auto slots = static_cast<size_t>(std::max(0, activity.ResearchSlotNum()));
  // The smallest of the three counts: with three running and two slots, two are announced; with
  // three slots it is still two.
  running.resize(std::min({running.size(), slots, kAnnounced}));
  for (const int32_t id : running) {
    const auto* cell =
        tables::ResearchPosInfo::mapInfo.Find(DataHelper::ResearchPosIdFromResearchId(id));
    const auto* research = tables::ResearchInfo::mapInfo.Find(id);
    if (cell == nullptr || research == nullptr) continue;
    const std::string name =
        text::Format("{0} ({1})", GetLocalizeText(cell->Name), research->Level);
    plan.At(research::ResearchingTime(id, plan.player),
            GetExtraText("noti_research_finished", name));
  }
}

void Soldiers(Planner& plan) {
  constexpr int32_t kFirst = 2, kLast = 6;  // nobody waits for peasants
  const auto& levels = plan.player.Battle().SoldierLevel();
  const auto& ready = plan.player.Castle().RecruitSoldierTime();
  for (int32_t type = kFirst; type <= kLast; ++type) {
    // The type is also the index into both lists. They come from the server's data and may be
    // shorter than the range, so both sizes are checked before reading.
    const auto at = static_cast<size_t>(type);
    const auto* row = tables::SoldierInfo::mapInfo.Find(type);
    if (at >= levels.size() || at >= ready.size() || levels[at] <= 0 || row == nullptr) continue;
    plan.At(ready[at], GetExtraText("noti_soldier_finished", GetLocalizeText(row->Name)));
  }
}

void FreeRecruits(Planner& plan) {
  constexpr int kMorning = 8, kNoon = 12, kSunday = 0, kSaturday = 6;
  for (const int hour : {kMorning, kNoon}) {
    plan.Repeat(0, hour, 1, GetExtraText("noti_recruit_ticket_normal"));
  }
  for (const int day : {kSunday, kSaturday}) {
    // The distance to that weekday within this week, which may be negative. On a Wednesday (3)
    // Sunday gives -3, which has passed, so Repeat adds 7 and comes to the Sunday four days ahead.
    plan.Repeat(day - plan.Weekday(), kNoon, 7, GetExtraText("noti_recruit_ticket_luxury"));
  }
}

void Patrol(Planner& plan) {
  constexpr int64_t kMostADay = 9;
  const models::Summon& summon = plan.player.Activity().Summon();
  // The empty check comes first, as the count is read from the same data.
  if (summon.empty() || summon.PatrolDailyCount() > kMostADay) return;
  plan.At(summon.PatrolFreeAt(), GetExtraText("noti_patrol"));
}

void TimedQuests(Planner& plan) {
  const models::Activity& activity = plan.player.Activity();
  plan.At(activity.QuestDelay().FinishedDelayQuestAt(), GetExtraText("noti_delay_quests"));
  plan.At(activity.QuestGuild().FinishedDelayQuestAt(), GetExtraText("noti_guild_quests"));
}

void Sales(Planner& plan) {
  const int64_t next = plan.player.Activity().HourlySaleOff().NextRefreshAt();
  // Goes round the check in At, so only a missing time, zero or less, is left out here.
  if (next > 0) plan.AtAnyTime(next, GetExtraText("noti_time_limit_saleoff"));
}

void ArenaFights(Planner& plan) {
  const models::Arena& arena = plan.player.Battle().Arena();
  const int64_t closes = arena.FinishedRegisterAt();
  // Two reminders around the end of registration. If it closes at 20:00, those not yet registered
  // are told at 19:30, and the other comes at 20:05 for everybody.
  plan.At(closes + 5 * kMinute, GetExtraText("noti_arena"));
  if (!arena.DailyRegistered()) {
    plan.At(closes - 30 * kMinute, GetExtraText("noti_arena_register", 30));
  }
  if (!live::ArenaSession(plan.player)) return;
  const models::ArenaSession& session = *live::ArenaSession(plan.player);
  // Rounds count down to 1, the last. Those that have already begun are dropped by At.
  for (int32_t round = DataHelper::kFirstArenaRound; round >= 1; --round) {
    plan.At(DataHelper::StartTimeOfRound(session, round),
            GetExtraText("noti_arena_round_start", DataHelper::WarriorsOfRound(round)));
  }
}

void ThanhDamWar(Planner& plan) {
  constexpr int kNeedLevel = 5;
  constexpr int64_t kBefore = 40 * kMinute;
  const models::TileBattle& war = plan.player.Battle().Tdc();
  // Planned before the level and the rooms are looked at, so a war already joined is announced
  // whatever they say.
  if (!war.Time().empty()) plan.At(war.Time()[0], GetExtraText("noti_tdc"));
  const auto rooms = live::ThanhDam(plan.player).TDCMatchInfo.Offered();
  if (plan.player.Game().Level() < kNeedLevel || rooms.empty()) return;
  // The next room that opens late enough to be told of, unless the player has one.
  int64_t remind_at = 0;
  bool registered = false;
  for (const TDCMatchData& match : rooms) {
    registered = registered || match.MatchId == war.RoomId();
    // A time once found ahead is kept, one that has passed gives way to the next. At 10:00, with
    // reminders due at 9:20, 11:20 and 13:20, the second stays. This gives the earliest only if
    // the rooms come in order of their start. If all have passed, the last remains and At drops
    // it. The loop still visits every room, since the player's own may come late in the list.
    if (remind_at == 0 || plan.Until(remind_at) < 0) remind_at = match.StartAt - kBefore;
  }
  if (!registered) plan.At(remind_at, GetExtraText("noti_tdc_register", 30));
}

void CoLoaWar(Planner& plan) {
  const models::TileBattle& war = plan.player.Battle().Coloa();
  if (!war.Time().empty()) plan.At(war.Time()[0], GetExtraText("noti_coloa"));
}

void HeroGathering(Planner& plan) {
  const auto* numbers = plan.player.Activity().Events().Find(events::kChieuHien);
  // The event's numbers are a plain list; it has to reach as far as the expiry before that can be
  // read.
  if (numbers == nullptr || numbers->size() <= models::EventChieuHien::KEY_EXPIRED_AT) return;
  const auto& event = events::GetEventData<models::EventChieuHien>(events::kChieuHien, plan.player);
  const int64_t ends = event.ExpiredAt(), collected = event.FinishedCollectAt();
  // Four separate reminders, each judged by At for itself: twenty minutes before the end, the
  // warning of thirty minutes is dropped and the one for the end remains.
  plan.At(ends, GetExtraText("noti_chieuhien_end"));
  plan.At(ends - 30 * kMinute, GetExtraText("noti_chieuhien_warning_end", 30));
  plan.At(collected, GetExtraText("noti_chieuhien_collect"));
  plan.At(collected - kHour, GetExtraText("noti_chieuhien_warning_collect", 60));
}

void RealmBoss(Planner& plan) {
  const int64_t begins = plan.player.Battle().Binhloan().StartAt();
  plan.At(begins, GetExtraText("noti_binhloan_start"));
  plan.At(begins - 15 * kMinute, GetExtraText("noti_binhloan_prepare"));
}

// Ties a kind of reminder to the switch in the settings that allows it. The switch is a pointer to
// a member, so one loop can read any of them from the settings at hand.
struct Reminder {
  bool NotiSettings::* wanted;  // none: always
  void (*plan)(Planner& plan);
};
// A new kind needs its function and a row here; Plan finds it through this table alone.
constexpr Reminder kReminders[] = {
    {&NotiSettings::Upgrade, Buildings},       {&NotiSettings::Research, Research},
    {&NotiSettings::RecruitSoldier, Soldiers}, {&NotiSettings::RecruitTicket, FreeRecruits},
    {&NotiSettings::Patrol, Patrol},           {&NotiSettings::DelayQuest, TimedQuests},
    {&NotiSettings::SaleOff, Sales},           {&NotiSettings::Arena, ArenaFights},
    {&NotiSettings::TDC, ThanhDamWar},         {&NotiSettings::Coloa, CoLoaWar},
    {&NotiSettings::ChieuHien, HeroGathering}, {nullptr, RealmBoss}};

// What tools/drive prints when the phone is put away.
const bool report = shell::RegisterReport("notifications", [] {
  json::Value::List list;
  // Only the desktop's service can list what is scheduled; with another one the cast gives null
  // and the report stays empty.
  const auto* device =
      dynamic_cast<const DesktopNotifications*>(Device::Instance().notifications.get());
  if (device == nullptr) return list;
  for (const auto& [channel, each] : device->AllScheduled()) {
    const std::time_t at = each.fire_at;
    std::tm local{};
    localtime_r(&at, &local);
    char when[32];
    std::strftime(when, sizeof when, "%Y-%m-%d %H:%M:%S", &local);
    list.push_back(
        json::Value::Members{{"text", each.text}, {"at", when}, {"every_days", each.repeat_days}});
  }
  return list;
});

}  // namespace

// Clears what an earlier run has left behind, then registers the channel. ScheduleNotifications
// sends everything to this same id, so this has to come before it.
void LocalNotifications::InitNotification() {
  CancelAllScheduledNotifications();
  Device::Instance().notifications->RegisterChannel(
      {.id = kChannel,
       .name = GetExtraText("noti_channel"),
       .description = GetExtraText("noti_channel_about"),
       .importance = NotificationImportance::High});
  PlayerSettings::InitializedNotify = true;
}

void LocalNotifications::CancelAllScheduledNotifications() {
  Device::Instance().notifications->CancelAllScheduled();
  logging::Info(kTag, "ClearAllNotifications");
}

std::vector<Notification> LocalNotifications::Plan(PlayerState& player, int64_t now) {
  Planner plan(player, now);
  const NotiSettings& settings = PlayerSettings::Notifications();
  for (const Reminder& kind : kReminders) {
    if (kind.wanted != nullptr && !(settings.*kind.wanted)) continue;
    // A function writes straight into the plan, so what it added before it failed is kept.
    Guarded("notifications", [&] { kind.plan(plan); });  // one that fails holds back no other
  }
  // The list is a member of a local object, and a plain return would copy it.
  return std::move(plan.planned);
}

// Adds to what is already scheduled without clearing it, so a caller has to cancel first or
// reminders come twice.
void LocalNotifications::ScheduleNotifications() {
  if (!PlayerSettings::NotiOn()) return;
  const auto now = static_cast<int64_t>(clocks::DeviceUtc());
  for (const Notification& each : Plan(Player(), now)) {
    Device::Instance().notifications->Schedule(kChannel, each);
  }
}

void LocalNotifications::Hear(bool paused) {
  if (std::exchange(IsAppPaused, paused) != paused) ProcessAppPaused(paused);
}

void LocalNotifications::ProcessAppPaused(bool paused) {
  // In both directions: on return the reminders are no longer needed, and on leaving the old ones
  // must go before the new plan. Without a loaded role there is nothing to plan from, so only the
  // clearing happens.
  CancelAllScheduledNotifications();
  if (!paused || !GameControl::Instance().IsRoleLoaded()) return;
  ScheduleNotifications();
  PlayerSettings::SaveNotiSettings();
}
