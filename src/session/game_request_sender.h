#pragma once

#include <type_traits>

#include "protocol/messages/message.h"
#include "protocol/wire/net_client.h"
#include "session/requests/request_sender.h"

class Connection;

// Sends what screens ask of the game server.
class GameRequestSender : public RequestSender {
 public:
  explicit GameRequestSender(Connection& game) : game_(game) {}

  void SendRequest(Request request, Response (*make)(), std::function<void(const Response&)> cb,
                   Options options) override;
  bool CheckCash(int32_t cash) override;
  void ConfirmCash(int32_t cash, int32_t actionId, int32_t title_text,
                   std::function<void()> confirmed) override;
  void ShowCheckUsingCash(int32_t cash, bool in_cash, int32_t actionId,
                          std::function<void()> cb) override;
  bool IsForDevelopers() override;

  // Reads an answer with `make`, merges it when asked to, then calls `cb`.
  static std::shared_ptr<IMsgReceiveHandler> Handler(Response (*make)(), bool sync,
                                                     std::function<void(const Response&)> cb);
  template <class Reply>
  static std::shared_ptr<IMsgReceiveHandler> Handler(
      std::function<void(const std::shared_ptr<Reply>&)> cb, bool sync = false) {
    return Handler([]() -> Response { return std::make_shared<Reply>(); }, sync,
                   [cb = std::move(cb)](const Response& reply) {
                     if (cb) cb(std::static_pointer_cast<Reply>(reply));
                   });
  }
  // Calls `act` for each push of this kind; for refused ones only on demand.
  template <class Reply>
  static void Hear(NetClient& client, Push<Reply> push,
                   std::type_identity_t<std::function<void(const std::shared_ptr<Reply>&)>> act,
                   bool also_refused = false) {
    const auto heard = [act = std::move(act), also_refused](const std::shared_ptr<Reply>& reply) {
      if (act && (reply->Success() || also_refused)) act(reply);
    };
    client.RegisterHandler(push.command, Handler<Reply>(heard, push.merged));
  }
  // Shows what a server refused; `cb` hears of it once the player has read it.
  void ShowResposne(NetClient* client, const Response& reply,
                    std::function<void(const Response&)> cb);

 private:
  void Ask(const std::string& title, const std::string& question, int32_t price, bool useCash,
           int32_t actionId, std::function<void()> confirmed);

  Connection& game_;
};
