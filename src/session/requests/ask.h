#pragma once

#include <functional>
#include <memory>

#include "session/requests/request_sender.h"

// What a request function calls back with: whether it worked, or the answer itself, refused ones
// too. A screen's callback shall end with the screen: wrap it in WhileAlive(this, ...).
using OnSuccess = std::function<void(bool success)>;
template <class Reply>
using OnReply = std::function<void(const std::shared_ptr<Reply>& reply)>;

// Sends a request to the game's server. The regular request functions do only this; see
// schema/calls.
void Ask(Request request, OnSuccess onResponse, RequestSender::Options options = {});

template <class Reply>
void Ask(Request request, OnReply<Reply> onResponse, RequestSender::Options options = {}) {
  RequestSender::Get().SendRequest(
      std::move(request), []() -> RequestSender::Response { return std::make_shared<Reply>(); },
      [onResponse = std::move(onResponse)](const RequestSender::Response& reply) {
        if (onResponse) onResponse(std::static_pointer_cast<Reply>(reply));
      },
      options);
}
