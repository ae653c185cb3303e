#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "platform/net/stop_signal.h"

namespace net {

// What went wrong, in the system's words.
class Failure : public std::runtime_error {
  using runtime_error::runtime_error;
};

// The signal was raised: nothing went wrong, the work is no longer wanted.
class Stopped : public std::exception {};

// A socket connected to one peer. Two threads may use it, one to send and one to receive. Calls
// that wait end with Stopped once `stop` is raised, save a name look-up, which the system lets
// nobody cut short. Writing to a peer that has gone is a Failure, never a signal.
class Socket {
 public:
  Socket() = default;
  Socket(Socket&& other) noexcept : descriptor_(std::exchange(other.descriptor_, -1)) {}
  Socket& operator=(Socket&& other) noexcept {
    std::swap(descriptor_, other.descriptor_);
    return *this;
  }
  ~Socket();

  // A stream without delay, kept alive.
  static Socket ConnectTcp(const std::string& host, uint16_t port, const StopSignal& stop);
  // Sends datagrams to this peer and receives only its own.
  static Socket ConnectUdp(const std::string& host, uint16_t port, const StopSignal& stop);

  void SetSendBuffer(int bytes);

  // Sends all the bytes; as one datagram on UDP.
  void Send(std::span<const uint8_t> bytes, const StopSignal& stop);

  // Waits for the next bytes or datagram. 0 from TCP: the peer has closed the connection.
  size_t Receive(std::span<uint8_t> buffer, const StopSignal& stop);
  // Receives what is there without waiting; none when nothing is.
  std::optional<size_t> ReceiveReady(std::span<uint8_t> buffer, const StopSignal& stop);

 private:
  explicit Socket(int descriptor) : descriptor_(descriptor) {}
  static Socket Connect(const std::string& host, uint16_t port, int kind, const StopSignal& stop);

  int descriptor_ = -1;
};

}  // namespace net
