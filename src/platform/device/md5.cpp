/*
 * Computes MD5 in one pass: Md5 pads a copy of the input to whole blocks of 64 bytes, Mix folds
 * each block in turn into four 32-bit words, and the words are written out lowest byte first.
 */
#include "platform/device/md5.h"

#include <bit>

namespace {

using State = std::array<uint32_t, 4>;

constexpr int kTurns[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};

const std::array<uint32_t, 64>& Sines() {
  static const std::array<uint32_t, 64> sines = [] {
    std::array<uint32_t, 64> table{};
    for (size_t i = 0; i < table.size(); ++i) {
      table[i] = static_cast<uint32_t>(
          std::floor(std::abs(std::sin(static_cast<double>(i + 1))) * 4294967296.0));
    }
    return table;
  }();
  return sines;
}

// `block` must have 64 bytes, as `words` has room for no more. Bytes go in lowest first: 01 02 03
// 04 becomes 0x04030201.
void Mix(State& state, std::string_view block) {
  std::array<uint32_t, 16> words{};
  for (size_t i = 0; i < block.size(); ++i) {
    words[i / 4] |= uint32_t{static_cast<uint8_t>(block[i])} << 8 * (i % 4);
  }
  auto [a, b, c, d] = state;
  for (size_t i = 0; i < 64; ++i) {
    uint32_t mixed = 0;
    size_t word = 0;
    switch (i / 16) {
      case 0:
        mixed = (b & c) | (~b & d);
        word = i;
        break;
      case 1:
        mixed = (d & b) | (~d & c);
        word = 5 * i + 1;
        break;
      case 2:
        mixed = b ^ c ^ d;
        word = 3 * i + 5;
        break;
      default:
        mixed = c ^ (b | ~d);
        word = 7 * i;
    }
    const uint32_t sum = a + mixed + Sines()[i] + words[word % 16];
    // The four words move on by one place; `b` is added to last, after `c` has taken its old
    // value.
    a = std::exchange(d, c);
    c = b;
    b += std::rotl(sum, kTurns[i / 16][i % 4]);
  }
  state = {state[0] + a, state[1] + b, state[2] + c, state[3] + d};
}

}  // namespace

std::string Md5(std::string_view bytes) {
  std::string padded(bytes);
  padded += '\x80';
  // Leaves 8 bytes for the length: 3 input bytes grow to 56, while 56 no longer fit beside it and
  // grow to 120, which makes two blocks.
  padded.resize((padded.size() + 8 + 63) / 64 * 64 - 8);
  for (int i = 0; i < 8; ++i) {
    padded += static_cast<char>(uint64_t{bytes.size()} * 8 >> 8 * i & 0xFF);
  }
  State state = {0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
  for (size_t i = 0; i < padded.size(); i += 64) {
    Mix(state, std::string_view(padded).substr(i, 64));
  }
  std::string digest;
  for (const uint32_t word : state) {
    for (int i = 0; i < 4; ++i) digest += fmt::format("{:02x}", word >> 8 * i & 0xFF);
  }
  return digest;
}
