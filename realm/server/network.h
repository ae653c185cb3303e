#pragma once

#include <poll.h>

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "protocol/wire/bytes.h"

namespace realm {

double Now();  // seconds that only go forward

// One end of a connection that somebody opened to the realm.
class Stream {
 public:
  explicit Stream(int socket) : socket_(socket) {}
  ~Stream();
  Stream(const Stream&) = delete;

  void Send(wire::BytesView bytes);
  void Send(std::string_view text);
  void CloseWhenSent() { closing_ = true; }
  void Cut();  // closes at once
  bool IsOpen() const { return socket_ >= 0; }

  std::function<void(wire::BytesView bytes)> heard;
  std::function<void()> gone;

 private:
  friend class Network;
  void Read();
  void Write();

  int socket_;
  wire::Bytes waiting_;  // what is still to be sent
  bool closing_ = false;
};

// All sockets of the realm on one thread. Doors open on loopback, on any free port.
class Network {
 public:
  using Accepted = std::function<void(const std::shared_ptr<Stream>& stream)>;
  using Received = std::function<void(uint16_t from, wire::BytesView datagram)>;

  ~Network();
  uint16_t Listen(Accepted accepted);
  void ListenAt(const std::string& path, Accepted accepted);  // a socket in the file system
  uint16_t ListenForDatagrams(Received received);
  void SendDatagram(uint16_t to, wire::BytesView datagram) const;

  void After(double seconds, std::function<void()> then);
  // What was put off with After follows this time, not the real one. None: the real one again.
  void StandAt(std::optional<double> time);
  // Waits until something happens, and lets it happen.
  void Turn();

 private:
  struct Door {
    int socket;
    Accepted accepted;
    Received received;
  };
  struct Later {
    double at;
    std::function<void()> then;
  };
  uint16_t Open(int kind, Door door);
  double Time() const { return stands_at_.value_or(Now()); }
  void RunDue();
  static void TakeDatagram(const Door& door);
  void LetIn(const Door& door);

  std::vector<Door> doors_;
  std::vector<std::shared_ptr<Stream>> streams_;
  std::vector<Later> later_;
  std::optional<double> stands_at_;
  int datagrams_ = -1;
};

}  // namespace realm
