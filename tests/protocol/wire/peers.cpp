/*
 * Plays the server's side of a conversation over real sockets on the loopback address. Peer owns
 * the bound socket and its port, and turns each payload it reads into a short text; GamePeer adds
 * one accepted TCP connection at a time, ChatPeer exchanges datagrams. Answers and refusals are
 * built by Payload, framed, and handed to Sends of the peer in question. GamePeer has to accept
 * before it hears or sends, and ChatPeer has to hear before it sends, because it learns the
 * client's port that way.
 */
#include "protocol/wire/peers.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <stdexcept>

#include "protocol/wire/frames.h"

namespace {

constexpr int kPatience = 5000;  // milliseconds

sockaddr_in Loopback(uint16_t port) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(port);
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  return address;
}

void AwaitInput(int descriptor) {
  pollfd waited{descriptor, POLLIN, 0};
  // poll returns 0 after the timeout and -1 on failure; both end the wait as "silence", so a test
  // cannot hang here.
  if (poll(&waited, 1, kPatience) != 1) throw std::runtime_error("silence");
}

wire::Bytes Payload(int64_t request, int32_t cmd, int32_t status, int32_t text_key,
                    std::string_view text) {
  wire::FieldWriter writer;
  writer.Text(text_key, text);
  writer.Long(NetMessage::ID, request);
  writer.Int(NetMessage::CMD, cmd);
  writer.Int(NetMessage::STATUS, status);
  // NetMessage reads this flag only when there is an error, so an answer with status 0 goes
  // without it.
  if (status != 0) writer.Boolean(NetMessage::IS_DISCONNECT, false);
  return writer.Take();
}

}  // namespace

Peer::Peer(int kind) : kind_(kind) {
  ComesBack();
}

Peer::~Peer() {
  GoesAway();
}

void Peer::GoesAway() {
  // The exchange leaves -1 behind, so a second call does not close a descriptor that may by then
  // belong to something else.
  if (listening_ >= 0) close(std::exchange(listening_, -1));
}

void Peer::ComesBack() {
  listening_ = socket(AF_INET, kind_ | SOCK_CLOEXEC, 0);
  const int on = 1;
  // Lets the same port be bound again while old connections to it are still fading out.
  setsockopt(listening_, SOL_SOCKET, SO_REUSEADDR, &on, sizeof(on));
  // With port 0 the kernel picks a free one. getsockname then tells which, and a later return
  // binds the same port, so clients find the peer again.
  sockaddr_in address = Loopback(port_);
  socklen_t size = sizeof(address);
  if (bind(listening_, reinterpret_cast<sockaddr*>(&address), size) != 0 ||
      getsockname(listening_, reinterpret_cast<sockaddr*>(&address), &size) != 0) {
    throw std::runtime_error("no port for the test's peer");
  }
  port_ = ntohs(address.sin_port);
  if (kind_ == SOCK_STREAM) listen(listening_, 64);
}

std::string Peer::Hears() {
  try {
    const wire::Bytes payload = ReadPayload();
    // A ping is the single byte 1 and not a field, so it is told apart before decoding.
    if (payload == wire::Bytes{1}) return "ping";
    MsgDecode request;
    if (!request.Decode(payload)) return "garbage";
    return fmt::format("{} #{} by {}", request.getInt(NetMessage::CMD),
                       request.getLong(NetMessage::ID), request.getString(NetMessage::TOKEN));
  } catch (const std::runtime_error& trouble) {
    return trouble.what();
  }
}

wire::Bytes MessageBytes(int64_t request, int32_t cmd, std::string_view text) {
  return Payload(request, cmd, 0, 0, text);
}

void Peer::Answers(int64_t request, int32_t cmd, std::string_view text) {
  Sends(NetworkSend::CreateSendBytes(MessageBytes(request, cmd, text)));
}

void Peer::Refuses(int64_t request, int32_t cmd, int32_t status, std::string_view error) {
  Sends(NetworkSend::CreateSendBytes(Payload(request, cmd, status, NetMessage::ERROR_TEXT, error)));
}

GamePeer::GamePeer() : Peer(SOCK_STREAM) {}

GamePeer::~GamePeer() {
  HangsUp();
  for (const int waiting : queue_) close(waiting);
}

void GamePeer::LeavesCallersWaiting() {
  // A second listen only shrinks the queue. The four connections below then fill it, so that later
  // callers are kept waiting; they do not block, as the ones that find no room would hang the
  // test.
  listen(listening_, 0);
  const sockaddr_in address = Loopback(Port());
  for (int i = 0; i < 4; ++i) {
    queue_.push_back(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0));
    connect(queue_.back(), reinterpret_cast<const sockaddr*>(&address), sizeof(address));
  }
}

bool GamePeer::AcceptsIfAnybodyCame() {
  pollfd waited{listening_, POLLIN, 0};
  // A timeout of 0 only looks and returns at once.
  if (poll(&waited, 1, 0) != 1) return false;
  Accepts();
  return true;
}

void GamePeer::Accepts() {
  // The peer holds one connection, so the former one is closed before the next is taken.
  HangsUp();
  AwaitInput(listening_);
  connection_ = accept4(listening_, nullptr, nullptr, SOCK_CLOEXEC);
}

void GamePeer::HangsUp() {
  if (connection_ >= 0) close(std::exchange(connection_, -1));
}

bool GamePeer::Sends(wire::BytesView bytes) {
  // MSG_NOSIGNAL turns writing to a closed connection into an error, where SIGPIPE would end the
  // test process.
  return send(connection_, bytes.data(), bytes.size(), MSG_NOSIGNAL) ==
         static_cast<ssize_t>(bytes.size());
}

wire::Bytes GamePeer::Read(size_t size) {
  wire::Bytes bytes(size);
  for (size_t at = 0; at < size;) {
    AwaitInput(connection_);
    // One recv may bring only part of what was asked, hence the loop. 0 means that the client
    // closed; that and an error are both "gone".
    const ssize_t got = recv(connection_, &bytes[at], size - at, 0);
    if (got <= 0) throw std::runtime_error("gone");
    at += static_cast<size_t>(got);
  }
  return bytes;
}

wire::Bytes GamePeer::ReadPayload() {
  size_t length = 0;
  // The inner Read gets the number of length bytes, the outer one those bytes, highest first: 01
  // 2C gives 1, then 1 << 8 | 0x2C = 300.
  for (const uint8_t byte : Read(Read(1)[0])) length = length << 8 | byte;
  return Read(length);
}

ChatPeer::ChatPeer() : Peer(SOCK_DGRAM) {}

bool ChatPeer::Sends(wire::BytesView datagram) {
  const sockaddr_in client = Loopback(client_port_);
  // Sent from the bound socket, so the datagram comes from the port that the client talks to.
  return sendto(listening_, datagram.data(), datagram.size(), MSG_NOSIGNAL,
                reinterpret_cast<const sockaddr*>(&client), sizeof(client)) >= 0;
}

wire::Bytes ChatPeer::ReadPayload() {
  AwaitInput(listening_);
  // Larger than any UDP payload over IPv4, so recvfrom cuts nothing off.
  wire::Bytes datagram(65536);
  sockaddr_in client{};
  socklen_t size = sizeof(client);
  const ssize_t got = recvfrom(listening_, datagram.data(), datagram.size(), 0,
                               reinterpret_cast<sockaddr*>(&client), &size);
  // A failed read gives -1, which becomes an empty payload and not a huge size.
  datagram.resize(static_cast<size_t>(std::max<ssize_t>(got, 0)));
  client_port_ = ntohs(client.sin_port);
  return datagram;
}
