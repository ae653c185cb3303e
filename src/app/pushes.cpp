// What the servers send unasked.
#include "app/game_flow.h"
#include "app/game_request_road.h"
#include "app/live_data.h"
#include "data/client_texts.h"
#include "framework/common_ui/game_ui.h"
#include "framework/system_messages.h"
#include "messages/account.h"
#include "messages/arena.h"
#include "messages/boss.h"
#include "messages/chat.h"
#include "messages/coloa_war.h"
#include "messages/events.h"
#include "messages/guild.h"
#include "messages/tile_war.h"
#include "models/mail.h"

namespace {

enum class Merge { No, Yes };

// A row for each command: what it carries, and what becomes of it. Refused ones do nothing unless
// they say so.
template <class Push>
void Hear(NetClient& client, int32_t command, Merge merge,
          std::function<void(PlayerModel& player, const std::shared_ptr<Push>& push)> act,
          bool also_refused = false) {
  client.RegisterHandler(
      command, GameRequestRoad::Handler<Push>(
                   [act = std::move(act), also_refused](const std::shared_ptr<Push>& push) {
                     if (act && (push->Success() || also_refused))
                       act(PlayerModel::Instance(), push);
                   },
                   merge == Merge::Yes));
}

std::vector<std::function<void(NetClient&)>>& Listeners() {
  static std::vector<std::function<void(NetClient&)>> listeners;
  return listeners;
}

}  // namespace

bool GameFlow::RegisterListener(std::function<void(::NetClient& game)> listener) {
  Listeners().push_back(std::move(listener));
  return true;
}

void GameFlow::RegisterCommands() {
  ::NetClient& game = *net_client_;
  Hear<MsgReceiveResponse>(game, 4, Merge::Yes, nullptr);
  Hear<ServerTriggerResponse>(
      game, 41, Merge::Yes,
      [this](PlayerModel&, const auto& push) { RoleLoaded(push->ColoaFlagIcon); }, true);
  Hear<FetchMyGuildResponse>(game, 99, Merge::Yes, [](PlayerModel& player, const auto& push) {
    player.SyncGuildData(push->Guild);
  });
  Hear<ArenaFetchDataResponse>(game, 131, Merge::No, [](PlayerModel&, const auto& push) {
    live_data::SyncArenaData(*push);
  });
  Hear<ChieuhienFetchDataResponse>(game, 139, Merge::No, [](PlayerModel&, const auto& push) {
    live_data::SyncChieuHienData(*push);
  });
  Hear<TdcFetchRoomsResponse>(
      game, 142, Merge::No, [](PlayerModel&, const auto& push) { live_data::SyncTDCRooms(*push); });
  Hear<TdcGetMapResponse>(game, 145, Merge::No,
                          [](PlayerModel&, const auto& push) { live_data::SyncTDCMap(push); });
  Hear<TdcEventNotifyResponse>(game, 155, Merge::No, [](PlayerModel& player, const auto& push) {
    player.TDCNofityMsgs.push_back(push->Msg);
  });
  Hear<ColoaEventNotifyResponse>(game, 160, Merge::No, [](PlayerModel& player, const auto& push) {
    player.CoLoaBattleNofityMsgs.push_back(push->Msg);
  });
  Hear<ColoaGetMapResponse>(game, 164, Merge::No, [](PlayerModel&, const auto& push) {
    live_data::SyncCoLoaBattle(push);
  });
  Hear<ColoaFetchRegisterDataResponse>(game, 167, Merge::No, [](PlayerModel&, const auto& push) {
    live_data::SyncCoLoaRegister(push);
  });
  Hear<BinhloanFetchDataResponse>(game, 194, Merge::No, [](PlayerModel&, const auto& push) {
    live_data::SyncBinhLoanData(*push);
  });
  Hear<ColoaNotifyOwnerResponse>(
      game, 171, Merge::No,
      [](PlayerModel& player, const auto& push) { player.CoLoaFlagIcon = push->ColoaFlagIcon; },
      true);

  // What the wars end with. The show of a reward is kept short there.
  Hear<TdcFinishedResponse>(game, 154, Merge::No, [](PlayerModel&, const auto& push) {
    GameUI::Instance().ShowRewards(push->Reward,
                                   push->IsWin ? texts::TileWarWon() : texts::TileWarLost(), false);
  });
  Hear<TdcBossRewardResponse>(game, 156, Merge::No, [](PlayerModel&, const auto& push) {
    GameUI::Instance().ShowRewards(push->Reward, push->Reward->Title(), false);
  });
  Hear<ColoaFinishedResponse>(game, 161, Merge::No, [](PlayerModel&, const auto& push) {
    GameUI::Instance().ShowRewards(push->Reward,
                                   push->IsWin ? texts::CastleWarWon() : texts::CastleWarLost(), 0);
  });
  for (const auto& hear : Listeners()) hear(game);

  ::NetClient& chat = *chat_client_;
  Hear<FetchWorldChatHistoryResponse>(
      chat, 9, Merge::No, [this](PlayerModel& player, const auto& push) {
        constexpr float kReplyTime = 30;
        chat_client_->SetSendTimeout(kReplyTime);
        player.ReceiveChatHistory(ChatStore::CHAT_CHANNEL_WORLD, *push);
      });
  Hear<FetchWorldChatHistoryResponse>(
      chat, 71, Merge::No, [](PlayerModel& player, const auto& push) {
        player.ReceiveChatHistory(ChatStore::CHAT_CHANNEL_GUILD, *push);
      });
  Hear<WorldChatResponse>(chat, 6, Merge::No, [](PlayerModel& player, const auto& push) {
    player.ReceiveWorldChat(*push);
  });
  Hear<GuildChatResponse>(chat, 7, Merge::No, [](PlayerModel& player, const auto& push) {
    player.ReceiveGuildChat(*push);
  });
  Hear<PrivateChatResponse>(chat, 8, Merge::No, [](PlayerModel& player, const auto& push) {
    player.ReceivePrivateChat(push->ChatRecord->UserId(), push->ChatRecord->UserName(), *push);
  });
  Hear<BroadcastJackpotResponse>(chat, 93, Merge::No, [](PlayerModel& player, const auto& push) {
    player.ReceiveJackpotBroadcast(*push);
  });
  Hear<SystemMsgResponse>(chat, 49, Merge::No, [](PlayerModel&, const auto& push) {
    SystemMessages::Instance().Push(push->Msg, push->Priority, push->Count);
  });
}

void GameFlow::RoleLoaded(int coloaFlagIcon) {
  PlayerModel::Instance().CoLoaFlagIcon = coloaFlagIcon;
  role_loaded_ = true;
  net_client_->SetDisconnectedDelegate([this] { ShowNetErrorAndRetry(); });
  GameUI::Instance().PlayerReset();
  ConnectChatServer();
}
