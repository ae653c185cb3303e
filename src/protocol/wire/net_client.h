#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "platform/core/watched.h"
#include "protocol/wire/link.h"

// A request that waits for its answer.
struct RequestTimeOut {
  std::shared_ptr<IMsgReceiveHandler> Handler;
  int32_t Cmd = 0;
  double TimeSend = 0;  // frame clock
  bool can_time_out = true;
};

// What both connections share: request ids, handlers, time-outs, keep-alive and dispatch. Main
// thread; no call waits for the network.
//
// The owner connects, calls ProcessMessages once per frame, and watches Connected and Disconnected;
// when the connection broke it calls Disconnect, which runs the disconnect callback. Handlers and
// the callback may send, disconnect, connect again or destroy the client. Requests that weren't
// sent yet go out on the next connection; answers to the others are no longer awaited.
class NetClient : public Watched {
 public:
  using Callback = std::function<void()>;
  static constexpr size_t MAX_MESSAGES_PER_FRAME = 256;

  const std::string& Host() const { return host_; }
  uint16_t Port() const { return port_; }
  void SetAddress(std::string host, uint16_t port) {  // for the next connection
    host_ = std::move(host);
    port_ = port;
  }

  bool Connected() const { return link_ && link_->IsConnected(); }
  bool Disconnected() const { return disconnected_ || (link_ && link_->IsBroken()); }
  int32_t NetErrorCode() const;  // wire::NetErrorCode
  std::string NetError() const;

  void SetSendTimeout(float seconds) { send_timeout_ = seconds; }
  void SetHeartBeatRate(int32_t seconds) { heart_beat_rate_ = seconds; }
  void SetDisconnectedDelegate(Callback on_disconnected) {
    on_disconnected_ = std::move(on_disconnected);
  }
  // Handles the pushes of `cmd`. Call it once for each command.
  void RegisterHandler(int32_t cmd, std::shared_ptr<IMsgReceiveHandler> handler);

  // Replaces an attempt under way; does nothing when connected.
  void Connect(Callback on_connect_error);
  void ProcessMessages();
  void Disconnect(const std::string& errorMsg);
  void Disconnect();

 protected:
  // In what the two kinds of connection differ, apart from pongs.
  struct Kind {
    wire::Transport transport;
    bool dispatches_when_broken;  // handles what arrived before it broke
    bool keeps_time_outs;         // waits on for answers after a reconnection
    bool keeps_callback;          // keeps the disconnect callback after it has run
    std::string_view reason_line;
    std::string_view disconnected_line;  // {} is the error
    std::string_view failure_tag;
    std::string_view failure_line;
  };

  NetClient(const Kind& kind, std::string host, uint16_t port)
      : kind_(kind), host_(std::move(host)), port_(port) {}
  ~NetClient() override;

  void Send(Request request, const std::string& session,
            std::shared_ptr<IMsgReceiveHandler> handler, bool can_time_out);
  void NetTimeOut(int32_t cmd);

  virtual void OnConnect() {}
  virtual void OnPing() {}
  virtual void OnPong() {}
  virtual void CheckPongs() {}

 private:
  void LeaveTimeAfterPause();
  const RequestTimeOut* FirstLate() const;
  void HandleMessage(MsgDecode decode);
  void EndLink();

  const Kind& kind_;
  std::string host_;
  uint16_t port_;

  // The running attempt. After it, disconnected_, error_code_ and error_ say how it ended.
  std::shared_ptr<wire::Link> link_;
  const std::shared_ptr<wire::Outbox> outbox_ = std::make_shared<wire::Outbox>();
  bool disconnected_ = false;
  int32_t error_code_ = wire::NET_NONE;
  std::string error_;
  Callback on_disconnected_;

  int64_t last_request_id_ = 0;
  std::map<int64_t, RequestTimeOut> waiting_;  // by request id
  std::map<int32_t, std::shared_ptr<IMsgReceiveHandler>> push_handlers_;

  float send_timeout_ = 30;
  int32_t heart_beat_rate_ = 10;
  double last_heart_beat_ = 0;  // frame clock, when something was last sent or received
};
