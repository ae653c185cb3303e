#pragma once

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

// One attempt to be connected, with all that its threads touch: socket, queues, error. Client and
// threads own it together. A client that begins anew, or goes, ends its link and lets go of it;
// what a late thread still does there reaches nobody.
//
// The first thread connects and then reads, a second one sends. Both sleep while nothing happens.
// All public functions are the main thread's, and none of them waits for the network.
class Link : public std::enable_shared_from_this<Link> {
 public:
  using Unsent = std::deque<std::shared_ptr<const NetRequest>>;
  using Received = std::optional<MsgDecode>;  // none is a pong

  static std::shared_ptr<Link> Open(const Transport& transport, std::string host, uint16_t port,
                                    Unsent unsent);
  explicit Link(const Transport& transport) : transport_(transport) {}

  bool IsConnected() const { return state_ == State::Connected; }
  bool IsBroken() const { return state_ == State::Broken; }
  int32_t ErrorCode() const;
  std::string Error() const;
  // The connection counts as lost; its threads go on until End.
  void Break(int32_t code, std::string error);

  void Send(std::shared_ptr<const NetRequest> request);
  std::vector<Received> TakeReceived(size_t most);

  // Wakes the threads, which leave; gives back the requests that weren't sent, in order.
  Unsent End();

 private:
  enum class State { Connecting, Connected, Broken };

  void ConnectAndRead(const std::string& host, uint16_t port);
  void ReadStream();
  void ReadDatagrams();
  void SendRequests();
  // Empties `messages`. Waits while the main thread has enough to do.
  void HandOver(std::vector<MsgDecode>& messages, bool pong = false);
  // Ends this worker and the other one.
  void Fail(int32_t code, const std::string& error);
  void WakeThreads();

  const Transport& transport_;
  net::StopSignal stop_;
  net::Socket socket_;  // set before the workers start
  std::atomic<State> state_ = State::Connecting;

  mutable std::mutex mutex_;  // for all below
  std::condition_variable changed_;
  int32_t code_ = NET_NONE;
  std::string error_;
  Unsent unsent_;
  std::deque<Received> received_;
  size_t received_bytes_ = 0;
};

}  // namespace wire
