#pragma once

#include <cstdint>

namespace text {

// Writes a code point at `at`, where four bytes have room, and returns its end.
inline uint8_t* WriteUtf8(uint32_t code, uint8_t* at) {
  const auto put = [&](uint32_t byte) { *at++ = static_cast<uint8_t>(byte); };
  if (code < 0x80) {
    put(code);
  } else if (code < 0x800) {
    put(0xC0 | code >> 6);
    put(0x80 | (code & 0x3F));
  } else if (code < 0x10000) {
    put(0xE0 | code >> 12);
    put(0x80 | (code >> 6 & 0x3F));
    put(0x80 | (code & 0x3F));
  } else {
    put(0xF0 | code >> 18);
    put(0x80 | (code >> 12 & 0x3F));
    put(0x80 | (code >> 6 & 0x3F));
    put(0x80 | (code & 0x3F));
  }
  return at;
}

}  // namespace text
