#include "app/feature_states.h"

#include <algorithm>

#include "app/requests/account.h"
#include "app/requests/events.h"
#include "app/requests/guild.h"
#include "data/player/player_model.h"
#include "framework/common_ui/game_ui.h"
#include "models/arena.h"
#include "models/battle.h"
#include "models/boss.h"
#include "models/coloa_war.h"
#include "models/guild.h"
#include "models/tile_war.h"
#include "platform/files/resources.h"

namespace {

using State = GameFlow::GameState;

// Requests take the low half of a data version.
int32_t LowBits(int64_t version) {
  return static_cast<int32_t>(static_cast<uint32_t>(version));
}

struct Row {  // NOLINT(clang-analyzer-optin.performance.Padding): in the order that one reads
  State state;
  const char* screen;
  enum How { OverPicture, OnTop } how = OverPicture;
  std::optional<LiveScreen> live = {};  // what its close tells the server to stop
  // Closing leads to the state below when one of these is in the stack, else to the castle.
  std::vector<State> below = {};
  bool keeps_screen = false;                // for the next visit
  void (*refetch)(PlayerModel&) = nullptr;  // after the connection was lost and found
};

void RefetchGuild(PlayerModel& player) {
  if (player.GuildData().Id() != 0) NET_FetchGuildData(nullptr);
}
void RefetchArena(PlayerModel& player) {
  if (player.ArenaSession) {
    NET_FetchArena(LowBits(player.ArenaSession->DataVersion()), nullptr, false);
  }
}
void RefetchThanhDam(PlayerModel& player) {
  if (!player.MapTDC) return;
  const auto fetch = player.IsViewTDC ? NET_ViewTDCMap : NET_Get_TDCMap;
  fetch(player.TDCRoomId, 0, nullptr, false);
}
void RefetchCoLoa(PlayerModel& player) {
  if (!player.CoLoaBattleData) return;
  const auto fetch = player.Battle().Coloa().ViewOnly() ? NET_COLOA_ViewMap : NET_COLOA_GetMap;
  fetch(player.CoLoaBattleId, LowBits(player.CoLoaBattleData->DataVersion()), nullptr, false);
}
void RefetchRegistration(PlayerModel& player) {
  if (player.CoLoaRegister) NET_COLOA_FetchRegisteredData(nullptr, false);
}
void RefetchBoss(PlayerModel& player) {
  if (player.BinhLoanSession) {
    NET_FetchBinhLoan(LowBits(player.BinhLoanSession->DataVersion()), nullptr, false);
  }
}

const Row kRows[] = {
    {.state = GameFlow::ListHeroes, .screen = "UI/HeroListUI"},
    {.state = GameFlow::Guild,
     .screen = "UI/GuildSceneUI",
     .keeps_screen = true,
     .refetch = RefetchGuild},
    {.state = GameFlow::Fighting,
     .screen = "UI/FightingUI",
     .how = Row::OnTop,
     .keeps_screen = true},
    {.state = GameFlow::Campaign, .screen = "UI/CampaignUI", .how = Row::OnTop},
    {.state = GameFlow::Activity, .screen = "UI/ActivityUI"},
    {.state = GameFlow::Arena,
     .screen = "UI/ArenaUI",
     .live = LiveScreen::Arena,
     .below = {GameFlow::Activity},
     .refetch = RefetchArena},
    {.state = GameFlow::ThanhDamWar,
     .screen = "UI/TileBattleUI",
     .live = LiveScreen::ThanhDamWar,
     .below = {GameFlow::Activity},
     .refetch = RefetchThanhDam},
    {.state = GameFlow::CoLoaWar,
     .screen = "UI/CoLoaWarBattleUI",
     .live = LiveScreen::CoLoaWar,
     .below = {GameFlow::Activity, GameFlow::CoLoaCastle},
     .refetch = RefetchCoLoa},
    {.state = GameFlow::CoLoaCastle,
     .screen = "UI/ColoaWarRegisterUI",
     .live = LiveScreen::CoLoaCastle,
     .refetch = RefetchRegistration},
    {.state = GameFlow::BinhLoan,
     .screen = "UI/BinhLoanUI",
     .live = LiveScreen::BinhLoan,
     .below = {GameFlow::Activity},
     .refetch = RefetchBoss},
};

// One that was opened over the screen of the state that runs: its own state doesn't.
struct {
  Ref<UIController> screen;
  const Row* row = nullptr;
  State over = GameFlow::Init;
} above;

std::map<State, ShowStateScreen>& Screens() {
  static std::map<State, ShowStateScreen> screens;
  return screens;
}

// What each state has opened last.
std::map<State, Ref<UIController>> opened;

// The castle begins anew: what led here would come out again below the next screen that closes.
void CloseTheWayHere(const GSMachine& states) {
  GameUI::Instance().ReleaseUI(above.screen.Get(), true);
  for (const auto& [state, screen] : opened) {
    if (states.IsStateInStack(state)) GameUI::Instance().ReleaseUI(screen.Get(), true);
  }
}

void Close(const Row& row, UIController* screen) {
  GameFlow& game = GameFlow::Instance();
  if (row.live) NET_ListenUISync(*row.live, false);
  for (const State below : row.below) {
    if (game.States().IsStateInStack(below)) return game.PopGameState(screen, true);
  }
  if (!row.below.empty()) CloseTheWayHere(game.States());
  game.BackToHome(screen, !row.keeps_screen);
}

void Enter(const Row& row) {
  const auto found = Screens().find(row.state);
  if (found == Screens().end()) {
    logging::Error("GameFlow", "{} has no screen yet", GameFlow::kStateNames[row.state]);
    return GameFlow::Instance().BackToHome(nullptr, false);
  }
  const auto show = [&row, show = found->second](UIController& screen) {
    opened[row.state] = &screen;
    show(screen, [&row, shown = Ref(&screen)] { Close(row, shown.Get()); });
  };
  GameUI& screens = GameUI::Instance();
  if (row.how == Row::OverPicture) {
    return screens.ShowUIWithOverlayBackgroundAsync<UIController>(row.screen, show);
  }
  if (auto* screen = screens.ShowUIOnTop<UIController>(row.screen, 0)) show(*screen);
}

void LeaveCampaign() {
  constexpr Color kBlack{0, 0, 0, 255};
  resources::DropUnused();
  GameUI::Instance().CameraUI()->clear = kBlack;
}

void Hear(const Row& row, GameFlow& game, GSMachine::StateEvent event) {
  switch (event) {
    case GSMachine::StateEvent::Enter:
      return Enter(row);
    case GSMachine::StateEvent::Execute: {
      const Row& seen = above.screen && above.over == row.state ? *above.row : row;
      if (seen.refetch && game.TakeNetworkRetryOK()) seen.refetch(PlayerModel::Instance());
      return;
    }
    case GSMachine::StateEvent::Exit:
      if (row.state == GameFlow::Campaign) LeaveCampaign();
      return;
    default:
      return;
  }
}

const bool registered = [] {
  for (const Row& row : kRows) {
    GameFlow::RegisterState(
        row.state, [&row](GameFlow& game, GSMachine::StateEvent event) { Hear(row, game, event); });
  }
  return true;
}();

}  // namespace

bool RegisterStateScreen(GameFlow::GameState state, ShowStateScreen show) {
  Screens()[state] = std::move(show);
  return true;
}
bool HasStateScreen(GameFlow::GameState state) {
  return Screens().contains(state);
}

void EnterFromHome(GameFlow::GameState state) {
  const auto* row = std::ranges::find(kRows, state, &Row::state);
  const bool stays = row == std::end(kRows) || row->how == Row::OverPicture;
  GameFlow::Instance().HomeShowGameState(state, nullptr, stays);
}

void OpenStateScreen(GameFlow::GameState state) {
  const auto found = Screens().find(state);
  const auto* row = std::ranges::find(kRows, state, &Row::state);
  if (found == Screens().end() || row == std::end(kRows)) return;
  GameUI::Instance().ShowUIWithOverlayBackgroundAsync<UIController>(
      row->screen, [row, show = found->second](UIController& screen) {
        above = {&screen, row, GameFlow::Instance().CurrentState()};
        show(screen, [row, shown = Ref(&screen)] {
          if (row->live) NET_ListenUISync(*row->live, false);
          GameUI::Instance().ReleaseUI(shown.Get(), true);
        });
      });
}
