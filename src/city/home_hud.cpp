// What the home screen counts down and points at: wars, events, offers, the great prize.
#include <algorithm>

#include "city/contest_clocks.h"
#include "city/home_entry.h"
#include "city/home_ui.h"
#include "data/live/coloa.h"
#include "data/live/thanh_dam.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/rules/arena.h"
#include "data/rules/contests.h"
#include "data/rules/events.h"
#include "data/rules/features.h"
#include "data/rules/offers.h"
#include "framework/game_control.h"
#include "framework/ui_helper.h"
#include "framework/windows.h"
#include "messages/coloa_war.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/boss.h"
#include "models/guild.h"
#include "models/tile_war.h"
#include "session/requests/account.h"
#include "session/requests/events.h"
#include "tables/events.h"
#include "texts/wars.h"

namespace {

using DataHelper::Span;

// A war, the arena or the boss: its timer, and when it takes place.
enum class Part { Enters, Fights, Watches };  // of the player, once it has begun
struct Activity {
  Ref<HomeActivityTimer> HomeUI::* timer;
  const char* entry;
  int32_t feature;
  ContestClock (*clock)();
  Part part = Part::Enters;
};
// Before it begins it names the hour, as another one may wait for him beside it. Afterwards it
// would sound as if he may only watch the fight of that hour.
ContestClock ThanhDamToWatch() {
  const TDCMatchData* room = HomeEntry::RoomToWatch();
  if (room == nullptr) return {};
  return {{room->StartAt, room->StartAt + TDCMatchData::kSeconds},
          room->StartAt > ServerNow() ? texts::WarClockWatchSoon(UIHelper::LocalHour(room->StartAt))
                                      : texts::WarClockWatch()};
}

// The registration for the present or the next war over Cổ Loa; none when it isn't known.
const ColoaFetchRegisterDataResponse* NextCoLoa() {
  const auto& known = live::CoLoa().CoLoaRegister.Data;
  if (!known || known->StartTime->size() < 2) return nullptr;
  return (*known->StartTime)[1] < ServerNow() ? nullptr : known.get();
}
// Shortly before it begins, for those whose guild has no part in it.
Span OfCoLoaToWatch(const models::Battle& battle) {
  constexpr int64_t kSoon = 300;
  const ColoaFetchRegisterDataResponse* war = NextCoLoa();
  if (war == nullptr || !battle.Coloa().ViewOnly()) return {};
  const int64_t start = (*war->StartTime)[0], now = ServerNow();
  const bool closed = war->RegisterTime->size() > 1 && (*war->RegisterTime)[1] < now;
  if (live::CoLoa().CoLoaRegister.HasOwnGuild() || !closed || now < start - kSoon) return {};
  return {start, (*war->StartTime)[1]};
}
// Until then his guild can still be signed up.
Span OfCoLoaEnrolment(const models::Battle&) {
  const ColoaFetchRegisterDataResponse* war = NextCoLoa();
  if (war == nullptr || war->RegisterTime->size() < 2) return {};
  const int64_t opens = (*war->RegisterTime)[0], closes = (*war->RegisterTime)[1];
  const bool may =
      Player().Communication().GuildId() > 0 && !live::CoLoa().CoLoaRegister.HasOwnGuild();
  return may && opens <= ServerNow() ? Span{closes, closes} : Span{};
}

const Activity kActivities[] = {
    {&HomeUI::tdcTimer, "ShowTDC", feature::kThanhDamWar, ClockOf<DataHelper::TimeOfThanhDam>,
     Part::Fights},
    {&HomeUI::arenaTimer, "ShowArena", feature::kArena, ArenaClock},
    {&HomeUI::coloaTimer, "ShowColoaWar", feature::kCoLoaWar, ClockOf<DataHelper::TimeOfCoLoa>,
     Part::Fights},
    {&HomeUI::tdcEnrolTimer, "EnrolForTDC", feature::kThanhDamWar, FreeThanhDamClock},
    {&HomeUI::tdcViewTimer, "ViewTDC", feature::kThanhDamWar, ThanhDamToWatch, Part::Watches},
    {&HomeUI::coloaViewTimer, "ViewColoaWar", feature::kCoLoaWar, ClockOf<OfCoLoaToWatch>,
     Part::Watches},
    {&HomeUI::coloaEnrolTimer, "EnrolForCoLoa", feature::kCoLoaWar, ClockOf<OfCoLoaEnrolment>},
    {&HomeUI::binhloanTimer, "ShowBinhLoan", feature::kBinhLoan, ClockOf<DataHelper::TimeOfBoss>},
};

bool IsOpen(int32_t feature, const char* entry) {
  return !feature::IsGameFeatureLocked(feature) && HomeEntry::IsThere(entry);
}

}  // namespace

// --- Wars, arena and boss ---

void HomeUI::RefreshActivityTimers() {
  const models::Battle& battle = Player().Battle();
  const models::BinhLoan& boss = battle.Binhloan();
  binhloanTimer->beforeStartTimeDuration = static_cast<int>(boss.StartAt() - boss.SpawnedAt());
  for (const Activity& activity : kActivities) {
    const bool open = IsOpen(activity.feature, activity.entry);
    (this->*activity.timer)->Refresh(open ? activity.clock() : ContestClock{});
  }
  ShowNearestTimer();
}

// One line of time is enough to know what comes next: a war that waits for the player, else what
// begins or closes first, and last a war that goes on without him. A touch on the sign beside it
// lists them all in this order, beside the signs that lead to gifts and contests.
void HomeUI::ShowNearestTimer() {
  constexpr int64_t kDay = 86400;
  constexpr Vec2 kInCorner{-16, -66}, kBesideSigns{-104, -78};
  std::vector<std::pair<int64_t, HomeActivityTimer*>> next;
  for (const Activity& activity : kActivities) {
    HomeActivityTimer& timer = *(this->*activity.timer);
    if (!timer.GetObject().IsActiveSelf()) continue;
    const bool runs = timer.FromStart() <= 0;
    const int64_t later = runs && activity.part == Part::Watches ? kDay : 0;
    next.emplace_back(runs && activity.part == Part::Fights ? 0 : timer.Left() + later, &timer);
  }
  std::ranges::stable_sort(next, {}, [](const auto& entry) { return entry.first; });
  const auto comes = [&next](const HomeActivityTimer* timer) {
    return std::ranges::any_of(next, [timer](const auto& entry) { return entry.second == timer; });
  };
  // Nothing moves under the finger in an open list: what is new comes last, and what is over leaves
  // its place empty.
  if (!otherTimes->IsOn()) listed_.clear();
  for (const auto& [when, timer] : next) {
    if (std::ranges::find(listed_, timer) == listed_.end()) listed_.push_back(timer);
  }
  while (!listed_.empty() && !comes(listed_.back())) listed_.pop_back();
  const bool all = listed_.size() > 1 && otherTimes->IsOn();
  otherTimes->SetShown(listed_.size() > 1);
  newsPlace->alpha = all ? 0.0f : 1.0f;
  near->Place().SetAnchoredPosition(all ? kBesideSigns : kInCorner);
  nearLine->SetActive(!all);
  nearList->SetActive(all);
  for (size_t i = 0; i < listed_.size(); ++i) {
    Object& line = listed_[i]->GetObject();
    for (const auto& part : line.Children()) part->SetActive(comes(listed_[i]));
    line.SetSiblingIndex(static_cast<int>(i));
    line.SetActive(i == 0 || all);
  }
}

// Only who may watch needs to know when.
void HomeUI::FetchCoLoaToWatch() {
  if (!IsOpen(feature::kCoLoaWar, "ViewColoaWar") || !Player().Battle().Coloa().ViewOnly()) return;
  if (NextCoLoa() != nullptr) return;
  NET_COLOA_FetchRegisteredData(Once(LiveScreen::CoLoaCastle), false);
}

// What comes next there, as the arena itself says it. Other tournaments have other hours.
void HomeUI::FetchArenaHours() {
  if (DataHelper::TimeOfArena(Player().Battle()).end < ServerNow() || KnowsArenaHours()) return;
  NET_FetchArena(0, Once(LiveScreen::Arena), true, false);
}

// --- Events ---

void HomeUI::UpdateNotifyRewardsAll() {
  objNotifyRewards->SetActive(events::IsNotifyGetRewards());
  objNotifyFestivals->SetActive(Player().Activity().Jackpot().FreeTicket() > 0 ||
                                std::ranges::any_of(eventIcons, [](const auto& icon) {
                                  return events::IsNotifyGetReward(icon.first);
                                }));
}

void HomeUI::UpdateNotifyRewards() {
  for (const tables::EventInfo& event : tables::EventInfo::mapInfo) {
    if (event.ShowIcon == 0) continue;
    const auto icon = eventIcons.find(event.id);
    const bool runs = !events::IsEventDeactived(event.id) && HasWindow(WindowOf(event.id));
    if (!runs && icon != eventIcons.end()) {
      icon->second->GetObject().Destroy();
      eventIcons.erase(icon);
    } else if (runs && icon == eventIcons.end()) {
      Object& made = eventIcon->GetObject().Clone(*RootEventIcons);
      made.SetActive(true);
      Ref<HomeEventIcon>& shown = eventIcons[event.id] = made.Get<HomeEventIcon>();
      shown->Setup(event.id);
    }
  }
  for (const auto& [id, icon] : eventIcons) {
    icon->Show([this] { UpdateNotifyRewardsAll(); }, events::EventExpiredTime(id));
  }
  FitFestivals();
  UpdateNotifyRewardsAll();
}

// The shelf is as high as what lies on it, as far as there is room; the rest is scrolled to. It
// lies in the middle of what the rows above and below leave of the screen, wherever its sign
// stands.
void HomeUI::FitFestivals() {
  constexpr int kColumns = 3, kLeastRoom = 4;
  constexpr float kRow = 88, kBorders = 74, kLower = 34, kAround = 290;
  const auto room = static_cast<int>((GetObject().Place().Height() - kBorders - kAround) / kRow);
  const int games = 2;  // the great prize lies there, too, as wide as two
  const int rows = (static_cast<int>(eventIcons.size()) + games + kColumns - 1) / kColumns;
  Transform& shelf = festivalShelf->Place();
  shelf.SetSize({shelf.Width(),
                 static_cast<float>(std::min(rows, std::max(room, kLeastRoom))) * kRow + kBorders});
  const Vec2 middle = shelf.FromWorld({0, 0}) - Vec2{0, kLower};
  shelf.SetAnchoredPosition(shelf.AnchoredPosition() + middle - shelf.LocalRect().Center());
}

const char* HomeUI::WindowOf(int eventId) {
  switch (eventId) {
    case events::kChieuHien:
      return "ChieuHienEventUI";
    case events::kEnhanceSeal:
      return "EventSealEnhanceUI";
    case events::kApricotBlossom:
      return "ApricotBlossomEventUI";
    case events::kAnhHungHoiTu:
      return "AnhHungHoiTuEventUI";
    default:
      return "EventRewardUI";
  }
}

void HomeUI::ShowEventIcon(HomeEventIcon& iconEvent) {
  const int id = iconEvent.eventId;
  if (id != events::kChieuHien) return OpenWindow(WindowOf(id), id);
  NET_FetchChieuHien(
      0,
      [id](bool success) {
        if (success) OpenWindow(WindowOf(id));
      },
      true);
}

// --- Offers and the great prize ---

void HomeUI::RefreshTimerSaleOffChest() {
  const bool shown = GameControl::Instance().IsIntroFinished();
  objTimeLimitSaleOffGroup->SetActive(shown);
  if (!shown) return;
  const models::HourlySaleOff& offers = Player().Activity().HourlySaleOff();
  const int64_t left = offers.NextRefreshAt() - ServerNow();
  constexpr int64_t kSoonOver = 600;  // until then the time hurries nobody
  timerTimeLimitSaleOff->SetText(UIHelper::RunningTimer(std::max<int64_t>(0, left)));
  timerTimeLimitSaleOff->GetObject().Parent()->SetActive(left < kSoonOver);
  const int64_t percent =
      DataHelper::GetMaxSaleOfPercent(offers.SaleOffListId(), offers.SaleOffListPrice());
  percentSaleOff->GetObject().Parent()->SetActive(percent > 0);
  percentSaleOff->SetText(fmt::format("-{}%", percent));
}

void HomeUI::RefreshBigCash() {
  numberRun->SetValue(Player().Activity().Jackpot().CurCashReward(), initialized);
}
