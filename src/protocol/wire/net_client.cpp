/*
 * Keeps one server connection going for the main thread: it numbers requests, matches answers to
 * them, routes pushes by command and watches for silence. Send queues into the outbox, which lives
 * on from link to link, and notes the handler under the request id. ProcessMessages takes what the
 * link received and runs the handlers, or else looks for late answers and sends a ping when due.
 * Disconnect ends the link and runs the callback; Connect opens a new link.
 */
#include "protocol/wire/net_client.h"

#include <fmt/format.h>

#include "platform/core/clock.h"
#include "platform/core/guard.h"
#include "platform/core/log.h"

NetClient::~NetClient() {
  // Only the link is ended: destroying the client doesn't run the disconnect callback.
  EndLink();
}

int32_t NetClient::NetErrorCode() const {
  const int32_t code = link_ ? link_->ErrorCode() : wire::NET_NONE;
  return code != wire::NET_NONE ? code : error_code_;
}

std::string NetClient::NetError() const {
  return link_ && link_->ErrorCode() != wire::NET_NONE ? link_->Error() : error_;
}

void NetClient::RegisterHandler(int32_t cmd, std::shared_ptr<IMsgReceiveHandler> handler) {
  if (!push_handlers_.emplace(cmd, std::move(handler)).second) {
    throw std::invalid_argument(fmt::format("Command {} already has a handler", cmd));
  }
}

void NetClient::Connect(Callback on_connect_error) {
  if (Connected()) return;
  EndLink();
  disconnected_ = false;
  error_code_ = wire::NET_NONE;
  logging::Info(kind_.transport.tag, "Connecting server...");
  on_disconnected_ = std::move(on_connect_error);
  last_heart_beat_ = clocks::GameSeconds();
  // Requests made since the last connection count their age from now.
  for (auto& [id, request] : waiting_) {
    request.TimeSend = last_heart_beat_;
    // A kind that doesn't keep time-outs switches them off for good here; the request stays in the
    // map, so an answer would still be handled.
    request.can_time_out &= kind_.keeps_time_outs;
  }
  OnConnect();
  link_ = wire::Link::Open(kind_.transport, host_, port_, outbox_);
}

void NetClient::Send(Request request, const std::string& session,
                     std::shared_ptr<IMsgReceiveHandler> handler, bool can_time_out) {
  // Ids start at 1, since a message with id 0 or less counts as a push.
  const int64_t id = ++last_request_id_;
  const int32_t cmd = request.Cmd;
  last_heart_beat_ = clocks::GameSeconds();
  NetRequest sent = NetRequest::Create(id, session, std::move(request));
  if (handler) waiting_[id] = {std::move(handler), cmd, last_heart_beat_, can_time_out};
  outbox_->Add(std::move(sent));
}

void NetClient::ProcessMessages() {
  if (!link_ || (!kind_.dispatches_when_broken && !Connected())) return;
  if (link_->ErrorCode() == wire::NET_ERROR_TIMEOUT) return;  // it has been given up
  LeaveTimeAfterPause();
  std::vector<wire::Link::Received> received = link_->TakeReceived(MAX_MESSAGES_PER_FRAME);
  // What has been answered is not late, also when the answers wait for the next frame.
  if (received.empty()) {
    if (const RequestTimeOut* late = FirstLate()) return NetTimeOut(late->Cmd);
  }
  const double now = clocks::GameSeconds();
  if (!received.empty()) {
    // At a rate of 10 and a last sign of life at 100, the ping goes out after 110. Send then
    // resets the clock, so the next one is at least 10 seconds away.
    last_heart_beat_ = now;
  } else if (Connected() && now > last_heart_beat_ + heart_beat_rate_) {
    Send(Request(1, std::nullopt), "", nullptr, false);
    OnPing();
    logging::Info(kind_.transport.tag, "PING!");
  }

  const Ref<NetClient> self = this;
  CheckPongs();
  // Holding the old link also keeps its address from being reused, so the comparison below can't
  // take a new link for it.
  const std::shared_ptr<wire::Link> link = self ? link_ : nullptr;
  for (wire::Link::Received& message : received) {
    // Nothing is left to do for who has ended the connection meanwhile.
    if (!self || link_ != link) return;
    if (message) {
      HandleMessage(std::move(*message));
    } else {
      OnPong();
    }
  }
}

// While the device slept, answers may have come that nobody has read yet.
void NetClient::LeaveTimeAfterPause() {
  constexpr float kPause = 1;
  constexpr double kTimeToRead = 5;
  if (clocks::FrameSeconds() <= kPause) return;
  // With a limit of 30 at time 1000, earliest is 975: a request from 950 moves up to it and is
  // late only after 1005, while one from 990 keeps its time.
  const double earliest = clocks::GameSeconds() - double{send_timeout_} + kTimeToRead;
  for (auto& [id, request] : waiting_) request.TimeSend = std::max(request.TimeSend, earliest);
}

const RequestTimeOut* NetClient::FirstLate() const {
  for (const auto& [id, request] : waiting_) {
    if (!request.can_time_out) continue;
    if (clocks::GameSeconds() - request.TimeSend <= send_timeout_) continue;
    return request.Cmd > 0 ? &request : nullptr;
  }
  return nullptr;
}

// Only marks the link as broken: the owner then sees Disconnected and has to call Disconnect.
void NetClient::NetTimeOut(int32_t cmd) {
  if (link_) link_->Break(wire::NET_ERROR_TIMEOUT, fmt::format("(Cmd={})", cmd));
}

void NetClient::HandleMessage(MsgDecode decode) {
  const Ref<NetClient> self = this;
  // Taken as a local because a handler may destroy the client and then throw; the catch block must
  // not touch members.
  const Kind& kind = kind_;
  try {
    const auto message = std::make_shared<const NetMessage>(std::move(decode));
    if (message->ResponseId <= 0) {
      const auto found = push_handlers_.find(message->MsgCmd);
      const auto handler = found == push_handlers_.end() ? nullptr : found->second;
      if (handler) handler->HandleMsgReceive(message);
      return;
    }
    const auto found = waiting_.find(message->ResponseId);
    // The copied pointer keeps the handler alive, and the erase below goes by id, because a
    // handler may disconnect and so empty the map.
    const auto handler = found == waiting_.end() ? nullptr : found->second.Handler;
    if (handler) handler->HandleMsgReceive(message);
    // One whose handler failed stays: its time-out leads the player out of a wait for nothing.
    if (self) waiting_.erase(message->ResponseId);
  } catch (const std::exception& failure) {
    logging::Error(kind.failure_tag, "{}{}", kind.failure_line, failure.what());
  }
}

void NetClient::Disconnect(const std::string& errorMsg) {
  if (!kind_.reason_line.empty()) {
    logging::Info(kind_.transport.tag, "{}{}", kind_.reason_line, errorMsg);
  }
  // The link's own error is saved here first, so that the client's reason set below wins; the
  // EndLink in Disconnect then finds no link.
  EndLink();
  error_code_ = wire::NET_ERROR_CLIENT;
  error_ = errorMsg;
  Disconnect();
}

void NetClient::Disconnect() {
  EndLink();
  disconnected_ = true;
  waiting_.clear();
  logging::Info(kind_.transport.tag, "{}",
                fmt::format(fmt::runtime(kind_.disconnected_line), NetError()));
  // Copied, and cleared if need be, before the call: the callback may connect again and so set a
  // new one, or destroy the client.
  const Callback callback = on_disconnected_;
  if (!kind_.keeps_callback) on_disconnected_ = nullptr;
  if (callback) {
    Guarded("the end of a connection", callback);
  } else if (kind_.keeps_callback) {
    logging::Info("Net", "_disconnectedInvoker is NULL!");
  }
}

void NetClient::EndLink() {
  if (!link_) return;
  error_ = NetError();
  error_code_ = NetErrorCode();
  link_->End();
  link_ = nullptr;
}
