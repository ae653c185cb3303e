#include "realm/server/network.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cmath>
#include <cstring>
#include <stdexcept>

namespace realm {
namespace {

sockaddr_in Loopback(uint16_t port) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(port);
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  return address;
}

[[noreturn]] void Fail(const std::string& what) {
  throw std::runtime_error(what + ": " + std::strerror(errno));
}

}  // namespace

double Now() {
  using namespace std::chrono;
  return duration<double>(steady_clock::now().time_since_epoch()).count();
}

Stream::~Stream() {
  if (socket_ >= 0) close(socket_);
}

void Stream::Send(wire::BytesView bytes) {
  if (!IsOpen() || closing_) return;
  waiting_.insert(waiting_.end(), bytes.begin(), bytes.end());
  Write();
}

void Stream::Send(std::string_view text) {
  Send({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
}

void Stream::Cut() {
  if (!IsOpen()) return;
  close(std::exchange(socket_, -1));
  if (gone) gone();
}

void Stream::Read() {
  uint8_t part[16384];
  const ssize_t size = recv(socket_, part, sizeof(part), MSG_DONTWAIT);
  if (size > 0) {
    if (heard) heard({part, static_cast<size_t>(size)});
  } else if (size == 0 || (errno != EAGAIN && errno != EINTR)) {
    Cut();
  }
}

void Stream::Write() {
  while (IsOpen() && !waiting_.empty()) {
    const ssize_t size =
        send(socket_, waiting_.data(), waiting_.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
    if (size < 0) {
      if (errno != EAGAIN && errno != EINTR) Cut();
      return;
    }
    waiting_.erase(waiting_.begin(), waiting_.begin() + size);
  }
}

Network::~Network() {
  for (const Door& door : doors_) close(door.socket);
}

uint16_t Network::Open(int kind, Door door) {
  door.socket = socket(AF_INET, kind | SOCK_CLOEXEC, 0);
  sockaddr_in address = Loopback(0);
  socklen_t size = sizeof(address);
  if (door.socket < 0 || bind(door.socket, reinterpret_cast<sockaddr*>(&address), size) != 0 ||
      getsockname(door.socket, reinterpret_cast<sockaddr*>(&address), &size) != 0 ||
      (kind == SOCK_STREAM && listen(door.socket, 64) != 0)) {
    Fail("the realm can't listen");
  }
  doors_.push_back(std::move(door));
  return ntohs(address.sin_port);
}

uint16_t Network::Listen(Accepted accepted) {
  return Open(SOCK_STREAM, {-1, std::move(accepted), nullptr});
}

void Network::ListenAt(const std::string& path, Accepted accepted) {
  sockaddr_un address{};
  address.sun_family = AF_UNIX;
  if (path.size() >= sizeof(address.sun_path)) throw std::runtime_error("too long: " + path);
  std::copy(path.begin(), path.end(), address.sun_path);
  unlink(path.c_str());
  const int door = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
  if (bind(door, reinterpret_cast<sockaddr*>(&address), sizeof(address)) != 0 ||
      listen(door, 8) != 0) {
    Fail(path);
  }
  doors_.push_back({door, std::move(accepted), nullptr});
}

uint16_t Network::ListenForDatagrams(Received received) {
  const uint16_t port = Open(SOCK_DGRAM, {-1, nullptr, std::move(received)});
  datagrams_ = doors_.back().socket;
  return port;
}

void Network::SendDatagram(uint16_t to, wire::BytesView datagram) const {
  const sockaddr_in address = Loopback(to);
  sendto(datagrams_, datagram.data(), datagram.size(), MSG_DONTWAIT,
         reinterpret_cast<const sockaddr*>(&address), sizeof(address));
}

void Network::After(double seconds, std::function<void()> then) {
  later_.push_back({Time() + seconds, std::move(then)});
}

void Network::StandAt(std::optional<double> time) {
  const double before = Time();
  const bool other_clock = time.has_value() != stands_at_.has_value();
  stands_at_ = time;
  if (!other_clock) return;
  for (Later& later : later_) later.at += Time() - before;
}

void Network::RunDue() {
  const double now = Time();
  for (size_t i = 0; i < later_.size();) {
    if (later_[i].at > now) {
      ++i;
      continue;
    }
    const std::function<void()> then = std::move(later_[i].then);
    later_.erase(later_.begin() + static_cast<ptrdiff_t>(i));
    then();
  }
}

void Network::TakeDatagram(const Door& door) {
  wire::Bytes datagram(65536);
  sockaddr_in from{};
  socklen_t size = sizeof(from);
  const ssize_t got = recvfrom(door.socket, datagram.data(), datagram.size(), MSG_DONTWAIT,
                               reinterpret_cast<sockaddr*>(&from), &size);
  if (got > 0) door.received(ntohs(from.sin_port), {datagram.data(), static_cast<size_t>(got)});
}

void Network::LetIn(const Door& door) {
  const int accepted = accept4(door.socket, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK);
  if (accepted < 0) return;
  const int on = 1;
  setsockopt(accepted, IPPROTO_TCP, TCP_NODELAY, &on, sizeof(on));
  streams_.push_back(std::make_shared<Stream>(accepted));
  door.accepted(streams_.back());
}

void Network::Turn() {
  std::vector<pollfd> waited;
  for (const Door& door : doors_) waited.push_back({door.socket, POLLIN, 0});
  std::erase_if(streams_, [](const auto& stream) { return !stream->IsOpen(); });
  const std::vector<std::shared_ptr<Stream>> streams = streams_;
  for (const auto& stream : streams) {
    const bool writes = !stream->waiting_.empty();
    waited.push_back({stream->socket_, static_cast<short>(POLLIN | (writes ? POLLOUT : 0)), 0});
  }
  double patience = 1;
  if (!stands_at_) {  // else who tells the time is heard
    for (const Later& later : later_) patience = std::min(patience, later.at - Now());
  }
  const int ready = poll(waited.data(), waited.size(),
                         static_cast<int>(std::ceil(std::max(0.0, patience) * 1000)));
  if (ready > 0) {
    const size_t doors = waited.size() - streams.size();
    for (size_t i = 0; i < doors; ++i) {
      if (waited[i].revents == 0) continue;
      const Door door = doors_[i];  // what it hears may open others
      door.received ? TakeDatagram(door) : LetIn(door);
    }
    for (size_t i = 0; i < streams.size(); ++i) {
      Stream& stream = *streams[i];
      const short events = waited[doors + i].revents;
      if (stream.IsOpen() && (events & POLLOUT)) stream.Write();
      if (stream.IsOpen() && (events & (POLLIN | POLLHUP | POLLERR))) stream.Read();
    }
  }
  for (const auto& stream : streams_) {
    if (stream->closing_ && stream->waiting_.empty()) stream->Cut();
  }
  RunDue();
}

}  // namespace realm
