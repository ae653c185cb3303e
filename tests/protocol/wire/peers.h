#pragma once

#include <string>
#include <string_view>

#include "protocol/wire/bytes.h"

// The other end of a conversation, on loopback: small, scripted, driven step by step from the
// test's own thread. Whatever it waits for must come within seconds, or the test fails.
class Peer {
 public:
  virtual ~Peer();
  Peer(const Peer&) = delete;
  Peer& operator=(const Peer&) = delete;

  uint16_t Port() const { return port_; }

  // The next request in words: "33 #1 by token" or "ping"; "silence" when none comes, "gone" when
  // the client has closed the connection.
  std::string Hears();
  void Answers(int64_t request, int32_t cmd, std::string_view text);
  void Refuses(int64_t request, int32_t cmd, int32_t status, std::string_view error);
  void Pushes(int32_t cmd, std::string_view text) { Answers(0, cmd, text); }

  // Nobody is there until it comes back, on the same port.
  void GoesAway();
  void ComesBack();

  // Bytes as they are. False when the client is gone.
  virtual bool Sends(wire::BytesView bytes) = 0;

 protected:
  explicit Peer(int kind);
  virtual wire::Bytes ReadPayload() = 0;  // raises what Hears tells

  int listening_ = -1;

 private:
  const int kind_;
  uint16_t port_ = 0;  // any, at first
};

// The payload of a message whose key 0 holds `text`.
wire::Bytes MessageBytes(int64_t request, int32_t cmd, std::string_view text);

class GamePeer : public Peer {
 public:
  GamePeer();
  ~GamePeer() override;

  void Accepts();
  bool AcceptsIfAnybodyCame();
  void HangsUp();
  // From now on a connect gets neither an answer nor a refusal.
  void LeavesCallersWaiting();
  bool Sends(wire::BytesView bytes) override;

 private:
  wire::Bytes ReadPayload() override;
  wire::Bytes Read(size_t size);

  int connection_ = -1;
  std::vector<int> queue_;
};

// Knows its client from the first datagram on.
class ChatPeer : public Peer {
 public:
  ChatPeer();

  void Pongs() { Sends(wire::Bytes{0}); }
  // Somebody else sends to this peer's client.
  void IsImitatedBy(ChatPeer& stranger) const { stranger.client_port_ = client_port_; }
  bool Sends(wire::BytesView datagram) override;

 private:
  wire::Bytes ReadPayload() override;

  uint16_t client_port_ = 0;
};
