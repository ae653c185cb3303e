/*
 * Keeps the chat connection alive and sends chat messages over it. Setup must come first, as it
 * creates the client the other methods use. KeepConnected notices a loss and starts timed
 * attempts; an attempt connects, then logs in until an answer comes. World, guild and private
 * messages share SendChat, which stores a successful reply before the caller hears of it.
 */
#include "session/chat.h"

#include "data/player/chat_store.h"
#include "data/player/player.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "framework/ui_helper.h"
#include "messages/account.h"
#include "messages/chat.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/time_limit.h"
#include "platform/text/markup.h"
#include "platform/text/unicode.h"
#include "session/connection.h"
#include "session/game_request_sender.h"
#include "session/identity.h"
#include "session/world_chat.h"
#include "texts/common.h"
#include "texts/launch.h"

void GameChat::Setup(const ClientSettings::ServerConfig& server, std::shared_ptr<Session> session) {
  constexpr int kHeartBeat = 10;
  constexpr float kReplyTime = 60;
  // The running task works on client_, so it is stopped before that client is replaced.
  connecting_.Stop();
  lost_ = false;  // the new login's role joins it
  session_ = std::move(session);
  client_ = std::make_unique<NetUDPClient2>(server.ChatIP, server.ChatPort, session_);
  client_->SetHeartBeatRate(kHeartBeat);
  client_->SetSendTimeout(kReplyTime);
}

void GameChat::Follow(const JoinGameResponse& reply) {
  client_->SetEnablePingPong(reply.EnableChatPingPong);
  // Zero or less leaves the rate from Setup in place; the lost-ping count below follows the same
  // rule.
  if (reply.ChatHeartBeat > 0) client_->SetHeartBeatRate(reply.ChatHeartBeat);
  if (reply.ChatReconnectLostPingCount > 0) {
    client_->SetPingLostCountToReconnect(reply.ChatReconnectLostPingCount);
  }
}

void GameChat::KeepConnected() {
  constexpr double kFirstRetry = 3, kNextRetry = 5;
  // lost_ makes this run once per loss. A loss noticed at 100 s allows the first attempt after 103
  // s and, if that started at 103 s, the next after 108 s.
  if (client_->Disconnected() && !lost_) {
    client_->Disconnect();
    lost_ = true;
    next_attempt_ = clocks::RealSeconds() + kFirstRetry;
  }
  // It knows the player by his session: one that the game server has not accepted is refused there,
  // and that message would take the place of the game server's own.
  if (lost_ && session_->Status() == Session::STATUS_VALID &&
      clocks::RealSeconds() > next_attempt_) {
    // May do nothing when an attempt is still running; the next time is moved on all the same.
    ConnectChatServer();
    next_attempt_ = clocks::RealSeconds() + kNextRetry;
  }
}

void GameChat::ConnectChatServer() {
  // Overlapping calls share one task, so that one login goes out.
  if (client_->Connected() || connecting_.IsRunning()) return;
  connecting_ = game_.StartTask(_connectUDP());
}

Task GameChat::_connectUDP() {
  // Shared with the callback, which may still be called after this task has ended.
  const auto failed = std::make_shared<bool>(false);
  client_->Connect([failed] { *failed = true; });
  while (!client_->Connected()) {
    // Giving up leaves lost_ as it was, so after a loss KeepConnected goes on trying.
    if (*failed || client_->Disconnected() || game_.NetClient()->Disconnected()) co_return;
    co_await NextFrame();
  }
  client_->SetDisconnectedDelegate(nullptr);
  lost_ = false;
  co_await LoginChatServer();
}

// It is a datagram, which may be lost: until something comes it is sent again.
Task GameChat::LoginChatServer() {
  constexpr float kPatience = 5;
  Player().Chat().StartAnew();
  // Cleared before the first request, or the answer to an earlier login would end the loop at
  // once.
  answered_ = false;
  while (!answered_ && client_->Connected()) {
    client_->SendRequest(
        ChatLoginRequest::Create(ClientSettings::Instance().DeviceID(), identity::Version(),
                                 Player().Index().UserId()),
        GameRequestSender::Handler<FetchWorldChatHistoryResponse>([this](const auto& history) {
          if (history->Success()) return TakeHistory(*history);
          // A refusal is an answer too: it is shown, and the login isn't sent again.
          answered_ = true;
          game_.Sender().ShowResposne(nullptr, history, nullptr);
        }),
        false);
    // Ends on an answer, a lost connection or after 5 seconds, whichever comes first. The limit is
    // made anew for each request, and the loop then decides whether to send again.
    co_await Until([this, patience = TimeLimit(kPatience)]() mutable {
      return answered_ || !client_->Connected() || patience.IsUp();
    });
  }
}

void GameChat::TakeHistory(const FetchWorldChatHistoryResponse& history) {
  answered_ = true;
  Player().Chat().ReceiveChatHistory(ChatStore::CHAT_CHANNEL_WORLD, history);
}

template <class Reply, class Store>
void GameChat::SendChat(Request request, const std::string& message, OnReply<Reply> onResponse,
                        Store store) {
  constexpr size_t kLongest = 128;  // 16-bit units
  // A message that is too long is dropped without calling onResponse. Characters above U+FFFF
  // count as two units, so 64 of them fit and 65 don't.
  if (text::Utf16Length(message) > kLongest) return;
  client_->SendRequest(std::move(request),
                       GameRequestSender::Handler<Reply>(
                           [this, store, onResponse](const std::shared_ptr<Reply>& reply) {
                             // Stored first, so that onResponse finds the message already in the
                             // chat.
                             if (reply->Success()) store(Player(), *reply);
                             game_.Sender().ShowResposne(nullptr, reply,
                                                         [onResponse, reply](const auto&) {
                                                           if (onResponse) onResponse(reply);
                                                         });
                           }),
                       true);
}

void GameChat::CHAT_SendWorld(const std::string& message, OnReply<WorldChatResponse> onResponse) {
  SendChat<WorldChatResponse>(WorldChatRequest::Create(message), message, std::move(onResponse),
                              [](PlayerState& player, const WorldChatResponse& reply) {
                                player.Chat().ReceiveWorldChat(reply);
                              });
}

void GameChat::CHAT_SendGuild(const std::string& message, OnReply<GuildChatResponse> onResponse) {
  SendChat<GuildChatResponse>(GuildChatRequest::Create(message), message, std::move(onResponse),
                              [](PlayerState& player, const GuildChatResponse& reply) {
                                player.Chat().ReceiveGuildChat(reply);
                              });
}

void GameChat::CHAT_SendPrivate(const std::string& message, const std::string& userId,
                                const std::string& userName,
                                OnReply<PrivateChatResponse> onResponse) {
  // The id and name are copied into the lambda, since the caller's strings may be gone when the
  // reply comes.
  SendChat<PrivateChatResponse>(
      PrivateChatRequest::Create(message, userId), message, std::move(onResponse),
      [userId, userName](PlayerState& player, const PrivateChatResponse& reply) {
        player.Chat().ReceivePrivateChat(userId, userName, reply);
      });
}

void SayToWorld(const std::string& line, const Component* from) {
  constexpr int64_t kPause = 600;
  // One limit for all callers, kept in memory for the length of the run.
  static int64_t sNextValidChatWorldAt = 0;
  const auto now = static_cast<int64_t>(clocks::DeviceUtc());
  // After a message at 1000, a call at 1100 shows a wait of 500, and one at 1600 is sent.
  if (const int64_t wait = sNextValidChatWorldAt - now; wait > 0) {
    return ShowMessage(texts::Notice(), texts::ChatWait(UIHelper::RunningTimer0(wait)));
  }
  // Set before the answer is known, so a message that fails uses up the pause as well.
  sNextValidChatWorldAt = now + kPause;
  // The component may be destroyed before the reply; the reference is then empty and no toast
  // appears.
  const auto told = [from = Ref(from)](const auto& reply) {
    if (!from || !reply->Success()) return;
    GameUI::Instance().ShowToast(GameAssets::GetExtraText("told_the_world"),
                                 from->GetObject().Place().WorldPosition());
  };
  Connection::Instance().Chat().CHAT_SendWorld(text::WithColorFigures(line), told);
}
