// What the servers send unasked.
#include "app/battle_state.h"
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

std::vector<std::function<void(NetClient&)>>& Listeners() {
  static std::vector<std::function<void(NetClient&)>> listeners;
  return listeners;
}

constexpr auto Hear = [](auto&&... what) {
  GameRequestRoad::Hear(std::forward<decltype(what)>(what)...);
};

// What a war has brought waits for a battle's end. On the tiles it is shown in short.
void HearWars(NetClient& game) {
  Hear(game, push::kTileWarOver, [](const auto& push) {
    AfterBattle([push] {
      GameUI::Instance().ShowRewards(
          push->Reward, push->IsWin ? texts::TileWarWon() : texts::TileWarLost(), false);
    });
  });
  Hear(game, push::kTileWarBossFell, [](const auto& push) {
    AfterBattle(
        [push] { GameUI::Instance().ShowRewards(push->Reward, push->Reward->Title(), false); });
  });
  Hear(game, push::kCastleWarOver, [](const auto& push) {
    AfterBattle([push] {
      GameUI::Instance().ShowRewards(push->Reward,
                                     push->IsWin ? texts::CastleWarWon() : texts::CastleWarLost());
    });
  });
}

}  // namespace

bool GameFlow::RegisterListener(std::function<void(::NetClient& game)> listener) {
  Listeners().push_back(std::move(listener));
  return true;
}

void GameFlow::RegisterCommands() {
  HearGame(*net_client_);
  HearWars(*net_client_);
  HearChat(*chat_->NetChatClient());
  for (const auto& hear : Listeners()) hear(*net_client_);
}

void GameFlow::HearGame(::NetClient& game) {
  Hear(game, push::kPlayerChanged, nullptr);
  Hear(
      game, push::kRoleLoaded, [this](const auto& push) { RoleLoaded(push->ColoaFlagIcon); }, true);
  Hear(game, push::kGuildChanged,
       [](const auto& push) { PlayerModel::Instance().SyncGuildData(push->Guild); });
  Hear(game, push::kArenaChanged, [](const auto& push) { live_data::SyncArenaData(*push); });
  Hear(game, push::kGatheringChanged,
       [](const auto& push) { live_data::SyncChieuHienData(*push); });
  Hear(game, push::kTileWarRooms, [](const auto& push) { live_data::SyncTDCRooms(*push); });
  Hear(game, push::kTileWarMap, [](const auto& push) { live_data::SyncTDCMap(push); });
  Hear(game, push::kTileWarNews,
       [](const auto& push) { PlayerModel::Instance().TDCNofityMsgs.push_back(push->Msg); });
  Hear(game, push::kCastleWarNews, [](const auto& push) {
    PlayerModel::Instance().CoLoaBattleNofityMsgs.push_back(push->Msg);
  });
  Hear(game, push::kCastleWarMap, [](const auto& push) { live_data::SyncCoLoaBattle(push); });
  Hear(game, push::kCastleWarRegistered,
       [](const auto& push) { live_data::SyncCoLoaRegister(push); });
  Hear(game, push::kRebelBossChanged, [](const auto& push) { live_data::SyncBinhLoanData(*push); });
  Hear(
      game, push::kCastleOwner,
      [](const auto& push) { PlayerModel::Instance().CoLoaFlagIcon = push->ColoaFlagIcon; }, true);
}

void GameFlow::HearChat(::NetClient& chat) {
  Hear(chat, push::kWorldHistory, [&chat](const auto& push) {
    constexpr float kReplyTime = 30;
    chat.SetSendTimeout(kReplyTime);
    PlayerModel::Instance().ReceiveChatHistory(ChatStore::CHAT_CHANNEL_WORLD, *push);
  });
  Hear(chat, push::kGuildHistory, [](const auto& push) {
    PlayerModel::Instance().ReceiveChatHistory(ChatStore::CHAT_CHANNEL_GUILD, *push);
  });
  Hear(chat, push::kWorldLine,
       [](const auto& push) { PlayerModel::Instance().ReceiveWorldChat(*push); });
  Hear(chat, push::kGuildLine,
       [](const auto& push) { PlayerModel::Instance().ReceiveGuildChat(*push); });
  Hear(chat, push::kPrivateLine, [](const auto& push) {
    PlayerModel::Instance().ReceivePrivateChat(push->ChatRecord->UserId(),
                                               push->ChatRecord->UserName(), *push);
  });
  Hear(chat, push::kJackpotWon,
       [](const auto& push) { PlayerModel::Instance().ReceiveJackpotBroadcast(*push); });
  Hear(chat, push::kAnnouncement, [](const auto& push) {
    SystemMessages::Instance().Push(push->Msg, push->Priority, push->Count);
  });
}

void GameFlow::RoleLoaded(int coloaFlagIcon) {
  PlayerModel::Instance().CoLoaFlagIcon = coloaFlagIcon;
  role_loaded_ = true;
  net_client_->SetDisconnectedDelegate([this] { ShowNetErrorAndRetry(); });
  GameUI::Instance().PlayerReset();
  chat_->ConnectChatServer();
}
