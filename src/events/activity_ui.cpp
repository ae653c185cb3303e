#include "events/activity_ui.h"

#include "app/feature_states.h"
#include "app/requests/events.h"
#include "data/client_texts.h"
#include "data/player/player_model.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/windows.h"
#include "messages/tile_war.h"
#include "platform/core/object.h"

UI_BIND(ActivityCard, lock)
UI_BIND(ActivityUI, cards, Arena, TDC, ColoaWar, BinhLoan)

namespace {

constexpr const char* kThanhDamLobby = "ThanhDamWarUI";

template <GameFlow::GameState State>
bool HasState() {
  return HasStateScreen(State);
}
template <GameFlow::GameState State>
void ShowState() {
  OpenStateScreen(State);
}

struct Way {
  int32_t feature;
  void (*fetch)(const OnSuccess& then);
  bool (*is_there)();
  void (*open)();
};
constexpr Way kArena = {512, [](const OnSuccess& then) { NET_FetchArena(0, then, true); },
                        HasState<GameFlow::Arena>, ShowState<GameFlow::Arena>};
constexpr Way kThanhDam = {
    256,
    [](const OnSuccess& then) {
      NET_TDCFetchRooms([then](const auto& reply) { then(reply->Success()); }, true);
    },
    [] { return HasWindow(kThanhDamLobby); }, [] { OpenWindow(kThanhDamLobby); }};
constexpr Way kCoLoa = {1024, [](const OnSuccess& then) { NET_COLOA_FetchRegisteredData(then); },
                        HasState<GameFlow::CoLoaCastle>, ShowState<GameFlow::CoLoaCastle>};
constexpr Way kBinhLoan = {2048, [](const OnSuccess& then) { NET_FetchBinhLoan(0, then, true); },
                           HasState<GameFlow::BinhLoan>, ShowState<GameFlow::BinhLoan>};
constexpr const Way* kWays[] = {&kArena, &kThanhDam, &kCoLoa, &kBinhLoan};

bool IsLocked(const Way& way) {
  return !way.is_there() || PlayerModel::Instance().IsGameFeatureLocked(way.feature);
}

void Enter(const Way& way) {
  if (IsLocked(way)) {
    return GameUI::Instance().ShowMessage(texts::Notice(), texts::FeatureLocked());
  }
  way.fetch([&way](bool success) {
    if (success) way.open();
  });
}

const bool kShown = RegisterStateScreen<ActivityUI>(
    GameFlow::Activity,
    [](ActivityUI& hub, auto onClose) { hub.ShowActivity(std::move(onClose)); });

}  // namespace

void ActivityUI::ShowActivity(std::function<void()> onClose) {
  DialogAnim::Of(*this).ShowInstantlyAndHideNoAnim(std::move(onClose));
  for (int i = 0; i < cards.Count(); ++i) cards[i]->lock->SetActive(IsLocked(*kWays[i]));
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
