#include "protocol/wire/field_writer.h"

#include <bit>

#include "protocol/wire/texts.h"

namespace wire {
namespace {

uint32_t ZigZag(int32_t value) {
  return static_cast<uint32_t>(value) << 1 ^ static_cast<uint32_t>(value >> 31);
}
uint64_t ZigZag(int64_t value) {
  return static_cast<uint64_t>(value) << 1 ^ static_cast<uint64_t>(value >> 63);
}

// `at` has room for ten bytes.
uint8_t* WriteVar(uint64_t value, uint8_t* at) {
  if (value < 0x80) {
    *at = static_cast<uint8_t>(value);
    return at + 1;
  }
  if (value >> 56 == 0 && !Endian::IsBigEndian()) {
    // Seven bits to a byte, all at once: lengths vary too much to be guessed.
    uint64_t word = (value & 0x0FFFFFFF) | (value & 0x00FFFFFFF0000000) << 4;
    word = (word & 0x00003FFF00003FFF) | (word & 0x0FFFC0000FFFC000) << 2;
    word = (word & 0x007F007F007F007F) | (word & 0x3F803F803F803F80) << 1;
    const int size = (std::bit_width(value) + 6) / 7;
    word |= 0x8080808080808080 & (~uint64_t{0} >> (8 * (9 - size)));
    std::memcpy(at, &word, 8);
    return at + size;
  }
  for (; value > 0x7F; value >>= 7) *at++ = static_cast<uint8_t>(value | 0x80);
  *at++ = static_cast<uint8_t>(value);
  return at;
}

}  // namespace

Bytes FieldWriter::Take() {
  bytes_.resize(std::exchange(size_, 0));
  return std::exchange(bytes_, {});
}

void FieldWriter::Begin(int32_t key, uint8_t type, size_t count) {
  PutVarInt(key);
  PutByte(type);
  PutVarInt(static_cast<int32_t>(count));
}

void FieldWriter::PutVar(uint64_t value) {
  uint8_t* at = Room(10);
  size_ += static_cast<size_t>(WriteVar(value, at) - at);
}

template <class T>
void FieldWriter::PutZigZags(std::span<const T> values) {
  uint8_t* const begin = Room((sizeof(T) == 8 ? 10 : 5) * values.size() + 8);
  uint8_t* at = begin;
  for (const T value : values) at = WriteVar(ZigZag(value), at);
  size_ += static_cast<size_t>(at - begin);
}

void FieldWriter::PutBigEndian(uint64_t value, int size) {
  while (size-- > 0) PutByte(static_cast<uint8_t>(value >> (8 * size)));
}

void FieldWriter::PutText(std::string_view text) {
  const size_t size = TextSizeOnWire(text);
  PutVar(size);
  TextToWire(text, Room(size));
  size_ += size;
}

void FieldWriter::PutBlock(BytesView block) {
  PutVar(block.size());
  std::copy(block.begin(), block.end(), Room(block.size()));
  size_ += block.size();
}

void FieldWriter::BeginOne(int32_t key, uint8_t type) {
  PutVarInt(key);
  PutByte(type);
}

void FieldWriter::Boolean(int32_t key, bool value) {
  BeginOne(key, 0);
  PutByte(value ? 1 : 0);
}

void FieldWriter::Int(int32_t key, int32_t value) {
  BeginOne(key, value >= 0 ? 1 : 2);
  PutVar(value >= 0 ? static_cast<uint32_t>(value) : ZigZag(value));
}

void FieldWriter::Long(int32_t key, int64_t value) {
  BeginOne(key, value >= 0 ? 3 : 4);
  PutVar(value >= 0 ? static_cast<uint64_t>(value) : ZigZag(value));
}

void FieldWriter::Float(int32_t key, float value) {
  BeginOne(key, 5);
  PutBigEndian(std::bit_cast<uint32_t>(value), 4);
}

void FieldWriter::Double(int32_t key, double value) {
  BeginOne(key, 6);
  PutBigEndian(std::bit_cast<uint64_t>(value), 8);
}

void FieldWriter::Text(int32_t key, std::string_view text) {
  BeginOne(key, 7);
  PutText(text);
}

void FieldWriter::Block(int32_t key, BytesView block) {
  BeginOne(key, 8);
  PutBlock(block);
}

void FieldWriter::Shorts(int32_t key, std::span<const int16_t> values) {
  Begin(key, 9, values.size());
  PutZigZags(values);
}

void FieldWriter::Ints(int32_t key, std::span<const int32_t> values) {
  Begin(key, 10, values.size());
  PutZigZags(values);
}

void FieldWriter::Longs(int32_t key, std::span<const int64_t> values) {
  Begin(key, 11, values.size());
  PutZigZags(values);
}

void FieldWriter::Floats(int32_t key, std::span<const float> values) {
  Begin(key, 12, values.size());
  for (const float value : values) PutBigEndian(std::bit_cast<uint32_t>(value), 4);
}

void FieldWriter::Doubles(int32_t key, std::span<const double> values) {
  Begin(key, 13, values.size());
  for (const double value : values) PutBigEndian(std::bit_cast<uint64_t>(value), 8);
}

void FieldWriter::KeyOnly(int32_t key) {
  BeginOne(key, kKeyOnly);
}

}  // namespace wire
