// What the servers send unasked.
#include <algorithm>

#include "app/game_flow.h"
#include "data/live/arena.h"
#include "data/live/binh_loan.h"
#include "data/live/chieu_hien.h"
#include "data/live/coloa.h"
#include "data/live/thanh_dam.h"
#include "data/player/chat_store.h"
#include "data/player/player_model.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "framework/lost_answers.h"
#include "framework/system_messages.h"
#include "messages/account.h"
#include "messages/arena.h"
#include "messages/boss.h"
#include "messages/chat.h"
#include "messages/coloa_war.h"
#include "messages/events.h"
#include "messages/guild.h"
#include "messages/tile_war.h"
#include "models/guild.h"
#include "models/mail.h"
#include "models/player.h"
#include "models/tile_war.h"
#include "session/game_request_sender.h"
#include "session/requests/guild.h"
#include "texts/launch.h"
#include "wars/binhloan/binh_loan_dialogs.h"

namespace {

// Arguments are forwarded, so a handler written in place reaches the sender as a temporary it can
// move from.
constexpr auto Hear = [](auto&&... what) {
  GameRequestSender::Hear(std::forward<decltype(what)>(what)...);
};

// What other events bring doesn't cover a war's map: it waits until that is left.
Task WaitForWars(std::vector<GameFlow::GameState> wars, GameFlow::Step act) {
  GameFlow& game = GameFlow::Instance();
  const auto runs = [&game](GameFlow::GameState war) {
    // A war still counts while it lies in the state stack beneath another state, so covering it
    // doesn't end the wait.
    return game.CurrentState() == war || game.States().IsStateInStack(war);
  };
  while (std::ranges::any_of(wars, runs)) co_await NextFrame();
  // Looked at only after the wait, as the login may have ended meanwhile; then the step is
  // dropped, not put off. With no war running the loop doesn't suspend even once.
  if (game.IsRoleLoaded()) GameUI::Instance().SeeAtLeisure(std::move(act));  // else another's
}
// Starts the wait and leaves it to run. The list and the step are moved into the coroutine, which
// may outlast this call by a whole war, so what `act` needs has to be captured by value.
void AfterWars(std::vector<GameFlow::GameState> wars, GameFlow::Step act) {
  GameFlow::Instance().StartTask(WaitForWars(std::move(wars), std::move(act)));
}

// What a war has brought waits until the player has time for it. On the tiles it is shown in short.
void HearWars(NetClient& game) {
  // The inner step holds its own copy of `push`, because the reference given to the handler
  // needn't last until the war is left.
  Hear(game, push::kTileWarOver, [](const auto& push) {
    AfterWars({GameFlow::CoLoaWar}, [push] {
      ShowRewards(push->Reward, push->IsWin ? texts::TileWarWon() : texts::TileWarLost(), false);
    });
  });
  // There is no win or loss to tell here, so the reward brings its own title.
  Hear(game, push::kTileWarBossFell, [](const auto& push) {
    AfterWars({GameFlow::CoLoaWar},
              [push] { ShowRewards(push->Reward, push->Reward->Title(), false); });
  });
  Hear(game, push::kCastleWarOver, [](const auto& push) {
    AfterWars({GameFlow::ThanhDamWar}, [push] {
      ShowRewards(push->Reward, push->IsWin ? texts::CastleWarWon() : texts::CastleWarLost());
    });
  });
  // Waits until neither war is current or stacked, as one of them is enough to hold it back.
  Hear(game, push::kRebelBossGone, [](const auto& push) {
    AfterWars({GameFlow::ThanhDamWar, GameFlow::CoLoaWar}, [push] { HearThatItIsOver(push); });
  });
  // Handed over directly, so AfterWars doesn't hold this one back.
  Hear(game, push::kRebelBossWaits, HearThatHeMayBeCalled);
}

}  // namespace

// Has to follow connection_->SetupNetwork(), as it does in GameFlow::SetupNetwork, because the
// handlers are tied to the clients the connection has at this moment. Game and chat have a client
// each.
void GameFlow::RegisterCommands() {
  ::NetClient& game = *connection_->NetClient();
  HearGame(game);
  HearWars(game);
  HearChat(*connection_->Chat().NetChatClient());
}

// These handlers bring their data into the model as it arrives, even during a war; only the
// rewards and the boss's end in HearWars are put off.
void GameFlow::HearGame(::NetClient& game) {
  Hear(game, push::kPlayerChanged, nullptr);
  Hear(
      game, push::kRoleLoaded, [this](const auto& push) { RoleLoaded(push->ColoaFlagIcon); }, true);
  // The same SyncGuildData takes the answers to guild requests, so pushed and fetched data end in
  // one place.
  Hear(game, push::kGuildChanged,
       [](const auto& push) { PlayerModel::Instance().SyncGuildData(push->Guild); });
  Hear(game, push::kArenaChanged, [](const auto& push) { live::SyncArenaData(*push); });
  Hear(game, push::kGatheringChanged, [](const auto& push) { live::SyncChieuHienData(*push); });
  Hear(game, push::kTileWarRooms, [](const auto& push) { live::SyncTDCRooms(*push); });
  Hear(game, push::kTileWarMap, [](const auto& push) { live::SyncTDCMap(push); });
  // Their banners wait for a battle's end, and know by when they came which are outdated then.
  Hear(game, push::kTileWarNews,
       [](const auto& push) { live::ThanhDam().TDCNofityMsgs.push_back(push->Msg); });
  Hear(game, push::kCastleWarNews,
       [](const auto& push) { live::CoLoa().CoLoaBattleNofityMsgs.push_back(push->Msg); });
  Hear(game, push::kCastleWarMap, [](const auto& push) { live::SyncCoLoaBattle(push); });
  Hear(game, push::kCastleWarRegistered, [](const auto& push) { live::SyncCoLoaRegister(push); });
  Hear(game, push::kRebelBossChanged, [](const auto& push) { live::SyncBinhLoanData(*push); });
  Hear(
      game, push::kCastleOwner,
      [](const auto& push) { live::CoLoa().CoLoaFlagIcon = push->ColoaFlagIcon; }, true);
}

void GameFlow::HearChat(::NetClient& chat) {
  // The longer wait for replies is set when the history arrives; until then the client keeps the
  // timeout it had.
  Hear(chat, push::kWorldHistory, [this, &chat](const auto& push) {
    constexpr float kReplyTime = 30;
    chat.SetSendTimeout(kReplyTime);
    connection_->Chat().TakeHistory(*push);
  });
  Hear(chat, push::kGuildHistory, [](const auto& push) {
    Player().Chat().ReceiveChatHistory(ChatStore::CHAT_CHANNEL_GUILD, *push);
  });
  Hear(chat, push::kWorldLine, [](const auto& push) { Player().Chat().ReceiveWorldChat(*push); });
  Hear(chat, push::kGuildLine, [](const auto& push) { Player().Chat().ReceiveGuildChat(*push); });
  Hear(chat, push::kPrivateLine, [](const auto& push) {
    Player().Chat().ReceivePrivateChat(push->ChatRecord->UserId(), push->ChatRecord->UserName(),
                                       *push);
  });
  Hear(chat, push::kJackpotWon,
       [](const auto& push) { PlayerModel::Instance().ReceiveJackpotBroadcast(*push); });
  Hear(chat, push::kAnnouncement, [](const auto& push) {
    SystemMessages::Instance().PushSytemMsg(push->Msg, push->Priority, push->Count);
  });
}

// May run again on the same login, when a server tells the role anew after a lost line. The
// kingdom is compared before the rest, so that a role about to be left isn't finished loading
// first.
void GameFlow::RoleLoaded(int coloa_flag_icon) {
  LineHolds();
  // Taken and cleared in one step, so that it serves a single comparison. ComeBack sets it: with 3
  // kept and 5 in the player's data all begins anew, with 3 and 3 loading goes on, and 0 means
  // there is nothing to compare.
  const int before = std::exchange(kingdom_before_, 0);
  if (before != 0 && before != Player().Index().KingdomId()) return BeginAnew();
  live::CoLoa().CoLoaFlagIcon = coloa_flag_icon;
  PlayerModel::Instance().RoleLoadDidFinish();
  lost_answers::CloseAll();
  // Ends the wait in AwaitRoleAnew, which then skips its own CloseAll and RoleLoadDidFinish, as
  // both have been done here.
  role_is_new_ = true;
  connection_->RoleLoaded([this] { ShowNetErrorAndRetry(); });
  // Its studies count in the player's own figures.
  const PlayerState& player = Player();
  // Fetches only where the two ids disagree. With guild 7 in the player's figures, data of guild 7
  // is kept, data of guild 4 is quit before fetching, and id 0 leads straight to the fetch.
  if (const int32_t guild = player.Communication().GuildId();
      guild > 0 && player.GuildData().Id() != guild) {
    if (player.GuildData().Id() != 0) PlayerModel::Instance().QuitQuild();  // an earlier one
    NET_FetchGuildData({}, false);
  }
}
