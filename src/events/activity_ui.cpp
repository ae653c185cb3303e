#include "events/activity_ui.h"

#include <algorithm>

#include "city/contest_clocks.h"
#include "data/live/arena.h"
#include "data/live/coloa.h"
#include "data/player/player_model.h"
#include "data/player/server_clock.h"
#include "data/rules/arena.h"
#include "data/rules/contests.h"
#include "data/rules/features.h"
#include "framework/dialogs.h"
#include "framework/ui_helper.h"
#include "framework/windows.h"
#include "messages/coloa_war.h"
#include "messages/tile_war.h"
#include "models/battle.h"
#include "models/player.h"
#include "models/tile_war.h"
#include "platform/core/object.h"
#include "platform/text/unicode.h"
#include "session/game_states.h"
#include "session/requests/account.h"
#include "session/requests/events.h"
#include "tables/rules.h"
#include "texts/common.h"
#include "texts/wars.h"

UI_BIND(ActivityCard, lock, opens, timer, idle)
UI_BIND(ActivityUI, cards, Arena, TDC, ColoaWar, BinhLoan)

namespace {

constexpr const char* kThanhDamLobby = "ThanhDamWarUI";

template <GameStates::GameState State>
void ShowState() {
  OpenStateScreen(State);
}

struct Way {
  int32_t feature;
  int32_t unlock;  // what a new level's title names it by
  void (*fetch)(const OnSuccess& then);
  void (*open)();
  ContestClock (*clock)();
};

// Who has a place in a war can still go in once it has begun.
ContestClock OfThanhDam() {
  ContestClock own = ClockOf<DataHelper::TimeOfThanhDam>();
  if (own.span.end <= ServerNow()) return FreeThanhDamClock();
  return own.span.start > ServerNow() ? own : ThanhDamClockToJoin(own.span.start);
}

// Who has no part in the war may watch it.
ContestClock OfCoLoa() {
  ContestClock own = ClockOf<DataHelper::TimeOfCoLoa>();
  const auto [start, end] = own.span;
  if (start <= ServerNow() && end > ServerNow()) return {{end, end}, texts::WarClockJoinNow()};
  const auto& war = live::CoLoa().CoLoaRegister.Data;
  if (own.span.end > ServerNow() || !war || war->StartTime->size() < 2) return own;
  return {{(*war->StartTime)[0], (*war->StartTime)[1]}};
}

constexpr Way kArena = {feature::kArena, feature::kArenaTitle,
                        [](const OnSuccess& then) { NET_FetchArena(0, then, true); },
                        ShowState<GameStates::Arena>, ArenaClock};
constexpr Way kThanhDam = {feature::kThanhDamWar, feature::kThanhDamTitle,
                           [](const OnSuccess& then) {
                             NET_TDCFetchRooms(
                                 [then](const auto& reply) { then(reply->Success()); }, true);
                           },
                           [] { OpenWindow(kThanhDamLobby); }, OfThanhDam};
constexpr Way kCoLoa = {feature::kCoLoaWar, feature::kCoLoaTitle,
                        [](const OnSuccess& then) { NET_COLOA_FetchRegisteredData(then); },
                        ShowState<GameStates::CoLoaCastle>, OfCoLoa};
constexpr Way kBinhLoan = {feature::kBinhLoan, feature::kBinhLoanTitle,
                           [](const OnSuccess& then) { NET_FetchBinhLoan(0, then, true); },
                           ShowState<GameStates::BinhLoan>, RebelsClock};
constexpr const Way* kWays[] = {&kArena, &kThanhDam, &kCoLoa, &kBinhLoan};

bool IsLocked(const Way& way) {
  return feature::IsGameFeatureLocked(way.feature);
}

bool MayFight() {
  return Player().Game().Level() > DataHelper::kTooLowForArena;
}

void Enter(const Way& way) {
  if (IsLocked(way)) {
    const int32_t level = feature::OpensAtLevel(way.unlock);
    return ShowMessage(texts::Notice(),
                       level > 0 ? texts::ContestFromLevel(level) : texts::FeatureLocked());
  }
  way.fetch([&way](bool success) {
    if (success) way.open();
  });
}

}  // namespace

void ActivityUI::Show() {
  for (int i = 0; i < cards.Count(); ++i) {
    cards[i]->lock->SetActive(IsLocked(*kWays[i]));
    if (const int32_t level = feature::OpensAtLevel(kWays[i]->unlock)) {
      cards[i]->opens->SetText(texts::RoleUnlocksAt(level));
    }
  }
  RefreshTimers();
  if (MayFight() && !KnowsArenaHours()) {
    NET_FetchArena(0, Once(LiveScreen::Arena), true, false);
  }
  // Where there is a place is known before one enters. By the time of these answers a lobby may be
  // open, which wants the news that they begin.
  if (!IsLocked(kThanhDam) && Player().Battle().Tdc().RoomId() == 0) {
    NET_TDCFetchRooms(nullptr, false);
  }
  if (!IsLocked(kCoLoa) && OfCoLoa().span.end <= ServerNow()) {
    NET_COLOA_FetchRegisteredData(nullptr, false);
  }
}

void ActivityUI::OnUIRemoved() {
  if (!IsLocked(kThanhDam)) NET_ListenUISync(LiveScreen::ThanhDamWar, false);
  if (!IsLocked(kCoLoa)) NET_ListenUISync(LiveScreen::CoLoaCastle, false);
}

void ActivityUI::OnUISecond() {
  RefreshTimers();
}

void ActivityUI::RefreshTimers() {
  for (int i = 0; i < cards.Count(); ++i) {
    const Ref<HomeActivityTimer> timer = cards[i]->timer;
    ContestClock clock = kWays[i]->clock();
    clock.words = text::Capitalize(clock.words);
    timer->Refresh(clock);
    cards[i]->idle->SetShown(!timer->GetObject().IsActiveSelf());
  }
  // Everybody may look on there.
  if (!MayFight()) {
    cards[0]->idle->SetText(texts::ArenaFromLevel(DataHelper::kTooLowForArena + 1));
  } else if (KnowsArenaHours()) {
    const int64_t next = DataHelper::NextArenaOpens(*live::ArenaSession());
    if (next > 0) cards[0]->idle->SetText(texts::ArenaNext(UIHelper::LocalHour(next)));
  }
  if (const int64_t back = DataHelper::BossReturnsFrom(Player().Battle()); back > 0) {
    cards[3]->idle->SetText(texts::RebelsBack(UIHelper::LocalHour(back)));
  }
}

void ActivityUI::Arena() {
  Enter(kArena);
}
void ActivityUI::TDC() {
  Enter(kThanhDam);
}
void ActivityUI::ColoaWar() {
  Enter(kCoLoa);
}
void ActivityUI::BinhLoan() {
  Enter(kBinhLoan);
}
