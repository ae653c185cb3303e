#pragma once

#include "protocol/wire/net_client.h"

// The connection to the game server, or to the account server during sign-in.
class NetTCPClient2 : public NetClient {
 public:
  NetTCPClient2(std::string hostAddress, uint16_t port);
  ~NetTCPClient2() override;

  // `session` is the token. Without a handler nobody waits for the answer.
  void SendRequest(Request request, const std::string& session,
                   std::shared_ptr<IMsgReceiveHandler> msgHandler) {
    Send(std::move(request), session, std::move(msgHandler), true);
  }

 private:
  static const Kind kKind;
};
