/*
 * Draws 16 random bytes from libsodium and writes each as two hexadecimal digits, 32 in all.
 */
#include "platform/device/identity.h"

#include <fmt/ranges.h>
#include <sodium.h>

#include <array>
#include <stdexcept>

std::string MadeUpId() {
  if (sodium_init() < 0) throw std::runtime_error("there is no chance to draw an id from");
  std::array<unsigned char, 16> bits;
  randombytes_buf(bits.data(), bits.size());
  return fmt::format("{:02x}", fmt::join(bits, ""));
}
