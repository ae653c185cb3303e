/*
 * Runs a connection on two worker threads and passes messages between them and the main thread.
 * ConnectAndRead opens the socket, starts the sender and then loops over a stream or over
 * datagrams, giving what it decodes to HandOver, from where TakeReceived fetches it. The sender
 * takes requests from the outbox, which has its own mutex. A worker that fails records the error
 * and calls End, whose stop signal ends the other worker too.
 */
#include "protocol/wire/link.h"

#include "platform/core/clock.h"
#include "platform/core/log.h"
#include "platform/net/threads.h"

namespace wire {
namespace {

constexpr size_t kReadBufferSize = 2048;
constexpr size_t kLargestDatagram = 65536;

// The reader rests while this much waits for the main thread, so that no peer can fill the memory.
constexpr size_t kMostWaiting = 1024;
constexpr size_t kMostBytesWaiting = 16 << 20;

// A frame that spans datagrams and isn't whole by then has lost one.
constexpr double kSecondsForFrame = 10;

}  // namespace

void Outbox::Add(NetRequest request) {
  const std::lock_guard lock(mutex);
  requests.push_back(std::move(request));
  changed.notify_all();
}

// Each thread holds a shared_ptr to the link, so it may outlive the client that let go. The
// transport is kept by reference and must therefore outlive the threads.
std::shared_ptr<Link> Link::Open(const Transport& transport, std::string host, uint16_t port,
                                 std::shared_ptr<Outbox> outbox) {
  auto link = std::make_shared<Link>(transport, std::move(outbox));
  try {
    threads::Start([link, host = std::move(host), port] { link->ConnectAndRead(host, port); });
  } catch (const std::system_error& failure) {
    link->Break(NET_ERROR_CONNECT, failure.what());
  }
  return link;
}

int32_t Link::ErrorCode() const {
  const std::lock_guard lock(mutex_);
  return code_;
}

std::string Link::Error() const {
  const std::lock_guard lock(mutex_);
  return error_;
}

void Link::Break(int32_t code, std::string error) {
  const std::lock_guard lock(mutex_);
  code_ = code;
  error_ = std::move(error);
  state_ = State::Broken;
}

std::vector<Link::Received> Link::TakeReceived(size_t most) {
  const std::lock_guard lock(mutex_);
  std::vector<Received> taken;
  taken.reserve(std::min(most, received_.size()));
  while (!received_.empty() && taken.size() < most) {
    // A pong was never added to the byte count, so only messages are taken off it.
    if (received_.front()) received_bytes_ -= received_.front()->Size();
    taken.push_back(std::move(received_.front()));
    received_.pop_front();
  }
  if (!taken.empty()) changed_.notify_all();
  return taken;
}

void Link::End() {
  stop_.Raise();
  // Whoever was about to wait has either seen the signal or waits once the lock is free.
  const auto wake = [](std::mutex& mutex, std::condition_variable& changed) {
    const std::lock_guard lock(mutex);
    changed.notify_all();
  };
  wake(mutex_, changed_);
  wake(outbox_->mutex, outbox_->changed);
}

void Link::Fail(int32_t code, const std::string& error) {
  {
    const std::lock_guard lock(mutex_);
    if (code_ == NET_NONE || !transport_.keeps_first_error) {
      code_ = code;
      error_ = error;
    }
    state_ = State::Broken;
  }
  // End locks mutex_ itself, so the block above has to release it first: a std::mutex can't be
  // locked twice by one thread.
  End();
}

void Link::ConnectAndRead(const std::string& host, uint16_t port) {
  try {
    socket_ = transport_.connect(host, port, stop_);
    {
      const std::lock_guard lock(mutex_);
      // Break may have given the link up while connect was running; storing Connected would bring
      // it back to life.
      if (state_ != State::Connecting) return;
      state_ = State::Connected;
    }
    threads::Start([self = shared_from_this()] { self->SendRequests(); });
  } catch (const net::Stopped&) {
    return;
  } catch (const std::exception& failure) {
    return Fail(NET_ERROR_CONNECT, failure.what());
  }
  logging::Info(transport_.tag, "Connected!");
  try {
    transport_.datagrams ? ReadDatagrams() : ReadStream();
  } catch (const net::Stopped&) {
    return;
  } catch (const std::exception& failure) {
    Fail(NET_ERROR_RECEIVE, failure.what());
  }
}

void Link::ReadStream() {
  std::array<uint8_t, kReadBufferSize> buffer;
  NetworkReceiver receiver;
  std::vector<MsgDecode> messages;
  while (const size_t size = socket_.Receive(buffer, stop_)) {
    receiver.Receive(BytesView(buffer).first(size), messages);
    HandOver(messages);
  }
  throw net::Failure("Closed by server!");
}

void Link::ReadDatagrams() {
  Bytes buffer(kLargestDatagram);
  NetworkReceiver receiver;
  double frame_began = 0;
  std::vector<MsgDecode> messages;
  for (size_t size = socket_.Receive(buffer, stop_);;) {
    const double now = clocks::RealSeconds();
    if (size == 1) {
      // A pong bypasses the receiver, so one that comes between two parts of a frame doesn't
      // disturb it.
      HandOver(messages, true);
    } else {
      // With a frame begun at 100, a datagram at 111 finds it 11 seconds old: the partial frame is
      // dropped and this datagram is read as a new start.
      if (receiver.IsInsideFrame() && now - frame_began > kSecondsForFrame) receiver = {};
      const bool continued = receiver.IsInsideFrame();
      receiver.Receive(BytesView(buffer).first(size), messages);
      // Unlike on a stream, a fault is no lasting loss here: the next datagram can begin a frame
      // afresh.
      if (receiver.IsError()) receiver = {};
      if (!continued || !messages.empty()) frame_began = now;
      HandOver(messages);
    }
    // It rests only when nothing waits: else a busy chat would fall behind and lose lines.
    const std::optional<size_t> next = socket_.ReceiveReady(buffer, stop_);
    if (!next && !stop_.Pause(transport_.pause)) return;
    size = next ? *next : socket_.Receive(buffer, stop_);
  }
}

void Link::HandOver(std::vector<MsgDecode>& messages, bool pong) {
  if (messages.empty() && !pong) return;
  std::unique_lock lock(mutex_);
  // The limits are tested before the batch is added, not for each message, so the queue may pass
  // them by one batch.
  changed_.wait(lock, [&] {
    return stop_.IsRaised() ||
           (received_.size() < kMostWaiting && received_bytes_ < kMostBytesWaiting);
  });
  if (pong) received_.emplace_back(std::nullopt);
  for (MsgDecode& message : messages) {
    // Counted before the move, which takes the payload away.
    received_bytes_ += message.Size();
    received_.emplace_back(std::move(message));
  }
  messages.clear();
}

void Link::SendRequests() {
  try {
    while (SendNext()) {
    }
  } catch (const net::Stopped&) {
    return;
  } catch (const std::exception& failure) {
    Fail(NET_ERROR_SEND, failure.what());
  }
}

bool Link::SendNext() {
  std::unique_lock lock(outbox_->mutex);
  outbox_->changed.wait(lock, [&] {
    return stop_.IsRaised() || (!outbox_->is_writing && !outbox_->requests.empty());
  });
  if (stop_.IsRaised()) return false;
  outbox_->is_writing = true;
  // A deque keeps references valid through push_back, so the main thread can Add while the lock is
  // open for the slow write. Meanwhile is_writing keeps the sender of another link off this
  // request.
  const NetRequest& request = outbox_->requests.front();  // stays in place until it is removed
  lock.unlock();

  std::exception_ptr failure;
  try {
    socket_.Send(transport_.datagrams ? request.ToArray() : NetworkSend::CreateSendBytes(request),
                 stop_);
  } catch (...) {
    failure = std::current_exception();
  }

  lock.lock();
  outbox_->is_writing = false;
  if (!failure) outbox_->requests.pop_front();
  // Also wakes the sender of a newer link that was waiting for is_writing to clear.
  outbox_->changed.notify_all();
  lock.unlock();
  if (failure) std::rethrow_exception(failure);
  return true;
}

}  // namespace wire
