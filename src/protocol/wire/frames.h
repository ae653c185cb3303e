#pragma once

#include <vector>

#include "protocol/wire/messages.h"

// On a stream every payload lies in a frame: a size byte n of 1 to 4, the payload's length in n
// bytes, most significant first, and the payload.

class NetworkSend {
 public:
  static wire::Bytes CreateSendBytes(const NetRequest& netReq);
  static wire::Bytes CreateSendBytes(wire::BytesView payload);
};

// Cuts what arrives, in whatever pieces, into messages. One thread.
class NetworkReceiver {
 public:
  // Appends a message for each frame that the chunk completes. A malformed payload counts too, with
  // the fields before its fault.
  void Receive(wire::BytesView chunk, std::vector<MsgDecode>& messages);

  // A frame began with an invalid size or length: nobody knows where the next one starts, so all
  // that follows is dropped.
  bool IsError() const { return part_ == Part::Lost; }
  bool IsInsideFrame() const { return part_ == Part::Length || part_ == Part::Payload; }

 private:
  enum class Part { Size, Length, Payload, Lost };

  Part part_ = Part::Size;
  int length_bytes_ = 0;  // still to come
  uint32_t length_ = 0;
  wire::Bytes payload_;  // grows with what came, not with what was announced
};
