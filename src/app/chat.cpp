// The chat server: joined once the role is loaded, and again after each loss.
#include "messages/chat.h"
#include "app/game_flow.h"
#include "app/game_request_road.h"
#include "app/identity.h"
#include "app/world_chat.h"
#include "data/client_texts.h"
#include "data/player/word_filter.h"
#include "framework/common_ui/game_ui.h"
#include "models/player.h"
#include "platform/text/unicode.h"

// The waiting is done by ConnectChat, spread over later frames, so the caller gets control back
// before the connection stands. While connected or still connecting, a further call changes
// nothing.
void GameFlow::ConnectChatServer() {
  // Overlapping calls share one task, so that one login goes out.
  if (chat_client_->Connected() || connecting_chat_.IsRunning()) return;
  // A new connection needs a new login. If the flag kept its value from the last one, ConnectChat
  // would skip CHAT_Login at its end.
  chat_logged_in_ = false;
  connecting_chat_ = StartTask(ConnectChat());
}

// Looks once a frame whether the connection stands, and ends quietly when the attempt fails or
// either the chat or the game connection is lost. Ending early sends no login.
Task GameFlow::ConnectChat() {
  // Shared by pointer, since the callback may still be held after this coroutine has ended and its
  // locals are gone.
  const auto failed = std::make_shared<bool>(false);
  chat_client_->Connect([failed] { *failed = true; });
  while (!chat_client_->Connected()) {
    if (*failed || chat_client_->Disconnected() || net_client_->Disconnected()) co_return;
    co_await NextFrame();
  }
  chat_client_->SetDisconnectedDelegate(nullptr);
  // Reached only with a connection, so an attempt that gave up leaves this flag as it was.
  should_reconnect_chat_ = false;
  if (!chat_logged_in_) CHAT_Login();
}

// The reply to the login is the history of the world channel. Only a successful one sets
// chat_logged_in_; a failed one goes to CheckReply and the flag stays false.
void GameFlow::CHAT_Login() {
  PlayerModel& player = PlayerModel::Instance();
  // Set up before the request goes out, so that the history finds the chat ready for it.
  player.SetupChat();
  chat_client_->SendRequest(
      ChatLoginRequest::Create(ClientSettings::Instance().DeviceID(), identity::Version(),
                               player.Index().UserId()),
      GameRequestRoad::Handler<FetchWorldChatHistoryResponse>([this](const auto& history) {
        if (!history->Success()) return road_->CheckReply(nullptr, history, nullptr);
        chat_logged_in_ = true;
        PlayerModel::Instance().ReceiveChatHistory(ChatStore::CHAT_CHANNEL_WORLD, *history);
      }),
      false);
}

// The common way of the three channels. The caller builds the request and says by `store` how the
// reply enters the player's model; `message` is passed beside it only to be measured.
template <class Reply, class Store>
void GameFlow::SendChat(Request request, const std::string& message, OnReply<Reply> onResponse,
                        Store store) {
  constexpr size_t kLongest = 128;  // 16-bit units
  // A longer message is dropped silently: nothing is sent and onResponse is not called. Signs
  // outside the basic plane take two units, so 64 such emoji make 128 and pass, while 65 make 130
  // and don't.
  if (text::Utf16Length(message) > kLongest) return;
  chat_client_->SendRequest(std::move(request),
                            GameRequestRoad::Handler<Reply>(
                                [this, store, onResponse](const std::shared_ptr<Reply>& reply) {
                                  // Stored before CheckReply, so that onResponse finds the message
                                  // already in the model.
                                  if (reply->Success()) store(PlayerModel::Instance(), *reply);
                                  road_->CheckReply(nullptr, reply,
                                                    [onResponse, reply](const auto&) {
                                                      if (onResponse) onResponse(reply);
                                                    });
                                }),
                            true);
}

void GameFlow::CHAT_SendWorld(const std::string& message, OnReply<WorldChatResponse> onResponse) {
  SendChat<WorldChatResponse>(
      WorldChatRequest::Create(message), message, std::move(onResponse),
      [](PlayerModel& player, const WorldChatResponse& reply) { player.ReceiveWorldChat(reply); });
}

void GameFlow::CHAT_SendGuild(const std::string& message, OnReply<GuildChatResponse> onResponse) {
  SendChat<GuildChatResponse>(
      GuildChatRequest::Create(message), message, std::move(onResponse),
      [](PlayerModel& player, const GuildChatResponse& reply) { player.ReceiveGuildChat(reply); });
}

void GameFlow::CHAT_SendPrivate(const std::string& message, const std::string& userId,
                                const std::string& userName,
                                OnReply<PrivateChatResponse> onResponse) {
  // The id and name are captured by value, because the references are no longer sure to hold when
  // the reply comes. They tell the model whose conversation it belongs to.
  SendChat<PrivateChatResponse>(
      PrivateChatRequest::Create(message, userId), message, std::move(onResponse),
      [userId, userName](PlayerModel& player, const PrivateChatResponse& reply) {
        player.ReceivePrivateChat(userId, userName, reply);
      });
}

void SayToWorld(const std::string& line, const Component* from) {
  // A positive result is the time still to wait. It is shown to the player, and the line is not
  // sent.
  if (const int64_t wait = word_filter::TakeChatWorldTurn(); wait > 0) {
    return GameUI::Instance().ShowMessage(texts::Notice(), texts::ChatWait(wait));
  }
  // The component may be destroyed before the reply arrives. The Ref is tested first, and without
  // the component there is no place to show the toast.
  GameFlow::Instance().CHAT_SendWorld(line, [from = Ref(from)](const auto& reply) {
    if (!from || !reply->Success()) return;
    GameUI::Instance().ShowToast(GameAssets::GetExtraText("told_the_world"),
                                 from->GetObject().Place().WorldPosition());
  });
}
