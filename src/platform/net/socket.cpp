/*
 * Connects, sends and receives on sockets opened as non-blocking. Each operation is tried first;
 * when it can't go on, WaitFor sleeps in poll on both the socket and the stop signal, so that
 * raising the signal wakes it. Errors of the system surface as Failure and a raised signal as
 * Stopped, and a Socket closes its descriptor when either passes through.
 */
#include "platform/net/socket.h"

#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <memory>
#include <system_error>
#include <utility>

namespace net {
namespace {

// A name can have several addresses, of which some lead nowhere: only the last may take its time.
constexpr int kMillisecondsPerAddress = 2500;

[[noreturn]] void Fail(int error) {
  throw Failure(std::generic_category().message(error));
}

// False when the time is up.
bool WaitFor(int descriptor, short event, const StopSignal& stop, int milliseconds = -1) {
  pollfd waited[] = {{descriptor, event, 0}, {stop.Descriptor(), POLLIN, 0}};
  int ready;
  do {
    // An interrupted wait starts over with its full time.
    ready = poll(waited, 2, milliseconds);
  } while (ready < 0 && errno == EINTR);
  // Asked before the result is used, so that a raised signal wins even when the socket is ready as
  // well.
  if (stop.IsRaised()) throw Stopped();
  if (ready < 0) Fail(errno);
  return ready > 0;
}

void Switch(int descriptor, int level, int option, int value) {
  if (setsockopt(descriptor, level, option, &value, sizeof(value)) != 0) Fail(errno);
}

// 0, or why this address can't be reached.
int ConnectTo(int descriptor, const addrinfo& address, int milliseconds, const StopSignal& stop) {
  if (connect(descriptor, address.ai_addr, address.ai_addrlen) == 0) return 0;
  if (errno != EINPROGRESS) return errno;
  // The socket becomes writable when the attempt has ended, well or badly; SO_ERROR then tells
  // which.
  if (!WaitFor(descriptor, POLLOUT, stop, milliseconds)) return ETIMEDOUT;
  int error = 0;
  socklen_t size = sizeof(error);
  getsockopt(descriptor, SOL_SOCKET, SO_ERROR, &error, &size);
  return error;
}

}  // namespace

Socket::~Socket() {
  if (descriptor_ >= 0) close(descriptor_);
}

Socket Socket::Connect(const std::string& host, uint16_t port, int kind, const StopSignal& stop) {
  addrinfo wanted{};
  wanted.ai_family = AF_UNSPEC;
  wanted.ai_socktype = kind;
  wanted.ai_flags = AI_NUMERICSERV;
  addrinfo* found = nullptr;
  const int trouble = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found);
  if (trouble != 0) throw Failure(gai_strerror(trouble));
  const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> addresses(found, freeaddrinfo);
  // The look-up can't be interrupted, so a signal raised meanwhile is noticed only here.
  if (stop.IsRaised()) throw Stopped();

  int error = 0;
  for (const addrinfo* address = found; address; address = address->ai_next) {
    // A new socket for each address, as their families can differ and one whose connect has failed
    // can't be relied on again. The old one closes at the end of its round.
    Socket socket(::socket(address->ai_family, kind | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
    if (socket.descriptor_ < 0) {  // a phone may know only one kind of address
      error = errno;
      continue;
    }
    // Of three addresses the first two get 2.5 seconds each, the last as long as the system keeps
    // trying.
    const int patience = address->ai_next ? kMillisecondsPerAddress : -1;
    error = ConnectTo(socket.descriptor_, *address, patience, stop);
    if (error == 0) return socket;
  }
  // A successful look-up gives at least one address, so `error` holds why the last one failed.
  Fail(error);
}

Socket Socket::ConnectTcp(const std::string& host, uint16_t port, const StopSignal& stop) {
  Socket socket = Connect(host, port, SOCK_STREAM, stop);
  Switch(socket.descriptor_, IPPROTO_TCP, TCP_NODELAY, 1);
  Switch(socket.descriptor_, SOL_SOCKET, SO_KEEPALIVE, 1);
  return socket;
}

Socket Socket::ConnectUdp(const std::string& host, uint16_t port, const StopSignal& stop) {
  return Connect(host, port, SOCK_DGRAM, stop);
}

void Socket::SetSendBuffer(int bytes) {
  Switch(descriptor_, SOL_SOCKET, SO_SNDBUF, bytes);
}

void Socket::Send(std::span<const uint8_t> bytes, const StopSignal& stop) {
  while (!bytes.empty()) {
    if (stop.IsRaised()) throw Stopped();
    const ssize_t sent = send(descriptor_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    if (sent >= 0) {
      // A stream may take only a part: if 600 of 1000 bytes went, the next round sends the other
      // 400.
      bytes = bytes.subspan(static_cast<size_t>(sent));
    } else if (errno == EAGAIN || errno == EWOULDBLOCK) {
      WaitFor(descriptor_, POLLOUT, stop);
    } else if (errno != EINTR) {
      Fail(errno);
    }
  }
}

size_t Socket::Receive(std::span<uint8_t> buffer, const StopSignal& stop) {
  for (;;) {
    if (const std::optional<size_t> size = ReceiveReady(buffer, stop)) return *size;
    // Waking up is no promise of data, so the loop lets ReceiveReady decide anew.
    WaitFor(descriptor_, POLLIN, stop);
  }
}

std::optional<size_t> Socket::ReceiveReady(std::span<uint8_t> buffer, const StopSignal& stop) {
  for (;;) {
    if (stop.IsRaised()) throw Stopped();
    const ssize_t size = recv(descriptor_, buffer.data(), buffer.size(), 0);
    if (size >= 0) return static_cast<size_t>(size);
    if (errno == EAGAIN || errno == EWOULDBLOCK) return std::nullopt;
    if (errno != EINTR) Fail(errno);
  }
}

}  // namespace net
