/*
 * Wraps a payload in a length-prefixed frame for sending, and on the receiving side rebuilds
 * payloads from chunks that may split a frame anywhere. The receiver keeps its progress in members
 * between calls, so chunks must come in stream order.
 */
#include "protocol/wire/frames.h"

#include <algorithm>

namespace {

// Nothing that a server tells is as large as this. More would only fill the memory.
constexpr uint32_t kLargestPayload = 16 << 20;

}  // namespace

wire::Bytes NetworkSend::CreateSendBytes(const NetRequest& netReq) {
  return CreateSendBytes(netReq.ToArray());
}

wire::Bytes NetworkSend::CreateSendBytes(wire::BytesView payload) {
  const size_t length = payload.size();
  // The fewest bytes that hold the length: 300 is 0x012C and needs two, so the frame starts 02 01
  // 2C.
  const int size = length <= 0xFF ? 1 : length <= 0xFFFF ? 2 : length <= 0xFFFFFF ? 3 : 4;
  wire::Bytes frame;
  frame.reserve(length + 5);
  frame.push_back(static_cast<uint8_t>(size));
  for (int byte = size - 1; byte >= 0; --byte) {
    frame.push_back(static_cast<uint8_t>(length >> (8 * byte)));
  }
  frame.insert(frame.end(), payload.begin(), payload.end());
  return frame;
}

void NetworkReceiver::Receive(wire::BytesView chunk, std::vector<MsgDecode>& messages) {
  const auto next = [&] {
    const uint8_t byte = chunk.front();
    chunk = chunk.subspan(1);
    return byte;
  };
  while (!chunk.empty() && part_ != Part::Lost) {
    if (part_ == Part::Size) {
      length_bytes_ = next();
      length_ = 0;
      part_ = length_bytes_ >= 1 && length_bytes_ <= 4 ? Part::Length : Part::Lost;
      continue;
    }
    if (part_ == Part::Length) {
      length_ = length_ << 8 | next();
      if (--length_bytes_ > 0) continue;
      // No continue follows: a frame of length 0 has to complete at once, even when the chunk ends
      // with its last length byte.
      part_ = length_ <= kLargestPayload ? Part::Payload : Part::Lost;
    }
    if (part_ == Part::Payload) {
      const wire::BytesView part = chunk.first(std::min(chunk.size(), length_ - payload_.size()));
      payload_.insert(payload_.end(), part.begin(), part.end());
      chunk = chunk.subspan(part.size());
      if (payload_.size() < length_) continue;
      messages.emplace_back().Decode(std::exchange(payload_, {}));
      part_ = Part::Size;
    }
  }
}
