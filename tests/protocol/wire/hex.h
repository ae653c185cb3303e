/*
 * Turns bytes written as spaced pairs of hex digits into data and back, for tests that compare
 * wire formats.
 */
#pragma once

#include <fmt/format.h>

#include <string>
#include <string_view>

#include "protocol/wire/bytes.h"

// "01 05 AC" and back.
inline wire::Bytes FromHex(std::string_view hex) {
  wire::Bytes bytes;
  for (size_t at = 0; at + 1 < hex.size(); at += 3) {
    bytes.push_back(static_cast<uint8_t>(std::stoi(std::string(hex.substr(at, 2)), nullptr, 16)));
  }
  return bytes;
}

inline std::string ToHex(wire::BytesView bytes) {
  return fmt::format("{:02X}", fmt::join(bytes, " "));
}
