#pragma once

#include <string>
#include <string_view>

#include "protocol/wire/bytes.h"

// Texts travel as modified UTF-8: 16-bit units, each in one to three bytes, U+0000 as C0 80 and a
// character above U+FFFF as its two surrogate halves. Inside the client they are UTF-8. A half
// without its partner keeps its three bytes, so that nothing is lost on the way there and back.
namespace wire {

// Raises DecodeError when `bytes` are no such text.
void CheckText(BytesView bytes);

// `bytes` must have passed CheckText.
std::string TextFromWire(BytesView bytes);

size_t TextSizeOnWire(std::string_view text);
void TextToWire(std::string_view text, uint8_t* target);  // `target` has room for all of its bytes

}  // namespace wire
