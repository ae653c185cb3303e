#include "session/requests/ask.h"

#include <stdexcept>

namespace {
RequestRoad* road = nullptr;
}

RequestRoad& RequestRoad::Get() {
  if (road == nullptr) throw std::logic_error("no request can leave before the game has started");
  return *road;
}

void RequestRoad::Set(RequestRoad* new_road) {
  road = new_road;
}

void Ask(Request request, OnSuccess onResponse, RequestRoad::Way way) {
  RequestRoad::Get().SendRequest(
      std::move(request), [] { return std::make_shared<MsgReceiveResponse>(); },
      [onResponse = std::move(onResponse)](const RequestRoad::Response& reply) {
        if (onResponse) onResponse(reply->Success());
      },
      way);
}
