#pragma once

#include "protocol/wire/net_client.h"
#include "protocol/wire/session.h"

// The connection to the chat server. Its token comes from the session at each request. When the
// server answers pings, too many lost pongs in a row end the connection.
class NetUDPClient2 : public NetClient {
 public:
  static constexpr int READ_THREAD_TIMEOUT = 100;  // milliseconds

  NetUDPClient2(std::string hostAddress, uint16_t port, std::shared_ptr<Session> netSession);
  ~NetUDPClient2() override;

  // Without a handler nobody waits for the answer; without `checkTimeout` one may wait for ever.
  void SendRequest(Request request, std::shared_ptr<IMsgReceiveHandler> msgHandler,
                   bool checkTimeout);
  using NetClient::NetTimeOut;

  const std::shared_ptr<Session>& NetSession() const { return session_; }
  void SetEnablePingPong(bool enable) { ping_pong_ = enable; }
  void SetPingLostCountToReconnect(int lostPingCount) { most_lost_pongs_ = lostPingCount; }

 private:
  static const Kind kKind;

  void OnConnect() override;
  void OnPing() override;
  void OnPong() override;
  void CheckPongs() override;

  std::shared_ptr<Session> session_;
  bool ping_pong_ = false;
  int most_lost_pongs_ = 3;
  int lost_pongs_ = 0;
  int64_t pong_due_ = 0;  // milliseconds of the frame clock; 0 when none is awaited
};
