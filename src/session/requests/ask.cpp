/*
 * Holds the one sender through which both forms of Ask reach the server, and reduces a reply to a
 * success flag for callers that need no more. Set has to run before the first Ask, or Get throws.
 */
#include "session/requests/ask.h"

#include <stdexcept>

namespace {
RequestSender* sender = nullptr;
}

RequestSender& RequestSender::Get() {
  if (sender == nullptr) throw std::logic_error("no request can leave before the game has started");
  return *sender;
}

void RequestSender::Set(RequestSender* new_sender) {
  // The pointer isn't owned here: whoever sets it keeps the object alive until it is replaced or
  // cleared.
  sender = new_sender;
}

void Ask(Request request, OnSuccess onResponse, RequestSender::Options options) {
  RequestSender::Get().SendRequest(
      std::move(request), [] { return std::make_shared<MsgReceiveResponse>(); },
      [onResponse = std::move(onResponse)](const RequestSender::Response& reply) {
        if (onResponse) onResponse(reply->Success());
      },
      options);
}
