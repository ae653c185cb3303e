#pragma once

#include <fmt/format.h>

#include <deque>
#include <string>

#include "platform/core/clock.h"
#include "protocol/wire/net_tcp_client2.h"
#include "protocol/wire/net_udp_client2.h"

// One side of a conversation in a test: a client with the frame loop around it. Tells what it hears
// in words. Time passes only when it is told to.
template <class Client>
class Player {
 public:
  explicit Player(uint16_t port, const std::string& host = "127.0.0.1") {
    clocks::Freeze(clocks::RealSeconds(), 0);
    session_->SetValue("token");
    if constexpr (std::is_same_v<Client, NetUDPClient2>) {
      client = std::make_unique<Client>(host, port, session_);
    } else {
      client = std::make_unique<Client>(host, port);
    }
  }
  ~Player() { clocks::Unfreeze(); }

  // "connected", or why not.
  std::string Connects() {
    client->Connect([this] { heard.push_back("the end"); });
    Until([&] { return client->Connected() || client->Disconnected(); });
    return client->Connected() ? "connected" : Trouble();
  }
  void Asks(int32_t cmd) { Asks(cmd, Listener("answer")); }
  void Asks(int32_t cmd, std::shared_ptr<IMsgReceiveHandler> handler) {
    if constexpr (std::is_same_v<Client, NetUDPClient2>) {
      client->SendRequest(Request::CreateWithCmd(cmd), std::move(handler), true);
    } else {
      client->SendRequest(Request::CreateWithCmd(cmd), session_->Value(), std::move(handler));
    }
  }
  void ListensTo(int32_t cmd) { client->RegisterHandler(cmd, Listener("push")); }

  // The next thing that it heard: "answer 33 text", "push 4 text", "the end"; "silence" when none.
  std::string Hears() {
    Until([&] { return !heard.empty(); });
    if (heard.empty()) return "silence";
    std::string first = heard.front();
    heard.pop_front();
    return first;
  }
  std::string Loses() {
    Until([&] { return client->Disconnected(); });
    return Trouble();
  }
  std::string Trouble() const {
    return fmt::format("{} {}", client->NetErrorCode(), client->NetError());
  }

  void Frame(float seconds = 0) {
    clocks::BeginFrame(seconds);
    if (client) client->ProcessMessages();
  }
  void Waits(int seconds) {
    for (; seconds > 0; --seconds) Frame(1);
  }
  // Frames until `done`, for some seconds at most.
  template <class Done>
  bool Until(Done done, int milliseconds = 5000) {
    for (int i = 0; i < milliseconds * 5; ++i) {
      if (done()) return true;
      Frame();
      if (done()) return true;
      std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    return false;
  }

  std::shared_ptr<IMsgReceiveHandler> Listener(const char* kind) {
    return std::make_shared<MessageHandler<MsgReceiveResponse>>(
        nullptr, [this, kind](const std::shared_ptr<MsgReceiveResponse>& reply) {
          const NetMessage& message = *reply->NetMsg;
          heard.push_back(
              fmt::format("{} {} {}", kind, message.MsgCmd,
                          reply->Success() ? message.MsgData.getString(0) : message.MsgError));
        });
  }

  std::deque<std::string> heard;

 private:
  MemoryProtectedStore store_;
  std::shared_ptr<Session> session_ = std::make_shared<Session>(store_);

 public:
  std::unique_ptr<Client> client;  // last: its end is heard too
};
