#pragma once

#include <cstdint>
#include <cstring>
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

}  // namespace wire

// Byte order of the host. Everything that is read and written here is big-endian on any host.
class Endian {
 public:
  static bool IsBigEndian();
  static int16_t SwapInt16(int16_t value);
  static int32_t SwapInt32(int32_t value);
  static int64_t SwapInt64(int64_t value);
};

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
  // Copies up to target.size() bytes; returns how many there were.
  int64_t Read(std::span<uint8_t> target);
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

  int32_t ReadVarInt() {
    if (at_ != end_ && *at_ < 0x80) return *at_++;
    return ReadLongerVarInt();
  }
  int64_t ReadVarLong() {
    if (at_ != end_ && *at_ < 0x80) return *at_++;
    return ReadLongerVarLong();
  }
  // Many in a row, without a guess for each byte whether its number goes on.
  void ReadVarInts(std::span<int32_t> target);
  void SkipVarInts(int32_t count);
  void SkipVarLongs(int32_t count);

  static int32_t DecodeZigZag32(int32_t code) {
    const auto bits = static_cast<uint32_t>(code);
    return static_cast<int32_t>((bits >> 1) ^ (0u - (bits & 1)));
  }
  static int64_t DecodeZigZag64(int64_t code) {
    const auto bits = static_cast<uint64_t>(code);
    return static_cast<int64_t>((bits >> 1) ^ (0ull - (bits & 1)));
  }

  // A text with its byte count before it, as UTF-8. No text and a text of no characters are the
  // same here: both give the empty string.
  std::string ReadStringUTF8();

 private:
  int32_t ReadLongerVarInt();
  int64_t ReadLongerVarLong();
  template <int kMostBytes>
  int32_t SkipWords(int32_t count);

  const uint8_t* begin_;
  const uint8_t* at_;
  const uint8_t* end_;
};

// Appends to a buffer that somebody else keeps.
class VrekBinaryWriter {
 public:
  explicit VrekBinaryWriter(wire::Bytes& buffer) : buffer_(buffer) {}

  void WriteByte(int64_t value) { buffer_.push_back(static_cast<uint8_t>(value)); }
  void WriteBytes(wire::BytesView bytes) {
    buffer_.insert(buffer_.end(), bytes.begin(), bytes.end());
  }
  void WriteInt16BE(int32_t value);
  void WriteInt32BE(int32_t value);

 private:
  wire::Bytes& buffer_;
};
