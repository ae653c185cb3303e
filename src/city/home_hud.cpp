// What the home screen counts down and points at: wars, events, offers, the great prize.
#include <algorithm>

#include "city/home_entry.h"
#include "city/home_ui.h"
#include "data/live/coloa.h"
#include "data/live/thanh_dam.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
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
#include "models/tile_war.h"
#include "session/requests/account.h"
#include "session/requests/events.h"
#include "tables/events.h"

namespace {

using DataHelper::Span;

Span OfThanhDamToWatch(const models::Battle&) {
  const TDCMatchData* room = HomeEntry::RoomToWatch();
  return room == nullptr ? Span{} : Span{room->StartAt, room->StartAt + TDCMatchData::kSeconds};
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
// A war, the arena or the boss: its timer, and when it takes place.
struct Activity {
  Ref<HomeActivityTimer> HomeUI::* timer;
  const char* entry;
  int32_t feature;
  Span (*time)(const models::Battle& battle);
};
const Activity kActivities[] = {
    {&HomeUI::tdcTimer, "ShowTDC", feature::kThanhDamWar, DataHelper::TimeOfThanhDam},
    {&HomeUI::arenaTimer, "ShowArena", feature::kArena, DataHelper::TimeOfArena},
    {&HomeUI::coloaTimer, "ShowColoaWar", feature::kCoLoaWar, DataHelper::TimeOfCoLoa},
    {&HomeUI::tdcViewTimer, "ViewTDC", feature::kThanhDamWar, OfThanhDamToWatch},
    {&HomeUI::coloaViewTimer, "ViewColoaWar", feature::kCoLoaWar, OfCoLoaToWatch},
    {&HomeUI::binhloanTimer, "ShowBinhLoan", feature::kBinhLoan, DataHelper::TimeOfBoss},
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
    (this->*activity.timer)->Refresh(open ? activity.time(battle) : Span{});
  }
}

// Only who may watch needs to know when.
void HomeUI::FetchCoLoaToWatch() {
  if (!IsOpen(feature::kCoLoaWar, "ViewColoaWar") || !Player().Battle().Coloa().ViewOnly()) return;
  if (NextCoLoa() != nullptr) return;
  NET_COLOA_FetchRegisteredData(Once(LiveScreen::CoLoaCastle), false);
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
  constexpr int32_t kLastWithIcon = 38;  // later ones are found in their window alone
  for (const tables::EventInfo& event : tables::EventInfo::mapInfo) {
    if (event.ShowIcon == 0 || event.id > kLastWithIcon) continue;
    const auto icon = eventIcons.find(event.id);
    const bool runs = !events::IsEventDeactived(event.id) && HasWindow(events::WindowOf(event.id));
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

void HomeUI::ShowEventIcon(HomeEventIcon& iconEvent) {
  const int id = iconEvent.eventId;
  if (id != events::kChieuHien) return OpenWindow(events::WindowOf(id), id);
  NET_FetchChieuHien(
      0,
      [id](bool success) {
        if (success) OpenWindow(events::WindowOf(id));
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
  timerTimeLimitSaleOff->SetText(UIHelper::RunningTimer(std::max<int64_t>(0, left)));
  const int64_t percent =
      DataHelper::GetMaxSaleOfPercent(offers.SaleOffListId(), offers.SaleOffListPrice());
  percentSaleOff->SetShown(percent > 0);
  percentSaleOff->SetText(fmt::format("-{}%", percent));
}

void HomeUI::RefreshBigCash() {
  numberRun->SetValue(Player().Activity().Jackpot().CurCashReward(), initialized);
}
