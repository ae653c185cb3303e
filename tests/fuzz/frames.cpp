// Any stream: the same bytes give the same messages however they are cut. The first byte says how.

#include "protocol/wire/frames.h"
#include "values.h"

namespace {

// What arrives of the stream: whole when `cuts` is 0, else in pieces that it decides.
std::string Received(wire::BytesView stream, uint32_t cuts) {
  NetworkReceiver receiver;
  std::vector<MsgDecode> messages;
  while (!stream.empty()) {
    size_t size = stream.size();
    if (cuts != 0) {
      cuts = cuts * 1664525 + 1013904223;
      size = std::min<size_t>(size, 1 + (cuts >> 28));
    }
    receiver.Receive(stream.first(size), messages);
    stream = stream.subspan(size);
  }
  std::string text = receiver.IsError() ? "lost " : receiver.IsInsideFrame() ? "inside " : "";
  for (const MsgDecode& message : messages) {
    text += fmt::format("{}(", message.Size());
    for (const wire::Field& field : message.Fields()) {
      text += fmt::format("{}={} ", field.key, Describe(field.value));
    }
    text += ")";
  }
  return text;
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  if (size == 0) return 0;
  const wire::BytesView stream(data + 1, size - 1);
  if (Received(stream, 0) != Received(stream, data[0] + 1u)) __builtin_trap();
  return 0;
}
