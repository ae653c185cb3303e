#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "platform/core/component.h"
#include "platform/core/event.h"
#include "protocol/wire/net_tcp_client2.h"
#include "session/chat.h"

class GameRequestSender;
class JoinGameResponse;

// The player's line to his server, from the choice of a server on: the connections of the game and
// of its chat, who he is there, and what sends the screens' requests. What a lost line leads to is
// the application's business.
class Connection : public Component {
 public:
  static Connection& Instance();
  static Connection* Find();  // none before the launch and after the exit

  NetTCPClient2* NetClient() const { return net_client_.get(); }
  GameChat& Chat() const { return *chat_; }
  Session& NetSession() const { return *session_; }
  GameRequestSender& Sender() const { return *sender_; }
  bool IsRoleLoaded() const { return role_loaded_; }

  using Step = std::function<void()>;
  void SetupNetwork();  // makes new connections to the chosen server
  void ConnectServer(Step connectOK, Step onConnectError, Step onDisconnected);
  struct JoinForm {
    std::string account_token, server_id, email, password, character_id;
  };
  using OnJoined = std::function<void(const std::shared_ptr<JoinGameResponse>& reply)>;
  void Join(const JoinForm& form, OnJoined cb);
  void NET_CheckSession(OnJoined cb);  // joins again as the same character, after a lost line
  void RoleLoaded(Step onDisconnected);
  // Runs `act` at once, or when the player has joined (again).
  void WhenJoined(Step act);
  void HangUp(const std::string& why);  // without callbacks: no error and no retry
  void Forget();                        // hangs up and forgets who the player is
  void UpdateNetwork();                 // each frame

  Event<> rejoined;           // after a lost connection, which took all unanswered requests with it
  bool TakeNetworkRetryOK();  // true once after each `rejoined`, for the screen that is open then

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  Task DoConnectServer(Step connectOK, Step onError, Step onDisconnected);
  void ReceiveJoinGameResponse(const JoinGameResponse& reply);

  std::unique_ptr<GameRequestSender> sender_;
  std::shared_ptr<Session> session_;
  std::unique_ptr<NetTCPClient2> net_client_;
  std::unique_ptr<GameChat> chat_;

  bool joined_ = false;
  std::vector<Step> until_joined_;
  bool role_loaded_ = false;
  bool network_retry_ok_ = false;
  bool should_update_network_ = false;
  bool net_connected_ = false;
  TaskHandle connecting_;
};
