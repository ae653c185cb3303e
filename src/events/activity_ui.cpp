#include "events/activity_ui.h"

#include <algorithm>

#include "data/player/player_model.h"
#include "data/rules/arena.h"
#include "data/rules/contests.h"
#include "data/rules/features.h"
#include "framework/dialogs.h"
#include "framework/windows.h"
#include "messages/tile_war.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "session/game_states.h"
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
  DataHelper::Span (*time)(const models::Battle& battle);
};
constexpr Way kArena = {feature::kArena, 9,
                        [](const OnSuccess& then) { NET_FetchArena(0, then, true); },
                        ShowState<GameStates::Arena>, DataHelper::TimeOfArena};
constexpr Way kThanhDam = {feature::kThanhDamWar, 12,
                           [](const OnSuccess& then) {
                             NET_TDCFetchRooms(
                                 [then](const auto& reply) { then(reply->Success()); }, true);
                           },
                           [] { OpenWindow(kThanhDamLobby); }, DataHelper::TimeOfThanhDam};
constexpr Way kCoLoa = {feature::kCoLoaWar, feature::kCoLoaTitle,
                        [](const OnSuccess& then) { NET_COLOA_FetchRegisteredData(then); },
                        ShowState<GameStates::CoLoaCastle>, DataHelper::TimeOfCoLoa};
constexpr Way kBinhLoan = {feature::kBinhLoan, 15,
                           [](const OnSuccess& then) { NET_FetchBinhLoan(0, then, true); },
                           ShowState<GameStates::BinhLoan>, DataHelper::TimeOfBoss};
constexpr const Way* kWays[] = {&kArena, &kThanhDam, &kCoLoa, &kBinhLoan};

bool IsLocked(const Way& way) {
  return feature::IsGameFeatureLocked(way.feature);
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
  // Everybody may look on there.
  if (Player().Game().Level() <= DataHelper::kTooLowForArena) {
    cards[0]->idle->SetText(texts::ArenaFromLevel(DataHelper::kTooLowForArena + 1));
  }
  RefreshTimers();
}

void ActivityUI::OnUISecond() {
  RefreshTimers();
}

void ActivityUI::RefreshTimers() {
  for (int i = 0; i < cards.Count(); ++i) {
    const Ref<HomeActivityTimer> timer = cards[i]->timer;
    const DataHelper::Span span = kWays[i]->time(Player().Battle());
    timer->Refresh(span.start, span.end);
    cards[i]->idle->SetShown(!timer->GetObject().IsActiveSelf());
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
