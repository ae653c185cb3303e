/*
 * Sets up the stream variant of the shared client: a settings table and a connect function go to
 * the base class at construction, and the base sends the requests.
 */
#include "protocol/wire/net_tcp_client2.h"

namespace {

constexpr int kSendBufferSize = 1024;

net::Socket ConnectStream(const std::string& host, uint16_t port, const net::StopSignal& stop) {
  net::Socket socket = net::Socket::ConnectTcp(host, port, stop);
  socket.SetSendBuffer(kSendBufferSize);
  return socket;
}

}  // namespace

const NetClient::Kind NetTCPClient2::kKind = {
    .transport = {.tag = "TCP",
                  .connect = ConnectStream,
                  .datagrams = false,
                  .keeps_first_error = true,
                  .pause = 0},
    .dispatches_when_broken = true,
    .keeps_time_outs = true,
    .keeps_callback = true,
    .reason_line = "Disconnect errorMsg: ",
    .disconnected_line = " Disconnected!",
    .failure_tag = "TCP",
    .failure_line = "Decode TCP message error: ",
};

NetTCPClient2::NetTCPClient2(std::string hostAddress, uint16_t port)
    : NetClient(kKind, std::move(hostAddress), port) {}

// Disconnects while the derived part still exists; a client without a connection has nothing to
// end here.
NetTCPClient2::~NetTCPClient2() {
  if (Connected()) Disconnect();
}
