/*
 * Runs the states that open from the castle out of one table, whose rows tell how a screen opens,
 * which news end with it and where its closing leads. OnFeatureState turns the state machine's
 * events into work on a row. The same rows serve a screen that OpenStateScreen puts over a state
 * without starting the screen's own; `above` remembers that one. Closing ends the server's news
 * first and then pops the state or goes back to the castle.
 */
#include "app/feature_states.h"

#include <algorithm>

#include "battle/pvp/fighting_ui.h"
#include "data/live/arena.h"
#include "data/live/binh_loan.h"
#include "data/live/coloa.h"
#include "data/live/thanh_dam.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "events/activity_ui.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/opening.h"
#include "heroes/hero_list_ui.h"
#include "models/arena.h"
#include "models/battle.h"
#include "models/boss.h"
#include "models/coloa_war.h"
#include "models/guild.h"
#include "models/tile_war.h"
#include "platform/core/guard.h"
#include "platform/files/resources.h"
#include "session/requests/account.h"
#include "session/requests/events.h"
#include "session/requests/guild.h"
#include "social/guild/guild_scene_ui.h"
#include "wars/arena/arena_ui.h"
#include "wars/binhloan/binh_loan_ui.h"
#include "wars/campaign/campaign_ui.h"
#include "wars/coloa/coloa_war_battle_ui.h"
#include "wars/coloa/coloa_war_register_ui.h"
#include "wars/thanhdam/tile_battle_ui.h"

namespace {

using State = GameFlow::GameState;

// Requests take the low half of a data version.
int32_t LowBits(int64_t version) {
  // Goes through the unsigned type to keep the low 32 bits: 4294967301, which is 2^32 + 5, gives
  // 5.
  return static_cast<int32_t>(static_cast<uint32_t>(version));
}

struct Row {
  State state;
  const char* screen;  // its template
  // Also decides in EnterFromHome whether the home screen stays visible behind the fade: it does
  // for OverPicture.
  enum How { OverPicture, OnTop } how = OverPicture;
  std::optional<LiveScreen> live = {};  // what its close tells the server to stop
  // Closing leads to the state below when one of these is in the stack, else to the castle.
  std::vector<State> below = {};
  bool keeps_screen = false;                // for the next visit
  void (*refetch)(PlayerState&) = nullptr;  // after the connection was lost and found
};

void RefetchGuild(PlayerState& player) {
  if (player.GuildData().Id() != 0) NET_FetchGuildData(nullptr);
}
void RefetchArena(PlayerState& player) {
  const auto& arena = live::ArenaSession(player);
  if (arena) NET_FetchArena(LowBits(arena->DataVersion()), nullptr, false);
}
void RefetchThanhDam(PlayerState& player) {
  const live::ThanhDamWar& war = live::ThanhDam(player);
  // No map yet, or a war whose end has passed: there is nothing left to ask for.
  if (!war.MapTDC || war.MapTDC->StopAt() <= ServerNow()) return;
  const auto fetch = war.IsViewTDC ? NET_ViewTDCMap : NET_Get_TDCMap;
  fetch(war.TDCRoomId, 0, nullptr, false);
}
void RefetchCoLoa(PlayerState& player) {
  const live::CoLoaWar& war = live::CoLoa(player);
  const models::TileBattle& own = player.Battle().Coloa();
  // Fetches only while the second start time is still ahead and the player's own map belongs to
  // this battle; otherwise the version sent would not fit the map at hand.
  if (!war.CoLoaBattleData || war.CoLoaBattleData->StartTime()[1] <= ServerNow() ||
      own.RoomId() != war.CoLoaBattleId) {
    return;
  }
  const auto fetch = own.ViewOnly() ? NET_COLOA_ViewMap : NET_COLOA_GetMap;
  fetch(war.CoLoaBattleId, LowBits(war.CoLoaBattleData->DataVersion()), nullptr, false);
}
void RefetchRegistration(PlayerState& player) {
  if (live::CoLoa(player).CoLoaRegister.Data) NET_COLOA_FetchRegisteredData(nullptr, false);
}
void RefetchBoss(PlayerState& player) {
  const auto& boss = live::BinhLoanSession(player);
  if (boss) NET_FetchBinhLoan(LowBits(boss->DataVersion()), nullptr, false);
}

const Row kRows[] = {
    {.state = GameFlow::ListHeroes, .screen = "HeroListUI"},
    {.state = GameFlow::Guild,
     .screen = "GuildSceneUI",
     .live = LiveScreen::Guild,
     .keeps_screen = true,
     .refetch = RefetchGuild},
    {.state = GameFlow::Fighting, .screen = "FightingUI", .how = Row::OnTop, .keeps_screen = true},
    {.state = GameFlow::Campaign, .screen = "CampaignUI", .how = Row::OnTop},
    {.state = GameFlow::Activity, .screen = "ActivityUI"},
    {.state = GameFlow::Arena,
     .screen = "ArenaUI",
     .live = LiveScreen::Arena,
     .below = {GameFlow::Activity},
     .refetch = RefetchArena},
    {.state = GameFlow::ThanhDamWar,
     .screen = "TileBattleUI",
     .live = LiveScreen::ThanhDamWar,
     .below = {GameFlow::Activity},
     .refetch = RefetchThanhDam},
    {.state = GameFlow::CoLoaWar,
     .screen = "CoLoaWarBattleUI",
     .live = LiveScreen::CoLoaWar,
     .below = {GameFlow::Activity, GameFlow::CoLoaCastle},
     .refetch = RefetchCoLoa},
    {.state = GameFlow::CoLoaCastle,
     .screen = "ColoaWarRegisterUI",
     .live = LiveScreen::CoLoaCastle,
     .refetch = RefetchRegistration},
    {.state = GameFlow::BinhLoan,
     .screen = "BinhLoanUI",
     .live = LiveScreen::BinhLoan,
     .below = {GameFlow::Activity},
     .refetch = RefetchBoss},
};

// Who has no guild was shown a list, of which there are no news.
void EndNews(const Row& row) {
  const bool none = row.state == GameFlow::Guild && Player().Communication().GuildId() == 0;
  if (row.live && !none) NET_ListenUISync(*row.live, false);
}

UIController* ScreenOf(const Row& row) {
  return GameUI::Instance().GetLoadedUI(fmt::format("UI/{}", row.screen));
}

// One that was opened over the screen of the state that runs: its own state doesn't.
struct {
  // Null while no such screen is known. `over` is the state that ran when it was opened, so the
  // entry counts for that state alone.
  const Row* row = nullptr;
  State over = GameFlow::Init;
} above;

const Row* ScreenOver(State state) {
  // The entry may outlast its screen, so it is believed only while the screen is still loaded.
  return above.row && above.over == state && ScreenOf(*above.row) ? above.row : nullptr;
}

// The castle begins anew: what led here would come out again below the next screen that closes.
void CloseTheWayHere(const GSMachine& states) {
  for (const Row& row : kRows) {
    // The screen in `above` is matched by the address of its row, since its state need not be in
    // the stack.
    if (&row != above.row && !states.IsStateInStack(row.state)) continue;
    EndNews(row);
    GameUI::Instance().ReleaseUI(ScreenOf(row), true);
  }
  // This screen has no row in the table, so the loop above doesn't reach it.
  constexpr const char* kLobbyWithoutState = "UI/ThanhDamWarUI";
  GameUI::Instance().ReleaseUI(GameUI::Instance().GetLoadedUI(kLobbyWithoutState), true);
  above = {};
}

void LeaveForCastle(const Row& row, UIController* screen) {
  GameFlow& game = GameFlow::Instance();
  // Only rows that can stand above another state clear the stack's screens. The others go straight
  // home, and keeps_screen decides whether their screen is destroyed.
  if (!row.below.empty()) CloseTheWayHere(game.States());
  game.BackToHome(screen, !row.keeps_screen);
}

void Leave(const Row& row, UIController* screen) {
  GameFlow& game = GameFlow::Instance();
  for (const State below : row.below) {
    // One state is popped, whichever of `below` was found. CoLoaWar opened from CoLoaCastle
    // returns there; with neither Activity nor CoLoaCastle in the stack it goes to the castle.
    if (game.States().IsStateInStack(below)) return game.PopGameState(screen, true);
  }
  LeaveForCastle(row, screen);
}

// Its state can't be left while a battle stands above it, or is about to.
void Close(const Row& row, Ref<UIController> screen) {
  EndNews(row);
  // The step may wait for a battle to end. The row lives in a static table, so its reference holds
  // that long, while the screen is held by a Ref.
  AfterBattle([&row, screen] { Leave(row, screen.Get()); });
}

void Enter(const Row& row) {
  const Template from{row.screen};
  const LeavesBy leaves{[&row](UIController& screen) { Close(row, &screen); }};
  if (row.how == Row::OverPicture) return OpenScreen(from, leaves);
  GameUI::Instance().OpenNow(from, leaves);
}

void LeaveCampaign() {
  constexpr Color kBlack{0, 0, 0, 255};
  resources::DropUnused();
  GameUI::Instance().CameraUI()->clear = kBlack;
}

const Row& RowOf(State state) {
  // The state must have a row, as the result of the search is not checked. Init, AccountLogin,
  // Login, Intro, Home and Battle have none.
  return *std::ranges::find(kRows, state, &Row::state);
}

}  // namespace

void OnFeatureState(GameFlow& game, State state, GSMachine::StateEvent event) {
  const Row& row = RowOf(state);
  if (event == GSMachine::StateEvent::Enter) {
    Enter(row);
  } else if (event == GSMachine::StateEvent::Execute) {
    RefetchAfterLostLine(game, state);
  } else if (event == GSMachine::StateEvent::Exit && state == GameFlow::Campaign) {
    LeaveCampaign();
  }
}

void RefetchAfterLostLine(GameFlow& game, State state) {
  if (!game.Net().TakeNetworkRetryOK()) return;
  const Row* seen = ScreenOver(state);
  // A screen opened over the state goes before the state's own. With the arena over the castle the
  // arena is fetched; with the castle alone nothing is, and Home must not reach RowOf.
  if (seen == nullptr && state != GameFlow::Home) seen = &RowOf(state);
  if (seen != nullptr && seen->refetch) seen->refetch(Player());
}

void ForgetScreenAbove() {
  above = {};
}

void EndScreenOverHome(State next) {
  const Row* row = ScreenOver(GameFlow::Home);
  // If the next state is the screen's own, its news must go on: from an arena over the castle to
  // the Arena state they stay, to Guild they end.
  if (row != nullptr && row->state != next) EndNews(*row);
  ForgetScreenAbove();
}

void GameFlow::EnterFromHome(GameState state) {
  HomeShowGameState(state, nullptr, RowOf(state).how == Row::OverPicture);
}

void GameFlow::OpenStateScreen(GameState state) {
  const Row& row = RowOf(state);
  // `below` copies the entry before it is overwritten, so closing brings back the one underneath.
  // With Activity opened over the castle and Arena over that, closing Arena makes Activity the
  // screen above again.
  const auto closed = [&row, below = above] {
    EndNews(row);
    above = below;
  };
  above = {&row, CurrentState()};
  OpenScreen(Template{row.screen}, WhenClosed{closed});
}

void GameFlow::ReturnToCastle() {
  const State state = CurrentState();
  const auto* row = std::ranges::find(kRows, state, &Row::state);
  UIController* screen = state == Home            ? home_ui_.Get()
                         : row != std::end(kRows) ? ScreenOf(*row)
                                                  : nullptr;
  // A state without a row, such as Login or Battle, has no screen to leave here and stays as it
  // is.
  if (screen == nullptr) return;
  GameUI::Instance().ReleaseAbove(*screen);
  if (state == Home) return;
  // This way goes around Close, so the news are ended here. Leave is passed over too: even an
  // arena above Activity goes to the castle, not one state down.
  EndNews(*row);
  LeaveForCastle(*row, screen);
}
