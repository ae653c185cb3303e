#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "platform/net/socket.h"
#include "protocol/wire/frames.h"

namespace wire {

// Why a connection ended: its code, and `NetError` beside it.
enum NetErrorCode : int32_t {
  NET_NONE = 0,
  NET_ERROR_CONNECT = 1,  // the system's text
  NET_ERROR_RECEIVE = 2,  // the system's text, or "Closed by server!"
  NET_ERROR_SEND = 3,     // the system's text
  NET_ERROR_CLIENT = 4,   // the reason that the client gave
  NET_ERROR_TIMEOUT = 5,  // "(Cmd=33)", the request that had no answer
};

// What a worker thread does differently for each kind of connection.
struct Transport {
  const char* tag;  // of its log lines
  net::Socket (*connect)(const std::string& host, uint16_t port, const net::StopSignal& stop);
  bool datagrams;          // requests and pongs go bare, one to a datagram
  bool keeps_first_error;  // else a later failure of a worker replaces it
  double pause;            // seconds the reader rests after each datagram
};

// The requests of one client that still have to be sent, in order. They outlive its connections;
// one that couldn't be written goes out on the next. Only one connection writes at a time, so none
// is sent twice because the client was quicker to connect again than a thread to cross it off.
struct Outbox {
  void Add(NetRequest request);

  std::mutex mutex;
  std::condition_variable changed;
  std::deque<NetRequest> requests;
  bool is_writing = false;  // the first one
};

// One attempt to be connected, with all that its threads touch: socket, queues, error. Client and
// threads own it together. A client that begins anew, or goes, ends its link and lets go of it;
// what a late thread still does there reaches nobody.
//
// The first thread connects and then reads, a second one sends. Both sleep while nothing happens.
// All public functions are the main thread's, and none of them waits for the network.
class Link : public std::enable_shared_from_this<Link> {
 public:
  using Received = std::optional<MsgDecode>;  // none is a pong

  static std::shared_ptr<Link> Open(const Transport& transport, std::string host, uint16_t port,
                                    std::shared_ptr<Outbox> outbox);
  Link(const Transport& transport, std::shared_ptr<Outbox> outbox)
      : transport_(transport), outbox_(std::move(outbox)) {}

  bool IsConnected() const { return state_ == State::Connected; }
  bool IsBroken() const { return state_ == State::Broken; }
  int32_t ErrorCode() const;
  std::string Error() const;
  // The connection counts as lost; its threads go on until End.
  void Break(int32_t code, std::string error);

  std::vector<Received> TakeReceived(size_t most);

  // Wakes the threads, which leave.
  void End();

 private:
  enum class State { Connecting, Connected, Broken };

  void ConnectAndRead(const std::string& host, uint16_t port);
  void ReadStream();
  void ReadDatagrams();
  void SendRequests();
  // Empties `messages`. Waits while the main thread has enough to do.
  void HandOver(std::vector<MsgDecode>& messages, bool pong = false);
  bool SendNext();  // false when the connection ended
  // Ends this worker and the other one.
  void Fail(int32_t code, const std::string& error);

  const Transport& transport_;
  const std::shared_ptr<Outbox> outbox_;
  net::StopSignal stop_;
  net::Socket socket_;  // set before the workers start
  std::atomic<State> state_ = State::Connecting;

  mutable std::mutex mutex_;  // guards all members below
  std::condition_variable changed_;
  int32_t code_ = NET_NONE;
  std::string error_;
  std::deque<Received> received_;
  size_t received_bytes_ = 0;
};

}  // namespace wire
