#pragma once

#include <cstddef>
#include <cstdint>
#include <limits>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// The bytes that the wire and the table files share: big-endian numbers, base-128 varints, zigzag
// codes and modified UTF-8.
namespace wire {

using Bytes = std::vector<uint8_t>;
using BytesView = std::span<const uint8_t>;

// Data that breaks its format. Ends the handling of the one message, row or file it came in.
class DecodeError : public std::runtime_error {
  using runtime_error::runtime_error;
};
[[noreturn]] void FailAtEndOfData();
[[noreturn]] void Fail(const char* why);

}  // namespace wire

// Reads from bytes that somebody else keeps. Each read moves past what it took and raises
// wire::DecodeError when the data ends first or is malformed.
class VrekBinaryReader {
 public:
  explicit VrekBinaryReader(wire::BytesView bytes)
      : begin_(bytes.data()), at_(begin_), end_(begin_ + bytes.size()) {}

  int64_t available() const { return end_ - at_; }
  int64_t Position() const { return at_ - begin_; }
  const uint8_t* Here() const { return at_; }

  uint8_t ReadByte() {
    if (at_ == end_) wire::FailAtEndOfData();
    return *at_++;
  }
  // The next `count` bytes, or the fewer that are left.
  wire::BytesView ReadBytes(int64_t count);
  // The next `count` bytes, all of them.
  wire::BytesView Take(int64_t count) {
    if (count < 0 || count > available()) wire::FailAtEndOfData();
    at_ += count;
    return {at_ - count, static_cast<size_t>(count)};
  }

  int16_t ReadInt16BE();
  int32_t ReadInt32BE();
  int64_t ReadInt64BE();
  float ReadFloatBE();
  double ReadDoubleBE();

  int32_t ReadVarInt() { return static_cast<int32_t>(ReadVar<uint32_t>()); }
  int64_t ReadVarLong() { return static_cast<int64_t>(ReadVar<uint64_t>()); }
  // Moves past `count` numbers that take at most so many bytes each.
  void SkipVars(int32_t count, ptrdiff_t longest) {
    const uint8_t* at = at_;
    for (int32_t i = 0; i < count; ++i) {
      const uint8_t* begin = at;
      while (at != end_ && *at >= 0x80) ++at;
      if (at == end_) wire::FailAtEndOfData();
      if (++at - begin > longest)
        wire::Fail(longest == 5 ? "Malformed VarInt" : "Malformed VarLong");
    }
    at_ = at;
  }

  static int32_t DecodeZigZag32(int32_t code) {
    const auto bits = static_cast<uint32_t>(code);
    return static_cast<int32_t>((bits >> 1) ^ (0u - (bits & 1)));
  }
  static int64_t DecodeZigZag64(int64_t code) {
    const auto bits = static_cast<uint64_t>(code);
    return static_cast<int64_t>((bits >> 1) ^ (0ull - (bits & 1)));
  }

 private:
  // Seven bits to a byte, the lowest first; the top bit says that more follow. Most numbers take
  // one byte, and numbers are most of what is read.
  template <class Bits>
  Bits ReadVar() {
    if (at_ != end_ && *at_ < 0x80) return *at_++;
    return ReadLongVar<Bits>();
  }
  template <class Bits>
  Bits ReadLongVar() {
    Bits result = 0;
    const uint8_t* at = at_;
    for (int shift = 0; shift < std::numeric_limits<Bits>::digits; shift += 7) {
      if (at == end_) wire::FailAtEndOfData();
      const uint8_t byte = *at++;
      result |= static_cast<Bits>(byte & 0x7F) << shift;
      if (byte < 0x80) {
        at_ = at;
        return result;
      }
    }
    wire::Fail(sizeof(Bits) == 4 ? "Malformed VarInt" : "Malformed VarLong");
  }

  const uint8_t* begin_;
  const uint8_t* at_;
  const uint8_t* end_;
};
