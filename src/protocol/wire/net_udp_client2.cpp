/*
 * Runs the shared client over datagrams and keeps watch on its pongs. A ping sets a deadline, a
 * pong clears it, and CheckPongs counts a loss once the deadline has passed. Enough losses with no
 * pong between them end the connection.
 */
#include "protocol/wire/net_udp_client2.h"

#include "platform/core/clock.h"
#include "platform/core/log.h"

namespace {

constexpr int64_t kMillisecondsForPong = 2000;

int64_t FrameMilliseconds() {
  return static_cast<int64_t>(clocks::GameSeconds() * 1000);
}

}  // namespace

const NetClient::Kind NetUDPClient2::kKind = {
    .transport = {.tag = "UDP",
                  .connect = net::Socket::ConnectUdp,
                  .datagrams = true,
                  .keeps_first_error = false,
                  .pause = READ_THREAD_TIMEOUT / 1000.0},
    .dispatches_when_broken = false,
    .keeps_time_outs = false,
    .keeps_callback = false,
    .reason_line = "",
    .disconnected_line = "Disconnected! ErrorMsg: {}",
    .failure_tag = "UDP-Exception",
    .failure_line = "Decode UDP message error: ",
};

NetUDPClient2::NetUDPClient2(std::string hostAddress, uint16_t port,
                             std::shared_ptr<Session> netSession)
    : NetClient(kKind, std::move(hostAddress), port), session_(std::move(netSession)) {}

NetUDPClient2::~NetUDPClient2() {
  Disconnect("Unload");
}

void NetUDPClient2::SendRequest(Request request, std::shared_ptr<IMsgReceiveHandler> msgHandler,
                                bool checkTimeout) {
  Send(std::move(request), session_->Value(), std::move(msgHandler), checkTimeout);
}

void NetUDPClient2::OnConnect() {
  pong_due_ = 0;
  lost_pongs_ = 0;
}

// A new ping replaces the deadline of the one before, so at most one pong is awaited at a time.
void NetUDPClient2::OnPing() {
  if (ping_pong_) pong_due_ = FrameMilliseconds() + kMillisecondsForPong;
}

void NetUDPClient2::OnPong() {
  OnConnect();
  logging::Info("UDP", "PONG!");
}

void NetUDPClient2::CheckPongs() {
  // The deadline itself is still in time: a ping at 5000 sets 7000, and the loss counts from 7001.
  if (pong_due_ == 0 || pong_due_ >= FrameMilliseconds()) return;
  // Cleared so that later checks don't count the same missing pong again.
  pong_due_ = 0;
  // With a limit of 3, two losses are only counted and the third disconnects.
  if (++lost_pongs_ < most_lost_pongs_) return;
  lost_pongs_ = 0;
  logging::Warning("Net", "Chat connection is lost. Reconnecting now...");
  Disconnect("LOST PING!");
}
