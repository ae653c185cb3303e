#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "protocol/wire/messages.h"

// What the request functions need of the game to reach its server.
class RequestSender {
 public:
  using Response = std::shared_ptr<MsgReceiveResponse>;
  struct Options {
    bool showLoading = true;       // the overlay, until the answer is there
    bool sync = true;              // merge the answer into the player's models first
    int32_t delayMiliseconds = 0;  // in whole seconds: less than one is the next frame
  };

  static RequestSender& Get();
  static void Set(RequestSender* sender);  // none: takes the present one away

  virtual ~RequestSender() = default;

  // `make` makes the object that reads the answer. `cb` gets it when it has passed the reply check,
  // which shows the server's errors.
  virtual void SendRequest(Request request, Response (*make)(),
                           std::function<void(const Response&)> cb, Options options) = 0;

  // Whether the player has this much cash; says so when not.
  virtual bool CheckCash(int32_t cash) = 0;
  // Asks whether to spend `cash`, then goes on; at once for an action about which the player
  // doesn't want to be asked again. `title_text` is the number of a client text.
  virtual void ConfirmCash(int32_t cash, int32_t actionId, int32_t title_text,
                           std::function<void()> confirmed) = 0;
  // CheckCash and ConfirmCash in one, in cash or HungBao, with an offer to buy more. Nothing
  // happens for a price of 0.
  virtual void ShowCheckUsingCash(int32_t cash, bool in_cash, int32_t actionId,
                                  std::function<void()> cb) = 0;
  // Whether commands for developers may leave.
  virtual bool IsForDevelopers() = 0;
};
