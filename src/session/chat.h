#pragma once

#include <functional>
#include <memory>
#include <string>

#include "data/settings.h"
#include "protocol/wire/net_udp_client2.h"

class Connection;
class FetchWorldChatHistoryResponse;
class GuildChatResponse;
class JoinGameResponse;
class PrivateChatResponse;
class WorldChatResponse;

// The game's connection to the chat server: joined once the role is loaded, and again after each
// loss.
class GameChat {
 public:
  explicit GameChat(Connection& game) : game_(game) {}

  // Lines for the others; longer ones than the server takes are not sent.
  template <class Reply>
  using OnReply = std::function<void(const std::shared_ptr<Reply>& reply)>;
  void CHAT_SendWorld(const std::string& message, OnReply<WorldChatResponse> onResponse = nullptr);
  void CHAT_SendGuild(const std::string& message, OnReply<GuildChatResponse> onResponse = nullptr);
  void CHAT_SendPrivate(const std::string& message, const std::string& userId,
                        const std::string& userName,
                        OnReply<PrivateChatResponse> onResponse = nullptr);

  // None before the first login.
  NetUDPClient2* NetChatClient() const { return client_.get(); }
  bool IsConnected() const { return client_ && client_->Connected(); }

  // Makes a new connection for a new login.
  void Setup(const ClientSettings::ServerConfig& server, std::shared_ptr<Session> session);
  void Follow(const JoinGameResponse& reply);  // how the server wants to be asked for life signs
  void ConnectChatServer();
  void KeepConnected();  // each frame
  // Takes the world's last lines: the server's answer to the login, or its own push.
  void TakeHistory(const FetchWorldChatHistoryResponse& history);

 private:
  Task _connectUDP();
  Task LoginChatServer();
  template <class Reply, class Store>
  void SendChat(Request request, const std::string& message, OnReply<Reply> onResponse,
                Store store);

  Connection& game_;
  std::shared_ptr<Session> session_;
  std::unique_ptr<NetUDPClient2> client_;
  TaskHandle connecting_;
  bool answered_ = false;
  bool lost_ = false;
  double next_attempt_ = 0;
};
