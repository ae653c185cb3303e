// Any payload: what was decoded encodes to the same values.

#include "protocol/wire/msg_decode.h"
#include "values.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  MsgDecode message;
  // The result is ignored: whatever fields came out are encoded, even of a bad payload.
  message.Decode(wire::Bytes(data, data + size));
  wire::FieldWriter writer;
  for (const wire::Field& field : message.Fields()) Write(writer, field.key, field.value);

  MsgDecode again;
  if (!again.Decode(writer.Take())) __builtin_trap();
  if (again.Fields().size() != message.Fields().size()) __builtin_trap();
  for (const wire::Field& field : message.Fields()) {
    // Compared as text, since a NaN doesn't equal itself but is described the same both times.
    if (Describe(again.getObject(field.key)) != Describe(field.value)) __builtin_trap();
  }
  return 0;
}
